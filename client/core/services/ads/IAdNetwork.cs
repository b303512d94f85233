namespace Tolvix.Core;

/// <summary>What an advertising network's own library does. It calls back on the main thread, later than it was called.</summary>
public interface IAdNetwork
{
    /// <param name="onReady">Called once, with what is ready, for the log.</param>
    void Initialize(Action<string> onReady);

    /// <param name="onLoaded">Called once, with a video or with what went wrong.</param>
    void Load(string unitId, Action<IRewardedAd?, string?> onLoaded);
}

/// <summary>A loaded video. It can be shown once.</summary>
public interface IRewardedAd
{
    event Action? Opened;

    /// <summary>With what went wrong.</summary>
    event Action<string>? FailedToShow;

    event Action? Closed;

    /// <summary>The network has earned something by it.</summary>
    event Action? Paid;

    /// <param name="onRewarded">Called when the player has earned the reward, which comes before the closing.</param>
    void Show(Action onRewarded);

    void Destroy();
}
