namespace Tolvix.Protocol;

/// <summary>The account levels, the lowest first.</summary>
public sealed class ConfigLevel() : CsvConfigBase<ConfigLevelRecord>(headerRowCount: 1, requiredColumn: 0, isProtected: true)
{
    public ConfigMap<int, ConfigLevel, ConfigLevelRecord> Map => field ??= new(this, static record => record.Id);

    protected override void DropLookups() => Map.Drop();
}

public sealed class ConfigLevelRecord : CsvConfigRow
{
    [Column(0)] public int Id;
    /// <summary>All the exp it takes to reach the level.</summary>
    [Column(1)] public long Exp;
    [Column(2)] public string QuestType = "";
    [Column(3)] public string QuestScore = "";
}
