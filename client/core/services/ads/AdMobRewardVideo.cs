/*
 * Holds at most one loaded video and turns the network's callbacks into two tasks, one for loading
 * and one for showing. Load fills rewardedAd through OnLoaded, which also subscribes to the
 * video's events. Show needs that video and leaves its task open until OnClosed or OnFailedToShow
 * reaches End. End empties the shared state before it answers, so a new Load must come before the
 * next Show.
 */
namespace Tolvix.Core;

/// <summary>A place for one video of the network: it is loaded, shown, and loaded again.</summary>
public sealed class AdMobRewardVideo(IAdNetwork network)
{
    /// <summary>Where the network shows videos that nobody pays for.</summary>
    public const string TestUnit = "ca-app-pub-3940256099942544/5224354917";

    const float SecondsToDestruction = 30;

    AsyncAction? loadTask;
    AsyncAction<AdsCode>? showTask;
    IRewardedAd? rewardedAd;
    /// <summary>
    /// Latched while a show is pending, read in OnClosed to choose the code, and cleared in
    /// ResetAds so that one video's reward can't count for the next.
    /// </summary>
    bool isFinishedCondition;

    public bool IsLoaded => rewardedAd != null;

    public bool IsShowing { get; private set; }

    public AsyncAction Load(bool isOnTestMode, string unitId)
    {
        if (isOnTestMode) unitId = TestUnit;
        if (IsLoaded) return AsyncAction.FromResult(true);
        if (unitId == "") return AsyncAction.FromResult(false);
        // Whoever asks during a running load shares its task, so the network gets one request at a
        // time.
        if (loadTask != null) return loadTask;
        var task = loadTask = new AsyncAction(_ => loadTask = null);
        network.Load(unitId, (ad, error) => OnLoaded(task, ad, error));
        return task;
    }

    /// <summary>Gives <see cref="AdsCode.CloseButRewarded"/> to whoever has earned the reward.</summary>
    public AsyncAction<AdsCode> Show()
    {
        if (rewardedAd == null) return AsyncAction<AdsCode>.FromResult(false, AdsCode.NotFound, "NotFound");
        if (showTask != null) return showTask;
        var task = showTask = new AsyncAction<AdsCode>();
        rewardedAd.Show(() =>
        {
            Note("userRewardEarnedCallback: True");
            Reward();
        });
        return task;
    }

    void OnLoaded(AsyncAction task, IRewardedAd? ad, string? error)
    {
        if (ad == null || error != null)
        {
            Note($"[HandleOnAdFailedToLoad]: {error ?? "Null on return"}");
            task.Invoke(false, "AdFailedToLoad");
            return;
        }
        Note("[HandleOnAdLoaded]");
        // Set before the task is answered, so whoever waits for the load finds IsLoaded true.
        rewardedAd = ad;
        ad.Opened += OnOpened;
        ad.FailedToShow += OnFailedToShow;
        ad.Closed += OnClosed;
        ad.Paid += OnPaid;
        task.Invoke(true);
    }

    void OnOpened()
    {
        Note("[RewardedAd_OnAdFullScreenContentOpened]");
        IsShowing = showTask != null;
    }

    void OnFailedToShow(string error)
    {
        GameLogger.I.LogError($"[AdMobRewardVideo][RewardedAd_OnAdFullScreenContentFailed]: {error}");
        End(false, AdsCode.FailedToShow);
    }

    void OnClosed()
    {
        Note("[RewardedAd_OnAdFullScreenContentClosed]");
        End(true, isFinishedCondition ? AdsCode.CloseButRewarded : AdsCode.Closed);
    }

    void OnPaid()
    {
        Note("[RewardedAd_OnAdPaid]");
        Reward();
    }

    void Reward() => isFinishedCondition |= showTask != null;

    void End(bool isSuccess, AdsCode code)
    {
        // The first closing or failure takes the task; a later event finds none and changes
        // nothing.
        if (showTask is not { } task) return;
        showTask = null;
        // Must come before the answer: if the caller reacts to it by calling Load, a rewardedAd
        // that is still set would pass the used video off as a fresh one.
        ResetAds();
        task.Invoke(isSuccess, $"{code}", code);
    }

    void ResetAds()
    {
        // Destroy is only scheduled here, 30 seconds ahead, but the handlers come off at once, so
        // that late events of the old video can't touch the state of its successor.
        if (rewardedAd is { } old)
        {
            // The network may still be busy with it.
            GlobalCoroutine.I.WaitFor(SecondsToDestruction, old.Destroy);
            old.Opened -= OnOpened;
            old.FailedToShow -= OnFailedToShow;
            old.Closed -= OnClosed;
            old.Paid -= OnPaid;
        }
        (rewardedAd, IsShowing, isFinishedCondition) = (null, false, false);
    }

    static void Note(string text) => GameLogger.I.Log($"[AdMobRewardVideo]{text}");
}
