/*
 * Runs the client's match code against a scripted server and checks the order of what is shown and
 * the state it ends in. The SeatFollower notes events in Shown, while its SeatServer passes
 * questions to the handlers in answers and holds pushed events until they are delivered. A test
 * sits down first, pushes events, and calls CatchUp before it looks at the outcome. The join
 * answer and the snapshots sent with deals and plays are all written from the one table field, so
 * a test shapes the game by changing that field beforehand.
 */
using Newtonsoft.Json.Linq;
using static Tolvix.Protocol.TLMN2Modals;

namespace Tolvix.Tests;

public sealed class TienLenMatchTests : BackendTest
{
    const string Me = "me";
    const string Linh = "linh";

    readonly SeatFollower me;
    readonly List<string> asked = [];
    /// <summary>
    /// Handlers by full event name. A question without a handler gets null, which SeatServer
    /// reports to the client as a timeout.
    /// </summary>
    readonly Dictionary<string, Func<JToken, object>> answers = [];
    /// <summary>
    /// The server's side of the table. It is written to text at each use, so a change made here
    /// reaches only later answers and snapshots, not those already pushed.
    /// </summary>
    readonly TableData table;

    public TienLenMatchTests()
    {
        App.Serve<IOnlineStatus>(new SilentStatus());
        App.Serve<IFeatureDataManager, FeatureDataManager>(() => new SceneObject("Features").Add<FeatureDataManager>());
        GlobalApp.Resolve<IFeatureDataManager>();
        table = new()
        {
            id = "t1", state = TLMN2TableState.Initial,
            settings = new() { category = TLMN2Category.NhatAnTat, mode = TLMN2Mode.NhatAnTat, betAmount = 100, currency = "gold", maxPlayers = 4 },
            players = new() { [1] = Seat(Me, 1, 1000), [3] = Seat(Linh, 3, 2000) },
        };
        // These profiles are entered without money, so the 1000 and 2000 that tests count from
        // must come from the wallets at the table.
        SeatFollower.Introduce(Me, Linh, "an");
        answers[TLMN2Event.JoinNormalTable] = _ => new JoinNormalTableOutput { table = table, cards = [] };
        me = SeatFollower.Of(Me, (name, data) =>
        {
            // Cuts the first five characters off the event name, so the tests compare the short
            // form, such as playCard.
            asked.Add($"{name[5..]} {data.ToString(Newtonsoft.Json.Formatting.None)}");
            // A handler that does not refuse runs twice, once for the check and once for the data,
            // so it must give the same answer both times and must not use anything up.
            return answers.TryGetValue(name, out var answer) ? WireJson.Write(answer(data) is Refusal refusal ? new { code = refusal.Code, data = new object() } : new { code = "success", data = answer(data) }) : null;
        });
    }

    /// <summary>
    /// Everything after Sit is queued before CatchUp, so the order in Shown is the work of the
    /// match code and not of the timing. The last play carries the settlement: Me ends with 1000 +
    /// 190 + 5 = 1195, the reward included, and Linh with 2000 - 200 = 1800, the amount before tax.
    /// </summary>
    [Fact]
    public void A_match_is_shown_step_by_step_however_fast_it_comes()
    {
        Sit();
        Deal("3♠ 4♠", 2, Turn(1, Me));
        Play(Me, 1, "3♠", Turn(2, Linh), lastCards: "3♠");
        me.Server!.Push(TLMN2Event.PassTurn, new PassTurnEmit { turnId = 2, playerId = Linh, table = Snapshot(Turn(3, Me)) });
        var end = new GameEndData
        {
            scoreboard = new() { winnerId = Me, results = [Result(Me, 1), Result(Linh, 2, "9♠ 9♥")] },
            moneyFlows = [new() { fromId = Linh, toId = Me, beforeTax = 200, tax = 10, afterTax = 190 }],
            rewards = [new() { playerId = Me, itemId = ItemIds.Gold, quantity = 5 }],
        };
        Play(Me, 3, "4♠", null, end: end);
        CatchUp();
        Assert.Equal(
            [
                "table is there", "deal", "turn 1: me", "me plays 3♠", "turn 2: linh", "linh passes", "round over", "turn 3: me", "me plays 4♠",
                "finished: me linh", "round over", "settled",
            ],
            me.Shown);
        Assert.Equal((TLMN2TableState.Ended, 0, 2), (me.Table!.State, me.Table.MainPlayer!.CardCount, me.Table.GetPlayerById(Linh)!.CardCount));
        Assert.Equal((1195, 1800), (me.Money(Me), me.Money(Linh)));
        Assert.Equal(0, me.Server!.ForcedDisconnects);
    }

