/*
 * Lets the user pick a quantity of one shop offer and returns it with the total price. The step
 * buttons go through IncQuantity, which keeps the number, its label, the total and the price
 * button in step. The price button confirms only when the balance covers the total; otherwise it
 * offers the way to the money tab.
 */
namespace Tolvix.Game;

/// <param name="Accepted">The user wants it and can pay it.</param>
/// <param name="Cost">Of all together.</param>
public sealed record ConfirmPurchaseWithQuantityResult(IShopItemConfigRecord? Config, bool Accepted, int Quantity, IItemPrice? Cost);

/// <summary>Asks how many of something the user wants, and for no more than the user can pay.</summary>
public sealed class ConfirmPurchasedItemWithQuantityController : ConfirmationController
{
    int currentQuantity = 1;
    IItemPrice? currentPrice;

    [UIOutlet("Item")] public UIItemId ItemView { get; set; } = null!;

    [UIOutlet("@[Button] Price")] public UIButton ButtonPrice { get; set; } = null!;

    [UIOutlet("@[Text] Message")] public Label TextMessage { get; set; } = null!;

    [UIOutlet("@[Text] Quantity")] public Label TextQuantity { get; set; } = null!;

    [UIOutlet("@[Button] Inc")] public UIButton BtnInc { get; set; } = null!;

    [UIOutlet("@[Button] Inc10")] public UIButton BtnInc10 { get; set; } = null!;

    [UIOutlet("@[Button] Des")] public UIButton BtnDes { get; set; } = null!;

    [UIOutlet("@[Button] Des10")] public UIButton BtnDes10 { get; set; } = null!;

    public string DefaultMessageKey { get; set; } = "";

    IShopItemConfigRecord? Offer => DataContext as IShopItemConfigRecord;

    public async Task<ConfirmPurchaseWithQuantityResult> WaitForConfirmation()
    {
        // Taken before the wait, while quantity and price are read after it: the arguments below
        // are evaluated from left to right, so they hold what the user settled on.
        var offer = Offer;
        return new(offer, await Answer, currentQuantity, currentPrice);
    }

    public void IncQuantity(int count)
    {
        // Added as long, so that a sum beyond int.MaxValue is capped instead of wrapping round.
        // From 5, a step of -10 gives -5 and is raised to 1.
        currentQuantity = (int)Math.Clamp((long)currentQuantity + count, 1, int.MaxValue);
        TextQuantity.Text = $"{currentQuantity}";
        currentPrice = Offer?.Price.Mul(currentQuantity);
        ButtonPrice.ShowPrice(currentPrice, warns: true);
    }

    protected override void OnStarted()
    {
        base.OnStarted();
        ButtonPrice.OnClick += () => OnConfirmButtonClicked().Forget();
        BtnInc.OnClick += () => IncQuantity(1);
        BtnDes.OnClick += () => IncQuantity(-1);
        BtnInc10.OnClick += () => IncQuantity(10);
        BtnDes10.OnClick += () => IncQuantity(-10);
    }

    protected override void OnBeforeAppear()
    {
        base.OnBeforeAppear();
        if (Offer is not { } offer) return;
        // The offer's own description is used as it stands; only the default is a key to look up.
        TextMessage.Text = offer.BuyDescription is { Length: > 0 } text ? text : DefaultMessageKey == "" ? "" : LocalizationManager.I!.Get(DefaultMessageKey);
        currentQuantity = 1;
        // A step of 0 keeps the quantity but fills the label and the total for one piece.
        IncQuantity(0);
        ItemView.SetItem(offer.VisualItemId, 1, false);
    }

    protected override void OnAfterAppear()
    {
        base.OnAfterAppear();
        if (Offer == null) HideThis();
    }

    async Task OnConfirmButtonClicked()
    {
        if (currentPrice is not { } price) return;
        var shortage = AccountData.I.Vora < price.GetVora() ? LangCode.FAILED_PURCHASE_INTERNAL_NotEnoughGem
            : AccountData.I.Gold < price.GetGold() ? LangCode.FAILED_PURCHASE_INTERNAL_NotEnoughCoin
            : null;
        if (shortage == null)
        {
            Confirm();
            return;
        }
        // Declining leaves the question open, with its quantity; accepting closes it as a no.
        if (!await UIAlertController.Confirm_LOC(LangCode.TITLE_ALERT, shortage)) return;
        HideThis();
        ShopController.OpenShopWithTab(ShopController.TabMoney);
    }
}
