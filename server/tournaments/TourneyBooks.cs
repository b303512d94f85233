/*
 * Settles the matches of one tournament in the points of its tourneyEntry rows, so that no gold
 * changes hands. Admit lets in only active entries; Open first puts out whoever has too few points
 * and then returns purses for the rest. Pay moves points debt by debt, and Close does the same
 * before it credits levels and deeds.
 */
using static Tolvix.Protocol.TLMN2Modals;

namespace Tolvix.Server;

/// <summary>At a tournament's tables people play for its points. Who can't pay any more is out.</summary>
sealed class TourneyBooks(Ledger ledger, Tourney tourney) : ITienLenBooks
{
    /// <summary>What a plain loss costs at most.</summary>
    const int LeastToGoOn = 13 * TourneyPlan.Bet;

    public long Needed(TableSettings table) => 0;

    public Purse Admit(TableSettings table, string player) => ledger.Do(work =>
        TourneyDesk.State(work, tourney, player) == TourneyJoinState.Active ? PurseOf(work, player) : throw new Refusal("TOURNEY_NOT_JOINED_TO_CHECKIN", "Only for who takes part."));

    /// <summary>
    /// The result may hold fewer players than were asked for: who isn't active, or has just been
    /// put out, is missing from it.
    /// </summary>
    public IReadOnlyDictionary<string, Purse> Open(TableSettings table, IReadOnlyList<string> players) => ledger.Do(work =>
    {
        foreach (var player in players) SendOutIfBroke(work, player);
        return players.Where(player => TourneyDesk.State(work, tourney, player) == TourneyJoinState.Active).ToDictionary(static player => player, player => PurseOf(work, player));
    });

    /// <summary>
    /// Only active entries are touched, so a second call keeps the first time in out. Exactly
    /// LeastToGoOn points are still enough.
    /// </summary>
    public void SendOutIfBroke(Work work, string player) => work.Db.Run($"""
        update tourneyEntry set state = {TourneyJoinState.Eliminated}, out = {work.Now}
        where tourney = {tourney.Id} and player = {player} and state = {TourneyJoinState.Active} and points < {LeastToGoOn}
        """);

    public void Moved(string player) => ledger.Do(work => work.Db.Run($"update tourneyEntry set played = 1 where tourney = {tourney.Id} and player = {player} and played = 0"));

    public MergedMoneyFlow[] Pay(TableSettings table, IEnumerable<Debt> debts) => ledger.Do(work => Pay(work, debts));

    public void BreakOff(bool withEnergy) { }

    public MatchResult Close(TableSettings table, ScoreboardData scoreboard, IEnumerable<Debt> debts)
    {
        // Paid in a ledger call of its own, so the flows are known and returned even when the one
        // for levels and deeds yields null.
        var flows = Pay(table, debts);
        return ledger.Try(work => new MatchResult(flows, [.. scoreboard.results!.Where(result => Player.FindOrNone(work, result.playerId) != null)
            .SelectMany(result => Deeds.PlayedTienLen(work, result.playerId!, result.rank == 1).Prepend(Levels.PlayedTienLen(work, result.playerId!, result.rank)))], [])) ?? new MatchResult(flows, [], []);
    }

    /// <summary>What counts is the tournament's ranking.</summary>
    public void Record(MatchRecord match) { }

    /// <summary>Points stand in the place of gold; the rest is what the player really has.</summary>
    Purse PurseOf(Work work, string player)
    {
        var wallet = Player.Find(work, player).Wallet;
        wallet.gold = TourneyDesk.Points(work, tourney, player);
        return new Purse(wallet, 0);
    }

    MergedMoneyFlow[] Pay(Work work, IEnumerable<Debt> debts)
    {
        var flows = new List<MergedMoneyFlow>();
        // The payer's points are read anew for each debt, so order matters. If A has 50 points and
        // owes B 80, B gets 50, and a later debt of B's can draw on them.
        foreach (var debt in debts)
        {
            var paid = Math.Min(debt.Amount, TourneyDesk.Points(work, tourney, debt.From));
            if (paid <= 0) continue;
            work.Db.Run($"update tourneyEntry set points = points - {paid} where tourney = {tourney.Id} and player = {debt.From}");
            work.Db.Run($"update tourneyEntry set points = points + {paid} where tourney = {tourney.Id} and player = {debt.To}");
            // Nothing is held back, so both amounts are the same.
            flows.Add(new MergedMoneyFlow { fromId = debt.From, toId = debt.To, beforeTax = paid, afterTax = paid });
        }
        return [.. flows];
    }
}
