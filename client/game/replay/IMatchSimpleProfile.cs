namespace Vostrel.Game;

/// <summary>A player as a recorded match shows them.</summary>
public interface IMatchSimpleProfile
{
    string? Avatar { get; }
    string? Frame { get; }
    string? DisplayName { get; }
    int GetConfigRankId();
    string GetRankedFrame();
}
