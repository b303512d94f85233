namespace Tolvix.Protocol;

/// <summary>A player's row of a tournament's ranking.</summary>
public interface ITourneyPlayerRank
{
    string? UserId { get; }
    int Rank { get; }
    string Name { get; set; }
    string Avatar { get; set; }
    string Frame { get; set; }
    IItem[] Items { get; }
}
