/*
 * Plays a round from the first hold on the purses to the payment. BeginRound finds who takes part,
 * ChooseDealer fixes the dealer and the stakes, Deal gives out the cards, and Draw and Finish pass
 * the turn on until NextToDraw finds nobody and EndRound settles. The steps between run when the
 * players have decided or when the timer on Phase runs out. Money is held in books along the way
 * and changes hands in Settle.
 */
using static Tolvix.Protocol.XDServerModals;

namespace Tolvix.Server;

// One round: who deals, the bets, the cards, the money.
sealed partial class XiDachTable
{
    /// <summary>Of what is won.</summary>
    const int TaxPercent = 5;

    /// <summary>So many decisions in a row without the player, and somebody asks.</summary>
    const int MissesUntilAsked = 4;

    Queue<int> pack = [];

    /// <summary>At a test table: what each seat gets first.</summary>
    Queue<int>[]? chosen;

    /// <summary>Who won most in the round before.</summary>
    string? bigWinner;

    void BeginRound()
    {
        foreach (var seat in seats)
        {
            seat.Gold = books.GoldOf(seat.Player);
            // Without a stake one only watches. It is there until the bets are placed.
            seat.IsPlaying = seat.IsConnected && books.Hold(seat.Player, LowestStake) >= LowestStake;
        }
        // The empty Settle frees the stakes just held, as no round comes of them. State has to be
        // NotStarted before Gather, which plans a beginning only in that state.
        if (Playing.Count() < MinPlayers)
        {
            foreach (var seat in seats) seat.IsPlaying = false;
            books.Settle([]);
            State = XDTableState.NotStarted;
            Say(XDCommands.NotEnoughReadyPlayers, new NotEnoughReadyPlayers_Passive { players = Describe(null) });
            Gather();
            return;
        }
        State = XDTableState.CuopCai;
        AskWhoIsThere();
        var timer = StartTimer(XiDachPace.DealerQuestion, ChooseDealer);
        Say(XDCommands.WaitForCuopCai, new WaitForCuopCai_Passive { players = Describe(null), timer = timer });
        foreach (var seat in Playing) LetOwnVolunteer(seat);
    }

    void ChooseDealerOnceAllHaveAnswered()
    {
        if (Playing.All(static seat => seat.WantsToDeal != null || !seat.IsConnected)) ChooseDealer();
    }

    /// <summary>
    /// Volunteers draw lots. Without any, the biggest winner of the last round deals if able to
    /// cover, or else the richest player, even one who can't; the stakes then shrink to fit.
    /// </summary>
    void ChooseDealer()
    {
        var volunteers = Volunteers();
        var dealer = volunteers.Length > 0
            ? Required(volunteers[random.Next(volunteers.Length)])
            : Playing.FirstOrDefault(seat => seat.Player == bigWinner && CanCover(seat)) ?? Playing.MaxBy(static seat => seat.Gold)!;
        dealer.IsDealer = true;
        // One who came late may still have been thinking about it.
        Forget("thought " + dealer.Player);
        var others = Betting.Count();
        // Hold may return less than it is asked for, and the stakes follow from that. With stakes
        // from 3000 to 30,000 and five others it is asked for 150,000. If it returns 70,000, the
        // cover is 14,000 for each and the stakes are 3000, 6000 and 12,000; if it returns 10,000,
        // the only stake is 2000.
        var cover = books.Hold(dealer.Player, tier.betAmounts![^1] * others) / others;
        // Nobody plays for more than the dealer can pay, where all are poor for even less than the lowest stake.
        Stakes = [Math.Min(LowestStake, cover), .. tier.betAmounts.Skip(1).Where(stake => stake <= cover)];

        State = XDTableState.WaitingForBet;
        Say(XDCommands.CuopCai, new CuopCai_Passive { dealerId = dealer.Player, dealerPosition = dealer.Position });
        // Has to come before StartTimer, which counts from ShownAt; otherwise the time to bet
        // would run while screens still show the choice.
        Show(volunteers.Length > 1 ? XiDachPace.Bottle : XiDachPace.Notice);
        Say(XDCommands.WaitForBet, new WaitForBet_Passive { betAmounts = Stakes, timer = StartTimer(XiDachPace.Bet, Deal) });
        LetOwnBet();
    }

    /// <summary>The dealer must be able to pay everybody the lowest stake.</summary>
    long LeastCover => LowestStake * (Playing.Count() - 1);

