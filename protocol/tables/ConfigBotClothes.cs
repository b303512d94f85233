/*
 * Unlike a table keyed on its id, this one requires column 2, the SkinSet, and has a single header
 * row.
 */
namespace Tolvix.Protocol;

/// <summary>How the server's own players dress.</summary>
public sealed class ConfigBotClothes() : CsvConfigBase<ConfigBotClothesRecord>(headerRowCount: 1, requiredColumn: 2, isProtected: false);

public sealed class ConfigBotClothesRecord : CsvConfigRow
{
    [Column(0)] public int Id;
    [Column(1)] public string Uuid = "";
    [Column(2)] public string SkinSet = "";
}
