namespace Tolvix.Server;

/// <summary>Giving and taking. Money goes to the wallet, everything else to the inventory.</summary>
static class Items
{
    public static void Give(Work work, string player, int item, long quantity)
    {
        if (quantity <= 0) return;
        switch (item)
        {
            case ItemIds.Gold:
                work.Db.Run($"update player set gold = gold + {quantity} where id = {player}");
                break;
            case ItemIds.Silver:
                work.Db.Run($"update player set silver = silver + {quantity} where id = {player}");
                break;
            case ItemIds.Vora:
                work.Db.Run($"update player set vora = vora + {quantity} where id = {player}");
                break;
            default:
                // Clothes, avatars and frames are owned once.
                var once = InventoryConst.IsSkin(item) || InventoryConst.IsAvatar(item)
                    || InventoryConst.IsFrameNormal(item) || InventoryConst.IsFrameRank(item);
                var kept = once ? 1 : quantity + Count(work, player, item);
                work.Db.Run($"""
                    insert into item (id, player, item, quantity, created) values ({Guid.NewGuid().ToString("N")}, {player}, {item}, {kept}, {work.Now})
                    on conflict (player, item) do update set quantity = excluded.quantity
                    """);
                break;
        }
    }

    public static void Give(Work work, string player, IEnumerable<IItem> items)
    {
        foreach (var item in items) Give(work, player, item.GetId(), item.GetQuantity());
    }

    /// <summary>Refuses when the player has less.</summary>
    public static void Take(Work work, string player, int item, long quantity)
    {
        if (quantity < 0) throw Refusal.BadInput("Less than nothing can't be taken.");
        if (quantity == 0) return;
        var (taken, shortage) = item switch
        {
            ItemIds.Gold => (work.Db.Run($"update player set gold = gold - {quantity} where id = {player} and gold >= {quantity}"), ApiCode.SHOP_InsufficientGold),
            ItemIds.Silver => (work.Db.Run($"update player set silver = silver - {quantity} where id = {player} and silver >= {quantity}"), "api.wallet.silver.insufficient"),
            ItemIds.Vora => (work.Db.Run($"update player set vora = vora - {quantity} where id = {player} and vora >= {quantity}"), ApiCode.SHOP_InsufficientVora),
            _ => (TakeFromInventory(work, player, item, quantity), ApiCode.UserInventoryQuantityInsufficient),
        };
        if (taken == 0) throw new Refusal(shortage);
    }

    public static long Count(Work work, string player, int item) =>
        work.Db.Value<long>($"select quantity from item where player = {player} and item = {item}");

    public static bool Owns(Work work, string player, int item) => Count(work, player, item) > 0;

    static int TakeFromInventory(Work work, string player, int item, long quantity)
    {
        var used = work.Db.Run($"delete from item where player = {player} and item = {item} and quantity = {quantity}");
        return used > 0 ? used : work.Db.Run($"update item set quantity = quantity - {quantity} where player = {player} and item = {item} and quantity > {quantity}");
    }
}
