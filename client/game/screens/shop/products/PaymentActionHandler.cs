/*
 * Tells the player how a purchase ended, with alerts, a celebration or a way to the mail. Tell
 * takes text keys, TellText a text already put together. The two success methods look the product
 * up by the result's id and choose between celebrating the items on the spot and leading to the
 * mail; for a product priced in VND the opening of a pack may come first. The class keeps no
 * state, so products and constants are read from the config at each call.
 */
namespace Tolvix.Game;

public sealed class PaymentActionHandler : IPaymentActionHandler
{
    static IConfigAll Config => GlobalApp.Resolve<IConfigAll>();

    /// <summary>There one sees at once what the ticket opens.</summary>
    static bool IsSeasonPassOpen => UIManager.I is { } screens && (screens.GetOnStack<RoyalPassController>() ?? screens.GetOnStack<RoyalPassIpadController>()) != null;

    /// <summary>
    /// Shows the player nothing and only lets one frame pass.
    /// </summary>
    public async Task ShowFailedToInitIAP(InitializeResult failedCode) => await World.Current.NextFrame();

    public Task ShowFailedToAddAdditionProductToIAP(InitializeResult failedCode) => Tell(LangCode.TITLE_ERROR, "SHOP_FAILED_TO_ADD_NEW_PRODUCT");

    public Task ShowStoreWasNotInit(string state, int productId) => TellText($"{Text("SHOP_IS_NOT_INIT")}: {state}");

    public Task ShowNoProductFoundOnCurrentConfig(int productId) => TellText(Text("SHOP_PRODUCT_NOT_FOUND", productId));

    public Task ShowShopTargetNotSupported(ShopTarget target) => TellText(Text("SHOP_TARGET_IS_NOT_SUPPORTED", target));

    public async Task ShowSuccessPurchaseInternalProduct(PurchaseResult response)
    {
        // Only an instant product is celebrated here, with the items that the response lists or,
        // if it lists none, with the contents worked out from the config. An unknown product or
        // another kind of fulfilment leads to the mail.
        if (FindProduct(response) is { FullfillType: FullfillType.Instant } product) await Celebrate(response.ResShopPurchaseResult is { Items: { Count: > 0 } delivered } ? [.. delivered] : VIPData.I.GetContents(product));
        else await LeadToMail("SHOP_PURCHASE_INTERNAL_SUCCESS");
    }

    public async Task ShowFailedToPurchaseInternal(PurchaseResult response)
    {
        // A code that the enum doesn't define gets the general key, as no text could be named
        // after it. NotEnoughGem gives FAILED_PURCHASE_INTERNAL_NotEnoughGem.
        var key = Enum.IsDefined(response.ResponseCode) ? $"FAILED_PURCHASE_INTERNAL_{response.ResponseCode}" : "SHOP_FAILED_TO_PURCHASE_INTERNAL_PRODUCT";
        // A lack of gems or coins can be mended in the shop, so these two codes ask a question,
        // and a yes opens the money tab.
        if (response.ResponseCode is not (IAPResponseCode.NotEnoughGem or IAPResponseCode.NotEnoughCoin)) await Tell(LangCode.TITLE_INFO, key);
        else if (await UIAlertController.Confirm_LOC(LangCode.TITLE_INFO, key)) ShopController.OpenShopWithTab(ShopController.TabMoney);
    }

    public Task ShowFailedToStartIAP(IAPResponseCode code) => code switch
    {
        IAPResponseCode.ProductNotFound => Tell(LangCode.TITLE_ERROR, "api.transaction.product.not_found"),
        IAPResponseCode.NotEnoughGem => Tell(LangCode.TITLE_ERROR, "SHOP_NOT_ENOUGH_VORA"),
        IAPResponseCode.NotEnoughCoin => Tell(LangCode.TITLE_ERROR, "SHOP_NOT_ENOUGH_GOLD"),
        IAPResponseCode.LimitPurchaseReached => Tell(LangCode.TITLE_ERROR, "SHOP_REACH_LIMITED_PURCHASE_TIME"),
        IAPResponseCode.ConfigOutdate => Tell(LangCode.TITLE_ERROR, "SHOP_CONFIG_OUTDATE"),
        _ => TellText(Text("SHOP_FAILED_TO_START_IAP", code)),
    };

    /// <summary>The player has changed their mind.</summary>
    public Task ShowFailedToPurchaseIAP(ProductReceipt failedReceipt) => Tell(LangCode.TITLE_INFO, "SHOP_FAILED_TO_PURCHASE_IAP");

    /// <summary>
    /// Answers false at once, without a dialog.
    /// </summary>
    public Task<bool> ShowFailedToPurchaseIAPWithRedirect(int productId) => Task.FromResult(false);

