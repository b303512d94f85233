/*
 * Refresh loads the shop, keeps the offers that can be shown as one item and passes them to
 * DoFilter, which marks the visible cells and goes on to DoSort, which hands the list to the
 * scroll view. Category toggles enter this path at DoFilter and the sort button at DoSort; both
 * modes are kept in fields, so either step can repeat the other's last choice. UICellShopVIP draws
 * a cell, and a press on an offer not yet owned starts the purchase, whose callback loads
 * everything again.
 */
namespace Tolvix.Game;

/// <summary>Avatars, frames and clothes for VIPs.</summary>
public sealed class ShopSVIPPanel : UIResolver
{
    List<UICellShopVIPData> items = [];
    ShopSkinPanel.Sort currentSortMode;
    ShopSkinPanel.Filter currentFilterMode = ShopSkinPanel.Filter.Avatar;

    [UIOutlet("Items")] public UIReusableScrollView CollectionItems { get; set; } = null!;

    [UIOutlet("Empty")] public Label TextEmpty { get; set; } = null!;

    [UIOutlet("@[Button] Sort")] public Button ButtonSort { get; set; } = null!;

    [UIOutlet("@[Text] Category", true)] public Label? TextCategory { get; set; }

    public List<ToggleSkinCategory> CategorieToggles { get; set; } = [];

    public async Task Refresh(bool force)
    {
        await Busy.While(ShopVIPData.I.Load(force));
        // The panel may have been destroyed while the shop was loading.
        if (!this.Exists()) return;
        // Offers with several items are left out, as a cell shows just one. Ownership is read here
        // once per load, so a purchase shows only after another Refresh.
        items = [.. (ShopVIPData.I.Config?.Record ?? []).Where(static offer => offer is { IsActive: true, Items.Length: 1 } && IsListed(offer.VisualItemId)).Select(static offer => new UICellShopVIPData
        {
            config = offer,
            isOwned = InventoryData.I.TryGetInventoryByItemId(offer.VisualItemId, out _),
        })];
        TextEmpty.Text = LocalizationManager.I!.Get(ShopVIPData.I.Config == null ? "VIP_SHOP_EMPTY" : "SHOP_NO_ITEMS");
        // DoFilter returns early on an empty list, so old cells have to be cleared here.
        if (items.Count == 0) CollectionItems.DataContext.Clear();
        else DoFilter(currentFilterMode);
    }

    protected override void OnCreated() => ToggleSkinCategory.Bind(CategorieToggles, DoFilter);

    protected override void OnStarted()
    {
        CollectionItems.OnClicked += (_, cell, _) => CollectionItems_OnClick((UICellShopVIPData?)cell);
        ButtonSort.Clicked += () => DoSort(ShopSkinPanel.Next(currentSortMode));
    }

    protected override void OnActivated()
    {
        // Sorting starts afresh at each activation, while the chosen category is kept.
        currentSortMode = ShopSkinPanel.Sort.None;
        Refresh(false).Forget();
    }

    static bool IsListed(int item) => InventoryConst.IsAvatar(item) || InventoryConst.IsFrameNormal(item) || InventoryConst.IsSkin(item);

    void DoFilter(ShopSkinPanel.Filter mode)
    {
        // Stored before the check for an empty list, so that a category picked while nothing is
        // loaded applies to the next load.
        currentFilterMode = mode;
        if (items.Count == 0) return;
        TextCategory?.Text = LocalizationManager.I!.Get(ShopSkinPanel.KeyOf(mode));
        foreach (var cell in items) cell.IsCellVisible = IsIn(mode, cell.config);
        DoSort(currentSortMode);
    }

    /// <summary>
    /// Modes without a case of their own are compared by number with the slot taken from the item
    /// id, so both enums must keep matching values. An id from which no slot can be extracted is in
    /// none of them.
    /// </summary>
    static bool IsIn(ShopSkinPanel.Filter mode, IShopVIPConfigItem offer) => mode switch
    {
        ShopSkinPanel.Filter.None or ShopSkinPanel.Filter.Hot => true,
        ShopSkinPanel.Filter.Vora => offer.CurrencyType == PriceType.Vora,
        ShopSkinPanel.Filter.Gold => offer.CurrencyType == PriceType.Gold,
        ShopSkinPanel.Filter.Avatar => InventoryConst.IsAvatar(offer.VisualItemId),
        ShopSkinPanel.Filter.Frame => InventoryConst.IsFrameNormal(offer.VisualItemId),
        _ => Utils.ExtractSkinId(offer.VisualItemId, out var slot, out _) && (int)slot == (int)mode,
    };

    void DoSort(ShopSkinPanel.Sort mode)
    {
        currentSortMode = mode;
        // The sorted list replaces items, so the next sort starts from this order, and offers that
        // compare as equal keep it.
        items = [.. items.Order(new SkinPriceComparer(mode))];
        CollectionItems.DataContext.Set(items);
    }

    void CollectionItems_OnClick(UICellShopVIPData? cell)
    {
        // Lets neither a missing cell nor an owned item through to the purchase.
        if (cell is not { isOwned: false }) return;
        PaymentButtonSvip.DoBuyShopVip(cell.config, 2, true, true, true, true, _ =>
        {
            // The load is forced so that ownership is determined anew; the callback's argument
            // plays no part.
            if (this.Exists()) Refresh(true).Forget();
        }).Forget();
    }

    public sealed class SkinPriceComparer(ShopSkinPanel.Sort mode) : PriceComparer<UICellShopVIPData>(mode)
    {
        protected override Price PriceOf(UICellShopVIPData cell) => new(cell.config.CurrencyType, cell.config.CurrencyAmount, cell.isOwned);
    }
}

public sealed class UICellShopVIPData : BaseCellData
{
    public required IShopVIPConfigItem config;
    public bool isOwned;
}

/// <summary>An offer of the VIP shop.</summary>
public sealed class UICellShopVIP : WareCell
{
    /// <summary>
    /// The item drawn last. Cells are reused, and item and rarity are set again only when the id
    /// differs.
    /// </summary>
    int currItemId = -1;
    long counter;

    [UIOutlet("Item")] public UIItemId ItemView { get; set; } = null!;

    [UIOutlet("Banner")] public Image ImgBanner { get; set; } = null!;

    public Sprite? DefaultBanner { get; set; }

    /// <summary>From which level on it may be bought.</summary>
    [UIOutlet("Level", true)] public UIVipIcon? Level { get; set; }

    public override void Refresh()
    {
        base.Refresh();
        if (DataContext is not UICellShopVIPData { config: var offer } data) return;
        // Numbers the picture requests. If the cell moves from offer A to offer B, A's banner may
        // arrive after request 2 was made; its number 1 no longer equals the counter, and it is
        // dropped.
        var request = ++counter;
        if (offer.VisualItemId != currItemId)
        {
            currItemId = offer.VisualItemId;
            ItemView.SetItem(currItemId, 1, false, overridedName: offer.Title.Get() ?? "");
            ShowItemRarity(currItemId);
        }
        ShowPrice(offer.CurrencyType, Utils.FormatMoneyBKM_x(offer.CurrencyAmount), data.isOwned);
        Level?.SetData(offer.VipLevel, true);
        AssetBackgroundShopVip.GetBackground(offer.Thumb ?? "", banner =>
        {
            if (this.Exists() && request == counter) ImgBanner.Sprite = banner ?? DefaultBanner;
        });
    }
}
