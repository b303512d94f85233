namespace Tolvix.Protocol;

/// <summary>What the character's animations are called in its skeleton.</summary>
public sealed class ConfigCharacterAnim() : CsvConfigBase<ConfigCharacterAnimRecord>(headerRowCount: 1, requiredColumn: 0, isProtected: true)
{
    /// <summary>The table's first animation stands in for a missing one.</summary>
    public string GetAnim(CharacterAnimType type) =>
        (Records.FirstOrDefault(record => record.Name == type) ?? Records.FirstOrDefault())?.SpineAnim ?? "";
}

public sealed class ConfigCharacterAnimRecord : CsvConfigRow
{
    [Column(0)] public CharacterAnimType Name;
    [Column(1)] public string SpineAnim = "";
    [Column(2)] public string Description = "";
}
