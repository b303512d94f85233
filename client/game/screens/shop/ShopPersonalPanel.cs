/*
 * Shows the offers made to this player, counts down to their end and sells them. Refresh fetches
 * them when the tab opens, when their time is up and after a purchase; OnClickRefresh gets new
 * ones in return for a video. Both hand the answer to Show, which keeps it in data and fills the
 * cells. OnUpdate reads the end time from data once a second, and isRefresing keeps it from asking
 * while a request is under way.
 */
using System.Globalization;

namespace Tolvix.Game;

/// <summary>A few clothes at a price for this player alone. They change when their time is up, and earlier for a video.</summary>
public sealed class ShopPersonalPanel : UIResolver
{
    const string Platform = "android";

    readonly List<UICellPersonalItemData> items = [];
    Dictionary<string, ConfigShopRecord>? configMap;
    /// <summary>
    /// Null until an answer has been shown. A failed request leaves it alone, so the earlier offers
    /// stay.
    /// </summary>
    PersonalShop? data;
    float tCounter = 1;
    /// <summary>
    /// While set, the countdown stands still and a click for a video is ignored.
    /// </summary>
    bool isRefresing;

    [UIOutlet("Items")] public UICollection SellItems { get; set; } = null!;

    [UIOutlet("Empty")] public Label TextEmpty { get; set; } = null!;

    [UIOutlet("@[Text] Timer")] public Label TextRefreshTime { get; set; } = null!;

    [UIOutlet("@[Button] Refresh")] public Button BtnRefreshByAds { get; set; } = null!;

    static GameApiServices Api => GlobalApp.Resolve<GameApiServices>();

    static ITime TrustedTime => GlobalApp.Resolve<ITime>();

    static ILocalizationManager Texts => LocalizationManager.I!;

    /// <summary>Asks for the offers when they are old, or the account has changed.</summary>
    public async Task Refresh(bool force)
    {
        // With no data the comparison with null is false, so the first call goes on to ask. Offers
        // ending at 100 are already old when the clock says 100.
        if (!force && !AccountCounters.HasChange(this) && data?.expireTime > TrustedTime.Timestamp) return;
        // One that has ended is asked for every second, which must not keep the player from leaving.
        using var cover = data == null ? Busy.Cover() : null;
        isRefresing = true;
        ShowTime(0);
        var call = await Api.PersonalShopRequest(new() { version = BuildInfo.Version, platform = Platform });
        isRefresing = false;
        if (!this.Exists()) return;
        var isThere = call.TryGet(out var shop, out _);
        TextEmpty.Text = Texts.Get(isThere ? "SHOP_NO_PERSONAL_ITEMS" : "FAILED_TO_FETCH_ShopItem");
        // Leaves before MarkUpToDate, so a change in the account still counts as unseen and the
        // next opening asks again.
        if (!isThere) return;
        Show(shop);
        AccountCounters.MarkUpToDate(this);
    }

    protected override void OnCreated() => ShowTime(0);

    protected override void OnStarted()
    {
        SellItems.OnCellClicked += (_, cell) => SellItems_OnCellClicked((UICellPersonalItemData)cell).Forget();
        BtnRefreshByAds.Clicked += () => OnClickRefresh().Forget();
    }

    protected override void OnActivated() => Refresh(false).Forget();

    protected override void OnUpdate()
    {
        // The counter runs only with data and no request under way, since the checks before it end
        // the condition early.
        if (data == null || isRefresing || (tCounter -= (float)World.Current.Time.Delta) >= 0) return;
        // Adding 1 instead of setting it keeps the overshoot: from 0.01, a frame of 0.03 gives
        // -0.02 and then 0.98, so the ticks don't drift.
        tCounter += 1;
        var remaining = data.expireTime - TrustedTime.Timestamp;
        if (remaining < 0) Refresh(true).Forget();
        ShowTime(Math.Max(0, remaining));
    }

    static string PriceOf(PersonalShopProduct product) => Utils.FormatMoneyBKM(product.totalPrice);

    void ShowTime(long remaining)
    {
        TextRefreshTime.Text = Texts.Get(LangCode.SHOP_NEXT_REFRESH_TIMMER, Utils.FormatTimeSpan(remaining));
        // A shop that couldn't be reached promises nothing.
        TextRefreshTime.Host.SetActive(data != null);
    }

    /// <summary>
    /// Offers without a shop record, or whose id isn't that of a skin, are left out. Ownership is
    /// looked up here, so cells learn of a purchase only through another call.
    /// </summary>
    void Show(PersonalShop? shop)
    {
        data = shop;
        items.Clear();
        foreach (var product in shop?.products ?? [])
            if (TryGetConfig(product.id, out var config) && Utils.ExtractSkinId(config.Id, out _, out _))
                items.Add(new() { personalProduct = product, config = config, IsOwned = InventoryData.I.TryGetInventorySkin(config.Id, out _) });
        SellItems.SetData(items);
        // Makes the very next update tick, so the new time appears without waiting for a second.
        tCounter = 0;
    }

