/*
 * Answers the store's requests with dialogs, translating a sku into the name and price that the
 * player reads.
 */
namespace Tolvix.Game;

/// <summary>Shows the stand-in store's pages above everything else.</summary>
public sealed class StoreDialogs : IStoreDialog
{
    public Task<ProductReceipt.Code> AskToPay(string sku)
    {
        var product = GlobalApp.Resolve<IConfigAll>().ConfigShop.Records.FirstOrDefault(offer => offer.Sku == sku);
        // Without a UI, or for a sku that the shop's config doesn't list, the product is reported
        // as unavailable and no page opens.
        return UIManager.I is not { } screens || product == null
            ? Task.FromResult(ProductReceipt.Code.ProductUnavailable)
            : StoreDialog.Ask(screens.DialogContainer, ProductNames.NameOf(product), ProductNames.PriceOf(product));
    }

    public async Task TellPaidBefore(string sku) => await UIAlertController.ShowAlertAsync_LOC(LangCode.TITLE_INFO, "STORE_PAID_BEFORE", AlertButton.Ok);
}
