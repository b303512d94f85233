/*
 * Keeps the user's VIP state and answers from it whether a tier is active, which skins may be
 * shown and how much gold a purchase brings. DoFetch stores the server's reply, updates the public
 * profile cache and starts a watch that loads again once the membership has run out. ClaimUserVip
 * needs loaded data and replaces it with the reply to the claim. The constructor sets the shared
 * instance I, so an object must be built before others read it.
 */
using System.Collections;

namespace Tolvix.Game;

/// <summary>The user's VIP membership: its tier, until when it lasts, and the rewards that come with it.</summary>
public sealed class VIPData : FeatureData
{
    /// <summary>
    /// Polls while the tier is active; each fetch stops the old one, so no two watches run side by
    /// side.
    /// </summary>
    Routine? expiryWatch;
    HashSet<int>? vipSkinList;

    public VIPData() => I = this;

    public static VIPData I { get; private set; } = null!;

    /// <summary>As the server reported it last, always with a list of rewards; null before that.</summary>
    public VIPResponse? VIP
    {
        get;
        private set
        {
            if (value != null) value.rewards ??= [];
            field = value;
        }
    }

    GameApiServices Api => field ??= GlobalApp.Resolve<GameApiServices>();

    IConfigAll Config => field ??= GlobalApp.Resolve<IConfigAll>();

    /// <summary>
    /// Parsed from the config on first use and kept from then on, also across DoReset.
    /// </summary>
    HashSet<int> VipSkinList => vipSkinList ??= [.. Config.ConfigConstants.GetString(ConstantEnums.VIP_ACTIVE_SKIN_LIST).SplitNumbers<int>()];

    public override DataEvent[] GetReloadEvents() => [DataEvent.PostLogin, DataEvent.BuyIAP];

    /// <summary>Whether the user has a tier, also one that has run out.</summary>
    public bool HasVip() => VIP?.configVipId > 0;

    public bool HasVipAndActive() => VIP != null && HasVipAndActive(VIP.configVipId, VIP.expireTime);

    public bool HasVipAndActive(int configVipId, long expiredAt) => VIPResponse.IsActive(configVipId, expiredAt, TrustedTime.Timestamp);

    public bool HasVipAndActive(IPublicProfile? profile) =>
        profile?.UserMetadata is { } metadata && HasVipAndActive(metadata.vipConfigId, metadata.vipExpireTime);

    /// <summary>
    /// Compares ids, so it relies on the last record having the highest one. Expiry plays no part.
    /// </summary>
    public bool HasMaxVip() => VIP != null && GetConfigMax() is { } highest && VIP.configVipId >= highest.Id;

    public ConfigVipRecord? GetConfigMin() => Config.ConfigVip.Records.FirstOrDefault();

    public ConfigVipRecord? GetConfigMax() => Config.ConfigVip.Records.LastOrDefault();

    public ConfigVipRecord? GetConfig(int level) => Config.ConfigVip.Map.TryGet(level, out var record) ? record : null;

    public ConfigVipRecord? GetMyConfig() => VIP == null ? null : GetConfig(VIP.configVipId);

    /// <summary>What the user gets for buying a product: active VIPs find more gold in it.</summary>
    public ApiItem[] GetContents(ConfigShopRecord product)
    {
        // An expired tier counts as none, and an active one without a config record falls back to
        // the plain amount too.
        var tier = HasVipAndActive() ? GetMyConfig() : null;
        return [.. product.Items.Select(item => new ApiItem { id = item.ItemId, quantity = item.ItemId == ItemIds.Gold ? tier?.GoldSold(item.Amount) ?? item.Amount : item.Amount })];
    }

    public ConfigVipRewardRecord[] GetConfigVipRewards(int level) => GetConfigVipRewards(level, static _ => true);

    public ConfigVipRewardRecord[] GetConfigVipRewards(int level, Func<ConfigVipRewardRecord, bool> filter) =>
        Config.ConfigVipReward.TryGetRewards(level, out var tier) ? [.. tier.Rewards.Where(filter)] : [];

    /// <summary>Whether only active VIPs may show the skin.</summary>
    public bool IsVIPSkin(int skinId) => VipSkinList.Contains(skinId);

    public bool CanShowVIPSkin(int skinId) => HasVipAndActive() || !IsVIPSkin(skinId);

    /// <summary>The same for another player.</summary>
    public bool CanShowVIPSkin(int skinId, int configVipId, long expiredAt) => HasVipAndActive(configVipId, expiredAt) || !IsVIPSkin(skinId);

    /// <param name="callback">Gets the items that were not granted before.</param>
    public IEnumerator ClaimUserVip(string[] ids, AsyncAction<ApiItem[]> callback)
    {
        if (VIP == null || State != DataState.Loaded)
        {
            callback.Invoke(false, "VIP_DATA_NOT_INIT");
            yield break;
        }
        // Taken before the claim, because the reply replaces VIP. With rewards a and b known and
        // a, b and c claimed afterwards, the callback gets just the items of c.
        var known = Claimed(VIP).Select(static reward => reward.id).ToHashSet();
        var claim = Claim(Api.VIPClaim(new() { ids = ids }), vip =>
        {
            // A reply without data leaves VIP as it was and yields no items.
            if (vip != null) VIP = vip;
            return Claimed(vip).Where(reward => !known.Contains(reward.id)).SelectMany(static reward => reward.items ?? []).ToArray();
        });
        yield return claim;
        if (claim.IsSuccess) callback.Invoke(claim);
        else callback.Invoke(false, claim.CodeStr);
    }

    protected override IEnumerator DoFetch(AsyncAction callback) => Receive(Api.VIPRequest(new()), callback, vip =>
    {
        // A reply without data still gives a VIP object, so null keeps meaning that nothing was
        // fetched.
        VIP = vip ?? new();
        PublicProfileCache.UpdateMyVipCache(VIP);
        expiryWatch?.Stop();
        if (HasVipAndActive()) expiryWatch = GlobalCoroutine.I.StartCoroutine(WatchExpiry());
    });

    protected override void DoReset() => VIP = null;

    static IEnumerable<VipRewardItem> Claimed(VIPResponse? vip) => (vip?.rewards ?? []).Where(static reward => reward.status == VipRewardStatus.claimed);

    IEnumerator WatchExpiry()
    {
        while (HasVipAndActive()) yield return Wait.RealSeconds(3);
        // DoReset leaves the watch running, but its null VIP ends the loop at the next check and
        // keeps this from loading.
        if (AccountData.I.IsValid && VIP != null) Load(true);
    }
}
