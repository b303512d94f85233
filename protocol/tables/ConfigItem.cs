namespace Tolvix.Protocol;

/// <summary>Every item but the outfit pieces, which join when all tables are loaded.</summary>
public sealed class ConfigItem() : CsvConfigBase<ConfigItemRecord>(headerRowCount: 2, requiredColumn: 0, isProtected: true)
{
    Dictionary<int, ConfigItemRecord>? map;

    /// <summary>Of several records with an id the last counts.</summary>
    public ConfigItemRecord? GetConfigItemById(int id)
    {
        if (map == null)
        {
            map = [];
            foreach (var record in Records) map[record.Id] = record;
        }
        return map.GetValueOrDefault(id);
    }

    protected override void DropLookups() => map = null;
}

public sealed class ConfigItemRecord : CsvConfigRow
{
    [Column(0)] public int Id;
    [Column(1)] public string Name = "";
    [Column(2)] public string Type = "";
    [Column(3)] public LimitType LimitType;
    [Column(4)] public int LimitTime;
    [Column(5)] public string StatsType = "";
    [Column(6)] public string StatsParam = "";
    [Column(7)] public ItemRarity Rarity;
    [Column(8)] public string Thumb = "";
    /// <summary>The Vietnamese name.</summary>
    [Column(9)] public string Description = "";
    [Column(10)] public PriceType CurrencyType = PriceType.None;
    [Column(11)] public long CurrencyAmount;
    [Column(12)] public bool ShopActive;
    /// <summary>The English name.</summary>
    [Column(13)] public string English = "";
    [Column(14)] public bool EggBasketActive;
}
