namespace Tolvix.Protocol;

/// <summary>What the shops sell.</summary>
public sealed class ConfigShop() : CsvConfigBase<ConfigShopRecord>(headerRowCount: 2, requiredColumn: 0, isProtected: true);

public sealed class ConfigShopRecord : CsvConfigRow
{
    [Column(0)] public int Id;
    [Column(1)] public string Name = "";
    /// <summary>The product's id in the platform's store.</summary>
    [Column(2)] public string Sku = "";
    [Column(3)] public ShopCategory Category;
    [Column(4)] public LimitType LimitType;
    [Column(5)] public int LimitCount;
    [Column(6)] public PriceType CurrencyType = PriceType.None;
    [Column(7)] public long CurrencyAmount;
    [Column(8)] public ShopTag Tag;
    [Column(12)] public bool Active;
    [Column(13)] public FullfillType FullfillType;
    [Column(14)] public bool IsGlobalSell;
    [Column(15)] public long GlobalSellPrice;
    [Column(16)] public bool IsPersonalSell;
    [Column(17)] public string PersonalSellPrices = "";

    /// <summary>What a buyer gets: one item for each row.</summary>
    public ConfigShopItem[] Items = [];

    /// <summary>Purchases count towards the limit from here on: since midnight, Monday or the first of the month in Vietnam, or for so long.</summary>
    public long LimitBegan(long now)
    {
        var here = DateTimeOffset.FromUnixTimeMilliseconds(now).ToOffset(TimeSpan.FromHours(7));
        var today = here - here.TimeOfDay;
        return (LimitType switch
        {
            LimitType.Min => here.AddMinutes(-1),
            LimitType.Hour => here.AddHours(-1),
            LimitType.Day => today,
            LimitType.Week => today.AddDays(-(((int)today.DayOfWeek + 6) % 7)),
            LimitType.Month => today.AddDays(1 - today.Day),
            _ => DateTimeOffset.UnixEpoch,
        }).ToUnixTimeMilliseconds();
    }

    public override void Read(string?[][] rows)
    {
        base.Read(rows);
        Items = [.. Enumerable.Range(0, RowCount).Select(row => new ConfigShopItem
        {
            ItemName = GetString(row, 9),
            Amount = GetLong(row, 10),
            ItemId = GetInt(row, 11),
        })];
    }
}

public sealed class ConfigShopItem
{
    public string? ItemName;
    public long Amount;
    public int ItemId;
}
