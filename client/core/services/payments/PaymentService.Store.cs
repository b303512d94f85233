/*
 * Carries a purchase through the platform's store and picks up those that were cut short.
 * ProcessIAPPurchasing opens a transaction on the server, lets the player pay and passes the
 * receipt to VerifyIAPPurchasing, which waits for the delivery. RestorePendingPurchase matches the
 * store's unconsumed receipts with the server's history and sends open ones through the same
 * verification. A receipt is consumed only after the server's final word, because an unconsumed
 * one is what a restore can find. HasOpenPurchase remembers across runs that there may be
 * something to restore.
 */
using System.Globalization;

namespace Tolvix.Core;

partial class PaymentService
{
    const string OpenPurchaseKey = "OPEN_PURCHASE";

    static readonly string[] openStates = ["initial", "pending"];

    // The store's receipts are the device's, whoever paid.
    public bool HasOpenPurchase
    {
        get => AuthDeviceViewStatus.Local.Get<bool>(OpenPurchaseKey);
        private set
        {
            if (AuthDeviceViewStatus.Local.Set(OpenPurchaseKey, value)) AuthDeviceViewStatus.Local.Save();
        }
    }

    public async Task<RestorePendingPurchaseResult> RestorePendingPurchase()
    {
        if (!IsReady)
        {
            await actionHandler.ShowNotReadyToRestorePurchases();
            return new([], []);
        }
        await UpdateShopConfig();
        var receipts = await iapService.GetPendingPurchases();
        GameLogger.I.Log($"[Payment Service] [RestorePendingPurchase] pendingReceipts :  {receipts.Length}");
        if (receipts.Length == 0)
        {
            HasOpenPurchase = false;
            return new([], []);
        }
        // Without the history no receipt can be matched. They are all reported as pending, by
        // store id since no transaction is known, and HasOpenPurchase keeps its value.
        if (await server.GetTransactionsHistory() is not { } history) return new([], [.. receipts.Select(static receipt => receipt.Id)]);

        // Latest first, so that a receipt meets the newest transaction for its product first. It
        // is a list because matched transactions are taken out below.
        var money = history.Where(static transaction => transaction.currency == "VND").OrderByDescending(static transaction => TimeOf(transaction.updateTime)).ToList();
        var (restored, pending) = (new List<string>(), new List<string>());
        foreach (var receipt in receipts)
        {
            // Several products may share one store id, so the receipt is matched against all their
            // internal ids.
            var products = (configProvider.Products ?? []).Where(product => product.Target == ShopTarget.IAP && product.ProductSKU == receipt.Id).Select(static product => product.InternalId).ToHashSet();
            var candidates = money.Where(transaction => products.Contains(transaction.productId)).ToArray();
            if (candidates.FirstOrDefault(static transaction => openStates.Contains(transaction.status)) is { id: { } id } open)
            {
                // Taken out before the verification, so no later receipt can claim the same
                // transaction, however this one ends.
                money.Remove(open);
                var result = await VerifyIAPPurchasing(id, receipt, false);
                (result != null ? restored : pending).Add(id);
            }
            else if (await FindDelivery(candidates, receipt) is { } delivered)
            {
                // The goods arrived earlier, so only the store's side is left to close; there is
                // no waiting and no notice.
                iapService.ConsumeReceipt(receipt);
                restored.Add(delivered);
            }
            else
            {
                // The receipt is not consumed, so a later restore can try it again.
                GameLogger.I.Log($"[PaymentService] config and history not found for: {receipt.Id}");
            }
        }
        HasOpenPurchase = pending.Count > 0;
        return new([.. restored], [.. pending]);
    }

    /// <summary>
    /// Brings times to UTC so they compare rightly: 07:00+07:00 equals 00:00, and a time without an
    /// offset is read as UTC. Missing or unreadable times become the default and sort last.
    /// </summary>
    static DateTime TimeOf(string? time) =>
        DateTime.TryParse(time, CultureInfo.InvariantCulture, DateTimeStyles.AdjustToUniversal | DateTimeStyles.AssumeUniversal, out var value) ? value : default;

    /// <summary>
    /// The program may have ended between a delivery and its end at the store. The server says yes only to the receipt
    /// with which the transaction was paid.
    /// </summary>
    async Task<string?> FindDelivery(IEnumerable<ShopTransaction> candidates, ProductReceipt receipt)
    {
        // Asks the server once per finished transaction, in the order given, and stops at the
        // first yes. A failed call counts as no, which leaves the receipt unconsumed.
        foreach (var transaction in candidates)
            if (transaction is { status: "done", id: { } id } && await server.SubmitIAPReceipt(id, receipt.Receipt ?? "", receipt.Id, false) != null) return id;
        return null;
    }

