namespace Tolvix.Core;

/// <summary>How far the server has got with a transaction.</summary>
public enum TransactionStatusCode
{
    Pending = 0,

    /// <summary>Ended without a delivery.</summary>
    Invalid = 1,

    ServiceError = 5,

    /// <summary>The buyer has everything.</summary>
    Success = 8,
}

/// <summary>What the server said to a request about a purchase.</summary>
public enum IAPResponseCode
{
    Success = 0,
    ProductNotFound = 1,
    NotEnoughGem = 2,
    NotEnoughCoin = 3,
    LimitPurchaseReached = 4,
    ConfigOutdate = 5,

    /// <summary>The player has the money, but plays for it at a table.</summary>
    MoneyInPlay = 6,

    /// <summary>Nothing, or nothing that this program knows.</summary>
    Null = 128,
}

public sealed record PurchaseRequest(int ProductId, long ConfigReference);

/// <param name="TransactionId">Null unless the transaction was opened.</param>
public readonly record struct TransactionInfo(IAPResponseCode Code, string? TransactionId);

public sealed record IAPTransaction(string TransactionId, bool IsSuccess);

public sealed record ShopProductItem(int ItemId, long Quantity) : IItem
{
    public int GetId() => ItemId;
    public long GetQuantity() => Quantity;
}

public sealed class ShopPurchaseResult
{
    public string? TransactionId;
    public uint ProductId;

    /// <summary>A <see cref="TransactionStatusCode"/>.</summary>
    public byte Status;

    /// <summary>What was delivered; empty until then.</summary>
    public List<ShopProductItem> Items = [];
}

/// <summary>
/// The outcome of a purchase has two levels: whether the server answered well, and what has become of the transaction.
/// Only both together mean that the buyer has something.
/// </summary>
public sealed class PurchaseResult
{
    public readonly int ProductId;
    public readonly string? TransactionId;
    public readonly TransactionStatusCode TransactionCode;
    public readonly IAPResponseCode ResponseCode;
    public readonly ShopPurchaseResult? ResShopPurchaseResult;

    public PurchaseResult(IAPResponseCode responseCode, ShopPurchaseResult? result)
    {
        ResponseCode = responseCode;
        if (responseCode != IAPResponseCode.Success || result == null) return;
        ResShopPurchaseResult = result;
        (ProductId, TransactionId, TransactionCode) = ((int)result.ProductId, result.TransactionId, (TransactionStatusCode)result.Status);
    }

    public bool IsDelivered => ResponseCode == IAPResponseCode.Success && TransactionCode == TransactionStatusCode.Success;
}

/// <summary>Transactions that are complete now, and those that are still open.</summary>
public sealed record RestorePendingPurchaseResult(string[] restored, string[] pending);
