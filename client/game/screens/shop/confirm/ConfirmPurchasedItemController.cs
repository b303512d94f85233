namespace Vostrel.Game;

public sealed record ItemData(IItem[] Items, IItemPrice Price);

/// <param name="Content">The text key of the question; the screen has one of its own for an empty one.</param>
public sealed record ConfirmPurchasedItemControllerData(ItemData ItemData, string Content);

/// <summary>Shows what is about to be bought, and for how much. A few items stand in the middle; more can be scrolled.</summary>
public sealed class ConfirmPurchasedItemController : ConfirmationController
{
    const int ReadyIcons = 5;

    QuickPool<UIItemId>? pool;

    [UIOutlet("Content")] SceneObject content = null!;
    [UIOutlet("Content")] FitContent controlChildSize = null!;
    [UIOutlet("Cache")] SceneObject cache = null!;
    [UIOutlet("Item")] UIItemId template = null!;

    [UIOutlet("@[Button] Price")] public UIButton ButtonPrice { get; set; } = null!;

    [UIOutlet("@[Text] Message")] public Label TextMessage { get; set; } = null!;

    public string DefaultMessageKey { get; set; } = "";

    /// <summary>The room for items that don't scroll.</summary>
    public float MaxViewPortW { get; set; } = 660;

    public int ItemCountToBeginScroll { get; set; } = 5;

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
        if (pool == null)
        {
            pool = new(template, content, ReadyIcons, cache);
            pool.InitializeSync();
        }
        pool.CollectAll();
        if (Offer is not { } offer) return;
        var key = ((ConfirmPurchasedItemControllerData)DataContext!).Content;
        TextMessage.Text = LocalizationManager.I!.Get(key == "" ? DefaultMessageKey : key);
        foreach (var item in offer.Items) pool.ProvideT().SetItem(item);
        controlChildSize.Enabled = offer.Items.Length >= ItemCountToBeginScroll;
        if (!controlChildSize.Enabled) content.Rect.SizeDelta = content.Rect.SizeDelta with { X = MaxViewPortW };
        content.Rect.AnchoredPosition = Vector2.Zero;
        ButtonPrice.ShowPrice(offer.Price, warns: true, canBeFree: true);
    }

    protected override void OnAfterAppear()
    {
        base.OnAfterAppear();
        if (Offer == null) HideThis();
    }
}
