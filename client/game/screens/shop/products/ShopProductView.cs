/*
 * Fills a buy button's labels from the config, for a shop product if there is a PaymentButton,
 * otherwise for a single item if there is a PaymentButtonItem. It draws on activation and again
 * when BoughtProducts has loaded new purchases, so a product can turn sold out while in view.
 */
namespace Tolvix.Game;

/// <summary>On a buy button: shows what it sells and for how much, as the shop's table says.</summary>
public sealed class ShopProductView : UIResolver
{
    [UIOutlet("@[Text] Product", true)] Label? textName = null;
    [UIOutlet("@[Text] Content", true)] Label? textContent = null;
    [UIOutlet("@[Text] Price")] Label textPrice = null!;
    [UIOutlet("@Money")] UIResolver stateMoney = null!;
    [UIOutlet("@Tag", true)] ShopTagView? tag = null;

    protected override void OnActivated()
    {
        BoughtProducts.Changed += Show;
        Show();
    }

    /// <summary>
    /// The event is static, so a view that stayed subscribed would be kept alive and redrawn out of
    /// sight.
    /// </summary>
    protected override void OnDeactivated() => BoughtProducts.Changed -= Show;

    void Show()
    {
        var config = GlobalApp.Resolve<IConfigAll>();
        if (Get<PaymentButton>() is { } button)
        {
            if (config.ConfigShop.Records.FirstOrDefault(offer => offer.Id == button.ProductId) is not { Active: true } offer)
            {
                Host.SetActive(false);
                return;
            }
            textName?.Text = ProductNames.NameOf(offer);
            // Without a label for the content, the detail goes under the name as a second,
            // coloured line.
            if (textContent == null && ProductNames.DetailOf(offer) is { Length: > 0 } detail) textName?.Text += $"\n<color=#FFD24A>{detail}</color>";
            textContent?.Text = ProductNames.ContentOf(offer);
            var isSoldOut = BoughtProducts.IsSoldOut(offer);
            button.Interactable = !isSoldOut;
            // VND is passed only because ShowPrice hides the money icon for it; the sold-out text
            // stands where the price would.
            if (isSoldOut) ShowPrice(PriceType.VND, LocalizationManager.I!.Get("SHOP_SOLD_OUT"));
            else ShowPrice(offer.CurrencyType, ProductNames.PriceOf(offer));
            tag?.Show(offer.Tag);
        }
        else if (Get<PaymentButtonItem>() is { } item && int.TryParse(item.Uuid, out var id) && config.ConfigItem.GetConfigItemById(id) is { } sold)
        {
            // Reached only if the Uuid is a number that the item config knows; otherwise the
            // labels stay as they are.
            textName?.Text = LocalizationManager.I!.Get($"ITEM_NAME_{id}");
            ShowPrice(sold.CurrencyType, Utils.FormatMoneyBKM_x(sold.CurrencyAmount));
            tag?.Show(ShopTag.None);
        }
    }

    void ShowPrice(PriceType currency, string amount)
    {
        textPrice.Text = amount;
        stateMoney.State = $"@[State] {currency}";
        stateMoney.Host.SetActive(currency != PriceType.VND);
    }
}