    [Fact]
    public void A_table_that_was_covered_is_built_again_and_goes_on()
    {
        Sit();
        Deal("3♠ 4♠", 2, Turn(1, Linh));
        CatchUp();
        me.Host.SetActive(false);
        Play(0.1);
        Play(Linh, 1, "9♥", Turn(2, Me), lastCards: "9♥");
        // Delivered by hand, so that the play reaches the match code while the follower is
        // inactive, without relying on its OnUpdate.
        me.Server!.Deliver();
        Play(0.1);
        me.Host.SetActive(true);
        CatchUp();
        // Turn 1 is there twice because the table built again shows the turn it stands at, and
        // only then the play that came while it was covered.
        Assert.Equal(["turn 1: linh", "table goes on", "turn 1: linh", "linh plays 9♥", "turn 2: me"], me.Shown[2..]);
    }

    /// <summary>
    /// The deal brings the settlement with it, so no turn is shown although the table names one. Of
    /// Linh's hand only the count of 4 is dealt; the cards themselves come from the result.
    /// </summary>
    [Fact]
    public void A_win_at_the_deal_opens_all_hands()
    {
        Sit();
        var end = new GameEndData { scoreboard = new() { results = [Result(Linh, 1, "2♠ 2♣ 2♦ 2♥"), Result(Me, 2, "3♠ 4♠")], instantWin = new() { playerId = Linh, winType = "FourHeo" } } };
        Deal("3♠ 4♠", 4, Turn(1, Me), end);
        CatchUp();
        Assert.Equal(["table is there", "deal", "settled"], me.Shown);
        Assert.Equal("2♠ 2♣ 2♦ 2♥", Cards.Text(me.Table!.GetPlayerById(Linh)!.GetUnUsedCards()));
    }

    /// <summary>
    /// Turn 7 is Linh's and the user holds 3♠ 5♠. In order, the cases are a wrong turn number, a
    /// player not at the table, cards that form no set, a card not in the hand, no cards, a pass by
    /// somebody whose turn it is not, and a pass with a wrong turn number.
    /// </summary>
    [Theory]
    [InlineData(Linh, 1, "3♠", "TLMN2_TURN_MISSMATCH")]
    [InlineData("an", 7, "3♠", "TLMN2_USER_NULL")]
    [InlineData(Me, 7, "3♠ 5♠", "TLMN2_CARD_SET_NULL")]
    [InlineData(Me, 7, "K♠", "TLMN2_FAILED_TO_PLAY_CARD")]
    [InlineData(Me, 7, "", "TLMN2_CARD_NULL")]
    [InlineData(Me, 7, null, "TLMN2_TURN_NOT_ACTOR")]
    [InlineData(Linh, 8, null, "TLMN2_TURN_MISSMATCH")]
    public void What_does_not_fit_changes_nothing_and_brings_a_fresh_table(string player, int turnId, string? cards, string code)
    {
        Sit();
        Deal("3♠ 5♠", 2, Turn(7, Linh));
        CatchUp();
        var state = (TLMN2TableData)me.Table!;
        ITLMN2PlayTurn move = cards == null
            ? state.OnPassTurn(new() { playerId = player, turnId = turnId, table = Snapshot(Turn(9, Me)) })
            : state.OnPlayCards(new() { playerId = player, turnId = turnId, cardIds = Cards.Wire(cards), table = Snapshot(Turn(9, Me)) });
        // The snapshot in the move names turn 9, so a current turn of 7 proves that nothing of it
        // was taken over.
        Assert.Equal((code, 7, 2, 2), (move.Error, state.CurrentTurn!.Id, state.MainPlayer!.CardCount, state.GetPlayerById(Linh)!.CardCount));

        // The same move once more, now as an event through the socket, where the error must make
        // the client force one disconnect.
        if (cards == null) me.Server!.Push(TLMN2Event.PassTurn, new PassTurnEmit { playerId = player, turnId = turnId });
        else me.Server!.Push(TLMN2Event.PlayCard, new PlayCardsEmit { playerId = player, turnId = turnId, cardIds = Cards.Wire(cards) });
        CatchUp();
        Assert.Equal(1, me.Server!.ForcedDisconnects);
        Assert.Equal("turn 7: linh", me.Shown[2]);
    }

