namespace Tolvix.Protocol;

/// <summary>How a user stands in the ranked season.</summary>
public interface IUserRank
{
    string? UserId { get; set; }
    int Elo { get; }

    /// <summary>The points that people see.</summary>
    int RelativeElo { get; }

    /// <summary>0 without a rank.</summary>
    int ConfigRankId { get; }

    string RankedName { get; }

    /// <summary>An avatar frame's item id.</summary>
    string RankedFrame { get; }

    int RankedMedal { get; }

    void UpdateData(int elo, int publicElo, RankedConfigLevel? rank);
}
