namespace Tolvix.Game;

/// <summary>The player is too tired for a match. Whoever opens this says what its buttons do, each time anew.</summary>
public sealed class FindMoreStaminaController : UIController
{
    [UIOutlet("@[Button] Ads", true)] Button? btnAds = null;
    [UIOutlet("@[Button] Vora", true)] Button? btnVora = null;
    [UIOutlet("@[Button] VIP", true)] Button? btnVIP = null;
    [UIOutlet("@[Text] Gift")] Label textGift = null!;
    [UIOutlet("@[Text] Price")] Label textPrice = null!;
    [UIOutlet("@[Text] Refill")] Label textRefill = null!;
    [UIOutlet("Header")] UIStateCore inSufficientTitleState = null!;

    public Action? onClickBuy { get; set; }

    public Action? onClickAds { get; set; }

    public Action? onClickVip { get; set; }

    public void HideFindMore() => HideThis();

    public override void OnClosed() => onClickBuy = onClickAds = onClickVip = null;

    protected override void OnStarted()
    {
        base.OnStarted();
        btnAds?.Clicked += () => onClickAds?.Invoke();
        btnVora?.Clicked += () => onClickBuy?.Invoke();
        btnVIP?.Clicked += () => onClickVip?.Invoke();
    }

    protected override void OnBeforeAppear()
    {
        base.OnBeforeAppear();
        if (DataContext is not Modal stamina) return;
        Get<UIStateCore>()?.EnableObjectsByState(stamina.state);
        textGift.Text = $"+{VisualConst.GetStaminaAdsRewarded(stamina.state)}";
        StaminaData.I.GetStaminaPrice(stamina.state, out var refill);
        textRefill.Text = LocalizationManager.I!.Get("STAMINA_FILL", refill);
        textPrice.Text = Utils.FormatNumber(stamina.price);
        inSufficientTitleState.EnableObjectsByState(stamina.insufficientQuickBuy ? "insufficient" : "normal");
    }

    /// <param name="state">The kind of stamina: <see cref="StaminaData.Ranked"/> or <see cref="StaminaData.SatPhat"/>.</param>
    /// <param name="price">What more of it costs, in Vora.</param>
    /// <param name="insufficientQuickBuy">The player has just tried to play without enough of it.</param>
    public sealed record Modal(string state, long price, bool insufficientQuickBuy);
}
