namespace Tolvix.Core;

/// <summary>What a service's own library does that chooses among several advertising networks. It answers later, on the main thread.</summary>
public interface IAdMediation
{
    bool IsRewardedVideoAvailable { get; }

    void SetConsent(bool isGiven);

    void SetMetaData(string key, string value);

    void SetAdaptersDebug(bool isOn);

    void ShouldTrackNetworkState(bool isOn);

    void ValidateIntegration();

    /// <summary>Gets rewarded videos ready for the user, and tells the listener from then on.</summary>
    void Initialize(string appKey, string userId, IAdMediationListener listener);

    void ShowRewardedVideo();

    void OnApplicationPause(bool isPaused);
}

public interface IAdMediationListener
{
    void OnInitialized();
    void OnInitFailed(int code, string message);
    void RewardedVideoOnAdAvailable();
    void RewardedVideoOnAdUnavailable();
    void RewardedVideoOnAdOpenedEvent();

    /// <summary>The player has earned the reward. The video is still open.</summary>
    void RewardedVideoOnAdRewardedEvent();

    void RewardedVideoOnAdClosedEvent();
    void RewardedVideoOnAdShowFailedEvent();
    void RewardedVideoOnAdClickedEvent();
}
