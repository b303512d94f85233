/*
 * Lists the active offers for frames, previews the chosen one around the player's own picture and
 * sells it. Opening the panel drops the old choice and sort, then Refresh rebuilds the cells from
 * config and inventory, sorts them and redraws. Selecting a cell stores its id, but preview, name
 * and price come from the collection's selected cell. ClickBuy asks, pays, refreshes and then
 * offers to put the frame on; UICellAvatarFrameItem draws each cell from the data built here.
 */
using System.Globalization;

namespace Tolvix.Game;

/// <summary>Sells frames for the player's picture, one at a time.</summary>
public sealed class ShopAvatarFramePanel : UIResolver
{
    const string NoFrameSelected = "NO_FRAME_SELECTED";

    List<UICellAvatarFrameItemData> items = [];
    /// <summary>
    /// Empty after opening until Refresh fills it, then a frame id in digits or NoFrameSelected. It
    /// outlives the cells, which Refresh makes anew, so the same frame is marked again after a
    /// purchase.
    /// </summary>
    string selectedFrame = "";
    ShopSkinPanel.Sort currentSortMode;

    /// <summary>Lets the player choose one.</summary>
    [UIOutlet("Items")] public UICollection CollectionItems { get; set; } = null!;

    [UIOutlet("@[Button] Price")] public UIButton ButtonPrice { get; set; } = null!;

    [UIOutlet("@[Button] Sort")] public Button ButtonSort { get; set; } = null!;

    [UIOutlet("Preview")] public AvatarPublicController Preview { get; set; } = null!;

    [UIOutlet("@[Text] FrameName", true)] public Label? TextFrameName { get; set; }

    static IConfigAll Config => GlobalApp.Resolve<IConfigAll>();

    static string Avatar => (string?)AccountData.I.Me?.metadata.avatar ?? "";

    static string CurrentFrame => (string?)AccountData.I.Me?.metadata.avatarFrame ?? "";

    UICellAvatarFrameItemData? Selected => CollectionItems.GetSelectedCell() as UICellAvatarFrameItemData;

    public void Refresh()
    {
        if (selectedFrame == "") selectedFrame = CurrentFrame;
        items = [.. Config.ConfigShop.Records.Where(static offer => offer.Active && InventoryConst.IsFrameNormal(offer.Id)).Select(offer => new UICellAvatarFrameItemData
        {
            config = offer,
            configItem = Config.ConfigItem.GetConfigItemById(offer.Id),
            isOwned = InventoryData.I.TryGetFirstItemWithId(offer.Id, out _),
            IsSelected = Text(offer.Id) == selectedFrame,
        })];
        // Happens, for instance, when the player wears no frame or one that isn't on sale. The
        // marker can't equal an id in digits, so it matches no cell.
        if (!items.Exists(static cell => cell.IsSelected)) selectedFrame = NoFrameSelected;
        DoSort(currentSortMode);
        // Has to follow DoSort, which replaces the list and hands it to the collection: the cell
        // found is then the first visible one in the order shown.
        if (selectedFrame == NoFrameSelected && items.Find(static cell => cell.IsCellVisible) is { } first) CollectionItems.SelectCell(first, true);
        AccountCounters.MarkUpToDate(this);
        RefreshFramePreview();
    }

    /// <summary>Puts the frame on the user's picture.</summary>
    public static async Task DoUseAvatarFrame(string frameStr)
    {
        if (frameStr == "") return;
        var isSaved = false;
        await Busy.While(async () => isSaved = await AccountData.I.UpdateAvatar(Avatar, frameStr, true));
        if (isSaved) UIToast.I?.Show_LOC(LangCode.UPDATE_INFO_SUCCESS);
    }

    protected override void OnStarted()
    {
        CollectionItems.OnCellSelected += (_, cell) =>
        {
            selectedFrame = Text(((UICellAvatarFrameItemData)cell).config.Id);
            RefreshFramePreview();
        };
        CollectionItems.OnCellUnSelected += (_, _) => RefreshFramePreview();
        ButtonPrice.Buys(ClickBuy);
        ButtonSort.Clicked += () => DoSort(ShopSkinPanel.Next(currentSortMode));
    }

    protected override void OnActivated()
    {
        currentSortMode = ShopSkinPanel.Sort.None;
        selectedFrame = "";
        Refresh();
    }

    static string Text(int id) => id.ToString(CultureInfo.InvariantCulture);

