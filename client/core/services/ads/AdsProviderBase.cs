using System.Collections;

namespace Tolvix.Core;

/// <summary>The advertising networks that a provider can stand for.</summary>
public enum ProviderType { UnityAds, AdMob, IronSource }

/// <summary>An advertising network. <see cref="AdsManager"/> brings all of them up and shows the videos of one.</summary>
public abstract class AdsProviderBase : Component
{
    public abstract ProviderType Type { get; }

    /// <summary>Takes part on this platform.</summary>
    public bool IsActive { get; set; } = true;

    /// <summary>So long the network may take to get ready.</summary>
    public float InitTimeoutInSecs { get; set; } = 5;

    /// <summary>So long the start waits for the main network's first video.</summary>
    public float PreloadTimeoutInSecs { get; set; } = 3;

    /// <summary>Its videos are the ones that are shown.</summary>
    [NotAuthored]
    public bool IsMainNetwork { get; set; }

    /// <summary>The network is ready.</summary>
    public bool IsValid { get; protected set; }

    /// <summary>Fails when the network doesn't get ready in time. It can be tried again.</summary>
    public abstract AsyncAction Initialize(bool isTest);

    public abstract bool IsRewardVideoAvailable();

    /// <summary>Succeeds when the player has earned the reward. One at a time.</summary>
    public abstract AsyncAction<AdsCode> ShowRewardVideo();

    protected static IEnumerator WaitFor(Func<bool> condition, float seconds)
    {
        for (var end = World.Current.Time.Real + seconds; !condition() && World.Current.Time.Real < end;) yield return null;
    }
}
