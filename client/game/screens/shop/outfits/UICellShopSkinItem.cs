/*
 * Shows one piece of clothing in a list, fed by one of two kinds of cell data. Refresh picks the
 * branch by the data's type: a season pass piece gets only its picture and rarity, a shop or
 * design piece also price, ownership and tag. Through ISkinCell both kinds can be tried on with
 * OutfitChoice.
 */
namespace Tolvix.Game;

public sealed class UICellShopSkinItemData : BaseCellData, ISkinCell
{
    /// <summary>The offer. Its id is the outfit's.</summary>
    public ConfigShopRecord? config;

    /// <summary>Takes the offer's place where nothing is sold.</summary>
    public ConfigSkinRecord? clothesDesignConfig;

    public bool IsOwned;

    /// <summary>
    /// An offer goes before a design record; 0 when neither is set.
    /// </summary>
    public int Id => config?.Id ?? clothesDesignConfig?.Id ?? 0;

    int ISkinCell.SkinId => Id;

    public override string DebugName => config?.Name ?? "";
}

/// <summary>An outfit that the season's pass brings.</summary>
public sealed class UICellShopSkinItem_RoyalPassData : BaseCellData, ISkinCell
{
    public int itemId;
    public bool IsOwned;

    int ISkinCell.SkinId => itemId;
}

/// <summary>A piece of clothing with its price.</summary>
public sealed class UICellShopSkinItem : WareCell
{
    public enum ContextType { Shop, RoyalPass, ClothesDesign }

    [UIOutlet("Thumbnail", true)] public Image? Thumbnail { get; set; }

    [UIOutlet("Item", true)] public UIItemId? ItemView { get; set; }

    [UIOutlet("@Tag", true)] public ShopTagView? Tag { get; set; }

    public ContextType Context { get; set; }

    public override void Refresh()
    {
        base.Refresh();
        switch (DataContext)
        {
            case UICellShopSkinItem_RoyalPassData pass:
                ShowSkin(pass.itemId);
                break;
            case UICellShopSkinItemData data:
                ShowSkin(data.Id);
                // Outside the shop the offer is ignored: no currency, an empty price and no tag,
                // though ownership still shows.
                var offer = Context == ContextType.Shop ? data.config : null;
                ShowPrice(offer?.CurrencyType ?? PriceType.None, offer == null ? "" : Utils.FormatMoneyBKM_x(offer.CurrencyAmount), data.IsOwned);
                Tag?.Show(data.IsOwned ? ShopTag.None : offer?.Tag ?? ShopTag.None);
                break;
        }
    }

    void ShowSkin(int skinId)
    {
        // Only views that are switched on in the layout are filled.
        if (Thumbnail is { Host.ActiveSelf: true }) Thumbnail.Sprite = AssetSkinThumbnails.GetSkinThumbnail(skinId);
        if (ItemView is { Host.ActiveSelf: true }) ItemView.SetItem(skinId, 1, false);
        ShowSkinRarity(skinId);
    }
}