    public Task ShowFailedToConfirmIAP(PurchaseResult response) => Tell(LangCode.TITLE_ERROR, "SHOP_FAILED_TO_CONFIRM_IAP");

    public Task ShowNotReadyToRestorePurchases() => Tell(LangCode.TITLE_ERROR, "SHOP_NOT_READY_TO_RESTORE_PURCHASED");

    public Task ShowFailedToSubmitIAPReceipt(string transactionId) => TellText($"{Text("SHOP_FAILED_TO_SUBMIT_IAP")}: {transactionId}");

    public Task ShowConnectionError() => Tell(LangCode.TITLE_ERROR, LangCode.code_network_connection);

    public async Task ShowIAPConfirmationSuccess(PurchaseResult result)
    {
        // A product with another currency, or one missing from the config, gets just a message
        // with the transaction's id.
        if (FindProduct(result) is not { CurrencyType: PriceType.VND } product)
        {
            await TellText(Text("SHOP_CONFIMATION_SUCCESS", result.TransactionId), LangCode.TITLE_INFO);
            return;
        }
        IItem[] delivered = [.. result.ResShopPurchaseResult?.Items ?? []];
        // When nothing was delivered, the configured items stand in, so that the pack can still be
        // recognised. Items may share an id: 5, 5, 7 becomes 5, 7.
        int[] ids = [.. (delivered.Length > 0 ? delivered.Select(static item => item.GetId()) : product.Items.Select(static item => item.ItemId)).Distinct()];
        // Awaited before the mail question and the collect effect, which would otherwise start
        // during the opening. The answer counts below as well: for a battle pass ticket with the
        // season pass on screen, the effect plays only if a pack was seen.
        var isOpened = await OpenPack(product.Id, ids);
        // What comes by mail is celebrated when it is taken out there.
        if (product.FullfillType == FullfillType.Mail || delivered.Length == 0) await LeadToMail("SHOP_CONFIMATION_SUCCESS_IAP_PACK");
        else if (isOpened || product.Id != ShopProductIds.BattlePassTicket || !IsSeasonPassOpen) await Celebrate(delivered);
    }

    public Task ShowIAPConfirmationInvalid(PurchaseResult confirmResult) => TellText(Text("SHOP_FAILED_TO_CONFIRM_IAP_RECEIPT", confirmResult.TransactionId));

    public Task ShowIAPConfirmationSeviceError(PurchaseResult confirmResult) => TellText(Text("SHOP_CONFIRAMTION_SERVICE_ERROR", confirmResult.TransactionId));

    static string Text(string key, params object?[] parameters) => LocalizationManager.I!.Get(key, parameters);

    static async Task Tell(string titleKey, string key) => await UIAlertController.ShowAlertAsync_LOC(titleKey, key, AlertButton.Ok);

    static async Task LeadToMail(string key)
    {
        if (await UIAlertController.Confirm_LOC(LangCode.TITLE_INFO, key)) UIManager.I?.Show<MailController>();
    }

    /// <summary>
    /// The text must be translated already; only the title is still a key.
    /// </summary>
    static async Task TellText(string text, string titleKey = LangCode.TITLE_ERROR) => await UIAlertController.ShowAlertAsync(Text(titleKey), text, AlertButton.Ok);

    static ConfigShopRecord? FindProduct(PurchaseResult result) => Config.ConfigShop.Records.FirstOrDefault(offer => offer.Id == result.ProductId);

    static async Task Celebrate(IItem[] items)
    {
        // Starts the effect and goes on after one frame, without waiting for its end.
        VFXCollectAnyItems.Play(items);
        await World.Current.NextFrame();
    }

    /// <summary>Says whether there was a pack to see.</summary>
    static async Task<bool> OpenPack(int productId, int[] itemIds)
    {
        if (GachaPackController.I is not { } packs || !packs.TryGetPackInfo(productId, itemIds, out var pack)) return false;
        // Null while no answer has come. A timeout leaves it null, which counts as not seen, just
        // like false.
        bool? isSeen = null;
        // Runs on the global coroutine host, so a timeout ends only the waiting below; nothing
        // here stops the animation.
        GlobalCoroutine.I.StartCoroutine(packs.Play(pack, done => isSeen = done));
        // The constant is in milliseconds and Time.Real in seconds, so 10,000 allows 10 seconds.
        // Without this limit, a pack that never calls back would hold up the purchase's outcome
        // for good.
        var end = World.Current.Time.Real + Config.ConfigConstants.GetInt(ConstantEnums.PAYMENT_TIMEOUT_GACHA_PACK, 10_000) / 1000.0;
        while (isSeen == null && World.Current.Time.Real < end) await World.Current.NextFrame();
        return isSeen == true;
    }
}
