/*
 * Each row pairs an item and an amount with a limit; the Column numbers must follow the table's
 * layout, below its two header rows.
 */
namespace Tolvix.Protocol;

/// <summary>What watched videos are worth.</summary>
public sealed class ConfigAds() : CsvConfigBase<ConfigAdsRecord>(headerRowCount: 2, requiredColumn: 0, isProtected: true);

public sealed class ConfigAdsRecord : CsvConfigRow
{
    [Column(0)] public int Id;
    [Column(1)] public string Description = "";
    [Column(2)] public string ItemName = "";
    [Column(3)] public int Amount;
    [Column(4)] public LimitType LimitType;
    [Column(5)] public int LimitTimes;
    [Column(6)] public int ItemId;
}
