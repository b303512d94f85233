namespace Tolvix.Core;

/// <summary>The server's side of purchases. What can't be asked or understood comes back as null; nothing is thrown or shown.</summary>
public interface IPaymentServer
{
    /// <summary>Opens and settles a purchase that is paid from the wallet.</summary>
    Task<PurchaseResult?> InternalPurchasing(PurchaseRequest request, bool isQuickBuy, object[] customParams);

    /// <summary>Buys all or nothing.</summary>
    AsyncAction<IItem[]> InternalBulkPurchasing(PurchaseRequest[] requests, bool isQuickBuy, object[] customParams);

    /// <summary>Opens a purchase that the platform's store takes the money for.</summary>
    Task<TransactionInfo> StartIAPPurchasing(PurchaseRequest request, object[] customParams);

    Task<IAPTransaction?> SubmitIAPReceipt(string transactionId, string receipt, string sku, bool isQuickBuy);

    Task<PurchaseResult?> GetTransactionStatus(IAPTransaction transaction);

    /// <summary>The latest first.</summary>
    Task<ShopTransaction[]?> GetTransactionsHistory();

    void TrackReceiptWithAppflyer(ProductReceipt receipt);

    void TrackReceiptWithAnalytics(ProductReceipt receipt);
}