    bool TryGetConfig(string? id, out ConfigShopRecord record)
    {
        // Built at the first lookup and kept as long as the panel. If two records share an id, the
        // later one wins.
        if (configMap == null)
        {
            configMap = [];
            foreach (var offer in GlobalApp.Resolve<IConfigAll>().ConfigShop.Records) configMap[offer.Id.ToString(CultureInfo.InvariantCulture)] = offer;
        }
        return configMap.TryGetValue(id ?? "", out record!);
    }

    async Task OnClickRefresh()
    {
        if (isRefresing) return;
        // Set before the video starts, so that offers running out meanwhile don't cause a second
        // request; the finally block clears it even if something throws.
        isRefresing = true;
        var errorKey = "";
        try
        {
            using var cover = Busy.Cover();
            var video = await AdsData.I.ShowRewardVideo(AdTicketType.DailyPersonalShop, false, false);
            if (video.IsSuccess)
            {
                var call = await Api.RefreshPersonalShop(new() { version = BuildInfo.Version, platform = Platform, adTicketId = video.Result });
                if (call.TryGet(out var shop, out errorKey) && this.Exists()) Show(shop);
            }
            else
            {
                errorKey = video.GetCodeStrFallback(LangCode.FAILED_TO_SHOW_ADS);
            }
        }
        finally
        {
            isRefresing = false;
        }
        // The cover ended with the try block, so the message isn't opened beneath it. An empty key
        // means there is no failure to tell.
        if (errorKey != "") UIAlertController.TellFailure(errorKey).Forget();
    }

    async Task SellItems_OnCellClicked(UICellPersonalItemData item)
    {
        if (item.IsOwned || !OutfitChoice.MayWear(item.config.Id)) return;
        var question = Texts.Get(LangCode.SHOP_CONFIRM_BUY_PERSONAL_ITEM, PriceOf(item.personalProduct), Texts.Get($"ITEM_NAME_{(item.config.CurrencyType == PriceType.Vora ? ItemIds.Vora : ItemIds.Gold)}"), Texts.Get($"SKIN_{item.config.Id}"));
        if (await UIAlertController.ShowAlertAsync(Texts.Get(LangCode.TITLE_ALERT), question, AlertButton.Ok, AlertButton.Cancel) == AlertButton.Ok) await DoBuySellItem(item);
    }

    async Task<bool> DoBuySellItem(UICellPersonalItemData item)
    {
        var price = item.personalProduct.totalPrice;
        var (errorKey, isTooMuch) = item.config.CurrencyType == PriceType.Vora ? (LangCode.SHOP_VORA_NOT_ENOUGH, price > AccountData.I.Vora) : (LangCode.SHOP_GOLD_NOT_ENOUGH, price > AccountData.I.Gold);
        // Replaces the check of funds: once the time is up, the player is told so even with enough
        // money. The end itself counts as too late.
        if (TrustedTime.Timestamp >= data?.expireTime) (errorKey, isTooMuch) = (LangCode.SHOP_PERSONAL_EXPIRED, true);
        if (isTooMuch)
        {
            UIToast.I?.Show(Texts.Get(errorKey, PriceOf(item.personalProduct)));
            return false;
        }
        PurchaseResult? result = null;
        await Busy.While(async () =>
        {
            try
            {
                result = await GlobalApp.Resolve<IPaymentService>().Purchase(item.config.Id, true, [ShopLocation.Personal]);
            }
            finally
            {
                // Runs even if the purchase throws, so that the inventory is up to date either
                // way. Nothing here catches the exception.
                await AccountData.I.RefreshInventory();
            }
        });
        // Forced, because the offers may not have ended yet and would otherwise not be fetched;
        // Show then marks what is owned now.
        if (this.Exists()) await Refresh(true);
        return result != null;
    }
}

public sealed class UICellPersonalItemData : BaseCellData
{
    public required PersonalShopProduct personalProduct;
    public required ConfigShopRecord config;
    public bool IsOwned;
}

/// <summary>A piece of clothing with its old and its new price.</summary>
public sealed class UICellPersonalItem : WareCell
{
    /// <summary>Vora are rare enough to be counted one by one.</summary>
    const long ShortVora = 100_000;

    [UIOutlet("@[Text] OldPrice")] public Label TextOldPrice { get; set; } = null!;

    [UIOutlet("Thumbnail")] public Image ImgIcon { get; set; } = null!;

    [UIOutlet("@[Text] Name", true)] public Label? TextName { get; set; }

    public override void Refresh()
    {
        base.Refresh();
        if (DataContext is not UICellPersonalItemData { config: var offer, personalProduct: var product } data) return;
        // Used for both prices, so that the old and the new one are written in the same style.
        var threshold = offer.CurrencyType == PriceType.Vora ? ShortVora : 1000;
        ShowPrice(offer.CurrencyType, Utils.FormatMoneyBKM(product.totalPrice, threshold), data.IsOwned);
        TextOldPrice.Text = Utils.FormatMoneyBKM(product.lastTotalPrice, threshold);
        ImgIcon.Sprite = AssetSkinThumbnails.GetSkinThumbnail(offer.Id);
        ShowSkinRarity(offer.Id);
        TextName?.Text = LocalizationManager.I!.Get($"SKIN_{offer.Id}");
    }
}
