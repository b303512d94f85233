/*
 * Scripted moves change one shared Table and then report it as a command, so a view gets the same
 * events a live match would give. Open comes first, because it fills the seats and replaces Table;
 * Deal must follow before Play or Pass, and Bet before WinPot. Each of these ends in Say, which
 * either raises OnCommand at once or, inside Write, collects the message for a later Send.
 * Requests from the client take the other path: SendCoroutine answers them from Table as it stands
 * and changes nothing.
 */
using System.Collections;
using Newtonsoft.Json.Linq;
using static Tolvix.Protocol.TLMN2Modals;

namespace Tolvix.Game;

/// <summary>
/// A Tien Len server for tables that are looked at alone. It seats the sample player with three others and then says what
/// it is told to say; whatever the player does is accepted and has no effect.
/// </summary>
sealed class SampleMatch : ITLMN2Server
{
    /// <summary>
    /// Hands compares ids with this one, and only a match gets its cards shown. A watched table
    /// doesn't seat it, so there every hand stays hidden.
    /// </summary>
    public const string Me = "sample";

    public static readonly string[] Others = ["ba", "na", "hung"];

    /// <summary>In the order of the seats.</summary>
    string[] everybody = [];

    /// <summary>Each of the four hands has something to show.</summary>
    static readonly int[][] hands =
    [
        [31, 42, 51, 64, 71, 81, 93, 104, 112, 123, 134, 141, 154],
        [32, 43, 51, 62, 74, 82, 92, 101, 113, 122, 133, 142, 151],
        [34, 41, 53, 61, 73, 83, 94, 103, 111, 124, 132, 143, 152],
        [33, 44, 52, 54, 63, 72, 84, 91, 102, 114, 121, 131, 153],
    ];

    /// <summary>
    /// In milliseconds. NextTurn and Send share it, so a message sent again gets a countdown as
    /// long as that of a new turn.
    /// </summary>
    const long TurnMs = 20_000;

    /// <summary>
    /// Null means that nothing is being recorded, and Say then raises the event instead of adding
    /// to this list.
    /// </summary>
    List<TLMN2GameCommand>? written;
    /// <summary>
    /// The id of the latest turn. Open sets it back to 0, so the first turn of a table has id 1.
    /// </summary>
    int turns;

    /// <summary>The gallery knows one server, whatever it looks at.</summary>
    public static SampleMatch Shared { get; } = new();

    /// <summary>The friends' tables; null when they can't be had.</summary>
    public ListCasualTableOutput[]? Rooms { get; set; }

    public event Action<ITLMN2GameCommand>? OnCommand;

    /// <summary>
    /// Handlers are dropped on subscribing, as this server never reports a lost connection.
    /// </summary>
    public event Action<DisconnectCode>? OnDisconnected { add { } remove { } }

    /// <summary>What a request for a table gives.</summary>
    public TableData Table { get; private set; } = new();

    /// <summary>Whether the player's moves come back.</summary>
    public bool IsRefusing { get; set; }

    public string UserId => Me;

    public bool IsValid => true;

    public bool IsOpening => false;

    public bool MainSocket => false;

    public ISocketAny? SocketIO => null;

    public static long Now => GlobalApp.Resolve<ITime>().Timestamp;

    /// <summary>A fresh table with so many players, the sample player among them.</summary>
    public void Open(int players, string category = TLMN2Category.DemLa, bool isWatching = false)
    {
        turns = 0;
        // There are four names either way, so Open can seat at most four. Seat numbers in Play,
        // Pass and End are indexes into this array, not positions at the table.
        everybody = isWatching ? [.. Others, "linh"] : [Me, .. Others];
        Table = new TableData
        {
            id = "40218",
            numberId = 40218,
            gameId = "sample",
            state = TLMN2TableState.Initial,
            settings = new() { category = category, mode = category, betAmount = 10_000, currency = "gold", name = category == TLMN2Category.Casual ? "Bàn của Thầy Ba" : "", maxPlayers = category == TLMN2Category.SatPhat ? 2 : 4 },
            players = new(Enumerable.Range(0, players).ToDictionary(seat => PlaceOf(seat, category), seat => new PlayerData
            {
                id = everybody[seat], position = PlaceOf(seat, category), status = TLMN2PlayerStatus.Playing, isTableOwner = seat == (category == TLMN2Category.Casual ? 1 : 0),
            })),
            guestsIds = [],
        };
    }

    /// <summary>Two players face each other.</summary>
    static int PlaceOf(int seat, string category) => category == TLMN2Category.SatPhat ? seat * 2 + 1 : seat + 1;

