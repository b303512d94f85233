/*
 * Starts the network once, keeps a small set of reward videos loaded and shows them. Initialize
 * runs BringUp, which waits for the network and, on the main network, fills the set; Show then
 * takes a ready video, or loads and waits if there is none. The set stays null until BringUp makes
 * it, and until then no video counts as available.
 */
using System.Collections;

namespace Tolvix.Core;

/// <summary>An advertising network that is asked for its videos one by one. A few are kept loaded, so that nobody waits for one.</summary>
public sealed class AdMobManager : AdsProviderBase
{
    /// <summary>
    /// The network's answer, kept across tries: after a timeout the next Initialize waits for this
    /// one again and does not start the network twice.
    /// </summary>
    AsyncAction? start;
    /// <summary>
    /// True from Initialize until BringUp ends; a second call in between is refused.
    /// </summary>
    bool isBusy;
    bool isTest;
    AdMobRewardVideo[]? preloadRewadedLst;

    public override ProviderType Type => ProviderType.AdMob;

    /// <summary>The network's name for the place where the videos are shown.</summary>
    public string RewardUnitId { get; set; } = "";

    public int PreloadRewardedCount { get; set; } = 2;

    static IAdNetwork Network => GlobalApp.Resolve<IAdNetwork>();

    public override AsyncAction Initialize(bool isTest)
    {
        if (IsValid) return AsyncAction.FromResult(true);
        if (isBusy) return AsyncAction.FromResult(false, message: "Admob is on initializing...");
        isBusy = true;
        this.isTest = isTest;
        return ActionRoutine.Start(BringUp);
    }

    /// <summary>When there is none, some are loaded for the next time.</summary>
    public override bool IsRewardVideoAvailable()
    {
        if (preloadRewadedLst == null) return false;
        if (preloadRewadedLst.Any(static video => video.IsLoaded)) return true;
        Preload();
        return false;
    }

    public override AsyncAction<AdsCode> ShowRewardVideo() => ActionRoutine.Start<AdsCode>(Show);

    IEnumerator BringUp(AsyncAction result)
    {
        GameLogger.I.Log("[AdMobProvider] init");
        if (start == null)
        {
            var answer = start = new AsyncAction();
            Network.Initialize(status =>
            {
                GameLogger.I.Log($"[AdMobProvider] initialized: {status}");
                answer.Invoke(true);
            });
        }
        yield return WaitFor(() => start.IsDone, InitTimeoutInSecs);
        // An answer that comes later counts at the next try.
        var isReady = start.IsDone;
        if (isReady && IsMainNetwork)
        {
            preloadRewadedLst = [.. Enumerable.Range(0, PreloadRewardedCount).Select(static _ => new AdMobRewardVideo(Network))];
            var loads = Preload();
            // One finished load is enough to go on. Neither a failed load nor this timeout changes
            // isReady.
            yield return WaitFor(() => loads.Any(static load => load.IsDone), PreloadTimeoutInSecs);
        }
        (IsValid, isBusy) = (isReady, false);
        result.Invoke(IsValid, IsValid ? "OK" : "Timeout");
    }

    IEnumerator Show(AsyncAction<AdsCode> result)
    {
        if (!IsValid || preloadRewadedLst == null)
        {
            result.Invoke(false, "NotReady", AdsCode.NotReady);
            yield break;
        }
        if (FindReady() is not { } video)
        {
            // Waits for the first load to finish, which may have failed, so the set is searched
            // again afterwards.
            yield return Preload().WhenAny();
            if (FindReady() is not { } late)
            {
                GameLogger.I.Log("[AdMobProvider] no preload rewardVideo found: NULL");
                result.Invoke(false, "NotReady", AdsCode.NotReady);
                yield break;
            }
            video = late;
        }
        var show = video.Show();
        yield return show;
        // A video that was closed is used up, so it is loaded again for the next time, without
        // waiting.
        if (show.Result is AdsCode.Closed or AdsCode.CloseButRewarded) Load(video);
        // Only a video that earned its reward is a success. Closing it early fails with
        // ADS_CLOSE_TOO_SOON; other outcomes carry no code string.
        if (show.Result == AdsCode.CloseButRewarded) result.Invoke(true, "OK");
        else result.WithCodeStr(show.Result == AdsCode.Closed ? "ADS_CLOSE_TOO_SOON" : null).Invoke(false, show.Message, show.Result);
    }

    /// <summary>
    /// Callers must have checked that the set exists. A video still on screen is passed over.
    /// </summary>
    AdMobRewardVideo? FindReady() => Array.Find(preloadRewadedLst!, static video => video is { IsLoaded: true, IsShowing: false });

    /// <summary>
    /// Makes an array, so each load starts once, here; a lazy sequence would start them again
    /// whenever BringUp looks through it.
    /// </summary>
    AsyncAction[] Preload() => [.. preloadRewadedLst!.Where(static video => !video.IsLoaded).Select(Load)];

    AsyncAction Load(AdMobRewardVideo video) => video.Load(isTest, RewardUnitId);
}
