namespace Tolvix.Game;

/// <summary>What people read about a product.</summary>
static class ProductNames
{
    /// <summary>Its own name, or what it consists of.</summary>
    public static string NameOf(ConfigShopRecord product) =>
        LocalizationManager.I!.TryGet($"SHOP_PRODUCT_{product.Id}", out var name) ? name : ListOf(product);

    /// <summary>What it is good for, or simply "150 Vora, 500K Gold, 5× Hammer".</summary>
    public static string ContentOf(ConfigShopRecord product) => LocalizationManager.I!.TryGet($"SHOP_PRODUCT_TEXT_{product.Id}", out var text) ? text : ListOf(product);

    static string ListOf(ConfigShopRecord product) => string.Join(", ", product.Items.Select(static item =>
        InventoryConst.IsSkin(item.ItemId) ? LocalizationManager.I!.Get($"SKIN_{item.ItemId}")
        : item.Amount == 1 ? LocalizationManager.I!.Get($"ITEM_NAME_{item.ItemId}")
        : $"{Utils.FormatItemQuantity(item.ItemId, item.Amount)}{(InventoryConst.IsCurrency(item.ItemId) ? "" : "×")} {LocalizationManager.I!.Get($"ITEM_NAME_{item.ItemId}")}"));

    public static string PriceOf(ConfigShopRecord product) =>
        product.CurrencyType == PriceType.VND ? $"{Utils.FormatNumber(product.CurrencyAmount).Replace(',', '.')} đ" : Utils.FormatNumber(product.CurrencyAmount);
}
