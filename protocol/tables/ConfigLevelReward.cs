namespace Tolvix.Protocol;

public sealed class ConfigLevelReward() : CsvConfigBase<ConfigLevelRewardRecord>(headerRowCount: 1, requiredColumn: 0, isProtected: true);

public sealed class ConfigLevelRewardRecord : CsvConfigRow, IItem
{
    [Column(0)] public int LevelId;
    [Column(1)] public string ItemRefName = "";
    [Column(2)] public long ItemQuantity;
    [Column(3)] public int ItemId;
    /// <summary>The box that is shown for all rewards of the level, named by one of them.</summary>
    [Column(4)] public string VisualItemId = "";

    public int GetId() => ItemId;

    public long GetQuantity() => ItemQuantity;
}