    [Fact]
    public void The_users_move_is_shown_at_once_and_taken_back_when_it_is_refused()
    {
        // One entry for each time the user is asked. A fourth question would find the queue empty
        // and throw.
        var moves = new Queue<(string, int[]?)>([("play", Cards.Wire("3♠")), ("ignore", null), ("none", null)]);
        me.Choose = _ => moves.Dequeue();
        var refusals = new Queue<string>(["error.invalid_cards", "error.not_your_turn"]);
        answers[TLMN2Event.PlayCard] = _ => new Refusal(refusals.Peek());
        Sit();
        Deal("3♠ 5♠", 2, Turn(7, Me));
        CatchUp();
        // Long enough for the two half-second waits that the follower makes after a refusal before
        // it answers again.
        Play(1.5);
        Assert.Equal(["turn 7: me", "I play 3♠", "refused", "I pass", "refused"], me.Shown[2..7]);
        // The first question was the join. A pass goes out as playCard with an empty list, and
        // both moves name turn 7, since a refusal does not end the turn.
        Assert.Equal(["""playCard {"turnId":7,"cards":[31]}""", """playCard {"turnId":7,"cards":[]}"""], asked[1..3]);
        Assert.Equal(2, me.Table!.MainPlayer!.CardCount);
    }

    /// <summary>
    /// The answer's leaveImmediately decides: false only marks the user as leaving, which can be
    /// cancelled, and true takes the user from the table to the lobby.
    /// </summary>
    [Fact]
    public void Whoever_wants_to_leave_does_so_at_once_or_after_the_match()
    {
        Sit();
        answers[TLMN2Event.RequestLeaveTable] = _ => new { leaveImmediately = false };
        answers[TLMN2Event.CancelLeaveTable] = _ => new CancelRegisterLeaveTableResponse { playerId = Me, playerPosition = 1 };
        Assert.Equal("later", Await(me.Match.RequestLeaveTable()).Result);
        Assert.True(me.Table!.MainPlayer!.IsLeaving);
        Await(me.Match.CancelLeaveTable());
        Assert.False(me.Table.MainPlayer.IsLeaving);

        me.Server!.Push(TLMN2Event.PlayerLeave, new LeavingPlayers { leavingPlayers = [new() { playerId = Linh, reason = TLMN2LeaveReason.Idle }], ownerId = Me });
        CatchUp();
        Assert.Equal(["me"], me.Table.GetPlayers().Select(static player => player.Id));
        answers[TLMN2Event.RequestLeaveTable] = _ => new { leaveImmediately = true };
        Assert.Equal("now", Await(me.Match.RequestLeaveTable()).Result);
        PlayUntil(() => me.Table == null);
        Assert.Equal(["gone: linh", "gone: me", "lobby"], me.Shown[1..]);
    }

