/*
 * Runs a match from the deal to the settlement. Deal hands out the cards and starts the first turn
 * or the bets; each move then goes through Do, whether it comes from Play, from the "thought" plan
 * of a seat with Own or from TimeOut. Do either starts the next turn or calls End, and Tell sends
 * the move out and adds it to commands for the record. match lives from Deal to End, so whatever
 * describes it has to run before End sets it to null.
 */
using static Tolvix.Protocol.TLMN2Modals;

namespace Tolvix.Server;

/// <summary>From the deal to the settlement.</summary>
sealed partial class TienLenTable
{
    /// <summary>
    /// What a replay shows, in order. Deal empties the list, so a series has to copy it after each
    /// match.
    /// </summary>
    readonly List<object> commands = [];
    readonly List<MergedMoneyFlow> penalties = [];
    /// <summary>
    /// Copies of the hands as dealt, since hands lose cards in play. The keys also tell who takes
    /// part: ForReplay and the stakes of the pot go by them.
    /// </summary>
    readonly Dictionary<string, int[]> dealt = [];
    TienLenMatch? match;
    /// <summary>
    /// The table right after the deal, before an instant win is paid.
    /// </summary>
    TableData? start;
    string matchId = "";
    /// <summary>
    /// On the clock of Now. turnStart can lie ahead of it, by the time allowed for showing the deal
    /// or the last play.
    /// </summary>
    long startedAt, turnStart, turnEnd;

    /// <summary>A person's own move; no cards pass the turn.</summary>
    public PlayCardsEmit Play(string player, int turnId, int[] cards)
    {
        var seat = Required(player);
        // The turnId keeps out a move that was meant for an earlier turn.
        if (match?.Find(player) is not { } hand || !match.IsCurrent(turnId) || IsBetting) throw new Refusal("error.not_your_turn", "It isn't your turn.");
        // Who plays is there, whatever he was asked.
        seat.Missed = 0;
        // Has to come before Do: the move may end the match, and End removes whoever has Leaves
        // set. Any other reason to leave stays.
        if (seat.Leaves == TLMN2LeaveReason.Idle) seat.Leaves = null;
        var move = Do(hand, cards);
        Forget("idle " + player);
        books.Moved(player);
        return DescribePlay(move, DescribeProgress(), null, null);
    }

    /// <summary>After an instant win the cards are dealt before anybody sees a result.</summary>
    long ResultsUntil => Math.Max(Now, turnStart) + TienLenPace.Results;

    bool IsInMatch(Seat seat) => match?.Find(seat.Player) != null;

    void Deal()
    {
        Forget("start");
        Forget("company");
        var ready = Ready.ToArray();
        var able = books.Open(settings, [.. ready.Select(static seat => seat.Player)]);
        var broke = ready.Where(seat => !able.ContainsKey(seat.Player)).ToArray();
        // One player short of money stops the whole deal. He is removed, and if the table still
        // waits to start, the countdown is planned anew, as the old one was forgotten above.
        if (broke.Length > 0)
        {
            Remove([.. broke.Select(static seat => (seat, TLMN2LeaveReason.NotEnoughCurrency))]);
            if (state == TLMN2TableState.WaitingToStart) CountDown();
            return;
        }
        foreach (var seat in ready) seat.Purse = able[seat.Player];

        // 13 values with 4 suits make 52 cards; value v and suit 3 give v * 10 + 3.
        var deck = Enumerable.Range((int)CardValue.Ba, 13).SelectMany(static value => Enumerable.Range(1, 4).Select(suit => value * 10 + suit)).ToArray();
        random.Shuffle(deck);
        var chosen = deals?.Next(static (kind, value) => value * 10 + kind);
        var rest = new Queue<int>(chosen == null ? deck : deck.Except(chosen.SelectMany(static hand => hand)));
        // A seat takes the cards chosen for its position, counted from 1, and fills up to 13 from
        // rest: 5 chosen cards leave 8 to draw. rest has none of the chosen cards, so no card
        // comes twice.
        var hands = ready.Select(seat => new Hand(seat.Player, Enumerable.Range(0, 13).Select(_ => chosen?[seat.Position - 1].TryDequeue(out var card) == true ? card : rest.Dequeue()))).ToArray();
        match = new TienLenMatch(hands, lastWinner, stakes.EndsWithFirst);
        state = TLMN2TableState.Playing;
        hasBegun = true;
        startedAt = Now;
        turnStart = Now + TienLenPace.Deal(ready.Length);
        commands.Clear();
        penalties.Clear();
        dealt.Clear();
        foreach (var hand in hands) dealt[hand.Player] = [.. hand.Cards];
        // Needs match for who bets first and dealt for who pays. It comes before matchId, because
        // the matches of a series share the id of the series, which may be created here.
        if (IsSatPhat) OpenPot();
        matchId = series?.Id ?? Guid.NewGuid().ToString("N");

        var win = InstantWin.Find(hands, match.MustPlayLowest);
        // Drops the bets that OpenPot may have prepared, as the match is already decided.
        if (win != null) series?.Betting = null;
        else if (IsBetting) StartBet();
        else StartTurn();
        // Taken once stakes and first turn are set, but before End moves any money.
        start = Describe(true);
        if (win == null) TellDeal(null);
        else End(win);
    }

