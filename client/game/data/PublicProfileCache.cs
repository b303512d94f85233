using System.Collections;

namespace Tolvix.Game;

/// <summary>
/// Profiles as everybody may see them, for ten minutes. Those who read one hold the same object, so what is learnt of a
/// user elsewhere shows at once in every view.
/// </summary>
public static class PublicProfileCache
{
    public const int CACHE_TIME = 600;

    static readonly Dictionary<string, AsyncAction<IPublicProfile[]>> pending = [];

    /// <summary>Fetches any number of users in one request.</summary>
    public static readonly AsyncCaching<IPublicProfile, string> LightApiUsers = NewCache("light");

    /// <summary>Fetches one user at a time, with everything.</summary>
    public static readonly AsyncCaching<IPublicProfile, string> FullApiUsers = NewCache("full");

    /// <summary>Asks the server, past the caches. Those who ask for the same users meanwhile share the answer.</summary>
    /// <param name="mode">"light" or "full".</param>
    public static AsyncAction<IPublicProfile[]> GetPublicProfilesByApiUserId(string mode, string[]? userIds)
    {
        if (userIds is not { Length: > 0 }) return AsyncAction<IPublicProfile[]>.FromResult(false, message: "The player ids is null or empty");
        if (mode == "full" && userIds.Length > 1)
            return AsyncAction<IPublicProfile[]>.FromResult(false, message: "Can not get multiple players with full mode");
        var key = string.Join(',', userIds);
        if (pending.TryGetValue(key, out var running) && !running.IsDone) return running;
        return pending[key] = ActionRoutine.Start<IPublicProfile[]>(result => Fetch(mode, userIds, key, result));
    }

    /// <summary>Keeps somebody who was met elsewhere, unless more is known of them already.</summary>
    public static void AddLight(IPublicProfile profile)
    {
        if (profile.UserId is not { Length: > 0 } userId) return;
        if (profile.Wallet != null || !LightApiUsers.TryGet(userId, out _)) LightApiUsers.Add(profile);
    }

    /// <summary>Takes over what a newer profile says of money, looks and rank.</summary>
    public static void UpdateProfileCache(IPublicProfile? profile)
    {
        if (profile == null) return;
        foreach (var cached in Cached(profile.UserId))
        {
            Copy(profile.Wallet, cached.Wallet);
            if (profile.UserMetadata is not { } from || cached.UserMetadata is not { } to) continue;
            (to.skinIds, to.medals, to.totalReactions) = (from.skinIds, from.medals, from.totalReactions);
            cached.Ranked = profile.Ranked;
        }
    }

    public static void UpdateProfileWalletCache(string? userId, UserWallet? wallet)
    {
        foreach (var cached in Cached(userId)) Copy(wallet, cached.Wallet);
    }

    public static void UpdateProfileUserRankedCache(IUserRank? ranked)
    {
        if (ranked == null) return;
        foreach (var cached in Cached(ranked.UserId)) cached.Ranked = ranked;
    }

    public static void UpdateProfileGoldCache(string? userId, long gold)
    {
        foreach (var cached in Cached(userId))
            if (cached.Wallet is { } wallet) wallet.gold = gold;
    }

    /// <summary>Shows the signed-in user to others as the account has it.</summary>
    public static void UpdateMyCache()
    {
        if (!AccountData.I.IsValid) return;
        UpdateMyWalletCache();
        var me = AccountData.I.Me!;
        foreach (var cached in Cached(AccountData.I.UserId))
        {
            if (cached.UserMetadata is { } metadata)
            {
                metadata.skinIds = me.metadata.skinIds;
                metadata.medals = [.. me.metadata.source.medalInfo!.medal2Ids!.OfType<string>()];
                metadata.avatar = me.metadata.avatar;
                metadata.avatarFrame = me.metadata.avatarFrame;
                metadata.emojiStatus = me.metadata.emojiStatus;
                metadata.totalReactions = me.metadata.source.totalReactions;
                if (RankData.I.GetMyRanked(false) is { } ranked) cached.Ranked = ranked;
            }
            if (cached is PublicProfileImpl profile) profile.Rename(AccountData.I.DisplayName);
        }
    }

    public static void UpdateMyWalletCache()
    {
        if (AccountData.I is { IsValid: true, Wallet: { } wallet })
            UpdateProfileWalletCache(AccountData.I.UserId, new() { gold = wallet.gold, vora = wallet.vora, silver = wallet.silver });
    }

    public static void UpdateMyVipCache(VIPResponse vip)
    {
        foreach (var cached in Cached(AccountData.I.UserId))
            if (cached.UserMetadata is { } metadata) (metadata.vipConfigId, metadata.vipExpireTime) = (vip.configVipId, vip.expireTime);
    }

    /// <summary>The next look at anybody is a fresh one.</summary>
    public static void Clear()
    {
        LightApiUsers.Clear();
        FullApiUsers.Clear();
    }

    /// <summary>The next look at the user is a fresh one. The signed-in user stays.</summary>
    public static void RemoveProfileFromCache(string? userId)
    {
        if (string.IsNullOrEmpty(userId) || userId == AccountData.I.UserId) return;
        FullApiUsers.Remove(userId);
        LightApiUsers.Remove(userId);
    }

    static AsyncCaching<IPublicProfile, string> NewCache(string mode) =>
        new(CACHE_TIME, static profile => profile.UserId ?? "", ids => GetPublicProfilesByApiUserId(mode, ids));

    static IEnumerable<IPublicProfile> Cached(string? userId)
    {
        if (string.IsNullOrEmpty(userId)) yield break;
        if (FullApiUsers.TryGet(userId, out var full, false)) yield return full!;
        if (LightApiUsers.TryGet(userId, out var light, false)) yield return light!;
    }

    static void Copy(UserWallet? from, UserWallet? to)
    {
        if (from != null && to != null) (to.gold, to.silver, to.vora) = (from.gold, from.silver, from.vora);
    }

    static IEnumerator Fetch(string mode, string[] userIds, string key, AsyncAction<IPublicProfile[]> result)
    {
        var api = GlobalApp.Resolve<GameApiServices>();
        FindUserSingleResponse[]? users;
        string message, code;
        bool isSuccess;
        if (mode == "full")
        {
            var call = api.FindUserSingle(new() { user_id = userIds[0] });
            yield return call;
            isSuccess = call.IsApiSuccess(out var user, out message, out code);
            users = user == null ? [] : [user];
        }
        else
        {
            var call = api.FindUserMany(new() { user_ids = userIds });
            yield return call;
            isSuccess = call.IsApiSuccess(out users, out message, out code);
        }
        pending.Remove(key);
        if (isSuccess) result.Invoke(true, "OK", [.. (users ?? []).Select(PublicProfileImpl.FromApiProfile)]);
        else result.WithCodeStr(code).Invoke(false, message);
    }
}
