/*
 * Fills the gallery with the moving parts of a card table: deals, plays, bets, flying gold, clocks
 * and words. Each entry opens a SampleTable and hands it a routine chosen by the state, which the
 * table runs once it is prepared. Choose serves the effects that have a template of their own: it
 * instantiates one and then opens it. The routines rely on the table's four seats, with seat 0 as
 * the player's own.
 */
using System.Collections;

namespace Tolvix.Game;

/// <summary>What moves on a table, without a match behind it.</summary>
static class TableEntries
{
    /// <summary>
    /// As many ids as SampleTable deals slots, since Deal reads one for each slot.
    /// </summary>
    static readonly int[] hand = [103, 303, 204, 406, 107, 108, 309, 410, 211, 312, 413, 114, 415];

    [GalleryEntry("deal", "four", "two")]
    static void ShowDeal(SceneObject stage, string state) => SampleTable.Open(stage, table => Deal(table, state == "four" ? 4 : 2));

    static IEnumerator Deal(SampleTable table, int players)
    {
        // Seat 0 takes its slots as targets and a shuffled copy of the hand, so the shared array
        // keeps its order for the next deal.
        var holes = table.Seats.Take(players).Select(static seat => seat.GetSupplyHole()).ToArray();
        (holes[0].IsMyHole, holes[0].Targets, holes[0].Cards) = (true, table.Seats[0].Slots, ((int[])[.. hand]).Shuffle());
        // The slots get their cards in the order of the array, whatever order they are dealt in.
        // The views stay hidden until a card arrives.
        foreach (var (index, slot) in table.Seats[0].Slots.Index()) slot.GetInChildren<CardView>(true)!.Data = new() { Card = Card.FromId(hand[index]) };
        yield return table.Find<SupplyCardVFX>().Supply(holes, hand.Length, false, true);
    }

    /// <summary>What is played on the second set.</summary>
    [GalleryEntry("play", "single", "pair", "chain", "pig", "pigs", "four", "pairs")]
    static void ShowPlay(SceneObject stage, string state) => SampleTable.Open(stage, table => Play(table, state));

    static IEnumerator Play(SampleTable table, string state)
    {
        // Gives the four seats 13, 12, 11 and 10 cards, so the counts can be told apart.
        foreach (var (index, seat) in table.Seats.Index()) seat.ShowCards(13 - index);
        // The cast in the first arm gives the tuple its type, because a bare collection expression
        // has none. "single" falls to the last arm.
        var (kind, cards) = state switch
        {
            "pair" => (SetKind.Pair, (int[])[111, 311]),
            "chain" => (SetKind.Chain, [409, 110, 411, 212, 313]),
            "pig" => (SetKind.Single, [415]),
            "pigs" => (SetKind.Pair, [115, 415]),
            "four" => (SetKind.FourSame, [106, 206, 306, 406]),
            "pairs" => (SetKind.FourPairs, [103, 203, 104, 304, 105, 405, 206, 306]),
            _ => (SetKind.Single, [314]),
        };
        // A chain of three goes down first, so that the chosen set has something to land on.
        yield return Play(table, table.Seats[1], SetKind.Chain, 106, 307, 208);
        // A single passes on just its first card; for the other kinds ^0 keeps the whole array.
        yield return Play(table, table.Seats[2], kind, cards[..(kind == SetKind.Single ? 1 : ^0)]);
    }

    /// <summary>
    /// The set is created with the one kind that is asked for, so cards and kind must fit together.
    /// </summary>
    static IEnumerator Play(SampleTable table, SampleSeat owner, SetKind kind, params int[] cards) =>
        table.Find<PlayCardVFX>().PlayCards(owner, SetBase.CreateSet([.. cards.Select(Card.FromId)], [kind])!, kind, owner.GetPlayCardConfig(cards), true);

    /// <summary>What is said and done over the seats.</summary>
    [GalleryEntry("seats", "words", "money", "moods", "things", "throw", "drop", "turn", "leave")]
    static void ShowSeats(SceneObject stage, string state) => SampleTable.Open(stage, table => state switch
    {
        "words" => Say(table),
        "money" => Pay(table),
        "moods" => Choose<InGameEmoji>(table, "InGameEmoji", -1010, -330, static panel => panel.OnClickOpen()),
        "things" => Choose<InGameInteraction>(table, "InGameInteraction", -740, 40, static panel => panel.ClickOpen()),
        "throw" => Throw(table),
        "drop" => table.Find<DropItemVFX>().PlayDropItem(table.Seats[1], new ApiItem { id = ItemIds.Egg, quantity = 2 }),
        "leave" => Leave(table),
        _ => Wait(table),
    });

