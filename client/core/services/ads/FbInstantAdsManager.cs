/*
 * Puts requests to the web page and waits a limited time for the answers, which come back as JSON
 * through HandleFBInstantMessage. Initialize and ShowRewardVideo both go through Run, which first
 * asks whether the page supports ads, then makes the call and turns the answer into success or an
 * error text. Without a page there is no support, so both end in failure.
 */
using Newtonsoft.Json;

namespace Tolvix.Core;

/// <summary>Shows the videos of the social network's host for games, when the program runs inside its page.</summary>
public sealed class FbInstantAdsManager : Component, IAdsManager
{
    const string Success = "success";
    const float LongestAnswer = 2;
    const float LongestStart = 10;

    /// <summary>A video may take minutes, and whoever has watched it wants the reward.</summary>
    const float LongestVideo = 300;

    readonly PageRequests requests = new();

    public bool IsReady { get; private set; }

    static IWebPage? Page => WebglUtils.I is { HasPage: true } bridge ? bridge.Page : null;

    public async Task<bool> IsSupported() => Page is { } page && await requests.Ask(page.FBInstantAds_IsSupported, LongestAnswer) is { code: Success };

    public AsyncAction Initialize(bool isOnTestMode)
    {
        var result = new AsyncAction();
        var placement = GlobalApp.Resolve<IConfigAll>().ConfigConstants.GetString(ConstantEnums.FbInstantPlacementId) ?? "test";
        // Nobody awaits Run itself: the caller gets the result at once and learns the outcome when
        // Run invokes it.
        Run((page, id) => page.FBInstantAds_Initialize(id, placement), LongestStart, result.Invoke).Forget();
        return result;
    }

    public AsyncAction<AdsCode> ShowRewardVideo()
    {
        var result = new AsyncAction<AdsCode>();
        Run(static (page, id) => page.FBInstantAds_ShowRewarded(id), LongestVideo, (isShown, message) => result.Invoke(isShown, message, isShown ? AdsCode.CloseButRewarded : AdsCode.None)).Forget();
        return result;
    }

    /// <summary>The page calls this by name with its answers.</summary>
    public void HandleFBInstantMessage(string messageJson)
    {
        GameLogger.I.Log($"HandleFbInstantMessage: {messageJson}");
        try
        {
            // The JSON text null is skipped and text that can't be parsed is logged. Either way
            // the waiting request gets no answer from it and can only run into its time limit.
            if (JsonConvert.DeserializeObject<PageResponse>(messageJson) is { } message) requests.Answer(message);
        }
        catch (JsonException exception)
        {
            Log.Error($"Error handling FB Instant Ads message: {exception.Message}");
        }
    }

    async Task Run(Action<IWebPage, string> call, float seconds, Action<bool, string> tell)
    {
        if (!await IsSupported())
        {
            tell(false, "not_supprted");
            return;
        }
        var answer = await requests.Ask(id => call(Page!, id), seconds);
        IsReady = answer is { code: Success };
        // No answer in time is told as "timeout"; an answer other than success passes on its own
        // code.
        tell(IsReady, IsReady ? "OK" : answer?.code ?? "timeout");
    }
}
