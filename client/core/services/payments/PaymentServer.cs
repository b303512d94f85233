/*
 * Turns calls to the shop API into purchase results. A wallet purchase is opened and then
 * confirmed again and again until it is no longer pending or time runs out. A store purchase comes
 * in separate steps, StartIAPPurchasing, SubmitIAPReceipt and GetTransactionStatus, and the caller
 * does the waiting between them. Bulk purchases run as a coroutine that reports through its
 * AsyncAction. Read and FailureOf keep a call that got no answer apart from one the server
 * refused.
 */
using System.Collections;
using System.Text;

namespace Tolvix.Core;

public sealed class PaymentServer : IPaymentServer
{
    const string Platform = "android";
    const double LongestPurchase = 10;
    const double LongestBulk = 15;

    /// <summary>Travels with each confirmation. It proves nothing: the server decides by who asks.</summary>
    public static string InternalReceipt { get; set; } = "";

    GameApiServices Api => field ??= GlobalApp.Resolve<GameApiServices>();

    /// <summary>
    /// Both outdated-configuration codes become one. A code that isn't listed, null included,
    /// becomes Null.
    /// </summary>
    public static IAPResponseCode GetIAPCode(string? code) => code switch
    {
        ApiCode.Success => IAPResponseCode.Success,
        ApiCode.SHOP_NotFound => IAPResponseCode.ProductNotFound,
        ApiCode.SHOP_InsufficientVora => IAPResponseCode.NotEnoughGem,
        ApiCode.SHOP_InsufficientGold => IAPResponseCode.NotEnoughCoin,
        ApiCode.MoneyInPlay => IAPResponseCode.MoneyInPlay,
        ApiCode.SHOP_ProductLimited => IAPResponseCode.LimitPurchaseReached,
        ApiCode.SHOP_ConfigOutdate or ApiCode.SHOP_ConfigPersonalOutdate => IAPResponseCode.ConfigOutdate,
        _ => IAPResponseCode.Null,
    };

    public async Task<PurchaseResult?> InternalPurchasing(PurchaseRequest request, bool isQuickBuy, object[] customParams)
    {
        var opened = await Api.CreateTransactionInternal(new() { platform = Platform, productId = request.ProductId, version = BuildInfo.Version, location = ShopLocation.GetLocation(customParams) });
        if (Read(opened) is not { } answer) return null;
        // An answer marked as success but without a transaction is a failure too, because there is
        // no id to confirm.
        if (!answer.IsSuccess || answer.Object is not { } transaction) return new PurchaseResult(FailureOf(answer), null);

        PurchaseResult? result = null;
        // The time is checked before the wait, so at least one confirmation is sent, and a round
        // begun just before the end still runs to its answer.
        for (var end = PaymentTime.Now + LongestPurchase; PaymentTime.Now <= end;)
        {
            await PaymentTime.Wait(0.5);
            var confirmed = await Api.ValidateReceiptInternal(new() { id = transaction.id, payload = ToBase64(InternalReceipt), vendor = "internal" });
            if (Read(confirmed) is not { } confirmation) return null;
            result = ToResult(confirmation);
            // Only a pending transaction is worth another round. When time runs out, the last
            // result goes back with response code Success though it is still pending, so callers
            // must look at the transaction as well.
            if (result.ResponseCode != IAPResponseCode.Success || result.TransactionCode != TransactionStatusCode.Pending) break;
        }
        return result;
    }

    public AsyncAction<IItem[]> InternalBulkPurchasing(PurchaseRequest[] requests, bool isQuickBuy, object[] customParams) =>
        ActionRoutine.Start<IItem[]>(result => BuyMany([.. requests.Select(static request => request.ProductId)], result));

    public async Task<TransactionInfo> StartIAPPurchasing(PurchaseRequest request, object[] customParams)
    {
        var call = await Api.CreateTransaction(new() { platform = Platform, productId = request.ProductId, version = BuildInfo.Version, location = ShopLocation.GetLocation(customParams) });
        return Read(call) switch
        {
            null => new(IAPResponseCode.Null, null),
            { IsSuccess: true, Object: { } transaction } => new(IAPResponseCode.Success, transaction.id),
            var answer => new(FailureOf(answer), null),
        };
    }

    public async Task<IAPTransaction?> SubmitIAPReceipt(string transactionId, string receipt, string sku, bool isQuickBuy)
    {
        var call = await Api.ValidateReceipt(new() { id = transactionId, payload = ToBase64(receipt), vendor = "google" });
        // True means that the receipt was accepted, not that anything was delivered;
        // GetTransactionStatus tells that. Null covers both a refusal and a call that failed.
        return Read(call) is { IsSuccess: true } ? new(transactionId, true) : null;
    }

