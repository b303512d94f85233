/*
 * Gates reward videos behind Initialize: a request made earlier opens nothing and gets a failed
 * result with NotReady.
 */
namespace Vostrel.Core;

/// <summary>Shows the stand-in's videos above everything else.</summary>
public sealed class AdsManager : Component, IAdsManager
{
    public bool IsReady { get; private set; }

    public AsyncAction Initialize(bool isOnTestMode)
    {
        IsReady = true;
        return AsyncAction.FromResult(true);
    }

    /// <summary>
    /// UIManager.I must exist by now, since the video opens in its DialogContainer.
    /// </summary>
    public AsyncAction<AdsCode> ShowRewardVideo() =>
        IsReady ? AdsVideo.Open(UIManager.I!.DialogContainer).Watched : AsyncAction<AdsCode>.FromResult(false, AdsCode.NotReady, codeStr: "ADS_NOT_INIT");
}
