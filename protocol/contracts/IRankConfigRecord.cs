namespace Tolvix.Protocol;

/// <summary>One rank of the ladder.</summary>
public interface IRankConfigRecord
{
    int RankId { get; }
    string? Name { get; }
    long FromElo { get; }
    long ToElo { get; }
    int Medal { get; }

    /// <summary>For reaching the rank.</summary>
    IItem[] UpRewards { get; }

    /// <summary>For ending the season with it.</summary>
    IItem[] FinalRewards { get; }
}
