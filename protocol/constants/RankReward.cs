/*
 * Carries one reward's item, quantity and parent id, unchecked.
 */
namespace Tolvix.Protocol;

public sealed class RankReward
{
    public string? ItemName;
    public long ItemQuantity;
    public int ItemId;
    public int ParentId;
}
