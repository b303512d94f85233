namespace Tolvix.Core;

/// <summary>A product as the platform's store knows it.</summary>
public sealed class StoreProduct(string id, ProductType type)
{
    public string Id => id;
    public ProductType Type => type;
    public bool AvailableToPurchase { get; init; } = true;

    /// <summary>The proof of a payment that was not consumed yet.</summary>
    public string? Receipt { get; internal set; }
}

/// <summary>The store that takes real money. It tells its listener what happens, later than the call that caused it.</summary>
public interface IPlatformStore
{
    IReadOnlyList<StoreProduct> Products { get; }

    /// <summary>Afterwards the store reports every purchase again that is not consumed.</summary>
    void Initialize(IReadOnlyCollection<ProductDefinition> products, IStoreListener listener);

    void InitiatePurchase(StoreProduct product, string? payload);

    /// <summary>Consumes the purchase.</summary>
    void ConfirmPendingPurchase(StoreProduct product);
}

public interface IStoreListener
{
    void OnInitialized();
    void OnInitializeFailed(InitializeResult reason);

    /// <summary>Somebody paid. The purchase stays until it is confirmed.</summary>
    void ProcessPurchase(StoreProduct product);

    void OnPurchaseFailed(StoreProduct product, ProductReceipt.Code reason);
}