    Move Do(Hand hand, int[] cards)
    {
        // Who doesn't want to chop out of turn takes no time from whose turn it is.
        var isAside = cards.Length == 0 && match!.Actor is { } actor && actor != hand;
        // isAside is worked out before this, since the move can change Actor.
        var move = cards.Length == 0 ? match!.Pass(hand) : match!.Play(hand, cards);
        // A chop is paid at once, not at the end of the match. If no flow comes back, no penalty
        // is counted or told.
        var penalty = move.Chop == null ? null : books.Pay(settings, [stakes.Of(move.Chop)]).FirstOrDefault();
        if (penalty != null)
        {
            penalties.Add(penalty);
            Count([penalty]);
        }
        if (match.IsOver)
        {
            // End calls Tell back after settling and while match still exists, so the last move
            // goes out with the scores.
            End(DescribeScores(match.Hands, null), stakes.Of(match), end => Tell(move, penalty, end));
            return move;
        }
        // After a pass aside turnStart stays, and StartTurn counts from the same moment again.
        if (!isAside) turnStart = Now + TienLenPace.Play + (move.EndsRound ? TienLenPace.SweptTable : 0);
        StartTurn();
        // Comes after StartTurn, so that the message has the new turn and its times.
        Tell(move, penalty, null);
        if (move.Chop != null)
        {
            React(move.Chop.Chopper.Player, "SmileSinister", "TauntClaps");
            React(move.Chop.Victim.Player, "Surprise", "Sad");
        }
        return move;
    }

    /// <summary>
    /// Runs again after each move without forgetting the old "turn", so it relies on a new plan
    /// replacing one of the same name.
    /// </summary>
    void StartTurn()
    {
        var isAbsent = match!.Actor is { } actor && !SeatOf(actor.Player)!.IsConnected;
        turnEnd = turnStart + (isAbsent ? TienLenPace.AbsentTurn : TienLenPace.Turn);
        // What was played in the last moment is still on its way.
        Plan("turn", turnEnd + TienLenPace.Travel, TimeOut);
        Forget("thought");
        // Choppers come before the actor, so a seat with Own that may chop decides first. One
        // thinks at a time: its move runs StartTurn again, which finds the next.
        if (match.Choppers.Append(match.Actor).FirstOrDefault(hand => hand != null && SeatOf(hand.Player)!.Own != null) is not { } thinker) return;
        var own = SeatOf(thinker.Player)!.Own!;
        var view = new SeatView(match, thinker);
        Plan("thought", Math.Max(Now, turnStart) + Mind.ThinkingTime(view, own, random), () => Do(thinker, Mind.Choose(view, own.Strength, random)));
    }

    void TimeOut()
    {
        // Without an actor just the choppers are asked, and their silence is a pass. The list is
        // copied, so the loop doesn't depend on what Do changes.
        if (match!.Actor is not { } actor)
        {
            foreach (var hand in match.Choppers.ToArray()) Do(hand, []);
            return;
        }
        var seat = SeatOf(actor.Player)!;
        // Exactly 2, so a third miss doesn't ask again; Play sets the count back to 0.
        if (++seat.Missed == 2 && seat.IsConnected) AskIfIdle(seat);
        Do(actor, match.Default(actor));
    }

    void AskIfIdle(Seat seat)
    {
        var until = Now + TienLenPace.IdleAnswer;
        Say(TLMN2Event.IdleCheck, new Misc_IdleCheck_Emit { idlePlayers = [seat.Player], timer = Timer(until) });
        // Play forgets this plan by its name, so a move in time keeps the seat.
        Plan("idle " + seat.Player, until + TienLenPace.Travel, () => SendAway(seat, TLMN2LeaveReason.Idle));
    }

    void End(InstantWin win)
    {
        // Ranks come first, because DescribeScores finds the winner by them.
        foreach (var hand in match!.Hands) hand.Rank = hand == win.Hand ? 1 : Hand.Last;
        End(DescribeScores(match.Hands, win), stakes.Of(win, match.Hands), TellDeal);
    }

