/*
 * Fixes the words used for competitions, their rewards and the states of both. Most are bare
 * strings that are matched exactly, case included. CompetitiveType is the one enum converted here,
 * by the two switches of TLMNCompetitive, which have to be extended together.
 */
namespace Tolvix.Protocol;

public enum CompetitiveType
{
    Normal,
    Rank,
    Week,
}

/// <summary><see cref="CompetitiveType"/> as the servers write it.</summary>
public static class TLMNCompetitive
{
    public const string Normal = "normal";
    public const string Rank = "rank";
    public const string Week = "week";

    /// <summary>
    /// A member without an arm of its own is written as "normal" and raises no error.
    /// </summary>
    public static string FromEnum(CompetitiveType type) => type switch
    {
        CompetitiveType.Rank => Rank,
        CompetitiveType.Week => Week,
        _ => Normal,
    };

    /// <summary>
    /// Null, unknown text and other casing all become Normal: "rank" gives Rank, but "RANK" does
    /// not.
    /// </summary>
    public static CompetitiveType ToEnum(string? type) => type switch
    {
        Rank => CompetitiveType.Rank,
        Week => CompetitiveType.Week,
        _ => CompetitiveType.Normal,
    };
}

public enum RankRewardType
{
    NONE,
    RANK_UP,
    RANK_END,
    RANK_QUEST,
}

public static class GameTournamentType
{
    /// <summary>
    /// Upper case, unlike TLMNCompetitive.Rank, so the two strings are not interchangeable.
    /// </summary>
    public const string Rank = "RANK";
    public const string Week = "WEEK";
}

public static class GameTournamentRewardType
{
    public const string RankUp = "RANK_UP";
    public const string RankEnd = "RANK_END";
    public const string RankQuest = "RANK_QUEST";
}

public static class GameTournamentRewardStatus
{
    public const string Active = "active";
    public const string Claimed = "claimed";
    public const string Completed = "completed";
}

public static class TourneyCategory
{
    public const string daily = nameof(daily);
    public const string weekly = nameof(weekly);
    public const string vip = nameof(vip);
    public const string quick = nameof(quick);
    /// <summary>
    /// Spelled out because the value differs from the member's name, while the others take theirs
    /// from nameof.
    /// </summary>
    public const string test = "test_tourney";
}

public static class TourneyJoinState
{
    public const string NotJoined = "not_joined";
    public const string Registered = "registered";
    public const string Active = "active";
    public const string Eliminated = "eliminated";
}

public static class StaminaType
{
    public const string Rank = "ranked";
    public const string SatPhat = "sat_phat";
}
