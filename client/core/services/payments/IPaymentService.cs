namespace Tolvix.Core;

/// <summary>
/// Buys whatever is sold as a product, for real money or for the game's own. The player has been told of every failure
/// when a call comes back; a missing result is a purchase that did not happen.
/// </summary>
public interface IPaymentService
{
    bool IsReady { get; }

    Task<bool> Initialize();

    Task UpdateShopConfig();

    /// <param name="isQuickBuy">The caller celebrates the purchase itself.</param>
    /// <param name="customParams">Begins with the <see cref="ShopLocation"/>, if it isn't the global shop.</param>
    Task<PurchaseResult?> Purchase(int productId, bool isQuickBuy, object[] customParams);

    /// <summary>All or nothing, of products that are paid from the wallet. Tells the player nothing, unlike the rest.</summary>
    AsyncAction<IItem[]> PurchaseInternalBulk(int[] productId, bool isQuickBuy, object[] customParams);

    /// <summary>Whether this user, on this device, went to the store for something and has not got it.</summary>
    bool HasOpenPurchase { get; }

    /// <summary>Delivers what was paid at the store and did not arrive.</summary>
    Task<RestorePendingPurchaseResult> RestorePendingPurchase();
}
