namespace Tolvix.Protocol;

/// <summary>What the character in the lobby does and says by itself.</summary>
public sealed class ConfigCharacterAutoAnim() : CsvConfigBase<ConfigCharacterAutoAnimRecord>(headerRowCount: 1, requiredColumn: 0, isProtected: true);

public sealed class ConfigCharacterAutoAnimRecord : CsvConfigRow
{
    [Column(0)] public int Id;
    /// <summary>The key of what it says.</summary>
    [Column(1)] public string RefName = "";
    [Column(2)] public CharacterAnimType Name;
    [Column(3)] public CharacterAnimTrigger Trigger;
    [Column(4)] public string Description = "";
}
