/*
 * Takes a user through buying a VIP offer, from the click to the purchase. OnClickBuy looks up the
 * button's offer and hands it to DoBuyShopVip, which can also be called without a button. That
 * runs its checks in a fixed order: validity, level, preview, outfit, balance, confirmation. Each
 * can end the purchase, and nothing is bought before the last has passed. Where level or money is
 * missing, OfferShop leads to the fitting shop tab.
 */
namespace Tolvix.Game;

/// <summary>On a button: buys one offer of the VIP shop.</summary>
public sealed class PaymentButtonSvip : Component
{
    const string LevelTooLow = "SHOP_VIP_REQUIRED_VIP_NOT_MATCH";

    /// <summary>
    /// Looked up on first use and then kept, unless one has been set.
    /// </summary>
    public UIButton Btn { get => field ??= Get<UIButton>()!; set; }

    /// <summary>The offer's id.</summary>
    public string ProductUUID { get; set; } = "";

    /// <summary>When users below the offer's level are told so: at once with 1, after the preview with 2.</summary>
    public int ShowVipCheck { get; set; } = 2;

    public bool ShowConfirmation { get; set; } = true;

    public bool ShowPreview { get; set; }

    /// <param name="onSuccess">Gets what was bought.</param>
    public static async Task DoBuyShopVip(IShopVIPConfigItem config, int showVipCheck, bool showPreview, bool showConfirmation, bool refreshInventory, bool playVFX, Action<IItem[]>? onSuccess)
    {
        // A level that is too low doesn't end it here, since the preview may still be shown first;
        // other errors do.
        if (!ShopVIPData.I.IsValidToBuy(config.Id, out var errorKey, out _) && errorKey != LevelTooLow)
        {
            UIToast.I?.Show_LOC(errorKey!);
            return;
        }
        var isLevelTooLow = errorKey == LevelTooLow;
        if (isLevelTooLow && showVipCheck == 1)
        {
            await OfferShop(LevelTooLow, config.VipLevel, ShopController.TabSale);
            return;
        }
        if (showPreview)
        {
            // If the preview can't be shown or isn't confirmed, nothing is bought.
            if (UIManager.I?.Show<ShopVipPreviewItemController>(UIMode.Overlay, new ShopVipPreviewItemControllerData(config)) is not { } preview) return;
            if (!await preview.WaitForConfirmation()) return;
        }
        // With a showVipCheck other than 1 or 2 a low level isn't stopped in this method, and the
        // purchase goes on to Buy.
        if (isLevelTooLow && showVipCheck == 2)
        {
            await OfferShop(LevelTooLow, config.VipLevel, ShopController.TabSale);
            return;
        }
        // The level stays when the card runs out.
        if (!OutfitChoice.MayWear(config.VisualItemId)) return;
        var isGold = config.CurrencyType == PriceType.Gold;
        // What isn't priced in gold is compared with the Vora balance. A price equal to the
        // balance passes: 500 of 500 is enough.
        if (config.CurrencyAmount > (isGold ? AccountData.I.Gold : AccountData.I.Vora))
        {
            await OfferShop(isGold ? "SHOP_VIP_BUY_NOT_ENOUGH_GOLD" : "SHOP_VIP_BUY_NOT_ENOUGH_VORA", Utils.FormatNumber(config.CurrencyAmount), ShopController.TabMoney);
            return;
        }
        var texts = LocalizationManager.I!;
        // Asked last, so that nobody confirms a purchase they can't afford.
        if (showConfirmation)
        {
            var question = texts.Get(isGold ? "SHOP_VIP_BUY_ITEM_GOLD_MSG" : "SHOP_VIP_BUY_ITEM_VORA_MSG", Utils.FormatNumber(config.CurrencyAmount), config.Title.Get());
            if (!await UIAlertController.Confirm(texts.Get(LangCode.TITLE_INFO), question)) return;
        }
        // OnClickBuy doesn't await this, so an exception is logged and told here. That includes
        // one thrown by onSuccess.
        try
        {
            var purchase = await Busy.While(ShopVIPData.I.Buy(config.Id, refreshInventory, playVFX));
            // A success without items hands over an empty array, so onSuccess needn't expect null.
            if (purchase.IsSuccess) onSuccess?.Invoke(purchase.Result ?? []);
            else UIToast.I?.Show_LOC(purchase.GetCodeStrFallback("SHOP_VIP_BUY_EXCEPTION"));
        }
        catch (Exception exception)
        {
            GameLogger.I.LogException(exception);
            UIToast.I?.Show_LOC("SHOP_VIP_BUY_EXCEPTION");
        }
    }

    protected override void OnStarted() => Btn.OnClick += OnClickBuy;

    /// <summary>Says what is missing, and where it can be had.</summary>
    static async Task OfferShop(string messageKey, object parameter, string tab)
    {
        var texts = LocalizationManager.I!;
        // Only Ok opens the shop; any other answer just closes the matter, and the caller ends the
        // purchase either way.
        if (await UIAlertController.ShowAlertAsync(texts.Get(LangCode.TITLE_ALERT), texts.Get(messageKey, parameter), AlertButton.Ok, AlertButton.Cancel) == AlertButton.Ok) ShopController.OpenShopWithTab(tab);
    }

    void OnClickBuy()
    {
        // Looked up at the click, so a changed ProductUUID counts. Without a loaded config, or
        // with an unknown id, the click does nothing.
        if (ShopVIPData.I.Config?.TryGet(ProductUUID, out var config) == true) DoBuyShopVip(config, ShowVipCheck, ShowPreview, ShowConfirmation, true, true, null).Forget();
    }
}