    /// <summary>
    /// Each player stakes 100 and then bets 300, which makes the pot 2 × 100 + 2 × 300 = 800. The
    /// wallets in the deal already say 600 and 1600, the state after the bets, yet during the deal
    /// 900 and 1900 must be seen, the netAmount of the stakes.
    /// </summary>
    [Fact]
    public void Into_a_pot_the_money_is_seen_to_go()
    {
        App.Serve<ILocalStore>(new LocalStore());
        (table.settings!.category, table.settings.mode) = (TLMN2Category.SatPhat, TLMN2Mode.SatPhat);
        Sit();
        (table.players![1].wallet!.gold, table.players[3].wallet!.gold) = (600, 1600);
        table.satphat = new()
        {
            pot = new() { amount = 800, status = "unclaimed" },
            potPassiveMoneyFlows = [Stake(Me, 900), Stake(Linh, 1900)],
            pokerBetting = new() { phase = TLMN2BetPhase.Betting, turn = new() { playerId = Linh, allowActions = [TLMN2BetAction.Bet, TLMN2BetAction.Fold] } },
        };
        // Noted while the deal is being shown, because by the end of CatchUp the bets have already
        // been taken off.
        me.OnDeal = () => me.Shown.Add($"{me.Money(Me)} {me.Money(Linh)}");
        Deal("3♠ 4♠", 2, null);
        table.satphat.pokerBetting = new()
        {
            phase = TLMN2BetPhase.Ended,
            history =
            [
                new() { playerId = Linh, action = TLMN2BetAction.Bet, amount = 100, total = 100 },
                new() { playerId = Me, action = TLMN2BetAction.Raise, amount = 300, total = 300 },
                new() { playerId = Linh, action = TLMN2BetAction.Call, amount = 200, total = 300 },
            ],
        };
        me.Server!.Push(TLMN2Event.PokerBetAction, new SatPhat_PokerBetAction_Emit { satphat = table.satphat, turn = Turn(1, Linh) });
        CatchUp();
        Assert.Equal(["deal", "900 1900", "bet, pot 800", "turn 1: linh"], me.Shown[1..]);
        Assert.Equal((600, 1600), (me.Money(Me), me.Money(Linh)));
        var bets = me.Table!.SatPhatData!.GetResponse();
        // The last number is the place of a player's latest action in the history: Linh's call is
        // third and the user's raise second.
        Assert.Equal([(Linh, 300, 3), (Me, 300, 2)], bets.TotalBets.Select(static bet => (bet.UserId!, (int)bet.TotalBet, bet.BetTurnCount)));
        Assert.Equal((true, Linh, 200), (bets.IsFinished, bets.ActorId, bets.Bet));

        static BetMoneyFlow Stake(string player, long left) => new() { fromId = player, toId = PotId, beforeTax = 100, afterTax = 100, netAmount = left };
    }

    /// <summary>
    /// Chat text is taken out of its JSON, an emote goes through as it is, and a throw becomes a
    /// pair of target and item. An unknown kind and chat that is not JSON are dropped. The sender
    /// is the envelope's, Linh, and not the "me" in the payload.
    /// </summary>
    [Theory]
    [InlineData(TableChatType.Chat, """{"UserId":"an","Message":"chào"}""", SmInGameChatModel.TYPE_NORMAL_CHAT, "chào")]
    [InlineData(TableChatType.Emote, "SmileLOL", SmInGameChatModel.TYPE_EMOJI, "SmileLOL")]
    [InlineData(TableChatType.Throw, """{"UserId":"an","Message":"12"}""", SmInGameChatModel.TYPE_THROW_ITEM, """["an","12"]""")]
    [InlineData("whisper", "{}", null, null)]
    [InlineData(TableChatType.Chat, "chào", null, null)]
    public void Talk_does_not_wait_for_the_cards(string kind, string content, string? type, string? message)
    {
        Sit();
        me.Server!.Push(TLMN2Event.Chat, new Misc_Chat { sender = "me", chatType = kind, content = content }, sender: Linh);
        CatchUp();
        // Only the text that cannot be parsed logs an error; the unknown kind is dropped without
        // one.
        if (content == "chào") ExpectError("Unexpected character");
        Assert.Equal(type == null ? 0 : 1, me.Talk.Count);
        if (type == null) return;
        var shown = WireJson.Read<ChatModel>(me.Talk[0].Content)!;
        var line = WireJson.Read<SmInGameChatModel>(shown.Message)!;
        Assert.Equal((Linh, Linh, type, message), (me.Talk[0].SenderId, shown.UserId, line.type, line.message));
    }

