namespace Tolvix.Game;

/// <summary>On a button: buys one of the shop's products. Screens may allow it only sometimes, and hear how it went.</summary>
public sealed class PaymentButton : Component
{
    const string DefaultContentKey = "POPUP_BUY_ANY_ITEM";

    bool isBusy;

    /// <summary>After each press that led to a purchase, also to one that failed.</summary>
    public EventDispatcher<PaymentButtonArgs> OnPurchased { get; } = new();

    public int ProductId { get; set; }

    /// <summary>The listeners celebrate the purchase.</summary>
    public bool IsQuickBuy { get; set; }

    /// <summary>Says nothing when the condition doesn't hold.</summary>
    public bool SilentCondition { get; set; }

    /// <summary>Asks first, when the price is in the game's own money.</summary>
    public bool ShowConfirmation { get; set; }

    public string ConfirmationContentKey { get; set; } = DefaultContentKey;

    /// <summary>Whether the button may buy just now.</summary>
    [NotAuthored]
    public Func<PaymentCondition?>? Condition { get; set; }

    public bool Interactable { get => Btn.Interactable; set => Btn.Interactable = value; }

    Button Btn => field ??= Get<Button>()!;

    protected override void OnCreated() => Btn.Clicked += () => OnClickBuy().Forget();

    async Task OnClickBuy()
    {
        if (Condition?.Invoke() is { IsValid: false } condition)
        {
            if (!SilentCondition && condition.Code is { Length: > 0 } code) UIToast.I?.Show_LOC(code);
            return;
        }
        if (isBusy)
        {
            await UIAlertController.ShowAlertAsync_LOC(LangCode.TITLE_ALERT, "PAYMENT_BUSY", AlertButton.Ok);
            return;
        }
        // Before the question: two presses must not wait for one answer.
        isBusy = true;
        try
        {
            if (ShowConfirmation && !await Confirm()) return;
            using var cover = Busy.Cover();
            var result = await GlobalApp.Resolve<IPaymentService>().Purchase(ProductId, IsQuickBuy, []);
            await AccountData.I.RefreshInventory();
            BoughtProducts.Load().Forget();
            await World.Current.NextFrame();
            OnPurchased.RaiseEvent(new(this, result));
        }
        finally
        {
            isBusy = false;
        }
    }

    async Task<bool> Confirm()
    {
        if (GlobalApp.Resolve<IConfigAll>().ConfigShop.Records.FirstOrDefault(offer => offer.Id == ProductId) is not { CurrencyType: PriceType.Vora or PriceType.Gold } offer) return true;
        return await ConfirmPurchasedItemController.Ask(VIPData.I.GetContents(offer),
            ItemPrice.Of(offer.CurrencyType, offer.CurrencyAmount), ConfirmationContentKey == "" ? DefaultContentKey : ConfirmationContentKey);
    }

    /// <param name="Result">Null for a purchase that didn't happen.</param>
    public sealed record PaymentButtonArgs(PaymentButton Button, PurchaseResult? Result);

    /// <param name="Code">The text key that says why not.</param>
    public sealed record PaymentCondition(bool IsValid, string? Code);
}
