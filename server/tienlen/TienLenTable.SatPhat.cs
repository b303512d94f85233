/*
 * Keeps a pot over a series of matches. OpenPot, called by Deal, collects the stakes and in the
 * last match opens the bets between two players; Bet and StartBet then alternate until the betting
 * is over and the play starts, or a fold ends the match. End pays the pot in the last match, and
 * EndMatchOfSeries either counts on or records the series and plans AskToGoOn. Decide takes the
 * answers, and BeginAnew gathers the players again. What lasts from match to match is in series.
 */
using static Tolvix.Protocol.TLMN2Modals;

namespace Tolvix.Server;

/// <summary>What only tables with a pot do.</summary>
sealed partial class TienLenTable
{
    const string Unclaimed = "unclaimed";

    /// <summary>In stakes.</summary>
    const int HighestBet = 20;

    /// <summary>Null at other tables, and until the next series begins.</summary>
    PotSeries? series;

    /// <summary>Who has been asked for another series and hasn't answered.</summary>
    readonly HashSet<string> undecided = [];

    bool IsSatPhat => settings.category == TLMN2Category.SatPhat;

    /// <summary>
    /// Also false without a series or without bets in this match, so other tables pass the checks
    /// for it.
    /// </summary>
    bool IsBetting => series?.Betting is { IsOver: false };

    public void Bet(string player, string? action, long amount)
    {
        Required(player);
        if (!IsBetting) throw new Refusal("error.not_your_turn", "Nobody bets now.");
        var betting = series!.Betting!;
        // Act gets the times of the current turn, before turnStart moves on for the next one.
        betting.Act(player, action, amount, turnStart, turnEnd);
        turnStart = Now + TienLenPace.Bet;
        if (!betting.IsOver)
        {
            StartBet();
            TellBets();
            return;
        }
        Forget("thought");
        // What nobody has answered isn't at stake.
        var answered = betting.Totals.Values.Min();
        // With totals of 300 and 100, both pay 100.
        Stake(series.Active, answered);
        if (betting.Folded is { } folded)
        {
            Forget("turn");
            // Who folds loses whatever he holds. The other gets rank 1 and so the pot, as bets are
            // opened in the last match only.
            foreach (var hand in match!.Hands) hand.Rank = hand.Player == folded ? Hand.Last : 1;
            // Noted before End, where PayPot sets the pot to 0 and claimed.
            var pot = new SaphatPot { amount = series.Pot, status = Unclaimed };
            // The list of debts is empty: a fold costs what is in the pot and nothing for cards.
            End(DescribeScores(match.Hands, null), [], end =>
            {
                // Clients pay the pot out when they show the end.
                TellBets(pot);
                Say(TLMN2Event.GameEnded, end);
                commands.Add(Envelope(TLMN2Event.GameEnded, end, Sys));
            });
            return;
        }
        StartTurn();
        TellBets();
    }

    public void Decide(string player, bool goesOn)
    {
        // An answer from somebody who wasn't asked, or a second one, does nothing.
        if (!undecided.Remove(player)) return;
        // His client has left by itself.
        if (!goesOn) Remove([(Required(player), TLMN2LeaveReason.Leave)], isTold: false);
        else if (undecided.Count == 0) BeginAnew();
    }

    /// <summary>Everybody pays for the next match. The bets before the last one come first.</summary>
    void OpenPot()
    {
        series ??= new PotSeries();
        // Passive takes the fixed stakes and Active the bets of this match. Both must be empty
        // before Stake, which counts the whole list.
        series.Passive.Clear();
        series.Active.Clear();
        Stake(series.Passive, settings.betAmount);
        if (series.Match < PotSeries.LastMatch) return;
        var first = match!.Actor!.Player;
        var most = books.Offer(dealt.Keys, settings.betAmount * HighestBet);
        // Single throws unless there are exactly two hands. With a betAmount of 500 the books are
        // asked about 10000; if they offer nothing above 0, there are no bets and Deal starts the
        // play.
        if (most > 0) series.Betting = new Betting(first, match.Hands.Single(hand => hand.Player != first).Player, settings.betAmount, most);
    }

    void Stake(List<BetMoneyFlow> flows, long amount)
    {
        foreach (var flow in books.Stake(dealt.Keys, amount))
        {
            flows.Add(flow);
            // potAmount is the whole pot after this flow, so it is set and not added up.
            series!.Pot = flow.potAmount;
            series.Flows.Add(flow);
        }
        // Takes the list as a whole: flows left in it from before would be charged to the shown
        // wallets again.
        Count(flows);
    }

    void StartBet()
    {
        var betting = series!.Betting!;
        turnEnd = turnStart + TienLenPace.Turn;
        // Silence is a fold, by whoever is to bet when the plan runs.
        Plan("turn", turnEnd + TienLenPace.Travel, () => Bet(betting.Actor, TLMN2BetAction.Fold, 0));
        Forget("thought");
        if (SeatOf(betting.Actor)!.Own is not { } own) return;
        var hand = match!.Find(betting.Actor)!;
        // Thinks for 1500 to 3999 ms from the start of the turn.
        Plan("thought", turnStart + random.Next(1500, 4000), () =>
        {
            var (action, amount) = Mind.Bet(new SeatView(match, hand), betting, own.Strength, random);
            Bet(hand.Player, action, amount);
        });
    }

    void TellBets(SaphatPot? pot = null)
    {
        // Described twice, because ForReplay changes the times in its table. After a fold, pot
        // stands in for the one that has just been paid out.
        Say(TLMN2Event.PokerBetAction, News(DescribeProgress()));
        commands.Add(Envelope(TLMN2Event.PokerBetAction, News(ForReplay(DescribeProgress())), Sys));

        SatPhat_PokerBetAction_Emit News(TableData table)
        {
            table.satphat!.pot = pot ?? table.satphat.pot;
            return new() { satphat = table.satphat, turn = table.turn };
        }
    }

