namespace Tolvix.Core;

/// <summary>What this device remembers for the game. The numbers outlive a change of the account.</summary>
public interface ILocalStore : ILocalBaseStore
{
    /// <summary>Which screens have already opened by themselves.</summary>
    StringProperty AutoPopupState { get; }

    StringProperty CurrentRoomFilter { get; }

    long UsedFreeBlockMatchingTimes { get; set; }

    long LastUsedFreeBlockMatching { get; set; }

    /// <summary>When the present match-making block began, in trusted milliseconds; 0 for none.</summary>
    long BlockMatchingFromTime { get; set; }

    /// <summary>The start of a match that must not be left, in trusted milliseconds; 0 when there is none.</summary>
    long IsOnBlockableMatch { get; set; }

    /// <summary>How long the present block lasts, in milliseconds.</summary>
    long BlockMatchingTime { get; set; }
}