    public async Task<PurchaseResult?> GetTransactionStatus(IAPTransaction transaction)
    {
        var call = await Api.TransactionStatus(new() { id = transaction.TransactionId });
        return Read(call) is { } answer ? ToResult(answer) : null;
    }

    public async Task<ShopTransaction[]?> GetTransactionsHistory()
    {
        // A restore can match receipts only against these 100 newest transactions.
        var call = await Api.TransactionHistory(new() { limit = 100, offset = 0, sort = "createTime:desc" });
        return Read(call)?.Object;
    }

    public void TrackReceiptWithAppflyer(ProductReceipt receipt) => GameLogger.I.Log("@@=> TrackReceiptWithAppflyer!");

    public void TrackReceiptWithAnalytics(ProductReceipt receipt) => GameLogger.I.Log("@@=> TrackReceiptWithAnalytics!");

    static Response<T>? Read<T>(AsyncAction<Response<T>> call) => call.IsSuccess ? call.Result : null;

    /// <summary>
    /// An answer marked as success gets here only when its object is missing. Mapping its code
    /// could yield Success for a purchase nobody can name, hence Null.
    /// </summary>
    static IAPResponseCode FailureOf<T>(Response<T> answer) =>
        answer.IsSuccess ? IAPResponseCode.Null : GetIAPCode(answer.Code);

    static PurchaseResult ToResult(Response<ShopTransaction> answer) =>
        answer is { IsSuccess: true, Object: { } transaction } ? GetPurchaseResult(transaction) : new(FailureOf(answer), null);

    /// <summary>
    /// The response code says that the server answered; Status says how the transaction stands.
    /// Items are filled in only once it is done, so a pending purchase never lists goods the player
    /// hasn't got.
    /// </summary>
    static PurchaseResult GetPurchaseResult(ShopTransaction transaction)
    {
        var status = StatusOf(transaction);
        return new(IAPResponseCode.Success, new()
        {
            TransactionId = transaction.id,
            ProductId = (uint)transaction.productId,
            Status = (byte)status,
            Items = status == TransactionStatusCode.Success ? [.. (transaction.items ?? []).Select(static item => new ShopProductItem(item.id, item.quantity))] : [],
        });
    }

    /// <summary>
    /// Text that isn't listed, or null, counts as Invalid, and on Invalid VerifyIAPPurchasing
    /// consumes the receipt. A status that means waiting must therefore be listed as Pending.
    /// </summary>
    static TransactionStatusCode StatusOf(ShopTransaction transaction) => transaction.status switch
    {
        "initial" or "pending" or "applied" => TransactionStatusCode.Pending,
        "done" => TransactionStatusCode.Success,
        _ => TransactionStatusCode.Invalid,
    };

    static string ToBase64(string text) => Convert.ToBase64String(Encoding.UTF8.GetBytes(text));

    IEnumerator BuyMany(int[] products, AsyncAction<IItem[]> result)
    {
        var call = Api.PurchaseInternalProducts(new() { productIds = products });
        yield return call;
        if (!call.TryGet(out var bought, orFail: result)) yield break;
        var status = bought;
        // The loop has no condition of its own: it ends by success, an invalid status, the time
        // limit or a failed poll.
        for (var end = PaymentTime.Now + LongestBulk; ;)
        {
            var states = (status?.gameTransactions ?? []).Select(StatusOf).ToArray();
            // Nothing is decided while one transaction is pending. "done" with "pending" waits; if
            // the second then turns into an unlisted status, the whole purchase fails.
            if (!states.Contains(TransactionStatusCode.Pending))
            {
                if (states.Contains(TransactionStatusCode.Invalid)) result.WithCodeStr("SHOP_BUILD_INVALID_STATUS").Invoke(false, "One of transactions contains invalid status");
                else result.Invoke(true, "OK", [.. bought?.items ?? []]);
                yield break;
            }
            // Checked after the statuses, so the last poll still counts: one begun at 14 and read
            // at 16 can succeed despite the limit of 15.
            if (PaymentTime.Now >= end)
            {
                result.WithCodeStr("timeout").Invoke(false, "Timeout!");
                yield break;
            }
            yield return Wait.RealSeconds(2);
            var poll = Api.PurchaseInternalProducts_GetStatus(new() { id = bought!.id });
            yield return poll;
            if (!poll.TryGet(out status, orFail: result)) yield break;
        }
    }
}
