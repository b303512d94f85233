/*
 * Gives the table of texts its columns and leaves the reading to the base class, which parses the
 * text as it comes because the table is not protected.
 */
namespace Tolvix.Protocol;

/// <summary>The texts of all languages by key.</summary>
public sealed class ConfigLocalization() : CsvConfigBase<ConfigLocalizationRecord>(headerRowCount: 1, requiredColumn: 0, isProtected: false);

/// <summary>
/// The column numbers must agree with the header and rows that ConfigFiles.ReadTexts writes.
/// </summary>
public sealed class ConfigLocalizationRecord : CsvConfigRow
{
    [Column(0)] public string Id = "";
    [Column(1)] public string Flag = "";
    [Column(2)] public string ApproveStatus = "";
    [Column(3)] public string English = "";
    [Column(4)] public string MandarinSimplified = "";
    [Column(5)] public string MandarinTraditional = "";
    [Column(6)] public string Indonesian = "";
    [Column(7)] public string Vietnamese = "";
    [Column(8)] public string Thai = "";
    [Column(9)] public string Japanese = "";
    [Column(10)] public string Korean = "";
}
