/*
 * Keeps a Xi Dach table's gold in the ledger, under the table's id. Hold records the player in
 * stake and sets gold aside, Release undoes that for one player, and Settle moves wins and losses,
 * then clears the whole table.
 */
namespace Tolvix.Server;

/// <param name="place">The table's id.</param>
sealed class XiDachBooks(Ledger ledger, string place) : IXiDachBooks
{
    public long Admit(string player, long lowestStake) => ledger.Do(work =>
    {
        Bans.Check(work, player, UserBanCode.BAN_MATCH_JOIN);
        var gold = Player.Find(work, player).Gold;
        Escrow.RequireFree(work, player, ItemIds.Gold, lowestStake);
        // The check goes by spendable gold, but the result is the player's gold as found above.
        return Items.Spendable(work, player, ItemIds.Gold) >= lowestStake ? gold : throw new Refusal("error.not_enough_gold", "You can't pay the lowest stake.");
    });

    /// <summary>Who has deleted the account has nothing.</summary>
    public long GoldOf(string player) => ledger.Do(work => Player.FindOrNone(work, player)?.Gold ?? 0);

    public long Hold(string player, long most) => ledger.Do(work =>
    {
        work.Db.Run($"insert into stake (place, player) values ({place}, {player}) on conflict (place, player) do nothing");
        return Escrow.Hold(work, place, player, ItemIds.Gold, most);
    });

    public void Release(string player) => ledger.Do(work =>
    {
        Escrow.Hold(work, place, player, ItemIds.Gold, 0);
        work.Db.Run($"delete from stake where place = {place} and player = {player}");
    });

    public void Settle(IEnumerable<Share> shares)
    {
        ledger.Do(work => Pay(work, shares));
        // Counted apart, after the payment is done. This walks shares a second time, so the
        // sequence must be repeatable. A change of 0 counts as played, not won.
        ledger.Try(work =>
        {
            foreach (var (player, change) in shares.Where(share => Player.FindOrNone(work, share.Player) != null))
            {
                Deeds.Count(work, player, Deed.XiDach);
                Deeds.Played(work, player, change > 0);
                Levels.PlayedXiDach(work, player, change > 0);
            }
        });
    }

    void Pay(Work work, IEnumerable<Share> shares)
    {
        foreach (var (player, change) in shares)
        {
            // A change of -300 takes 300 from the held gold and adds 300 to the till; 500 does the
            // reverse.
            if (change >= 0) Items.Give(work, player, ItemIds.Gold, change);
            else Escrow.Take(work, place, player, ItemIds.Gold, -change);
            Till.Add(work, -change);
        }
        // Only after the loop, because losses are taken from what is held.
        Escrow.Free(work, place);
        work.Db.Run($"delete from stake where place = {place}");
    }
}
