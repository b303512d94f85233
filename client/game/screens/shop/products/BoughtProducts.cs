/*
 * Keeps the user's finished shop purchases in memory and counts them against each product's
 * purchase limit. Load fetches the history and raises Changed, on which buy buttons redraw;
 * IsSoldOut and IsOffered then read that copy without asking the server.
 */
namespace Tolvix.Game;

/// <summary>What the user has bought lately, so that nothing is offered which may not be bought again yet.</summary>
static class BoughtProducts
{
    const int Remembered = 100;
    const string Done = "done";

    static string owner = "";
    static ShopTransaction[] bought = [];

    public static event Action? Changed;

    public static async Task Load()
    {
        var user = AccountData.I.UserId;
        var call = await GlobalApp.Resolve<GameApiServices>().TransactionHistory(new() { limit = Remembered });
        // The user may have changed during the await; the answer then belongs to another account
        // and is dropped, as a failed one is.
        if (!call.TryGet(out var history, out _) || AccountData.I.UserId != user) return;
        (owner, bought) = (user, [.. (history ?? []).Where(static purchase => purchase.status == Done)]);
        Changed?.Invoke();
    }

    public static bool IsOffered(int productId) =>
        GlobalApp.Resolve<IConfigAll>().ConfigShop.Records.Any(offer => offer.Id == productId && offer.Active && !IsSoldOut(offer));

    public static bool IsSoldOut(ConfigShopRecord product)
    {
        if (product.LimitType == LimitType.UnLimited || owner != AccountData.I.UserId) return false;
        var since = product.LimitBegan(GlobalApp.Resolve<ITime>().Timestamp);
        // With a LimitCount of 2, two purchases updated at or after the period's start make the
        // product sold out.
        return bought.Count(purchase => purchase.productId == product.Id && TimeConverter.FullDateTimeStringToTimestamp(purchase.updateTime) >= since) >= product.LimitCount;
    }
}
