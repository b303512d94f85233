/*
 * Turns the live table, its seats and the match into the messages clients get, without changing
 * the game. Describe gives the whole table with its settings, DescribeProgress the part that moves
 * on, put together from the methods for seats, turn, round, pot and scores. They read the state as
 * it is at the call, so a caller has to finish its changes first. Between matches match is null,
 * and so are turn, round and scoreboard.
 */
using static Tolvix.Protocol.TLMN2Modals;

namespace Tolvix.Server;

/// <summary>The table in the words that clients know.</summary>
sealed partial class TienLenTable
{
    /// <param name="isMember">For who sits there; others don't see the password.</param>
    public TableData Describe(bool isMember)
    {
        var table = DescribeProgress();
        table.settings = DescribeSettings(isMember);
        return table;
    }

    /// <summary>For who comes back or comes to watch: the table and the cards as he may see them.</summary>
    public TableInfo DescribeFor(string player) =>
        new() { table = Describe(SeatOf(player) != null), cards = DescribeHands(hand => hand.Player == player) };

    /// <summary>
    /// Described as for a stranger, so a password comes out masked. The count is of seats, so who
    /// waits for the next match is in it and guests aren't.
    /// </summary>
    public ListCasualTableOutput DescribeBriefly() => new()
    {
        id = Id, numberId = Number, state = IsPlaying ? TLMN2TableState.Playing : TLMN2TableState.Initial,
        settings = DescribeSettings(false), currentPlayersCount = seats.Count,
    };

    TableSettings DescribeSettings(bool isMember)
    {
        // A fresh object is filled and then masked, since masking settings itself would lose the
        // table's own password.
        var shown = new TableSettings();
        shown.Migrate(settings);
        if (!isMember && !string.IsNullOrEmpty(shown.password)) shown.password = CreateTableInput.HiddenPassword;
        return shown;
    }

    /// <summary>All that changes from move to move. Without settings, clients keep those they know.</summary>
    TableData DescribeProgress() => new()
    {
        id = Id, numberId = Number, gameId = matchId, state = state,
        players = new(seats.ToDictionary(static seat => seat.Key, seat => DescribeSeat(seat.Value))),
        isFirstTurnOnFreshTable = match?.MustPlayLowest == true,
        turn = DescribeTurn(), round = DescribeRound(), satphat = DescribeSeries(),
        scoreboard = match?.Hands.Any(static hand => !hand.IsPlaying) == true ? DescribeScores(match.Hands.Where(static hand => !hand.IsPlaying), null) : null,
        guestsIds = [.. guests],
    };

    /// <summary>
    /// Playing is whoever has a hand in the match, even after that hand has stopped playing; who
    /// sat down later is Waiting. The result appears as soon as his own hand is out, while others
    /// still play.
    /// </summary>
    PlayerData DescribeSeat(Seat seat) => new()
    {
        id = seat.Player, position = seat.Position, status = IsInMatch(seat) ? TLMN2PlayerStatus.Playing : TLMN2PlayerStatus.Waiting,
        isDisconnected = !seat.IsConnected, isLeaving = seat.Leaves != null,
        wallet = Copy(seat.Purse.Wallet), stamina = seat.Purse.Stamina, isTableOwner = IsCasual && seat.Player == owner,
        result = match?.Find(seat.Player) is { IsPlaying: false } hand ? DescribeResult(hand) : null,
    };

    /// <summary>What is recorded doesn't change with what happens later.</summary>
    static UserWallet Copy(UserWallet wallet) => new() { gold = wallet.gold, vora = wallet.vora, silver = wallet.silver, exp = wallet.exp };

    /// <summary>
    /// What a receiver learns hangs on isSeen: each hand gives its number of cards, but its cards
    /// are null unless isSeen accepts it. Without a match the array is empty.
    /// </summary>
    PlayerCardData[] DescribeHands(Func<Hand, bool> isSeen) =>
        [.. match?.Hands.Select(hand => new PlayerCardData { id = hand.Player, cardsCount = hand.Cards.Count, cards = isSeen(hand) ? [.. hand.Cards] : null }) ?? []];

