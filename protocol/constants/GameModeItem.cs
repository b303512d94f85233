/*
 * Carries the coin and level limits of one entry, unchecked.
 */
namespace Tolvix.Protocol;

public sealed class GameModeItem
{
    public int Id;
    public int MinCoin;
    public int MaxCoin;
    public int LowestLevel;
    public int HighestLevel;
}
