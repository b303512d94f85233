/*
 * Adds to and takes from what a player owns, choosing by item number where it is kept. Gold,
 * silver and vora are columns of the player, stamina and battle pass have their own classes, and
 * the rest are rows in the table item, one per player and item. Give ignores amounts that aren't
 * positive, while Take either takes the whole amount or throws a refusal. Gold and silver that
 * Escrow holds stay in the player's column but can't be spent.
 */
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
            case ItemIds.Stamina:
                Stamina.Change(work, player, StaminaType.Rank, quantity);
                break;
            case ItemIds.Stamina2:
                Stamina.Change(work, player, StaminaType.SatPhat, quantity);
                break;
            case ItemIds.BattlePassPoint:
                BattlePass.AddPoints(work, player, quantity);
                break;
            // The quantity plays no part here: several tickets at once activate the pass one time.
            case BattlePass.Ticket:
                BattlePass.Activate(work, player);
                break;
            default:
                // Count leaves out what has run out, so 2 new cards on top of 3 expired ones make
                // 2, not 5.
                var kept = IsOwnedOnce(item) ? 1 : quantity + Count(work, player, item);
                // Has to be worked out before the insert, because it reads the old end time from
                // the row that is about to be overwritten.
                var expires = Expiry(work, player, item, quantity);
                // When the row exists, its ID, creation time and worn flag stay, so clothes given
                // again aren't taken off.
                work.Db.Run($"""
                    insert into item (id, player, item, quantity, expires, created)
                    values ({Guid.NewGuid().ToString("N")}, {player}, {item}, {kept}, {expires}, {work.Now})
                    on conflict (player, item) do update set quantity = excluded.quantity, expires = excluded.expires
                    """);
                break;
        }
    }

    public static void Give(Work work, string player, IEnumerable<IItem> items)
    {
        foreach (var item in items) Give(work, player, item.GetId(), item.GetQuantity());
    }

    /// <summary>Refuses when the player has less, or plays for it.</summary>
    public static void Take(Work work, string player, int item, long quantity)
    {
        if (quantity < 0) throw Refusal.BadInput("Less than nothing can't be taken.");
        if (quantity == 0) return;
        // Each update tests and subtracts in one statement, and the number of changed rows tells
        // whether it worked. With 100 gold, 30 of it held, taking 80 asks whether 70 >= 80,
        // changes no row and leaves 0 in taken.
        var (taken, shortage) = item switch
        {
            ItemIds.Gold => (work.Db.Run($"update player set gold = gold - {quantity} where id = {player} and gold - {Escrow.HeldOf(work, player, item)} >= {quantity}"), ApiCode.SHOP_InsufficientGold),
            ItemIds.Silver => (work.Db.Run($"update player set silver = silver - {quantity} where id = {player} and silver - {Escrow.HeldOf(work, player, item)} >= {quantity}"), "api.wallet.silver.insufficient"),
            ItemIds.Vora => (work.Db.Run($"update player set vora = vora - {quantity} where id = {player} and vora >= {quantity}"), ApiCode.SHOP_InsufficientVora),
            _ => (TakeFromInventory(work, player, item, quantity), ApiCode.UserInventoryQuantityInsufficient),
        };
        if (taken > 0) return;
        // Comes before the general refusal, so that money which is there but held can be refused
        // for that reason.
        Escrow.RequireFree(work, player, item, quantity);
        throw new Refusal(shortage);
    }

    /// <summary>Gold or silver that nobody plays for. 0 for somebody who is gone.</summary>
    public static long Spendable(Work work, string player, int currency) =>
        Player.FindOrNone(work, player) is { } owner ? (currency == ItemIds.Silver ? owner.Silver : owner.Gold) - Escrow.HeldOf(work, player, currency) : 0;

    /// <summary>
    /// Looks at inventory rows only. A card that has run out counts as nothing even while its row
    /// remains.
    /// </summary>
    public static long Count(Work work, string player, int item) =>
        work.Db.Value<long>($"select quantity from item where player = {player} and item = {item} and (expires = 0 or expires > {work.Now})");

    public static bool Owns(Work work, string player, int item) => Count(work, player, item) > 0;

    /// <summary>Clothes, avatars and frames don't add up.</summary>
    public static bool IsOwnedOnce(int item) =>
        InventoryConst.IsSkin(item) || InventoryConst.IsAvatar(item) || InventoryConst.IsFrameNormal(item) || InventoryConst.IsFrameRank(item);

    /// <summary>Cards last for some days; another one lasts on from there.</summary>
    static long Expiry(Work work, string player, int item, long quantity)
    {
        // An end time of 0 means that the item doesn't run out, which also holds for items without
        // a time limit or with an unknown unit.
        if (work.Tables.Get<ConfigItem>().GetConfigItemById(item) is not { LimitTime: > 0 } config) return 0;
        var unit = config.LimitType switch
        {
            LimitType.Min => Times.Minute,
            LimitType.Hour => Times.Hour,
            LimitType.Day => Times.Day,
            LimitType.Week => 7 * Times.Day,
            LimitType.Month => 30 * Times.Day,
            _ => 0,
        };
        if (unit == 0) return 0;
        var runsUntil = work.Db.Value<long>($"select expires from item where player = {player} and item = {item}");
        // Two 7-day cards on top of one with 3 days left give 3 + 14 = 17 days. If the old one has
        // run out, or there was none, the time starts now. A month is a flat 30 days.
        return Math.Max(runsUntil, work.Now) + unit * config.LimitTime * quantity;
    }

    static int TakeFromInventory(Work work, string player, int item, long quantity)
    {
        // The row goes when exactly everything is used, so no row with 0 stays behind. Of 5,
        // taking 5 deletes, taking 3 updates to 2, and taking 6 matches neither statement and
        // returns 0.
        var used = work.Db.Run($"delete from item where player = {player} and item = {item} and quantity = {quantity}");
        return used > 0 ? used : work.Db.Run($"update item set quantity = quantity - {quantity} where player = {player} and item = {item} and quantity > {quantity}");
    }
}
