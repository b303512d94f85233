/*
 * Sells a fixed list of items to players of a sufficient VIP level. Show turns the whole list into
 * the client's format, whatever the player's level, and Buy finds an offer by the id that Show
 * gave out, then checks level and ownership before it trades. Neither keeps any state of its own:
 * having the item is what marks an offer as used.
 */
namespace Tolvix.Server;

/// <summary>Avatars, frames and clothes that are cheaper for VIPs, or that only they can buy.</summary>
static class VipShops
{
    sealed record Offer(int Item, int Level, PriceType Currency, long Price, string Picture)
    {
        /// <summary>
        /// Builds an id in the shape of a UUID from the item number padded to twelve digits: 9004
        /// ends in 000000009004. It is the same after every restart, so ids that clients hold stay
        /// valid.
        /// </summary>
        public string Id => $"00000000-0000-4000-8000-{Item:D12}";
    }

    /// <summary>
    /// List each item once: a second offer for it would share its id, and Buy takes the first
    /// match. Prices must be in Gold or Vora, the two currencies that Show and Buy tell apart.
    /// </summary>
    static readonly Offer[] offers =
    [
        new(9004, 1, PriceType.Gold, 30_000, "market"), new(9005, 1, PriceType.Gold, 30_000, "bay"), new(9006, 1, PriceType.Gold, 30_000, "lanterns"),
        new(9007, 2, PriceType.Vora, 25, "market"), new(9011, 2, PriceType.Vora, 25, "bay"),
        new(9008, 4, PriceType.Vora, 250, "lanterns"), new(9009, 5, PriceType.Vora, 250, "bay"), new(9010, 6, PriceType.Vora, 300, "market"),
        new(11002, 1, PriceType.Gold, 60_000, "bay"), new(11005, 1, PriceType.Vora, 40, "lanterns"), new(11006, 2, PriceType.Vora, 85, "bay"),
        new(11007, 3, PriceType.Vora, 120, "market"), new(11008, 4, PriceType.Vora, 280, "lanterns"),
        new(1130020, 1, PriceType.Vora, 110, "lanterns"), new(1140020, 2, PriceType.Vora, 160, "market"), new(1060031, 2, PriceType.Vora, 100, "bay"),
        new(1010080, 3, PriceType.Vora, 120, "market"), new(1100031, 3, PriceType.Vora, 140, "bay"), new(1120020, 4, PriceType.Vora, 150, "lanterns"),
        new(1100021, 5, PriceType.Vora, 350, "market"),
    ];

    /// <summary>
    /// What is neither avatar nor skin is shown as a frame. The unused currency gets a price of 0.
    /// The lifetime limit of 1 is only told to the client here; Buy enforces it through ownership.
    /// </summary>
    public static ShopVipConfigItem[] Show(Work work, ShopVipConfigRequest _) => [.. offers.Select(offer => new ShopVipConfigItem
    {
        id = offer.Id,
        shop_type = "vip",
        category = InventoryConst.IsAvatar(offer.Item) ? "avatar" : InventoryConst.IsSkin(offer.Item) ? "skin" : "frame",
        active = true,
        metadata = new()
        {
            image_id = offer.Picture,
            items = [new() { item_id = offer.Item, item_quantity = 1 }],
            price = new() { gold = offer.Currency == PriceType.Gold ? offer.Price : 0, vora = offer.Currency == PriceType.Vora ? offer.Price : 0 },
            required_vip_level = offer.Level,
            purchase_limit = new() { duration_type = PurchaseLimitType.Lifetime, limit = 1 },
            name = NameOf(work, offer.Item),
            description = new() { en = $"For VIP level {offer.Level} and above.", vn = $"Dành cho VIP cấp {offer.Level} trở lên." },
        },
    })];

    public static EmptyResponse Buy(Work work, ShopVipBuyRequest request)
    {
        var offer = Array.Find(offers, offer => offer.Id == request.id) ?? throw new Refusal("SHOP_VIP_CONFIG_NOT_FOUND_ITEM", "There is no such offer.");
        if (Player.Find(work, work.User).Vip < offer.Level) throw new Refusal(ApiCode.SHOP_NotFound, $"That is for VIP level {offer.Level} and above.");
        // Level and ownership are checked before the price is taken, so a refusal here costs
        // nothing.
        if (Items.Owns(work, work.User, offer.Item)) throw new Refusal(ApiCode.SHOP_ProductLimited, "You have it already.");
        Items.Take(work, work.User, offer.Currency == PriceType.Vora ? ItemIds.Vora : ItemIds.Gold, offer.Price);
        Items.Give(work, work.User, offer.Item, 1);
        Deeds.Count(work, work.User, Deed.Buy);
        return new EmptyResponse();
    }

    /// <summary>
    /// Skins are tried first, then the item table; an item in neither gets an empty name instead of
    /// an error.
    /// </summary>
    static LangObject NameOf(Work work, int item) => work.Tables.Get<ConfigSkin>().Map.TryGet(item, out var skin)
        ? new() { en = skin.English, vn = skin.Name }
        : work.Tables.Get<ConfigItem>().GetConfigItemById(item) is { } other ? new() { en = other.English, vn = other.Description } : new();
}
