/*
 * Lets a table open and settle matches without stakes: wallets are only read from the ledger, and
 * payments, results and records come back empty or do nothing.
 */
using static Tolvix.Protocol.TLMN2Modals;

namespace Tolvix.Server;

/// <summary>The books of test tables: nobody wins or loses anything there, and nothing counts.</summary>
sealed class TienLenTestBooks(Ledger ledger) : ITienLenBooks
{
    public long Needed(TableSettings table) => 0;

    public Purse Admit(TableSettings table, string player) => ledger.Do(work =>
    {
        Bans.Check(work, player, UserBanCode.BAN_MATCH_JOIN);
        return PurseOf(work, player);
    });

    public IReadOnlyDictionary<string, Purse> Open(TableSettings table, IReadOnlyList<string> players) =>
        ledger.Do(work => players.ToDictionary(static player => player, player => PurseOf(work, player)));

    public MergedMoneyFlow[] Pay(TableSettings table, IEnumerable<Debt> debts) => [];

    public void BreakOff(bool withEnergy) { }

    public MatchResult Close(TableSettings table, ScoreboardData scoreboard, IEnumerable<Debt> debts) => new([], [], []);

    public void Record(MatchRecord match) { }

    /// <summary>
    /// Whoever has no player row gets an empty wallet instead of a refusal, so he can still sit
    /// down where Needed asks for 0.
    /// </summary>
    static Purse PurseOf(Work work, string player) => new(Player.FindOrNone(work, player)?.Wallet ?? new(), 0);
}
