/*
 * Plays the AdsVideo scene in place of a mediated video and tells the listener that it opened, was
 * rewarded if watched to the end, and closed. Initialize has to finish first: without a listener
 * no video is available and ShowRewardedVideo does nothing.
 */
namespace Tolvix.Core;

/// <summary>Stands in for the service on machines that have none. Its one video is always ready.</summary>
public sealed class LocalAdMediation : IAdMediation
{
    IAdMediationListener? listener;

    public bool IsRewardedVideoAvailable => listener != null && UIManager.I.Exists();

    public void SetConsent(bool isGiven) { }

    public void SetMetaData(string key, string value) { }

    public void SetAdaptersDebug(bool isOn) { }

    public void ShouldTrackNetworkState(bool isOn) { }

    public void ValidateIntegration() { }

    public async void Initialize(string appKey, string userId, IAdMediationListener listener)
    {
        // Puts the answers off to a later frame, since the interface promises them after the call
        // and not within it.
        await World.Current.NextFrame();
        this.listener = listener;
        listener.OnInitialized();
        listener.RewardedVideoOnAdAvailable();
    }

    public async void ShowRewardedVideo()
    {
        if (listener == null || UIManager.I is not { } screens) return;
        var video = AdsVideo.Open(screens.DialogContainer);
        listener.RewardedVideoOnAdOpenedEvent();
        // The reward must come before the closing, because IronSourceAdsManager settles the
        // outcome when the video closes.
        if (await video.Watched) listener.RewardedVideoOnAdRewardedEvent();
        listener.RewardedVideoOnAdClosedEvent();
    }

    public void OnApplicationPause(bool isPaused) { }
}
