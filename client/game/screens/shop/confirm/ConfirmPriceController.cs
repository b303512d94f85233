namespace Tolvix.Game;

/// <summary>Asks whether a price is worth it, for what is no item.</summary>
public sealed class ConfirmPriceController : ConfirmationController
{
    [UIOutlet("@[Button] Price")] public UIButton ButtonPrice { get; set; } = null!;

    [UIOutlet("@[Text] Message", true)] public Label? TextMessage { get; set; }

    [UIOutlet("@[Text] Title", true)] public Label? TextTitle { get; set; }

    public Task<bool> WaitForConfirmation() => Answer;

    protected override void OnStarted()
    {
        base.OnStarted();
        ButtonPrice.OnClick += Confirm;
    }

    protected override void OnBeforeAppear()
    {
        base.OnBeforeAppear();
        if (DataContext is not Modal data) return;
        var texts = LocalizationManager.I!;
        TextMessage?.Text = texts.Get(data.Message);
        TextTitle?.Text = texts.Get(data.Title == "" ? LangCode.TITLE_ALERT : data.Title);
        ButtonPrice.ShowPrice(data.Price, warns: true, canBeFree: true);
    }

    /// <param name="Items">For the caller's own use.</param>
    /// <param name="Title">A text key; the usual title when empty.</param>
    /// <param name="Message">A text key.</param>
    public sealed record Modal(IItem[]? Items, IItemPrice Price, string Title, string Message);
}
