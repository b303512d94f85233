using static Tolvix.Protocol.TLMN2Modals;

namespace Tolvix.Server;

/// <summary>What a Tien Len table writes down: money, energy, places and matches. Each call happens whole or not at all.</summary>
interface ITienLenBooks
{
    /// <summary>What one has to own to sit down.</summary>
    long Needed(TableSettings table);

    /// <summary>What somebody sits down with; refuses who may not play here or can't afford it.</summary>
    Purse Admit(TableSettings table, string player);

    /// <summary>
    /// Takes what it costs to play a match, keeps what can be lost in it, and says what each player has then. Who can't pay is missing.
    /// </summary>
    IReadOnlyDictionary<string, Purse> Open(TableSettings table, IReadOnlyList<string> players);

    /// <summary>A person has made a move, not the clock for him.</summary>
    void Moved(string player) { }

    /// <summary>Settles what was chopped in the middle of a match. Nobody pays more than he has.</summary>
    MergedMoneyFlow[] Pay(TableSettings table, IEnumerable<Debt> debts);

    /// <summary>Nobody has to pay for what was broken off: money is free again, and what lies in a pot goes back.</summary>
    /// <param name="withEnergy">Also what it took to play, as the players didn't choose to stop.</param>
    void BreakOff(bool withEnergy);

    /// <summary>Keeps what players may bet from now on.</summary>
    /// <returns>The most that all of them can put in.</returns>
    long Offer(IReadOnlyCollection<string> players, long most) => throw new NotSupportedException("There is no pot at this table");

    /// <summary>Everybody puts the same into the pot, no more than the poorest has.</summary>
    BetMoneyFlow[] Stake(IReadOnlyCollection<string> players, long amount) => throw new NotSupportedException("There is no pot at this table");

    BetMoneyFlow PayPot(string winner) => throw new NotSupportedException("There is no pot at this table");

    /// <summary>Settles a match, with all that it changes for its players.</summary>
    MatchResult Close(TableSettings table, ScoreboardData scoreboard, IEnumerable<Debt> debts);

    /// <summary>They have played together and seen what came of it; some may want to be friends.</summary>
    void Meet(string[] players) { }

    /// <summary>Keeps the match for those who played it.</summary>
    void Record(MatchRecord match);
}

sealed record Purse(UserWallet Wallet, int Stamina);

/// <param name="Ranks">Who reached another rank, and whether it is a higher one.</param>
sealed record MatchResult(MergedMoneyFlow[] Flows, PlayerReward[] Rewards, (bool IsUp, RankedTournamentRankUpDown_Emit News)[] Ranks);

/// <param name="Table">As it was when the cards were dealt.</param>
/// <param name="StartedAt">From when a replay counts.</param>
/// <param name="Dealt">The whole hands.</param>
/// <param name="Data">The commands, in the form that replays read.</param>
sealed record MatchRecord(
    TableData Table, long StartedAt, GameEndData End, IReadOnlyDictionary<string, int[]> Dealt, IReadOnlyList<MergedMoneyFlow> Penalties, object Data);
