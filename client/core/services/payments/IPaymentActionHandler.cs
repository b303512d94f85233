/*
 * Gives the payment code an awaitable notice for many of the outcomes of a purchase, a restore or
 * a store that isn't ready; PaymentService picks the notice and usually waits for it before it
 * returns.
 */
namespace Tolvix.Core;

/// <summary>Tells the player how a purchase went. Each call ends when the player has taken note.</summary>
public interface IPaymentActionHandler
{
    Task ShowFailedToInitIAP(InitializeResult failedCode);
    Task ShowFailedToAddAdditionProductToIAP(InitializeResult failedCode);
    Task ShowStoreWasNotInit(string state, int productId);
    Task ShowNoProductFoundOnCurrentConfig(int productId);
    Task ShowShopTargetNotSupported(ShopTarget target);
    Task ShowSuccessPurchaseInternalProduct(PurchaseResult response);
    Task ShowFailedToPurchaseInternal(PurchaseResult response);
    Task ShowFailedToStartIAP(IAPResponseCode code);
    Task ShowFailedToPurchaseIAP(ProductReceipt failedReceipt);
    /// <summary>
    /// The only notice that brings back an answer.
    /// </summary>
    Task<bool> ShowFailedToPurchaseIAPWithRedirect(int productId);
    Task ShowFailedToConfirmIAP(PurchaseResult response);
    Task ShowNotReadyToRestorePurchases();
    Task ShowFailedToSubmitIAPReceipt(string transactionId);
    Task ShowConnectionError();
    Task ShowIAPConfirmationSuccess(PurchaseResult result);
    Task ShowIAPConfirmationInvalid(PurchaseResult confirmResult);
    /// <summary>
    /// Also shown for a store purchase that was not seen to finish; the result then holds little
    /// more than the transaction's id.
    /// </summary>
    Task ShowIAPConfirmationSeviceError(PurchaseResult confirmResult);
}