    /// <summary>Tells everybody at the table how things are now.</summary>
    public void Say(string command, object data, string? sender = null)
    {
        // Writing the data to JSON here freezes it. Table goes on changing after the call, and
        // without this copy messages recorded earlier would all show its last state.
        var message = new TLMN2GameCommand { cmd = command, data = JToken.Parse(WireJson.Write(data)), sender = sender };
        if (written != null) written.Add(message);
        else OnCommand?.Invoke(message);
    }

    /// <summary>What would be said, to be sent later and as often as one likes.</summary>
    public TLMN2GameCommand[] Write(Action play)
    {
        // The moves run right away and leave their changes in Table; only the events are held
        // back.
        written = [];
        play();
        var messages = written.ToArray();
        written = null;
        return messages;
    }

    /// <summary>Sends a written message as if it were new.</summary>
    public void Send(TLMN2GameCommand message)
    {
        // A recorded turn would have run out by now, so its times are moved to the present, in the
        // message itself. Messages without a turn in their table go out as they were written.
        if ((message.data as JObject)?["table"]?["turn"] is JObject turn) (turn["startTimestamp"], turn["endTimestamp"]) = (Now, Now + TurnMs);
        OnCommand?.Invoke(message);
    }

    public void Deal(int first = 0, GameEndData? end = null)
    {
        Table.state = TLMN2TableState.Playing;
        Table.isFirstTurnOnFreshTable = true;
        // The turn has to be set before Say, or the dealt table would go out without it.
        NextTurn(first);
        Say(TLMN2Event.GameStarted, new GameStarted_Emit { table = Table, cards = Hands(), gameEnd = end, startedAt = Now });
    }

    public PlayerCardData[] Hands() =>
        [.. Table.players!.Values.Select(static (player, seat) => new PlayerCardData { id = player.id, cardsCount = 13, cards = player.id == Me ? hands[seat] : null })];

    /// <summary>Somebody plays, and the next one's turn comes.</summary>
    public void Play(int seat, int next, SetKind kind, params int[] cards)
    {
        // Taken before NextTurn replaces the turn. The first play after Deal thus reports turn 1,
        // while the table sent with it already shows turn 2.
        var turn = Table.turn!.id;
        Table.isFirstTurnOnFreshTable = false;
        Table.round!.lastPlayerId = everybody[seat];
        Table.round.lastSetKind = kind;
        Table.round.lastCards = cards;
        // A new array is built each time, with this set at its end; before the first play there is
        // none to extend.
        Table.round.playedCards = [.. Table.round.playedCards ?? [], cards];
        NextTurn(next);
        Say(TLMN2Event.PlayCard, new PlayCardsEmit { turnId = turn, playerId = everybody[seat], cardIds = cards, table = Table });
    }

    /// <summary>The last match of a series, before which the other one has bet.</summary>
    public void Bet()
    {
        const long stake = 10_000, raise = 80_000;
        Table.state = TLMN2TableState.Playing;
        Table.satphat = new()
        {
            matchIndex = 4, originalBetAmount = stake, pot = new() { amount = stake * 10, status = "unclaimed" },
            potPassiveMoneyFlows = [.. everybody.Take(2).Select(static player => PotFlow(player, PotId, stake))],
            pokerBetting = new() { phase = TLMN2BetPhase.Betting, minBet = stake, maxBet = stake * 20, turn = new() { playerId = everybody[1], startTimestamp = Now, endTimestamp = Now + 15_000 }, history = [] },
        };
        // Sent while the other player still has to bet and the history is empty. The raise of
        // 80,000, within the limits of 10,000 and 200,000, follows as a second message.
        Say(TLMN2Event.GameStarted, new GameStarted_Emit { table = Table, cards = Hands(), startedAt = Now });
        Table.satphat.pokerBetting.history = [new() { playerId = everybody[1], action = TLMN2BetAction.Raise, amount = raise, total = raise }];
        Table.satphat.pokerBetting.turn = new() { playerId = Me, startTimestamp = Now, endTimestamp = Now + 30_000, allowActions = [TLMN2BetAction.Call, TLMN2BetAction.Raise, TLMN2BetAction.AllIn, TLMN2BetAction.Fold] };
        Say(TLMN2Event.PokerBetAction, new SatPhat_PokerBetAction_Emit { satphat = Table.satphat });
    }