    /// <summary>
    /// Null during the bets too, whose turn is told in pokerBetting instead. While only choppers
    /// are asked there is no Actor, and playerId is empty.
    /// </summary>
    TurnData? DescribeTurn() => match is not { IsOver: false } || !IsPlaying || IsBetting ? null : new TurnData
    {
        id = match.TurnId, playerId = match.Actor?.Player ?? "", specialPlayerIds = [.. match.Choppers.Select(static hand => hand.Player)],
        startTimestamp = turnStart, endTimestamp = turnEnd, huongSaiBtn = IsOfferedTheLead,
    };

    /// <summary>Passing on the last cards of a player who is out brings him the lead, unless somebody else beats them.</summary>
    bool IsOfferedTheLead => match is { Heir: { } heir } && match.Actor == heir;

    RoundData? DescribeRound() => match == null ? null : new RoundData
    {
        userIds = [.. match.Hands.Where(static hand => hand.IsPlaying && !hand.HasPassed).Select(static hand => hand.Player)],
        lastPlayerId = match.Owner?.Player ?? "", lastSetKind = match.Target?.Kind ?? SetKind.Any,
        lastCards = match.Played.LastOrDefault() ?? [], playedCards = [.. match.Played],
    };

    /// <summary>
    /// Play passes null for penalty and end in its answer to the mover; money and scores go out
    /// through Tell.
    /// </summary>
    PlayCardsEmit DescribePlay(Move move, TableData table, MergedMoneyFlow? penalty, GameEndData? end) => new()
    {
        turnId = move.TurnId, playerId = move.By.Player, cardIds = move.Cards, table = table, gameEnd = end,
        skipPlayerIds = [.. move.Skipped.Select(static hand => hand.Player)], finishedPlayerIds = [.. move.Finished.Select(static hand => hand.Player)],
        huongSaiBtn = IsOfferedTheLead,
        chatHeoPenalty = penalty == null ? null : new ChatHeoPenalty { fromId = penalty.fromId, toId = penalty.toId, beforeTax = penalty.beforeTax, tax = penalty.tax, afterTax = penalty.afterTax },
    };

    PassTurnEmit DescribePass(Move move, TableData table) => new()
    {
        turnId = move.TurnId, playerId = move.By.Player, table = table, huongSaiPlayerId = move.Heir?.HasPassed == true ? move.Heir.Player : "",
    };

    /// <summary>
    /// Needs at least one hand, as results[0] is taken for the winner, and ranks that are already
    /// set. Equal ranks keep the order in which the hands came.
    /// </summary>
    ScoreboardData DescribeScores(IEnumerable<Hand> hands, InstantWin? win)
    {
        var results = hands.OrderBy(static hand => hand.Rank).Select(DescribeResult).ToList();
        return new ScoreboardData
        {
            winnerId = results[0].playerId, results = results,
            instantWin = win == null ? null : new InstantWinData { playerId = win.Hand.Player, winType = win.Kind, cards = [.. win.Hand.Cards] },
        };
    }

    /// <summary>
    /// Reads match, so End must get its scores before it sets match to null.
    /// </summary>
    PlayerResult DescribeResult(Hand hand)
    {
        // Cards left over count once the match is over, and not for rank 1. Until then the jail is
        // empty, and nobody is named for it.
        var jail = match!.IsOver && hand.Rank > 1 ? Penalties.Left(hand) : [];
        return new PlayerResult
        {
            playerId = hand.Player, rank = hand.Rank, cards = [.. hand.Cards], isFrozen = hand.IsFrozen,
            jailCardSets = jail, jailedById = jail.Length > 0 ? Stakes.JailedBy(match, hand) : "",
        };
    }

    /// <summary>
    /// With Now at 1000 and until at 6000, both countDownMs and durationMs are 5000.
    /// </summary>
    TimerData Timer(long until) => new() { ["currentTimestamp"] = Now, ["countDownMs"] = until - Now, ["durationMs"] = until - Now, ["finishedTimestamp"] = until };
}
