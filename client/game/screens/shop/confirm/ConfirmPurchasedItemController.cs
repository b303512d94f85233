/*
 * Asks the user to confirm the purchase of one or more items and hands the answer back as a task.
 * Ask shows the screen with the items, price and text key as its data context, then waits; the
 * price button confirms, and closing the screen otherwise yields false. Without a UIManager or a
 * shown screen, Ask yields false at once.
 */
namespace Tolvix.Game;

public sealed record ItemData(IItem[] Items, IItemPrice Price);

/// <param name="Content">The text key of the question; the screen has one of its own for an empty one.</param>
public sealed record ConfirmPurchasedItemControllerData(ItemData ItemData, string Content);

/// <summary>Shows what is about to be bought, and for how much.</summary>
public sealed class ConfirmPurchasedItemController : ConfirmationController
{
    [UIOutlet("Items")] RewardRow items = null!;

    [UIOutlet("@[Button] Price")] public UIButton ButtonPrice { get; set; } = null!;

    [UIOutlet("@[Text] Message")] public Label TextMessage { get; set; } = null!;

    public string DefaultMessageKey { get; set; } = "";

    /// <summary>
    /// Null for foreign data and for an empty item list alike; both mean there is nothing to ask
    /// about.
    /// </summary>
    ItemData? Offer => DataContext is ConfirmPurchasedItemControllerData { ItemData: { Items.Length: > 0 } offer } ? offer : null;

    /// <summary>Asks, and gives the answer.</summary>
    public static async Task<bool> Ask(IItem[] items, IItemPrice price, string contentKey) =>
        UIManager.I?.Show<ConfirmPurchasedItemController>(UIMode.Overlay, new ConfirmPurchasedItemControllerData(new(items, price), contentKey)) is { } question
        && await question.WaitForConfirmation();

    public Task<bool> WaitForConfirmation() => Answer;

    protected override void OnStarted()
    {
        base.OnStarted();
        ButtonPrice.OnClick += Confirm;
    }

    protected override void OnBeforeAppear()
    {
        base.OnBeforeAppear();
        if (Offer is not { } offer) return;
        var key = ((ConfirmPurchasedItemControllerData)DataContext!).Content;
        TextMessage.Text = LocalizationManager.I!.Get(key == "" ? DefaultMessageKey : key);
        items.Show(offer.Items);
        ButtonPrice.ShowPrice(offer.Price, warns: true, canBeFree: true);
    }

    protected override void OnAfterAppear()
    {
        base.OnAfterAppear();
        // OnBeforeAppear left the views unfilled in this case, so the screen closes itself, which
        // counts as a no.
        if (Offer == null) HideThis();
    }
}
