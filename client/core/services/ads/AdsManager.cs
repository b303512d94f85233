/*
 * Starts the active advertising providers and passes requests for videos to the one chosen as
 * main. Initialize finds that provider through mediationDefine, marks it and starts the BringUp
 * routine, which initializes the others one after another and the main one last. The main
 * provider's result alone decides IsReady, and ShowRewardVideo refuses until that is true.
 */
using System.Collections;

namespace Tolvix.Core;

/// <summary>Brings the advertising networks up, the main one last, and shows its videos. The template says which ones there are.</summary>
public sealed class AdsManager : Component, IAdsManager
{
    AdsProviderBase? mainNetwork;
    bool isBusy;

    public List<AdsProviderBase> providers { get; set; } = [];

    /// <summary>The main network of each platform.</summary>
    public Dictionary<Platform, ProviderType> mediationDefine { get; set; } = [];

    public bool IsReady { get; private set; }

    public AsyncAction Initialize(bool isOnTestMode)
    {
        if (IsReady) return AsyncAction.FromResult(true);
        if (isBusy) return AsyncAction.FromResult(false, codeStr: "ADS_INIT_BUSY");
        var active = providers.Where(static provider => provider.IsActive).ToArray();
        if (active.Length == 0)
        {
            GameLogger.I.Log("@@ [AdsManager] no active providers");
            // This success leaves IsReady false, so ShowRewardVideo still answers NotReady
            // afterwards.
            return AsyncAction.FromResult(true, "OK");
        }
        var main = active.Where(provider => mediationDefine.TryGetValue(Platform.PC, out var type) && provider.Type == type).ToArray();
        // Exactly one active provider must match: two active ones of the defined type give
        // ADS_MULTIPLE_MAIN_MEDIATION, and a platform without an entry gives
        // ADS_NO_MAIN_MEDIATION.
        if (main.Length != 1) return AsyncAction.FromResult(false, codeStr: main.Length == 0 ? "ADS_NO_MAIN_MEDIATION" : "ADS_MULTIPLE_MAIN_MEDIATION");
        mainNetwork = main[0];
        // Has to be set before BringUp, because a provider may read it while it starts:
        // IronSourceAdsManager waits for a first video only if it is the main one.
        mainNetwork.IsMainNetwork = true;
        var result = new AsyncAction();
        StartRoutine(BringUp(active, mainNetwork, isOnTestMode, result));
        return result;
    }

    public AsyncAction<AdsCode> ShowRewardVideo() =>
        !IsReady ? AsyncAction<AdsCode>.FromResult(false, AdsCode.NotReady, codeStr: "ADS_NOT_INIT")
        : !mainNetwork!.IsRewardVideoAvailable() ? AsyncAction<AdsCode>.FromResult(false, AdsCode.NotFound, codeStr: "ADS_NO_VIDEO_AVAILABLE")
        : mainNetwork.ShowRewardVideo();

    IEnumerator BringUp(AdsProviderBase[] active, AdsProviderBase main, bool isOnTestMode, AsyncAction result)
    {
        var start = World.Current.Time.Real;
        isBusy = true;
        // Each one is waited for, but its result isn't looked at, so a failure here doesn't stop
        // the main network.
        foreach (var provider in active)
            if (provider != main) yield return provider.Initialize(isOnTestMode);
        var ready = main.Initialize(isOnTestMode);
        yield return ready;
        isBusy = false;
        IsReady = ready.IsSuccess;
        GameLogger.I.Log($"@@ [AdsManager] initialized: {IsReady}, in: {World.Current.Time.Real - start}s");
        result.Invoke(ready);
    }
}