    bool CanCover(XiDachSeat seat) => seat.Gold >= LeastCover;

    string[] Volunteers() => [.. Playing.Where(static seat => seat.WantsToDeal == true).Select(static seat => seat.Player)];

    void Place(XiDachSeat seat, long amount)
    {
        seat.Bet = books.Hold(seat.Player, amount);
        Say(XDCommands.PlayerBet, new PlayerBet_Emitted { playerId = seat.Player, playerPosition = seat.Position, betAmount = seat.Bet.Value }, seat.Player);
    }

    int TakeCard(XiDachSeat seat) => chosen?[seat.Position - 1].TryDequeue(out var card) == true ? card : pack.Dequeue();

    void Deal()
    {
        foreach (var seat in Betting.Where(static seat => seat.Bet == null))
        {
            seat.Missed++;
            Place(seat, Stakes[0]);
        }
        var cards = XDUtils.Pack.ToArray();
        random.Shuffle(cards);
        chosen = deals?.Next(Card.GetCardId);
        // Chosen cards leave the shuffled pack, so the pack can't deal them a second time.
        pack = new(chosen == null ? cards : cards.Except(chosen.SelectMany(static hand => hand)));
        foreach (var seat in Playing) seat.Cards.AddRange([TakeCard(seat), TakeCard(seat)]);

        State = XDTableState.WaitingForDrawCards;
        Show(XiDachPace.Deal);
        // Nobody has finished yet, so NextToDraw gives either a player other than the dealer, or
        // null when the dealer or all the others have won at the deal.
        if (NextToDraw() is not { IsDealer: false } first)
        {
            // Nobody has a choice. Clients see the deal as part of this one event.
            EndRound(end =>
            {
                Say(XDCommands.GameEnded, new GameEnded_Passive { gameEnd = end });
                if (end.leavingPlayers != null) Say(XDCommands.LeaveTable, end.leavingPlayers);
            });
            return;
        }
        var (turn, timer) = StartTurn(first);
        SayToEach(XDCommands.GameStarted, reader => new GameStarted_Passive { players = Describe(reader), turn = turn, timer = timer });
    }

    /// <summary>The dealer plays last. Nobody does once the dealer has won, or when all others have.</summary>
    XiDachSeat? NextToDraw()
    {
        // The list is in order of position, so with six playing and the dealer at 3 the order is
        // 4, 5, 6, 1, 2, 3. This needs a seated dealer, as there is no index to start from
        // otherwise.
        var dealer = seats.FindIndex(static seat => seat.IsDealer);
        return seats[dealer].HasAutoWin || Betting.All(static seat => seat.HasAutoWin)
            ? null
            : seats.Skip(dealer + 1).Concat(seats.Take(dealer + 1)).FirstOrDefault(static seat => seat is { IsPlaying: true, HasFinished: false, HasAutoWin: false });
    }

    (TurnData Turn, XDServerModals.Timer Timer) StartTurn(XiDachSeat seat)
    {
        // A turn lasts for one decision, so the number also goes up when the same player draws
        // again, and a late Hit or Stand is refused. LetOwnDraw copies both fields, so they must
        // be set before it.
        drawing = seat;
        turnId++;
        LetOwnDraw();
        return (new TurnData { id = turnId, playerId = seat.Player, playerPosition = seat.Position }, TurnTimer(seat));
    }

    /// <summary>
    /// When time runs out the hand ends as it is, without the check of canStand that Stand makes.
    /// </summary>
    XDServerModals.Timer TurnTimer(XiDachSeat seat) => StartTimer(seat.IsConnected ? XiDachPace.Turn : XiDachPace.AbsentTurn, () =>
    {
        seat.Missed++;
        Finish(seat);
    });

    void Draw(XiDachSeat seat)
    {
        seat.Cards.Add(TakeCard(seat));
        Show(XiDachPace.Card);
        if (seat.Verdict.canHit)
        {
            var (turn, timer) = StartTurn(seat);
            Tell(turn, timer, null);
            return;
        }
        // A full hand ends by itself.
        seat.HasFinished = true;
        // HasFinished must be set by now, or NextToDraw could return this seat again. If others
        // still play, the card is told alone and Finish then names the next turn.
        if (NextToDraw() == null)
        {
            EndRound(end => Tell(null, null, end));
            return;
        }
        Tell(null, null, null);
        Finish(seat);

        void Tell(TurnData? turn, XDServerModals.Timer? timer, GameEndData? end) => SayToEach(XDCommands.PlayerHit, reader =>
        {
            var isSeen = seat.IsSeenBy(reader, seat.Cards.Count - 1);
            return new PlayerHit_Emitted
            {
                playerId = seat.Player,
                playerPosition = seat.Position,
                card = isSeen ? CardData.FromTlmnCard(seat.Cards[^1]) : null,
                cardsResult = isSeen ? seat.Verdict : null,
                turn = turn,
                timer = timer,
                gameEnd = end,
            };
        });
    }

