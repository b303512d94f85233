/*
 * Turns the listener calls of a mediation library into tasks. Initialize runs BringUp, which hands
 * over the settings, starts the library and waits for OnInitialized or OnInitFailed to finish the
 * start task. ShowRewardVideo opens rewardTask, and the closed or failed call of the listener ends
 * it through ResolveVideo. The rewarded call only sets isRewarded, because the answer is given at
 * the closing.
 */
using System.Collections;
using System.Runtime.CompilerServices;

namespace Tolvix.Core;

/// <summary>What the user allows, and whom the videos must suit.</summary>
[Authored]
public sealed class MediatedSetting
{
    const string Adults = "MAX_AD_CONTENT_RATING_MA";

    public bool constent = true;
    public bool do_not_sell = true;
    public bool AdMob_TFCD;
    public bool AdMob_TFUA;
    /// <summary>
    /// An empty text means that no rating is sent to the library.
    /// </summary>
    public string AdMob_MaxContentRating = Adults;
    public bool is_child_directed;
    public bool validateIntegration;
    public bool setAdaptersDebug;
}

/// <summary>A service that has the videos of several advertising networks and always holds one ready.</summary>
public sealed class IronSourceAdsManager : AdsProviderBase, IAdMediationListener
{
    AsyncAction? start;
    AsyncAction<AdsCode>? rewardTask;
    bool isBusy;
    bool isRewarded;
    /// <summary>
    /// Set by the first available video and never cleared; BringUp waits for it when this is the
    /// main network.
    /// </summary>
    bool preloadAdsFirstLoad;

    public override ProviderType Type => ProviderType.IronSource;

    /// <summary>The game's own at the service.</summary>
    public string AppKey { get; set; } = "";

    public bool ShouldTrackNetworkState { get; set; }

    public MediatedSetting Setting { get; set; } = new();

    static IAdMediation Sdk => GlobalApp.Resolve<IAdMediation>();

    public override AsyncAction Initialize(bool isTest)
    {
        if (IsValid) return AsyncAction.FromResult(true);
        if (isBusy) return AsyncAction.FromResult(false, message: "Busy init.", codeStr: "ADS_INIT_BUSY");
        isBusy = true;
        return ActionRoutine.Start(BringUp);
    }

    public override bool IsRewardVideoAvailable() => Sdk.IsRewardedVideoAvailable;

    public override AsyncAction<AdsCode> ShowRewardVideo()
    {
        if (!IsRewardVideoAvailable()) return AsyncAction<AdsCode>.FromResult(false, AdsCode.NotFound, "No video available to show", codeStr: "ADS_NO_VIDEO_AVAILABLE");
        // Cleared for each video, so that the reward of the one before can't count for this one.
        isRewarded = false;
        var task = rewardTask = new AsyncAction<AdsCode>();
        Sdk.ShowRewardedVideo();
        return task;
    }

    void IAdMediationListener.OnInitialized()
    {
        Note("initialized callback: True");
        start?.Invoke(true, "OK");
    }

    void IAdMediationListener.OnInitFailed(int code, string message)
    {
        Note($"failed to init callback : {code}, msg: {message}");
        start?.Invoke(false, message);
    }

    void IAdMediationListener.RewardedVideoOnAdAvailable()
    {
        NoteEvent();
        preloadAdsFirstLoad = true;
    }

    void IAdMediationListener.RewardedVideoOnAdUnavailable() => NoteEvent();

    void IAdMediationListener.RewardedVideoOnAdOpenedEvent() => NoteEvent();

    void IAdMediationListener.RewardedVideoOnAdClickedEvent() => NoteEvent();

    void IAdMediationListener.RewardedVideoOnAdRewardedEvent()
    {
        NoteEvent();
        isRewarded = true;
    }

    void IAdMediationListener.RewardedVideoOnAdClosedEvent()
    {
        NoteEvent();
        if (isRewarded) ResolveVideo(true, AdsCode.CloseButRewarded, "OK", "OK");
        else ResolveVideo(false, AdsCode.Closed, "ADS_CLOSE_TOO_SOON", "Close ads to soon");
    }

    void IAdMediationListener.RewardedVideoOnAdShowFailedEvent()
    {
        NoteEvent();
        ResolveVideo(false, AdsCode.FailedToShow, "ADS_FAILED_TO_SHOWED", "Ads can not be showed.");
    }

    protected override void OnPause(bool isPaused) => Sdk.OnApplicationPause(isPaused);

    IEnumerator BringUp(AsyncAction result)
    {
        // Starts the library when no start is pending, which is so at first and after an earlier
        // start has finished. After a timeout the task is still open, so a retry only waits again
        // for the same answer and doesn't call Sdk.Initialize a second time.
        if (start is not { IsDone: false })
        {
            start = new AsyncAction();
            Apply(Setting);
            Sdk.ShouldTrackNetworkState(ShouldTrackNetworkState);
            Note("init");
            Sdk.Initialize(AppKey, GlobalApp.Resolve<IAuthentication>()?.Session?.UserId ?? "", this);
        }
        // Ends with the library's answer or when the time is up, so the lines below must ask
        // IsDone to tell the two apart.
        yield return WaitFor(() => start.IsDone, InitTimeoutInSecs);
        if (Setting.validateIntegration) Sdk.ValidateIntegration();
        // The main network gets extra time for its first video, with the defaults about 5 + 3 = 8
        // seconds in all. If no video comes the start still counts, since IsValid depends on the
        // start task alone.
        if (!start.IsDone) Note("timeout init.");
        else if (start.IsSuccess && IsMainNetwork) yield return WaitFor(() => preloadAdsFirstLoad, PreloadTimeoutInSecs);
        (IsValid, isBusy) = (start.IsSuccess, false);
        // By now isBusy is false again, so whoever hears of a failure can call Initialize at once.
        result.Invoke(IsValid, start.IsDone ? start.Message : "Timeout");
    }

    static void Apply(MediatedSetting setting)
    {
        // This key is sent only when debugging is on, while the flags further down are sent as
        // "true" or "false" either way.
        if (setting.setAdaptersDebug) Sdk.SetMetaData("is_test_suite", "enable");
        Sdk.SetAdaptersDebug(setting.setAdaptersDebug);
        Sdk.SetConsent(setting.constent);
        Set("do_not_sell", setting.do_not_sell);
        Set("AdMob_TFCD", setting.AdMob_TFCD);
        Set("AdMob_TFUA", setting.AdMob_TFUA);
        if (setting.AdMob_MaxContentRating != "") Sdk.SetMetaData("AdMob_MaxContentRating", setting.AdMob_MaxContentRating);
        Set("is_child_directed", setting.is_child_directed);

        static void Set(string key, bool value) => Sdk.SetMetaData(key, value ? "true" : "false");
    }

    void ResolveVideo(bool success, AdsCode adsCode, string code, string message)
    {
        // The first closing or failure takes the task, so a second event for the same video, or
        // one that comes with no video pending, ends here.
        if (rewardTask is not { } task) return;
        GameLogger.I.Log($"@@ ResolveVideo: {success}, code: {code}");
        // Cleared before the answer: if the caller shows another video from within it, clearing
        // afterwards would throw away the new task.
        rewardTask = null;
        task.WithCodeStr(code).Invoke(success, message, adsCode);
    }

    /// <summary>
    /// The compiler fills in the caller's name, so each listener method logs itself without passing
    /// anything.
    /// </summary>
    static void NoteEvent([CallerMemberName] string name = "") => Note(name);

    static void Note(string text) => GameLogger.I.Log($"@@@ [IronSourceAdsManager] {text}");
}
