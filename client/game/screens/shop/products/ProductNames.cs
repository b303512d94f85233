namespace Tolvix.Game;

/// <summary>What people read about a product.</summary>
static class ProductNames
{
    /// <summary>Its own name, or what it consists of.</summary>
    public static string NameOf(ConfigShopRecord product) =>
        LocalizationManager.I!.TryGet($"SHOP_PRODUCT_{product.Id}", out var name) ? name : ListOf(product);

    /// <summary>What it is good for, or simply "150 Vora, 500K Gold, 5× Hammer".</summary>
    public static string ContentOf(ConfigShopRecord product) => LocalizationManager.I!.TryGet($"SHOP_PRODUCT_TEXT_{product.Id}", out var text) ? text : ListOf(product);

    /// <summary>What its name doesn't say: what is in it, or how much more gold the user's VIP card brings.</summary>
    public static string DetailOf(ConfigShopRecord product)
    {
        if (LocalizationManager.I!.TryGet($"SHOP_PRODUCT_{product.Id}", out _)) return ContentOf(product);
        return product.Items is [{ ItemId: ItemIds.Gold, Amount: var amount }] && VIPData.I.GetContents(product)[0].quantity - amount is > 0 and var more ? $"VIP +{more * 100 / amount}%" : "";
    }

    static string ListOf(ConfigShopRecord product) => string.Join(", ", VIPData.I.GetContents(product).Select(static item =>
        InventoryConst.IsSkin(item.id) ? LocalizationManager.I!.Get($"SKIN_{item.id}")
        : item.quantity == 1 ? LocalizationManager.I!.Get($"ITEM_NAME_{item.id}")
        : $"{Utils.FormatItemQuantity(item.id, item.quantity)}{(InventoryConst.IsCurrency(item.id) ? "" : "×")} {LocalizationManager.I!.Get($"ITEM_NAME_{item.id}")}"));

    public static string PriceOf(ConfigShopRecord product) =>
        product.CurrencyType == PriceType.VND ? $"{Utils.FormatNumber(product.CurrencyAmount).Replace(',', '.')} đ" : Utils.FormatNumber(product.CurrencyAmount);
}