    /// <summary>The other one folds, and the pot is the player's.</summary>
    public void WinPot()
    {
        // Nobody has played a card, and only the pot is paid.
        var end = End(false, 1, 4);
        // End has made the loser of place 4 pay 4 × 30,000, which must not be added to the pot.
        end.moneyFlows = [];
        // End leaves the winner no cards and the loser the last six, but here both still hold all
        // thirteen.
        for (var seat = 0; seat < 2; seat++) end.scoreboard!.results![seat].cards = hands[seat];
        var satphat = Table.satphat!;
        satphat.pokerBetting = new() { phase = TLMN2BetPhase.Ended, history = [new() { playerId = everybody[1], action = TLMN2BetAction.Fold }] };
        satphat.potPassiveMoneyFlows = [PotFlow(PotId, Me, satphat.pot!.amount)];
        Say(TLMN2Event.PokerBetAction, new SatPhat_PokerBetAction_Emit { satphat = satphat });
        Say(TLMN2Event.GameEnded, end);
    }

    /// <summary>
    /// Nothing is taxed. The pot is told as ten times the amount: a stake of 10,000 gives 100,000,
    /// the same as the pot in Bet.
    /// </summary>
    static BetMoneyFlow PotFlow(string from, string to, long amount) =>
        new() { fromId = from, toId = to, beforeTax = amount, afterTax = amount, netAmount = 1_150_000, potAmount = amount * 10 };

    /// <param name="places">By seat.</param>
    public GameEndData End(bool isInstant, params int[] places) => new()
    {
        scoreboard = new()
        {
            winnerId = everybody[Array.IndexOf(places, 1)],
            instantWin = isInstant ? new() { playerId = Me, winType = "DragonChain", cards = hands[0] } : null,
            results = [.. places.Select((place, seat) => new PlayerResult { playerId = everybody[seat], rank = place, cards = isInstant ? hands[seat] : hands[seat][^((place - 1) * 2)..] })],
        },
        moneyFlows = [.. places.Index().Where(static place => place.Item != 1).Select(place => Flow(everybody[place.Index], everybody[Array.IndexOf(places, 1)], place.Item * 30_000))],
        rewards = [.. places.Select((place, seat) => new PlayerReward { playerId = everybody[seat], itemId = ItemIds.Exp, quantity = 24 - place * 4 })],
    };

    /// <summary>
    /// A twentieth goes as tax, rounded down. Place 4 pays 120,000, of which 6,000 is tax and
    /// 114,000 reaches the winner.
    /// </summary>
    static MergedMoneyFlow Flow(string from, string to, long amount) => new() { fromId = from, toId = to, beforeTax = amount, tax = amount / 20, afterTax = amount - amount / 20 };

    public void Pass(int seat, int next)
    {
        // Kept for the same reason as in Play. The round isn't touched, so the last set stays the
        // one to beat.
        var turn = Table.turn!.id;
        NextTurn(next);
        Say(TLMN2Event.PassTurn, new PassTurnEmit { turnId = turn, playerId = everybody[seat], table = Table });
    }

    /// <summary>
    /// Not the overload that sets up a table: this one only reports success and leaves Table alone.
    /// </summary>
    public AsyncAction Open() => AsyncAction.FromResult(true);

    public AsyncAction Reconnect(int retryTimes, float retryIntervalInSeconds) => Open();

    public void Close() { }

    public void ForceErrorDisconnect() { }

    /// <summary>
    /// Chosen when the message is typed as the interface, and then nothing happens and onResponse
    /// isn't called. A TLMN2GameCommand passed alone goes to the other overload, which raises
    /// OnCommand.
    /// </summary>
    public void Send(ITLMN2GameCommand message, Action<JToken?>? onResponse = null) { }

    public IEnumerator SendCoroutine<T>(string rpc, AsyncAction<T>? callback, object? data, Action<T>? onDone = null)
    {
        // Tested first, so that a refusal covers every request, the list of tables included. The
        // callback gets the error code, and onDone isn't called.
        if (IsRefusing)
        {
            callback?.Invoke(false, "code_set_is_smaller", default);
            yield break;
        }
        if (rpc == TLMN2Event.ListCasualTables)
        {
            // The cast holds only if the caller asks for ListCasualTablesOutput as T. Null Rooms
            // are reported as a failure.
            callback?.Invoke(Rooms != null, "", (T)(object)new ListCasualTablesOutput { tables = Rooms });
            yield break;
        }
        // Any other request gets the current table, whatever it asked for. Going through JSON
        // turns it into the caller's type and keeps the caller's copy apart from Table.
        var answer = WireJson.Read<T>(WireJson.Write(new TableInfo { table = Table, cards = Table.state == TLMN2TableState.Playing ? Hands() : null }))!;
        onDone?.Invoke(answer);
        callback?.Invoke(true, "OK", answer);
        yield break;
    }

    void NextTurn(int seat)
    {
        Table.turn = new() { id = ++turns, playerId = everybody[seat], startTimestamp = Now, endTimestamp = Now + TurnMs };
        // Made once for a table and kept over later turns, so the played cards add up until Open
        // brings a new Table.
        Table.round ??= new() { userIds = everybody };
    }
}