    async Task<PurchaseResult?> ProcessIAPPurchasing(ProductDefinition product, bool isQuickBuy)
    {
        // Opened before the player pays, so that the receipt has a transaction to be submitted
        // for.
        var opened = await server.StartIAPPurchasing(RequestFor(product.InternalId), []);
        if (opened.Code == IAPResponseCode.Null) return null;
        if (opened.Code != IAPResponseCode.Success)
        {
            if (opened.Code == IAPResponseCode.ConfigOutdate) await UpdateShopConfig();
            await actionHandler.ShowFailedToStartIAP(opened.Code);
            return null;
        }
        // The old value is kept because an earlier purchase may still be open; a failure at the
        // store must not clear its mark.
        var hadOpenPurchase = HasOpenPurchase;
        // Set before the store takes over, so that the mark is there if the program ends during
        // the payment.
        HasOpenPurchase = true;
        var receipt = await iapService.Purchase(product.ProductSKU, $"Tolvix_InternalId: {product.InternalId}");
        if (receipt.Status != ProductReceipt.Code.Success)
        {
            HasOpenPurchase = hadOpenPurchase;
            GameLogger.I.Log($"Failed to purchase, code: {receipt.Status}");
            switch (receipt.Status)
            {
                case ProductReceipt.Code.ProductUnavailable or ProductReceipt.Code.PaymentDeclined or ProductReceipt.Code.Unknown:
                    await actionHandler.ShowFailedToPurchaseIAPWithRedirect(product.InternalId);
                    break;
                case ProductReceipt.Code.UserCancelled:
                    await actionHandler.ShowFailedToPurchaseIAP(receipt);
                    break;
            }
            return null;
        }
        Track(server.TrackReceiptWithAppflyer, receipt);
        var result = await VerifyIAPPurchasing(opened.TransactionId!, receipt, isQuickBuy);
        // Without a result the mark stays, and a later restore looks for the receipt.
        HasOpenPurchase = result == null;
        if (result != null) Track(server.TrackReceiptWithAnalytics, receipt);
        await UpdateShopConfig();
        return result;
    }

    /// <summary>
    /// The player has paid by now, so an exception while reporting is logged and must not keep the
    /// receipt from being verified or the result from being returned.
    /// </summary>
    static void Track(Action<ProductReceipt> report, ProductReceipt receipt)
    {
        try
        {
            report(receipt);
        }
        catch (Exception exception)
        {
            GameLogger.I.LogException(exception);
        }
    }

    /// <summary>Hands the receipt to the server and waits for the delivery. Only the server's final word ends the purchase at the store.</summary>
    async Task<PurchaseResult?> VerifyIAPPurchasing(string transactionId, ProductReceipt receipt, bool isQuickBuy)
    {
        try
        {
            if (await server.SubmitIAPReceipt(transactionId, receipt.Receipt ?? "", receipt.Id, isQuickBuy) is not { IsSuccess: true } transaction)
            {
                // The receipt stays unconsumed, so the payment can still be restored.
                await actionHandler.ShowFailedToSubmitIAPReceipt(transactionId);
                return null;
            }
            var end = PaymentTime.Now + LongestWait;
            await PaymentTime.Wait(0.5);
            PurchaseResult? confirmation;
            // Asks at least once, so the switch below has a value. With quick answers and a limit
            // of 10 it asks at about 0.5, 2.5, 4.5, 6.5 and 8.5; the next wait ends at 10.5 and
            // the loop stops.
            do
            {
                confirmation = await server.GetTransactionStatus(transaction);
                if (confirmation is not { ResponseCode: IAPResponseCode.Success })
                {
                    await actionHandler.ShowConnectionError();
                    break;
                }
                if (confirmation.TransactionCode != TransactionStatusCode.Pending) break;
                await PaymentTime.Wait(2);
            }
            while (PaymentTime.Now <= end);

            switch (confirmation)
            {
                case { ResponseCode: IAPResponseCode.Success, TransactionCode: TransactionStatusCode.Invalid }:
                    // Final as well: nothing will come, and an unconsumed purchase could block
                    // buying the product again. It is consumed before the notice, so leaving the
                    // game while reading changes nothing.
                    iapService.ConsumeReceipt(receipt);
                    await actionHandler.ShowIAPConfirmationInvalid(confirmation);
                    return null;
                case { IsDelivered: true }:
                    iapService.ConsumeReceipt(receipt);
                    Raise(DataEvent.BuyIAP);
                    await actionHandler.ShowIAPConfirmationSuccess(confirmation);
                    return confirmation;
                // Still pending when time ran out, or no usable answer. The receipt is kept for a
                // restore, and the notice gets a result built here because the confirmation may be
                // null.
                default:
                    await actionHandler.ShowIAPConfirmationSeviceError(new(IAPResponseCode.Success, new() { TransactionId = transactionId }));
                    return null;
            }
        }
        catch (Exception exception)
        {
            GameLogger.I.LogException(exception);
            // Ends like a missing delivery, which lets a restore go on with its next receipt.
            return null;
        }
    }
}
