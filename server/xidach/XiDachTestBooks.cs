namespace Tolvix.Server;

/// <summary>The books of test tables: everybody plays with borrowed gold, and nothing counts.</summary>
sealed class XiDachTestBooks(Ledger ledger) : IXiDachBooks
{
    const long Borrowed = 1_000_000;

    public long Admit(string player, long lowestStake)
    {
        ledger.Do(work => Bans.Check(work, player, UserBanCode.BAN_MATCH_JOIN));
        return Borrowed;
    }

    public long GoldOf(string player) => Borrowed;

    public long Hold(string player, long most) => most;

    public void Release(string player) { }

    public void Settle(IEnumerable<Share> shares) { }
}
