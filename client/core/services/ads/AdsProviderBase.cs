namespace Tolvix.Core;

/// <summary>The advertising networks that a provider can stand for.</summary>
public enum ProviderType { UnityAds, AdMob, IronSource }

/// <summary>An advertising network. <see cref="AdsManager"/> brings all of them up and shows the videos of one.</summary>
public abstract class AdsProviderBase : Component
{
    public abstract ProviderType Type { get; }

    /// <summary>Takes part on this platform.</summary>
    public bool IsActive { get; set; } = true;

    /// <summary>Its videos are the ones that are shown.</summary>
    [NotAuthored]
    public bool IsMainNetwork { get; set; }

    public abstract AsyncAction Initialize(bool isTest);

    public abstract bool IsRewardVideoAvailable();

    /// <summary>Succeeds when the player has earned the reward. One at a time.</summary>
    public abstract AsyncAction<AdsCode> ShowRewardVideo();
}