    void Finish(XiDachSeat seat)
    {
        seat.HasFinished = true;
        var stand = new PlayerStand_Emitted { playerId = seat.Player, playerPosition = seat.Position };
        if (NextToDraw() is { } next)
        {
            (stand.turn, stand.timer) = StartTurn(next);
            Say(XDCommands.PlayerStand, stand);
        }
        else
        {
            EndRound(end =>
            {
                stand.gameEnd = end;
                Say(XDCommands.PlayerStand, stand);
            });
        }
    }

    /// <param name="tell">Tells everybody, also those who leave with the round.</param>
    void EndRound(Action<GameEndData> tell)
    {
        // Settle comes before the purses are read so that they show the result, and LetOwnGo
        // before the leavers are picked.
        drawing = null;
        var results = Settle();
        LetOwnGo();
        foreach (var seat in seats)
        {
            seat.Gold = books.GoldOf(seat.Player);
            seat.Leaves ??= !seat.IsConnected ? XDLeaveReason.Disconnected
                : seat.IsAskedIfThere ? XDLeaveReason.Idle
                : seat.Gold < LowestStake ? XDLeaveReason.NotEnoughGold
                : null;
        }
        var leavers = seats.Where(static seat => seat.Leaves != null).ToArray();
        // Has to run before Renew, which clears the cards it describes, and before Remove, so that
        // leavers are still told.
        tell(new GameEndData
        {
            players = Playing.ToDictionary(static seat => seat.Position, static seat => seat.Describe(null)),
            results = results,
            leavingPlayers = leavers.Length == 0 ? null : [.. leavers.Select(Leaving)],
        });
        State = XDTableState.GameEnded;
        foreach (var seat in seats) seat.Renew();
        Show(XiDachPace.Settlement);
        thinkingTime = 0;
        Plan(Phase, shownAt, BeginRound);
        // Comes last because it may close the table, and Close forgets the Phase planned just
        // above.
        Remove(leavers);
    }

    Dictionary<int, EndGameResult> Settle()
    {
        var dealer = Playing.First(static seat => seat.IsDealer);
        var results = Betting.ToDictionary(static seat => seat.Position, seat =>
        {
            // XDCompare judges from the dealer's side, so the sign is turned. A player who wins
            // 10,000 gets 9500 after 500 tax. One who loses 10,000 pays all of it, and the 9500 in
            // goldAfterTax is what reaches the dealer.
            var amount = seat.Bet!.Value * -(int)XDUtils.XDCompare(dealer.Hand, true, seat.Hand, false);
            var tax = Math.Abs(amount) * TaxPercent / 100;
            return new EndGameResult
            {
                playerId = seat.Player,
                position = seat.Position,
                result = amount > 0 ? "win" : amount < 0 ? "lose" : "draw",
                goldBeforeTax = amount,
                tax = tax,
                goldAfterTax = amount - Math.Sign(amount) * tax,
            };
        });
        // Of each pair the winner gets the amount after tax, and the loser pays it before.
        var changes = results.Values.ToDictionary(static result => result.playerId!, static result => Math.Min(result.goldBeforeTax, result.goldAfterTax));
        // The greater value of each pair is the dealer's side of it. Against one winner and one
        // loser of 10,000 each, the sum is 10,000 - 9500 = 500, so the dealer's total is -500.
        var total = -results.Values.Sum(static result => Math.Max(result.goldBeforeTax, result.goldAfterTax));
        results[dealer.Position] = new()
        {
            playerId = dealer.Player,
            position = dealer.Position,
            result = total > 0 ? "win" : total < 0 ? "lose" : "draw",
            goldBeforeTax = total,
            goldAfterTax = total,
        };
        changes[dealer.Player] = total;
        books.Settle([.. Playing.Select(seat => new Share(seat.Player, changes[seat.Player]))]);
        bigWinner = changes.MaxBy(static change => change.Value).Key;
        return results;
    }
}
