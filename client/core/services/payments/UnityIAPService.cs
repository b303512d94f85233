/*
 * Sells through the platform's store and turns the store's callbacks into tasks. InitializeIAP has
 * to succeed first; until then the other calls refuse or give nothing. Purchase opens one task at
 * a time, which ProcessPurchase or OnPurchaseFailed completes if the product is the one in
 * currentPurchasingId. Successful purchases stay in pendingReceipts until ConsumeReceipt confirms
 * them to the store.
 */
namespace Tolvix.Core;

public sealed class UnityIAPService(IPlatformStore store, IPaymentActionHandler actionHandler) : IUnityIAPService, IStoreListener
{
    /// <summary>
    /// By product id, so a later purchase of the same product replaces the earlier receipt.
    /// </summary>
    readonly Dictionary<string, ProductReceipt> pendingReceipts = [];
    readonly Dictionary<string, ProductDefinition> products = [];
    TaskCompletionSource<InitializeResult>? initializing;
    TaskCompletionSource<ProductReceipt>? purchasing;
    string currentPurchasingId = "";
    InitializeResult lastInitializeStatus = InitializeResult.None;

    public bool IsReady { get; private set; }

    public async Task<InitializeResult> InitializeIAP(ProductDefinition[] products)
    {
        // A device without a store doesn't get one while the program runs.
        if (lastInitializeStatus == InitializeResult.PurchasingUnavailable) return lastInitializeStatus;
        if (IsReady) return InitializeResult.Successed;
        // Whoever calls meanwhile shares the running attempt, and the products they passed are not
        // used.
        if (initializing != null) return await initializing.Task;

        initializing = new(TaskCreationOptions.RunContinuationsAsynchronously);
        // Kept in a local, because FinishInitializing clears the field, possibly before
        // store.Initialize returns.
        var result = initializing.Task;
        this.products.Clear();
        // Products sold for the game's own currencies stay out. Of two products with the same SKU
        // the first one counts.
        foreach (var product in products)
            if (product.Target == ShopTarget.IAP) this.products.TryAdd(product.ProductSKU, product);
        store.Initialize(this.products.Values, this);
        GameLogger.I.Log($"@@@ [UnityIAP][InitializerIAP]: {await result}");
        return await result;
    }

    /// <summary>
    /// Refusals come as a receipt with a code and no product, not as an exception.
    /// </summary>
    public Task<ProductReceipt> Purchase(string productSku, string metadata)
    {
        if (!IsReady) return Fail(ProductReceipt.Code.NotReadyForPurchasing);
        // The receipt belongs to whoever asked first.
        if (purchasing != null) return Fail(ProductReceipt.Code.ExistingPurchasePending);
        if (Find(productSku) is not { AvailableToPurchase: true } product) return Fail(ProductReceipt.Code.ProductNotFoundOrNotValidForPurchasing);

        // This field and the id are set before the store is called, so that a callback during
        // InitiatePurchase finds them. The local keeps the task within reach after FinishPurchase
        // has cleared the field.
        var running = purchasing = new(TaskCreationOptions.RunContinuationsAsynchronously);
        currentPurchasingId = productSku;
        store.InitiatePurchase(product, metadata == "" ? null : metadata);
        return running.Task;

        Task<ProductReceipt> Fail(ProductReceipt.Code code) => Task.FromResult(new ProductReceipt(productSku, null, code));
    }

    public Task<ProductReceipt[]> GetPendingPurchases()
    {
        if (!IsReady) GameLogger.I.LogError("Not ready for restoring purchases.");
        return Task.FromResult(IsReady ? pendingReceipts.Values.ToArray() : []);
    }

    /// <summary>
    /// Call it once the buyer has the goods: afterwards GetPendingPurchases no longer lists the
    /// receipt. It is removed only after the store was told, so an exception there leaves it
    /// pending.
    /// </summary>
    public ConsumeResult ConsumeReceipt(ProductReceipt receipt)
    {
        if (!IsReady) return new(receipt.Id, null, ConsumeResult.Code.StoreNotReady);
        if (Find(receipt.Id) is not { } product) return new(receipt.Id, null, ConsumeResult.Code.ProductNotFound);
        GameLogger.I.Log($"[UnityIAPService] Do Consume: {receipt.Id}");
        store.ConfirmPendingPurchase(product);
        pendingReceipts.Remove(receipt.Id);
        return new(receipt.Id, product, ConsumeResult.Code.Successed);
    }

    public StoreProduct? GetMetaData(string productSku)
    {
        if (!IsReady) return null;
        var product = Find(productSku);
        if (product == null) GameLogger.I.Log($"[UnityIAPService] GetMetaData fail cuz {productSku} not find in store product list");
        return product;
    }

    /// <summary>
    /// Null unless the product is a subscription and the store holds a receipt for it.
    /// </summary>
    public StoreProduct? GetSubscriptionInfo(string productSku) =>
        IsReady && Find(productSku) is { Receipt: not null, Type: ProductType.Subscription } product ? product : null;

    public string? GetInductoryPrice(string productSku) => null;

    void IStoreListener.OnInitialized()
    {
        IsReady = true;
        FinishInitializing(InitializeResult.Successed);
    }

    async void IStoreListener.OnInitializeFailed(InitializeResult reason)
    {
        // Without a running attempt nobody waits for the reason, so it is neither kept nor shown.
        if (initializing == null) return;
        lastInitializeStatus = reason;
        // Callers of InitializeIAP get their result only after the handler is done. Any reason but
        // PurchasingUnavailable lets a later call try again.
        await actionHandler.ShowFailedToInitIAP(reason);
        FinishInitializing(reason);
    }

    void IStoreListener.ProcessPurchase(StoreProduct product)
    {
        // Until it is consumed, it can be restored.
        var receipt = pendingReceipts[product.Id] = new(product.Id, product, ProductReceipt.Code.Success);
        // The store may also report purchases that nobody here waits for. Those are only kept as
        // pending and leave a running purchase of another product untouched.
        if (product.Id == currentPurchasingId) FinishPurchase(receipt);
    }

    void IStoreListener.OnPurchaseFailed(StoreProduct product, ProductReceipt.Code reason)
    {
        GameLogger.I.Log($"[UnityIAPService] [OnPurchaseFailed] {product.Id} {reason}");
        if (product.Id == currentPurchasingId) FinishPurchase(new(product.Id, product, reason));
    }

    StoreProduct? Find(string sku) => store.Products.FirstOrDefault(product => product.Id == sku);

    void FinishInitializing(InitializeResult result)
    {
        var running = initializing;
        initializing = null;
        running?.TrySetResult(result);
    }

    void FinishPurchase(ProductReceipt receipt)
    {
        // The fields are cleared before the result is set, so whoever receives the receipt can
        // start the next purchase at once.
        var running = purchasing;
        (purchasing, currentPurchasingId) = (null, "");
        running?.TrySetResult(receipt);
    }
}
