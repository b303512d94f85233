namespace Tolvix.Server;

sealed class XiDachBooks(Ledger ledger) : IXiDachBooks
{
    public long Admit(string player, long lowestStake) => ledger.Do(work =>
    {
        Bans.Check(work, player, UserBanCode.BAN_MATCH_JOIN);
        var gold = Player.Find(work, player).Gold;
        return gold >= lowestStake ? gold : throw new Refusal("error.not_enough_gold", "You can't pay the lowest stake.");
    });

    /// <summary>Who has deleted the account has nothing.</summary>
    public long GoldOf(string player) => ledger.Do(work => Player.FindOrNone(work, player)?.Gold ?? 0);

    public long Hold(string player, long most) => ledger.Do(work =>
    {
        var amount = Math.Min(most, Items.Spendable(work, player, ItemIds.Gold));
        Items.Hold(work, player, amount);
        return amount;
    });

    public void Settle(IEnumerable<Share> shares) => ledger.Do(work =>
    {
        foreach (var (player, held, change) in shares)
        {
            Items.Free(work, player, held);
            if (Player.FindOrNone(work, player) == null) continue;
            Deeds.Count(work, player, Deed.XiDach);
            Deeds.Played(work, player, change > 0);
            Levels.PlayedXiDach(work, player, change > 0);
            if (change >= 0) Items.Give(work, player, ItemIds.Gold, change);
            else Items.Take(work, player, ItemIds.Gold, -change);
        }
    });
}
