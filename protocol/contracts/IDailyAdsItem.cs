namespace Tolvix.Protocol;

/// <summary>One step of the daily rewards for watched ads.</summary>
public interface IDailyAdsItem
{
    IItem[] GetRewards();
    bool IsClaimed();
    bool IsFree();
    bool IsLocked();
}