    /// <param name="tell">Tells of the end together with what brought it about.</param>
    void End(ScoreboardData scores, IEnumerable<Debt> debts, Action<GameEndData> tell)
    {
        Forget("turn");
        Forget("thought");
        state = TLMN2TableState.Ended;
        lastWinner = scores.winnerId;
        // Paid before the series is recorded below, so that the payment is among its flows.
        if (series?.Match == PotSeries.LastMatch) PayPot(lastWinner!);
        var result = books.Close(settings, scores, debts);
        Count(result.Flows);
        var end = new GameEndData { scoreboard = scores, moneyFlows = result.Flows, rewards = result.Rewards };
        // Has to come before the record and before match is cleared: it describes the match and
        // adds the last command.
        tell(end);
        // After the last match of a series, EndMatchOfSeries plans "results" again with AskToGoOn.
        Plan("results", ResultsUntil, Gather);
        string[] players = [.. match!.Hands.Select(static hand => hand.Player)];
        Plan("meeting", ResultsUntil, () => books.Meet(players));
        if (series != null) EndMatchOfSeries(end);
        else books.Record(new MatchRecord(ForReplay(start!), startedAt - TienLenPace.ReplayLead, end, dealt, penalties, new { commands }));
        match = null;
        foreach (var (isUp, news) in result.Ranks) Say(isUp ? TLMN2Event.RankUp : TLMN2Event.RankDown, news);
        React(lastWinner!, "Victory", "SmileLOL");
        // Nobody plays for ever.
        if (series == null && !IsTourney && seats.Values.FirstOrDefault(seat => seat.Own != null && random.Next(12) == 0) is { } tired) tired.Leaves ??= TLMN2LeaveReason.Leave;
        // Copied, so that Remove can take seats away.
        var leaving = seats.Values.Where(static seat => seat.Leaves != null).Select(static seat => (seat, seat.Leaves!)).ToArray();
        if (leaving.Length > 0) Remove(leaving);
    }

    /// <summary>Keeps up what everybody is seen to have.</summary>
    void Count(IEnumerable<MergedMoneyFlow> flows)
    {
        foreach (var flow in flows)
        {
            // The payer loses the amount before tax, the receiver gains what is left: 100 before
            // and 95 after give -100 and +95.
            Change(flow.fromId!, -flow.beforeTax);
            Change(flow.toId!, flow.afterTax);
        }

        void Change(string player, long by)
        {
            // A side without a seat, such as a player who has gone, is skipped.
            if (SeatOf(player)?.Purse.Wallet is not { } wallet) return;
            if (MoneyItem == ItemIds.Silver) wallet.silver += by;
            else wallet.gold += by;
        }
    }

    void TellDeal(GameEndData? end)
    {
        // One message for each seat, as each sees another hand. Guests share one without cards,
        // and the record shows all hands.
        foreach (var seat in seats.Values)
            House.Tell(this, [seat.Player], TLMN2Event.GameStarted, Started(AsDealt(true), hand => hand.Player == seat.Player));
        if (guests.Count > 0) House.Tell(this, guests, TLMN2Event.GameStarted, Started(AsDealt(false), static _ => false));
        commands.Add(Started(ForReplay(AsDealt(false)), static _ => true));

        // An instant win has been settled by now, but people see their cards first and pay then.
        TableData AsDealt(bool isMember)
        {
            // Made anew instead of reusing start, which was described for a member and so has the
            // password.
            var table = Describe(isMember);
            (table.state, table.players, table.scoreboard) = (start!.state, start.players, start.scoreboard);
            table.satphat?.pot = start.satphat!.pot;
            return table;
        }

        object Started(TableData table, Func<Hand, bool> isSeen) => Envelope(TLMN2Event.GameStarted, new GameStarted_Emit
        {
            table = table, cards = DescribeHands(isSeen), gameEnd = end, startedAt = startedAt, timestamp = Now,
        }, Sys);
    }

    void Tell(Move move, MergedMoneyFlow? penalty, GameEndData? end)
    {
        var command = move.Cards.Length == 0 ? TLMN2Event.PassTurn : TLMN2Event.PlayCard;
        Say(command, Told(DescribeProgress()), move.By.Player);
        // A record needs of the table only what the move changed, unless there is a pot.
        commands.Add(Envelope(command, Told(ForReplay(IsSatPhat ? Describe(false) : new TableData { turn = DescribeTurn(), round = DescribeRound() })), move.By.Player));

        object Told(TableData table) => move.Cards.Length == 0 ? DescribePass(move, table) : DescribePlay(move, table, penalty, end);
    }

    /// <summary>
    /// A replay shows what has happened when the next turn begins, so there it begins at once. Who had no cards isn't in it.
    /// </summary>
    TableData ForReplay(TableData table)
    {
        // Changes the table it is given, so that mustn't be one still to be sent to clients. dealt
        // must still be that of the recorded match.
        if (table.players is { } players) table.players = new(players.Where(seat => dealt.ContainsKey(seat.Value.id!)).ToDictionary());
        table.turn?.startTimestamp = Now;
        table.satphat?.pokerBetting?.turn?.startTimestamp = Now;
        return table;
    }
}