    /// <summary>
    /// Returned by a handler in place of data, it becomes an envelope with this code instead of
    /// success.
    /// </summary>
    sealed record Refusal(string Code);

    /// <summary>
    /// Leaves one entry in asked and "table is there" in Shown, which is why many tests compare
    /// from a later index.
    /// </summary>
    void Sit()
    {
        me.Enter(static match => match.JoinNormalTable(new()));
        CatchUp();
    }

    /// <summary>
    /// Waits until the table is entered, the inbox is empty and the match code is idle.
    /// </summary>
    void CatchUp() => PlayUntil(() => me.IsCaughtUp);

    /// <summary>
    /// The user's count is fixed at 2, so mine must name two cards. For Linh only a number is sent,
    /// as the client is not told another's hand.
    /// </summary>
    void Deal(string mine, int others, TurnData? turn, GameEndData? end = null)
    {
        var dealt = Snapshot(turn);
        foreach (var player in dealt.players!.Values) player.status = TLMN2PlayerStatus.Playing;
        me.Server!.Push(TLMN2Event.GameStarted, new GameStarted_Emit
        {
            table = dealt, gameEnd = end,
            cards = [new() { id = Me, cards = Cards.Wire(mine), cardsCount = 2 }, new() { id = Linh, cardsCount = others }],
        });
    }

    void Play(string player, int turnId, string cards, TurnData? next, string? lastCards = null, GameEndData? end = null) =>
        me.Server!.Push(TLMN2Event.PlayCard, new PlayCardsEmit { turnId = turnId, playerId = player, cardIds = Cards.Wire(cards), table = Snapshot(next, lastCards), gameEnd = end });

    /// <summary>
    /// The copy goes through JSON, so setting its state, turn and round leaves the table field
    /// untouched. Without lastCards the round is empty, as when a new one begins.
    /// </summary>
    TableData Snapshot(TurnData? turn, string? lastCards = null)
    {
        var copy = WireJson.Read<TableData>(WireJson.Write(table))!;
        copy.state = TLMN2TableState.Playing;
        copy.turn = turn;
        copy.round = new() { playedCards = lastCards == null ? [] : [Cards.Wire(lastCards)], lastCards = lastCards == null ? null : Cards.Wire(lastCards) };
        return copy;
    }

    /// <summary>
    /// The end is counted from the game's own clock when the turn is made, so it still lies ahead
    /// when the event is pushed.
    /// </summary>
    TurnData Turn(int id, string player) => new() { id = id, playerId = player, endTimestamp = GlobalApp.Resolve<ITime>().Timestamp + 20_000 };

    /// <summary>
    /// Whoever sits at position 1 owns the table. Silver equals gold, so the currency has to be
    /// checked by other means.
    /// </summary>
    static PlayerData Seat(string id, int position, long gold) =>
        new() { id = id, position = position, status = TLMN2PlayerStatus.Waiting, isTableOwner = position == 1, wallet = new() { gold = gold, silver = gold } };

    static PlayerResult Result(string id, int rank, string left = "") => new() { playerId = id, rank = rank, cards = Cards.Wire(left) };

    /// <summary>
    /// Keeps online status out of these tests: nothing is sent or raised, and asking for a friend's
    /// status throws.
    /// </summary>
    sealed class SilentStatus : IOnlineStatus
    {
        public event Action<OnlineStatusArgs[]>? OnReceivedStatus { add { } remove { } }
        public void Initialize() { }
        public void FetchStatuses() { }
        public IFriendOnlineState GetStatus(string? friendId) => throw new NotSupportedException();
        public void SendStatus(OnlineStatusArgs? arg) { }
        public void Online() { }
        public void Offline() { }
        public void InMatch(string? gameId, string? password) { }
        public void OutMatch() { }
    }
}