    /// <summary>What tells time at a table.</summary>
    [GalleryEntry("clocks", "turn", "start", "versus", "waiting")]
    static void ShowClocks(SceneObject stage, string state) => SampleTable.Open(stage, table => state switch
    {
        "turn" => Choose<VFXClock>(table, "VFXClock", 660, -420, static clock => clock.Show(7.5f, true)),
        "start" => Choose<VFXStartGameCountdown>(table, "VFXStartGameCountdown", 880, -400, static countdown => countdown.Play(5, true, null)),
        "versus" => Choose<VFXSoloStart>(table, "VFXSoloStart", 0, 0, intro => intro.StartRoutine(intro.Play([table.Seats[0].Profile!, table.Seats[1].Profile!], 40_000))),
        _ => Choose<VFXWaitingOpponent>(table, "VFXWaitingOpponent", 0, -60, static sign => sign.Show(true, "normal")),
    });

    [GalleryEntry("pot", "bet", "all-in", "won")]
    static void ShowPot(SceneObject stage, string state) => SampleTable.Open(stage, table => Choose<VFXBetPool>(table, "VFXBetPool", 0, 0, bag => bag.StartRoutine(Fill(bag, state))));

    [GalleryEntry("bets", "mine", "raise", "theirs", "done")]
    static void ShowBets(SceneObject stage, string state) => SampleTable.Open(stage, table => Bet(table, state));

    /// <summary>
    /// Builds the state of a betting round by hand and feeds it to the bet view. "theirs" gives the
    /// turn to the rival; the other states give it to the signed-in user. "done" also ends the
    /// phase and adds the user's call, which matches the rival's 40,000.
    /// </summary>
    static IEnumerator Bet(SampleTable table, string state)
    {
        TLMN2Modals.SatPhatPockerBetHistoryItem[] history = [new() { playerId = "rival", action = "bet", amount = 40_000, total = 40_000 }];
        if (state == "done") history = [.. history, new() { playerId = AccountData.I.UserId, action = "call", amount = 40_000, total = 40_000 }];
        var series = new TLMN2Modals.SatPhatData
        {
            matchIndex = 4,
            pot = new() { amount = 160_000 },
            pokerBetting = new()
            {
                phase = state == "done" ? "ended" : "betting",
                minBet = 40_000,
                maxBet = 400_000,
                history = history,
                turn = new() { playerId = state == "theirs" ? "rival" : AccountData.I.UserId, endTimestamp = GlobalApp.Resolve<ITime>().Timestamp + 12_900, allowActions = ["raise", "call", "fold"] },
            },
        };
        var bets = table.Find<SampleBets>();
        bets.Host.SetActive(true);
        bets.Show(true);
        // Two frames pass so that the view, only just switched on, has begun to run before it gets
        // a bet.
        yield return null;
        yield return null;
        if (state == "theirs") bets.ShowBetThem(series.GetBetInfo()!);
        else bets.ShowBetMe(series.GetBetInfo()!);
        // The selector is clicked open before its bar is set, so the value goes to a control that
        // is in use.
        if (state == "raise") bets.BtnModifyBet.SelectButton!.Click();
        if (state == "raise") bets.BarModifyBet.Value = 4;
        // Comes after ShowBetMe, so the success plays on a view that already shows the bet.
        if (state == "done") yield return bets.OnPlayerBetSuccess(series.GetResponse());
    }

    /// <summary>
    /// Starts from a pot of 80,000 and adds a bet of the same amount. Each step is awaited, so in
    /// "won" the pot is paid out only after the bet has landed.
    /// </summary>
    static IEnumerator Fill(VFXBetPool bag, string state)
    {
        bag.PlayInit(false);
        bag.SetPot(80_000, true);
        yield return bag.PlayBet(2, null, 80_000, state == "all-in");
        if (state == "won") yield return bag.PlayWin(null, 80_000);
    }

