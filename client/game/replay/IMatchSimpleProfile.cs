namespace Tolvix.Game;

/// <summary>A player as a recorded match shows them.</summary>
public interface IMatchSimpleProfile
{
    string? ProfileId { get; }
    string? DisplayName { get; }
    string? Avatar { get; }
    string? Frame { get; }
    int GetConfigRankId();
    string GetRankedFrame();
    long GetGold();
    long GetSilver();
    int[] GetEquipedSkinIds();
}
