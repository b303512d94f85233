/*
 * Prepares the shop and leads each purchase to the wallet or to the platform's store. Initialize
 * loads the configuration and then starts the store with its products. Purchase finds the product
 * in that configuration and chooses the path by its target: the wallet needs only a configuration,
 * the store also needs a successful Initialize. PurchaseInternalBulk serves wallet products alone
 * and runs as a coroutine that reports through its AsyncAction.
 */
using System.Collections;

namespace Tolvix.Core;

public sealed partial class PaymentService(IShopConfigProvider configProvider, IUnityIAPService iapService, IPaymentActionHandler actionHandler, IPaymentServer server)
    : IPaymentService
{
    const double LongestWait = 10;

    public enum InitState { Never, Initializing, Success, Failed }

    public InitState State { get; private set; }

    public bool IsReady => configProvider.IsReady && State == InitState.Success && iapService.IsReady;

    /// <summary>
    /// After a success it returns true at once, after a failure it tries again, and during a run it
    /// throws.
    /// </summary>
    public async Task<bool> Initialize()
    {
        if (State == InitState.Success) return true;
        if (State == InitState.Initializing) throw new InvalidOperationException("[PaymentService][Initialize] Busy, current initializing.");
        // Set before the first await, so a second call during the run meets it.
        State = InitState.Initializing;
        var isDone = false;
        try
        {
            if (await configProvider.UpdateConfig() is { } update) isDone = await iapService.InitializeIAP(update.Config.Products) == InitializeResult.Successed;
            else GameLogger.I.Log("@@@ [PaymentService] [Init] failed");
        }
        finally
        {
            // Runs on an exception too. Otherwise the state would stay Initializing and every
            // later call would throw.
            State = isDone ? InitState.Success : InitState.Failed;
        }
        return isDone;
    }

    public Task UpdateShopConfig() => Task.CompletedTask;

    public async Task<PurchaseResult?> Purchase(int productId, bool isQuickBuy, object[] customParams)
    {
        // The product can't be looked up before there is a configuration.
        if (!await PaymentTime.WaitUntil(() => configProvider.IsReady, LongestWait))
        {
            await actionHandler.ShowStoreWasNotInit("ShopConfigNotReady", productId);
            return null;
        }
        if (GetValidProduct(productId) is not { } product)
        {
            await actionHandler.ShowNoProductFoundOnCurrentConfig(productId);
            return null;
        }
        switch (product.Target)
        {
            case ShopTarget.Internal:
                return await ProcessInternalPurchasing(product, isQuickBuy, customParams);
            // The guards are tried from the top. A store that never started, is starting or failed
            // is refused at once with the state as text; only after a successful start is it given
            // time to become ready.
            case ShopTarget.IAP when State != InitState.Success:
                await actionHandler.ShowStoreWasNotInit($"{State}", productId);
                return null;
            case ShopTarget.IAP when !await PaymentTime.WaitUntil(() => IsReady, LongestWait):
                await actionHandler.ShowStoreWasNotInit("PaymentServiceNotReady", productId);
                return null;
            case ShopTarget.IAP:
                return await ProcessIAPPurchasing(product, isQuickBuy);
            default:
                await actionHandler.ShowShopTargetNotSupported(product.Target);
                return null;
        }
    }

    public AsyncAction<IItem[]> PurchaseInternalBulk(int[] productId, bool isQuickBuy, object[] customParams) =>
        ActionRoutine.Start<IItem[]>(result => BuyMany(productId, isQuickBuy, customParams, result));

    ProductDefinition? GetValidProduct(int productId) => configProvider.Products?.FirstOrDefault(product => product.InternalId == productId);

    /// <summary>
    /// The reference is 0 when there is no configuration.
    /// </summary>
    PurchaseRequest RequestFor(int productId) => new(productId, configProvider.Config?.Reference ?? 0);

    async Task<PurchaseResult?> ProcessInternalPurchasing(ProductDefinition product, bool isQuickBuy, object[] customParams)
    {
        // No answer becomes a result with code Null, so it takes the same failure path as a
        // refusal and the notice has something to show.
        var response = await server.InternalPurchasing(RequestFor(product.InternalId), isQuickBuy, customParams) ?? new(IAPResponseCode.Null, null);
        if (response.ResponseCode == IAPResponseCode.ConfigOutdate) await UpdateShopConfig();
        // A Success code only means the server answered; the transaction itself may still be
        // invalid.
        if (response.ResponseCode != IAPResponseCode.Success || response.TransactionCode == TransactionStatusCode.Invalid)
        {
            await actionHandler.ShowFailedToPurchaseInternal(response);
            return null;
        }
        // Raised before the delivery is checked, so a purchase that is still pending raises it
        // too.
        Raise(DataEvent.BuyInternal);
        if (!response.IsDelivered)
        {
            await actionHandler.ShowIAPConfirmationSeviceError(response);
            return null;
        }
        if (!isQuickBuy) await actionHandler.ShowSuccessPurchaseInternalProduct(response);
        return response;
    }

    IEnumerator BuyMany(int[] productIds, bool isQuickBuy, object[] customParams, AsyncAction<IItem[]> result)
    {
        const string notReady = "ShopConfigNotReady";
        const string mustBeInternal = "SHOP_BULK_PRODUCTS_MUST_BE_INTERNAL";
        // An iterator can't await, so it looks again every half second instead of using
        // PaymentTime.WaitUntil.
        for (var end = PaymentTime.Now + LongestWait; !configProvider.IsReady && PaymentTime.Now < end;) yield return Wait.RealSeconds(0.5);
        if (!configProvider.IsReady)
        {
            // Shown without waiting for the player; the caller gets its failure right away. An
            // empty list gives product id 0.
            actionHandler.ShowStoreWasNotInit(notReady, productIds.FirstOrDefault()).Forget();
            result.WithCodeStr(notReady).Invoke(false, notReady);
            yield break;
        }
        // Checked before anything is bought: with one wallet product and one store product,
        // neither is requested. Unknown ids fail the pattern as well.
        if (productIds.Any(id => GetValidProduct(id) is not { Target: ShopTarget.Internal }))
        {
            UIToast.I?.Show_LOC(mustBeInternal);
            result.WithCodeStr(mustBeInternal).Invoke(false, mustBeInternal);
            yield break;
        }
        var purchase = server.InternalBulkPurchasing([.. productIds.Select(RequestFor)], isQuickBuy, customParams);
        yield return purchase;
        result.Invoke(purchase);
    }

    /// <summary>
    /// Starts the event and doesn't wait for it, so the purchase goes on while features react.
    /// Without a feature manager nothing is raised.
    /// </summary>
    static void Raise(DataEvent dataEvent)
    {
        if (GlobalApp.Resolve<IFeatureDataManager>() is { } features) GlobalCoroutine.I.StartCoroutine(features.RaiseEvent(dataEvent));
    }
}