    static IEnumerator Say(SampleTable table)
    {
        VFXTexts[] words = [VFXTexts.First, VFXTexts.Last, VFXTexts.Pass, VFXTexts.BetRaise];
        // Zip pairs seats and words in order and stops at the shorter list: seat 0 says First,
        // seat 3 BetRaise.
        foreach (var (seat, word) in table.Seats.Zip(words)) seat.PlayVFXText(word, false, 0, false);
        // Makes this an iterator, as SampleTable.Open expects one, though there is nothing to wait
        // for.
        yield break;
    }

    static IEnumerator Pay(SampleTable table)
    {
        var (winner, texts) = (table.Seats[0], table.Texts!);
        var config = new BezierMoveVFXConfig { Count = 8, DelayItem = 0.06f, Speed = 1.6f, Scales = [0.7f, 1.1f] };
        // The three other seats lose 60K each, which makes the winner's +180K. The texts are
        // fixed, so they must change together with the number of seats.
        foreach (var seat in table.Seats.Skip(1))
        {
            texts.PlayTMPTextAtTarget(seat.TextMeshEffectHole!, "-60K", VFXTmpText.GoldDes, true, 3, false, SoundNames.None, -1);
            // Started and not awaited, so the gold leaves all the losing seats at the same time.
            table.StartRoutine(PlayerBeziers.GetGoldBezierVFX(seat, winner)!.FlyByChainCoroutine(table, table.Find<GamePool>().FlyGoldPool!, null, config));
        }
        texts.PlayTMPTextAtTarget(winner.TextMeshEffectHole!, "+180K", VFXTmpText.GoldInc, true, 3, false, SoundNames.CollectingCoins, 0);
        winner.CoinIntervalScaleVFX!.PlayOnce();
        yield break;
    }

    static IEnumerator Throw(SampleTable table)
    {
        var things = Templates.Instantiate("InGameInteraction", table.Host).Get<InGameInteraction>()!;
        things.TryGetThrowItemConfig("tomato", out var tomato);
        var (from, to) = (table.Seats[2], table.Seats[1]);
        from.ViewHolder.View!.PlayAnim(CharacterAnimType.ThrowRight, CharacterAnimType.Idle, true);
        // The item leaves only when the throwing movement has come far enough. The full name is
        // needed because Wait alone means the method of this class.
        yield return Tolvix.Engine.Wait.Seconds(things.TimeBeginThrow);
        // Set by the callback that starts the flight and read by the one that ends it, so the same
        // item is told that it has arrived.
        InGameInteractionFlyItem? flying = null;
        yield return PlayerBeziers.GetThrowBezierVFX(from, to)!.FlyByChainCoroutine(table, table.Find<GamePool>().FlyInteractionPool!, item => (flying = item).BeginThrow(tomato!), 1, 0, 1.4f, null, null, () =>
        {
            flying!.ReachTarget();
            to.ViewHolder.View!.PlayAnim(CharacterAnimType.BeHit, CharacterAnimType.Idle, true);
        }, 1);
    }

    /// <summary>
    /// Serves "turn" and any state without an arm of its own: seat 2 counts down while seat 1 shows
    /// a bet.
    /// </summary>
    static IEnumerator Wait(SampleTable table)
    {
        table.Seats[2].StartCountdown(GlobalApp.Resolve<ITime>().Timestamp + 15_000, 15);
        table.Seats[1].ShowBetMoney(80_000, false);
        yield break;
    }

    /// <summary>
    /// Shows two marks at once: seat 1 is disconnected with its figure hidden, and seat 2 wears the
    /// leader's sign.
    /// </summary>
    static IEnumerator Leave(SampleTable table)
    {
        table.Seats[1].DisconnectedIndicator!.SetActive(true);
        table.Seats[1].ViewHolder.Host.SetActive(false);
        table.Seats[2].ObjLeader!.SetActive(true);
        yield break;
    }

    /// <summary>
    /// The template must carry a T on its root object. It is placed at once but opened two frames
    /// later, so the new component has run its first frames before open uses it.
    /// </summary>
    static IEnumerator Choose<T>(SampleTable table, string template, float x, float y, Action<T> open) where T : Component
    {
        var made = Templates.Instantiate(template, table.Host).Get<T>()!;
        made.Rect.AnchoredPosition = new Vector2(x, y);
        yield return null;
        yield return null;
        open(made);
    }
}
