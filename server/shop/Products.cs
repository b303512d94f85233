/*
 * Holds the rules that purchases share: whether a product is on sale, whether the player may buy
 * it again, what it contains and how it arrives. Purchases calls Find and CheckLimit before money
 * moves, then Contents and Deliver once it is paid.
 */
namespace Tolvix.Server;

/// <summary>Everything on sale: the shop's own products, and the clothes and items that carry a price.</summary>
static class Products
{
    const string Limited = "You have bought this as often as you can.";

    public static ConfigShopRecord Find(Work work, int id)
    {
        var product = work.Tables.Products.GetValueOrDefault(id);
        // Unknown and inactive products get the same refusal.
        return product is { Active: true } ? product : throw new Refusal(ApiCode.SHOP_NotFound, $"Product {id} isn't on sale.");
    }

    public static void CheckLimit(Work work, ConfigShopRecord product)
    {
        // What can be owned once isn't sold twice.
        if (product.Items is [var only] && Items.IsOwnedOnce(only.ItemId) && Items.Owns(work, work.User, only.ItemId))
            throw new Refusal(ApiCode.SHOP_ProductLimited, Limited);
        if (product.LimitType == LimitType.UnLimited) return;
        // Only finished purchases count, by the time they were finished, so open transactions
        // don't use up the limit. With a limit of 3, two done let another through and three refuse
        // it.
        var bought = work.Db.Value<long>($"""
            select count(*) from purchase
            where player = {work.User} and product = {product.Id} and status = {Purchases.Done} and updated >= {product.LimitBegan(work.Now)}
            """);
        if (bought >= product.LimitCount) throw new Refusal(ApiCode.SHOP_ProductLimited, Limited);
    }

    /// <summary>What a buyer gets; active VIPs find more gold in the bag.</summary>
    public static PurchasedItem[] Contents(Work work, ConfigShopRecord product)
    {
        var player = Player.Find(work, work.User);
        // Without an active VIP status or a matching tier this stays null, and the gold keeps its
        // plain amount.
        var tier = Vip.IsActive(work, player) && work.Tables.Get<ConfigVip>().Map.TryGet(player.Vip, out var own) ? own : null;
        return [.. product.Items.Select(item => new PurchasedItem
        {
            id = item.ItemId,
            quantity = item.ItemId == ItemIds.Gold ? tier?.GoldSold(item.Amount) ?? item.Amount : item.Amount,
        })];
    }

    /// <summary>
    /// Takes the finished list instead of working it out again, so what arrives is what Purchases
    /// writes into the transaction.
    /// </summary>
    public static void Deliver(Work work, ConfigShopRecord product, PurchasedItem[] items)
    {
        if (product.FullfillType == FullfillType.Mail)
            Mailbox.Send(work, work.User, $"MAIL_SHOP_TITLE_{product.Id}", $"MAIL_SHOP_CONTENT_{product.Id}",
                [.. items.Select(item => new UserMailItem { id = item.id, quantity = item.quantity })], "shop");
        else Items.Give(work, work.User, items);
    }
}
