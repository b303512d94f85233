namespace Tolvix.Core;

/// <summary>The game's only contact with the platform's store.</summary>
public interface IUnityIAPService
{
    bool IsReady { get; }

    Task<InitializeResult> InitializeIAP(ProductDefinition[] products);

    /// <summary>Lets the player pay, one purchase at a time.</summary>
    /// <param name="metadata">Travels with the purchase.</param>
    Task<ProductReceipt> Purchase(string productSku, string metadata);

    /// <summary>What was paid for and not yet consumed.</summary>
    Task<ProductReceipt[]> GetPendingPurchases();

    /// <summary>The buyer has everything, or never will: the store may forget the purchase.</summary>
    ConsumeResult ConsumeReceipt(ProductReceipt receipt);

    StoreProduct? GetMetaData(string productSku);

    /// <summary>Null for what is no subscription.</summary>
    StoreProduct? GetSubscriptionInfo(string productSku);

    string? GetInductoryPrice(string productSku);
}

/// <summary>The first three are the store's own reasons for a failure.</summary>
public enum InitializeResult
{
    PurchasingUnavailable = 0,
    NoProductsAvailable = 1,
    AppNotKnown = 2,
    None = 10,
    Successed = 200,
    NotReadyToModifyProducts = 400,
}

/// <summary>How one purchase at the store ended.</summary>
/// <param name="Id">The product's id in the store.</param>
public sealed record ProductReceipt(string Id, StoreProduct? Product, ProductReceipt.Code Status)
{
    /// <summary>Up to 7 these are the store's own reasons for a failure.</summary>
    public enum Code
    {
        PurchasingUnavailable = 0,
        ExistingPurchasePending = 1,
        ProductUnavailable = 2,
        SignatureInvalid = 3,
        UserCancelled = 4,
        PaymentDeclined = 5,
        DuplicateTransaction = 6,
        Unknown = 7,
        Success = 200,
        NotReadyForPurchasing = 400,
        ProductNotFoundOrNotValidForPurchasing = 401,
    }

    public string? Receipt => Product?.Receipt;
}

public sealed record ConsumeResult(string Id, StoreProduct? Product, ConsumeResult.Code ResultCode)
{
    public enum Code
    {
        Successed = 200,
        StoreNotReady = 400,
        ProductNotFound = 401,
    }
}
