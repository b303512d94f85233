namespace Tolvix.Core;

/// <summary>How a rewarded video ended.</summary>
public enum AdsCode
{
    None = 0,
    NotFound = 1,
    NotReady = 2,
    Busy = 3,
    FailedToShow = 4,
    Showed = 5,
    Closed = 6,
    CloseButRewarded = 7,
    NotImplemented = 8,
}

/// <summary>Plays rewarded videos, one at a time.</summary>
public interface IAdsManager
{
    bool IsReady { get; }

    AsyncAction Initialize(bool isOnTestMode);

    /// <summary>Succeeds when the player has earned the reward.</summary>
    AsyncAction<AdsCode> ShowRewardVideo();
}