    void DoSort(ShopSkinPanel.Sort mode)
    {
        currentSortMode = mode;
        // Order is a stable sort, so cells that compare equal keep the order they had before.
        items = [.. items.Order(new FramePriceComparer(mode))];
        CollectionItems.SetData(items);
    }

    /// <summary>
    /// Without a selection this falls back to the frame being worn, an empty name and a null price.
    /// An owned frame keeps its preview and name, but its price is null too.
    /// </summary>
    void RefreshFramePreview()
    {
        Preview.SetData(Avatar, Selected is { } chosen ? Text(chosen.config.Id) : CurrentFrame, AccountData.I.DisplayName);
        TextFrameName?.Text = Selected is { } named ? LocalizationManager.I!.Get($"ITEM_NAME_{named.config.Id}") : "";
        ButtonPrice.ShowPrice(GetPrice());
    }

    /// <summary>Null when there is nothing to buy.</summary>
    ItemPrice? GetPrice() => Selected is { isOwned: false, config: var offer } ? ItemPrice.Of(offer.CurrencyType, offer.CurrencyAmount) : null;

    async Task ClickBuy()
    {
        // Both values are taken before the first await, so a selection that changes while the
        // questions are open doesn't alter what is bought.
        if (GetPrice() is not { } price || Selected is not { config.Id: var frame }) return;
        if (!await ConfirmPurchasedItemController.Ask([new ApiItem { id = frame, quantity = 1 }], price, "POPUP_BUY_FRAME_ITEM")) return;
        if (!ShopSkinPanel.CanPay(price) || !await DoBuyAvatarFrame(frame)) return;
        var answer = await UIAlertController.ShowAlertCustomAsync_LOC("POPUP_TITLE_EQUIP_FRAME_ITEM", "POPUP_EQUIP_FRAME_ITEM",
            "BUTTON_EQUIP_ITEM_FRAME_YES", "BUTTON_EQUIP_ITEM_FRAME_NO", AlertButton.PositiveCustom, AlertButton.NegativeCustom);
        if (answer == AlertButton.PositiveCustom) await DoUseAvatarFrame(Text(frame));
    }

    async Task<bool> DoBuyAvatarFrame(int frame)
    {
        PurchaseResult? result = null;
        using (Busy.Cover())
        {
            try
            {
                result = await GlobalApp.Resolve<IPaymentService>().Purchase(frame, true, []);
            }
            catch (Exception exception)
            {
                GameLogger.I.LogException(exception);
            }
            // Also after a failure, so that what went through on the server shows.
            await AccountData.I.RefreshInventory();
        }
        // The panel may be gone after the awaits. Only the redraw is skipped then; the caller
        // still learns whether the purchase went through.
        if (this.Exists()) Refresh();
        return result != null;
    }

    public sealed class FramePriceComparer(ShopSkinPanel.Sort mode) : PriceComparer<UICellAvatarFrameItemData>(mode)
    {
        protected override Price PriceOf(UICellAvatarFrameItemData cell) => new(cell.config.CurrencyType, cell.config.CurrencyAmount, cell.isOwned);
    }
}

public sealed class UICellAvatarFrameItemData : BaseCellData
{
    /// <summary>The offer. Its id is the frame's.</summary>
    public required ConfigShopRecord config;

    public ConfigItemRecord? configItem;
    /// <summary>
    /// Looked up when the panel builds its cells, so a purchase shows only after the next Refresh
    /// of the panel.
    /// </summary>
    public bool isOwned;
}

/// <summary>A frame around the player's own picture, with its price.</summary>
public sealed class UICellAvatarFrameItem : WareCell
{
    (int Frame, string? Avatar) shown;

    [UIOutlet("@Avatar")] public AvatarPublicController Thumbnail { get; set; } = null!;

    public override void Refresh()
    {
        base.Refresh();
        if (DataContext is not UICellAvatarFrameItemData { config: var offer } data) return;
        // Sets the picture again only if frame or avatar differs from what this cell last showed.
        // Going from frame 5 to 6 does; a purchase changes neither, so only the lines below take
        // effect.
        if ((offer.Id, (string?)AccountData.I.Me?.metadata.avatar) is var shown && shown != this.shown)
        {
            this.shown = shown;
            Thumbnail.SetData(AccountData.I.Me?.metadata.avatar, $"{offer.Id}", AccountData.I.DisplayName);
        }
        ShowItemRarity(offer.Id);
        ShowPrice(offer.CurrencyType, Utils.FormatMoneyBKM_x(offer.CurrencyAmount), data.isOwned);
    }
}
