using System.Collections;

namespace Tolvix.Game;

/// <summary>
/// Rewarded videos: how many the user may still watch today, when the next one may begin, and the ticket that proves to
/// the server that one was watched.
/// </summary>
public sealed class AdsData : FeatureData
{
    /// <summary>Their tickets come from the other root.</summary>
    static readonly HashSet<string> railsAdsTicketType =
        [AdTicketType.DailyBattlePass, AdTicketType.DailyAdsReward, AdTicketType.DailyStamina, AdTicketType.DailyStamina2];

    public AdsData() => I = this;

    public static AdsData I { get; private set; } = null!;

    /// <summary>Plays the videos; null until the start has made it.</summary>
    public static IAdsManager? AdsManager { get => field is EngineObject { IsDestroyed: true } ? null : field; set; }

    static Dictionary<string, int> Tickets => AccountData.I is { IsValid: true, Me.metadata.adTicket: { } tickets } ? tickets : [];

    IConfigAll Config => field ??= GlobalApp.Resolve<IConfigAll>();

    GameApiServices Api => field ??= GlobalApp.Resolve<GameApiServices>();

    public override DataEvent[] GetReloadEvents() => [];

    /// <summary>Makes what plays the videos, once in a run, and gets it ready. The start goes on without it, too.</summary>
    public IEnumerator InitAds(AsyncAction callback)
    {
        AdsManager ??= MakeAdsManager();
        if (AdsManager is { IsReady: false }) yield return AdsManager.Initialize(IsOnTestMode(out _, out _));
        callback.Invoke(true);
    }

    /// <summary>Whether videos are only tried out, on this device or by this user.</summary>
    public bool IsOnTestMode(out string[] testDeviceIds, out string[] testUserIds)
    {
        var testers = Config.ConfigTester.Records.Where(static tester => tester.IsActive).ToArray();
        testDeviceIds = [.. testers.Select(static tester => tester.DeviceId).Where(static id => !string.IsNullOrEmpty(id))];
        testUserIds = [.. testers.Select(static tester => tester.UserId).Where(static id => !string.IsNullOrEmpty(id))];
        return Config.ConfigConstants.GetInt(ConstantEnums.ShowRealAds) != 1
            || testDeviceIds.Contains(GlobalApp.Resolve<ISystemInfo>().DeviceId) || testUserIds.Contains(AccountData.I.UserId);
    }

    public int GetRemainingAdsForType(string ticketType) => Tickets.GetValueOrDefault(ticketType);

    public int GetTotalRemaingAds() => Tickets.Where(left => Config.ConfigConstants.IsAdsImplemented(left.Key)).Sum(static left => left.Value);

    public bool NeedToPreloadAds() => GetTotalRemaingAds() > 0;

    /// <param name="message">Says how long to wait, when it is too early for another one.</param>
    public bool CheckValidIntervalForAds(out string? message)
    {
        var wait = RemoteData.I.NextValueAdsTime - TrustedTime.Timestamp;
        message = wait <= 0 ? null : GlobalApp.Resolve<ILocalizationManager>().Get("INVALID_ADS_INTERVAL_MESSAGE", Utils.FormatTimeSpan(wait, true));
        return message == null;
    }

    /// <summary>To be called whenever a video was watched.</summary>
    public void SetNextValidIntervalForAds() =>
        RemoteData.I.NextValueAdsTime = TrustedTime.Timestamp + Config.ConfigConstants.GetLong(ConstantEnums.ADS_INTERVAL_WATCHING);

    /// <summary>Gives the ticket with which the reward is claimed. Active VIPs watch nothing and claim with an empty one.</summary>
    public AsyncAction<string> ShowRewardVideo(string ticketType, bool checkInterval, bool checkLimited) =>
        ActionRoutine.Start<string>(result => Show(ticketType, checkInterval, checkLimited, result));

    /// <summary>The day's tickets. The rest of the account may be changing just now, and stays as it is.</summary>
    protected override IEnumerator DoFetch(AsyncAction callback)
    {
        var owner = AccountData.I.Me;
        return Receive(Api.MeRequest(new()), callback, me =>
        {
            if (owner != null && owner == AccountData.I.Me) owner.metadata.source.adTicket = me?.metadata?.adTicket;
        });
    }

    protected override void DoReset() { }

    static IAdsManager? MakeAdsManager()
    {
        if (WebglUtils.I is { IsFbInstant: true }) return GlobalApp.Resolve<FbInstantAdsManager>();
        if (GlobalApp.Resolve<IResourceManager>().Get(nameof(AdsManager))?.GetPrefab() is not { } template) return null;
        var host = template.Clone(null, "$AdsManager");
        host.SetActive(true);
        World.Current.Scenes.Persist(host);
        return host.Get<IAdsManager>();
    }

    IEnumerator Show(string ticketType, bool checkInterval, bool checkLimited, AsyncAction<string> result)
    {
        if (VIPData.I.HasVipAndActive())
        {
            result.Invoke(true, "This is VIP user", "");
            yield break;
        }
        if (checkLimited && GetRemainingAdsForType(ticketType) <= 0)
        {
            result.WithCodeStr("ADS_NO_MORE_TICKETS").Invoke(false, "No more tickets");
            yield break;
        }
        if (checkInterval && !CheckValidIntervalForAds(out _))
        {
            result.WithCodeStr("ADS_INTERVAL_WAITING").Invoke(false, "Watch ads to fast.");
            yield break;
        }
        if (AdsManager is not { } ads)
        {
            result.WithCodeStr("ADS_NOT_INIT").Invoke(false, "There is nothing to show videos with");
            yield break;
        }
        var call = railsAdsTicketType.Contains(ticketType) ? Api.AdTicketRequestV2(new() { type = ticketType }) : Api.GetAdTicket(new() { type = ticketType });
        yield return call;
        if (!call.TryGet(out var ticket, orFail: result)) yield break;
        var sounds = GlobalApp.Resolve<ISoundManager>();
        sounds?.PauseMusic(true);
        var video = ads.ShowRewardVideo();
        yield return video;
        sounds?.PauseMusic(false);
        if (video.IsSuccess) result.Invoke(true, call.Result?.Message, ticket?.id ?? "");
        else result.WithCodeStr(video.CodeStr).Invoke(false, video.Message);
    }
}
