/*
 * Buys a chosen quantity of one item: looks it up, asks how many, pays, then reloads the inventory
 * and plays the collect effect if told to. A click runs DoBuy with the component's own settings;
 * as DoBuy is static, other code can take the same steps without a button.
 */
namespace Tolvix.Game;

/// <summary>On a button: buys as many of an item as the player likes.</summary>
public sealed class PaymentButtonItem : UIResolver
{
    public UIButton Button { get => field ??= Get<UIButton>()!; set; }

    public string Uuid { get; set; } = "";

    public bool RefreshInventory { get; set; }

    /// <summary>Shows what was bought.</summary>
    public bool PlayCollectVFX { get; set; }

    /// <param name="onSuccess">Gets what was bought.</param>
    public static async Task DoBuy(string uuid, bool refreshInventory, bool playCollectVFX, Action<IItem[]>? onSuccess)
    {
        if (!ShopItemData.I.TryGetConfig(uuid, out var config))
        {
            await UIAlertController.ShowAlertAsync_LOC(LangCode.TITLE_ALERT, "SHOP_ITEM_PRODUCT_NOT_FOUND", AlertButton.Ok);
            return;
        }
        if (UIManager.I?.Show<ConfirmPurchasedItemWithQuantityController>(UIMode.Overlay, config) is not { } question) return;
        // No answer, or one that isn't accepted, ends here without a message and before anything
        // is bought.
        if (await question.WaitForConfirmation() is not { Accepted: true, Quantity: var quantity }) return;
        var purchase = await Busy.While(ShopItemData.I.Purchase(config.Id, quantity));
        if (!purchase.IsSuccess)
        {
            await UIAlertController.ShowAlertAsync_LOC(LangCode.TITLE_ALERT, purchase.GetCodeStrFallback(LangCode.UNKNOWN_ERROR), AlertButton.Ok);
            return;
        }
        // Comes before the effect and the callback, so that onSuccess runs after the reload.
        if (refreshInventory) await Busy.While(AccountData.I.RefreshInventory());
        if (playCollectVFX) VFXCollectAnyItems.Play(purchase.Result);
        // Reached only by a successful purchase; a null result arrives as an empty array.
        onSuccess?.Invoke(purchase.Result ?? []);
    }

    protected override void OnStarted() => Button.OnClick += () => DoBuy(Uuid, RefreshInventory, PlayCollectVFX, null).Forget();
}
