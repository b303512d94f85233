/*
 * Makes text, product and item records out of skins and items. Each conversion returns a new
 * record and adds it to no table; that is left to the caller. Products chains the skins' products
 * and then the items', converting them only as the sequence is walked, and leaves out those whose
 * IsValidConverted is false.
 */
namespace Tolvix.Protocol;

/// <summary>Records that follow from those of other tables.</summary>
public static class ConvertedRecords
{
    const string Font = "font=heading";

    /// <summary>Before the skin's id, this is the product's name in the platform's store.</summary>
    public static string SkinSkuPrefix { get; set; } = "skin.";

    /// <summary>
    /// Skin 12 gets the key SKIN_12. Languages other than English and Vietnamese stay empty.
    /// </summary>
    public static ConfigLocalizationRecord ToText(ConfigSkinRecord skin) =>
        new() { Id = $"SKIN_{skin.Id}", Flag = Font, English = skin.English, Vietnamese = skin.Name };

    /// <summary>
    /// The Vietnamese text comes from Description, not from Name.
    /// </summary>
    public static ConfigLocalizationRecord ToText(ConfigItemRecord item) =>
        new() { Id = $"ITEM_NAME_{item.Id}", Flag = Font, English = item.English, Vietnamese = item.Description };

    /// <summary>What is for sale because it has a price, beside the shop's own products.</summary>
    public static IEnumerable<ConfigShopRecord> Products(ConfigSkin skins, ConfigItem items) =>
        skins.Records.Select(ToProduct).Concat(items.Records.Select(ToProduct)).Where(static product => product.IsValidConverted);

    /// <summary>
    /// A skin counts as a product once it has a price type, even if it is not active in the shop;
    /// Active carries that separately.
    /// </summary>
    public static ConfigShopRecord ToProduct(ConfigSkinRecord skin)
    {
        // Only a price in VND leads to the platform's store: skin 12 then gets the Sku "skin.12"
        // under the default prefix. The prefix is read here, so changing it does not reach
        // products already made.
        var isPaidWithMoney = skin.PriceType == PriceType.VND;
        return new()
        {
            Id = skin.Id,
            Name = skin.Name,
            Sku = isPaidWithMoney ? $"{SkinSkuPrefix}{skin.Id}" : "",
            Category = isPaidWithMoney ? ShopCategory.IAP : ShopCategory.Internal,
            LimitType = LimitType.LifeTime,
            LimitCount = 1,
            CurrencyType = skin.PriceType,
            CurrencyAmount = skin.PriceAmount,
            Tag = skin.Tag,
            Items = [new() { ItemName = skin.Name, Amount = 1, ItemId = skin.Id }],
            Active = skin.ShopActive,
            IsPersonalSell = skin.IsPersonalSell,
            PersonalSellPrices = skin.PersonalSellPrices,
            IsValidConverted = skin.PriceType != PriceType.None,
        };
    }

    /// <summary>
    /// Unlike a skin, an item is a product only while it is active in the shop, and it stays
    /// Internal with an empty Sku whatever its currency.
    /// </summary>
    public static ConfigShopRecord ToProduct(ConfigItemRecord item) => new()
    {
        Id = item.Id,
        Name = item.Name,
        Category = ShopCategory.Internal,
        LimitType = LimitType.LifeTime,
        LimitCount = 1,
        CurrencyType = item.CurrencyType,
        CurrencyAmount = item.CurrencyAmount,
        Items = [new() { ItemName = item.Name, Amount = 1, ItemId = item.Id }],
        Active = item.ShopActive,
        IsValidConverted = item.ShopActive,
    };

    /// <summary>
    /// Description stays empty, so the Vietnamese text has to come from the skin's own ToText, not
    /// from this record.
    /// </summary>
    public static ConfigItemRecord ToItem(ConfigSkinRecord skin) => new()
    {
        Id = skin.Id,
        Name = $"{skin.Type} {skin.Name}",
        Type = "Equipment",
        LimitTime = 1,
        Rarity = skin.Rarity,
        CurrencyType = skin.PriceType,
        CurrencyAmount = skin.PriceAmount,
        ShopActive = skin.ShopActive,
        English = skin.English,
        EggBasketActive = skin.EggBasketActive,
    };
}