    /// <summary>The pot goes to who won the last match, or to who is still there.</summary>
    void PayPot(string winner)
    {
        // A pot that is empty or already paid is left alone, so a second call pays nothing.
        if (series is not { Pot: > 0 }) return;
        var flow = books.PayPot(winner);
        series.Passive.Add(flow);
        Count([flow]);
        series.Flows.Add(flow);
        series.IsClaimed = true;
        series.Pot = 0;
    }

    void EndMatchOfSeries(GameEndData end)
    {
        series!.LastEnd = end;
        // Copied, because the next Deal empties commands.
        series.Recorded.Add(new { commands = commands.ToArray(), matchIndex = series.Match });
        series.Flows.AddRange(end.moneyFlows!);
        series.Flows.AddRange(penalties);
        series.Betting = null;
        // Compares first and counts on afterwards: below LastMatch the number rises and the series
        // goes on, at LastMatch it ends here.
        if (series.Match++ < PotSeries.LastMatch) return;
        RecordSeries();
        series = null;
        Plan("results", ResultsUntil, AskToGoOn);
    }

    void RecordSeries()
    {
        // Scores and rewards are those of the last finished match, the flows those of the whole
        // series. Penalties are already among these, so the record gets an empty list for them.
        var end = new GameEndData { scoreboard = series!.LastEnd!.scoreboard, rewards = series.LastEnd.rewards, moneyFlows = [.. series.Flows] };
        books.Record(new MatchRecord(ForReplay(start!), startedAt, end, dealt, [], new { commands = series.Recorded }));
    }

    /// <summary>Who leaves between the matches leaves the pot to the other.</summary>
    void ForfeitSeries(string winner)
    {
        PayPot(winner);
        // Comes after PayPot, so that the payment is recorded. Until a match has finished LastEnd
        // is null, and there is nothing to record.
        if (series!.Recorded.Count > 0) RecordSeries();
        series.IsClaimed = true;
    }

    /// <summary>Both have gone at once. Who sits down next plays for a pot of his own.</summary>
    void GiveBackPot()
    {
        books.BreakOff(false);
        if (series!.Recorded.Count > 0) RecordSeries();
        // The next OpenPot then makes a new series.
        series = null;
    }

    /// <summary>Also who is left alone: a new series with somebody else can't be left either.</summary>
    void AskToGoOn()
    {
        // Seats with Own aren't asked; instead, one of them may leave, each with a chance of 1 in
        // 5.
        undecided.UnionWith(seats.Values.Where(static seat => seat.Own == null).Select(static seat => seat.Player));
        if (seats.Values.FirstOrDefault(seat => seat.Own != null && random.Next(5) == 0) is { } tired) Remove([(tired, TLMN2LeaveReason.Leave)]);
        if (undecided.Count == 0)
        {
            BeginAnew();
            return;
        }
        // Has to come before the question, which reads its deadline from this plan and isn't sent
        // without one.
        AwaitDecisions();
        AskWhetherToGoOn(undecided);
    }

    /// <summary>Who has lost the connection decides when he is back. How long his seat waits is another matter.</summary>
    void AwaitDecisions() => Plan("decision", Now + TienLenPace.IdleAnswer + TienLenPace.Travel, () =>
    {
        // Goes through Required, so undecided must hold only players who have a seat.
        var silent = undecided.Select(Required).Where(static seat => seat.IsConnected).ToArray();
        if (silent.Length > 0) Remove([.. silent.Select(static seat => (seat, TLMN2LeaveReason.Idle))]);
    });

    void AskWhetherToGoOn(IEnumerable<string> players)
    {
        // The plan includes Travel for answers under way; clients are told the end without it.
        if (PlannedAt("decision") is not { } end) return;
        House.Tell(this, players, TLMN2Event.PlayerContinueDecision, Envelope(TLMN2Event.PlayerContinueDecision, new SatPhatContinueAsk_Emit
        {
            players = [.. undecided], timer = new() { ["startTimestamp"] = Now, ["endTimestamp"] = end - TienLenPace.Travel }, message = "ASKING_START_NEW_SET5",
        }, Sys));
    }

    void BeginAnew()
    {
        // Forgets open answers and the deadline first, so neither acts on the next series.
        undecided.Clear();
        Forget("decision");
        Gather();
    }

    SatPhatData? DescribeSeries()
    {
        // At a table with a pot the result isn't null even before a series: it shows match 0 and
        // an unclaimed pot of 0.
        if (!IsSatPhat) return null;
        var betting = series?.Betting;
        // The flow lists are copied, as OpenPot empties them while commands may still hold this
        // description.
        return new SatPhatData
        {
            matchIndex = series?.Match ?? 0, originalBetAmount = settings.betAmount,
            pot = new SaphatPot { amount = series?.Pot ?? 0, status = series?.IsClaimed == true ? "claimed" : Unclaimed },
            potPassiveMoneyFlows = [.. series?.Passive ?? []], potActiveMoneyFlows = [.. series?.Active ?? []],
            pokerBetting = new SatPhatPockerBetInfo
            {
                // Where nobody bets, the betting is over.
                phase = IsBetting ? TLMN2BetPhase.Betting : TLMN2BetPhase.Ended, minBet = betting?.Least ?? 0, maxBet = betting?.Most ?? 0, history = [.. betting?.History ?? []],
                turn = IsBetting ? new SatPhatPockerBetTurn { playerId = betting!.Actor, startTimestamp = turnStart, endTimestamp = turnEnd, allowActions = betting.Allowed } : null,
            },
        };
    }
}
