/*
 * Keeps a small selection of discounted products for each player. Everything that reads it goes
 * through Current, which returns the saved selection until it expires and then has Choose draw and
 * save a new one, so even showing the shop or asking a price can write. Refresh replaces the
 * selection early for an ad ticket. Purchases asks Price both when it opens a personal offer and
 * when it settles one, so a renewed selection can end an offer that was begun but not paid.
 */
namespace Tolvix.Server;

/// <summary>A few clothes at a better price, chosen for each player and renewed every day or after a video.</summary>
static class PersonalShops
{
    const string Feature = "personalShop";
    const int Offers = 6;

    sealed class Selection
    {
        public long Made, Expires;
        public Dictionary<int, long> Prices = [];
    }

    public static PersonalShop Show(Work work, PersonalShopRequest _) => Describe(work, Current(work));

    public static PersonalShop Refresh(Work work, RefreshPersonalShop request)
    {
        // Redeemed first, so that a refused ticket leaves the present selection as it is.
        AdTickets.Redeem(work, AdTicketType.DailyPersonalShop, request.adTicketId);
        return Describe(work, Choose(work));
    }

    /// <summary>The player's own price for a product that is on offer right now.</summary>
    public static long Price(Work work, ConfigShopRecord product) =>
        Current(work).Prices.TryGetValue(product.Id, out var price) ? price : throw new Refusal(ApiCode.SHOP_ConfigOutdate, "That offer has ended.");

    static Selection Current(Work work) =>
        work.Load<Selection>(Feature) is var kept && kept.Expires > work.Now ? kept : Choose(work);

    static Selection Choose(Work work)
    {
        // Ownership is looked up under the product's own id, not under those of its items.
        var candidates = work.Tables.Products.Values
            .Where(product => product is { Active: true, IsPersonalSell: true, Category: ShopCategory.Internal } && !Items.Owns(work, work.User, product.Id))
            .ToArray();
        work.Random.Shuffle(candidates);
        var selection = new Selection { Made = work.Now, Expires = Times.StartOfDay(Times.DayOf(work.Now) + 1) };
        // Shuffled first, so these are a random six, or fewer if the player lacks fewer. Without
        // listed personal prices a product keeps its usual one.
        foreach (var product in candidates.Take(Offers))
        {
            var prices = product.PersonalSellPrices.SplitNumbers<long>();
            selection.Prices.Add(product.Id, prices.Length == 0 ? product.CurrencyAmount : prices[work.Random.Next(prices.Length)]);
        }
        work.Save(Feature, selection);
        return selection;
    }

    static PersonalShop Describe(Work work, Selection selection) => new()
    {
        id = $"{work.User}:{selection.Made}",
        userId = work.User,
        createTime = Times.Text(selection.Made),
        updateTime = Times.Text(selection.Made),
        expireTime = selection.Expires,
        limitedProducts = [],
        products = [.. selection.Prices.Select(offer =>
        {
            var product = work.Tables.Products[offer.Key];
            // The difference is negative for a bargain: 80 instead of 100 gives -20. The divisor
            // is at least 1, so a usual price of 0 doesn't divide by zero.
            return new PersonalShopProduct
            {
                id = offer.Key.ToString(System.Globalization.CultureInfo.InvariantCulture),
                currency = product.CurrencyType.ToString(),
                totalPrice = offer.Value,
                lastTotalPrice = product.CurrencyAmount,
                lastTotalPriceDifferencePercent = (offer.Value - product.CurrencyAmount) * 100f / Math.Max(1, product.CurrencyAmount),
                items = [.. product.Items.Select(item => new PersonalShopItem { id = item.ItemId, quantity = item.Amount })],
                isAvailable = true,
            };
        })],
    };
}
