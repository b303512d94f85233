/*
 * Fills the dialog from the offer in DataContext each time before it appears, and leaves the
 * purchase to the caller: the buy button only calls Confirm, and the caller awaits
 * WaitForConfirmation.
 */
namespace Tolvix.Game;

public sealed record ShopVipPreviewItemControllerData(IShopVIPConfigItem config);

/// <summary>Shows an offer of the VIP shop large, with what there is to say about it.</summary>
public sealed class ShopVipPreviewItemController : ConfirmationController
{
    long counter;

    [UIOutlet("Banner")] public Image ImgBanner { get; set; } = null!;

    public Sprite? DefaultBanner { get; set; }

    [UIOutlet("@[Text] Vora")] public Label TextVora { get; set; } = null!;

    [UIOutlet("Item")] public UIItemId ItemView { get; set; } = null!;

    [UIOutlet("@[Text] Description")] public Label TextDescription { get; set; } = null!;

    [UIOutlet("@[Button] Buy")] public UIButton BtnBuy { get; set; } = null!;

    public Task<bool> WaitForConfirmation() => Answer;

    protected override void OnStarted()
    {
        base.OnStarted();
        BtnBuy.OnClick += Confirm;
    }

    protected override void OnBeforeAppear()
    {
        base.OnBeforeAppear();
        if (DataContext is not ShopVipPreviewItemControllerData { config: var offer }) return;
        // A picture requested for an earlier offer may arrive late; its number then differs from
        // the counter and the banner stays.
        var request = ++counter;
        var isVora = offer.CurrencyType == PriceType.Vora;
        // Looked up at each appearance, so an item acquired since the last time shows as owned.
        State = InventoryData.I.TryGetInventoryByItemId(offer.VisualItemId, out _) ? "@[State] Owned" : "@[State] Buy";
        TextVora.Text = Utils.FormatMoneyBKM(offer.CurrencyAmount);
        // Compared with the balance of the offer's own currency. A price of 250 is red at a
        // balance of 249 and white at 250, which is just enough.
        TextVora.Color = offer.CurrencyAmount > (isVora ? AccountData.I.Vora : AccountData.I.Gold) ? Color.Red : Color.White;
        FindSubView<UIResolver>("@[UIState] MoneyIcon")?.State = isVora ? "@[State] Vora" : "@[State] Gold";
        ItemView.SetItem(offer.VisualItemId, 1, false, overridedName: offer.Title.Get() ?? "");
        TextDescription.Text = offer.Description.Get() ?? "";
        AssetBackgroundShopVip.GetBackground(offer.Thumb ?? "", banner =>
        {
            if (this.Exists() && request == counter) ImgBanner.Sprite = banner ?? DefaultBanner;
        });
    }
}
