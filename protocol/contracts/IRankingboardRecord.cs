namespace Tolvix.Protocol;

/// <summary>A leaderboard.</summary>
public interface IRankingboardRecords
{
    string? Type { get; }

    /// <summary>The best first.</summary>
    IRankingboardRecord[] Records { get; }

    IRankingboardRecord? Me { get; }
}

/// <summary>A user's row of a leaderboard.</summary>
public interface IRankingboardRecord
{
    string? Id { get; }
    string? UserId { get; }
    string? Avatar { get; }
    string? DisplayName { get; }
    string? AvatarFrame { get; }
    /// <param name="now">Milliseconds since 1970.</param>
    bool IsVip(long now);
    long Score { get; }
    int Position { get; }
    string? EmojiStatus { get; }
    int ConfigRankId { get; }
    string RankedFrame { get; }
    int RankedMedal { get; }
    long SubScore { get; }
    int[] SkinIds { get; }
}
