/*
 * Builds match records from fixed hands and moves, so that history and replay screens have data to
 * show. History and Moves write their objects to JSON and parse them again; Record and Highlight
 * join both results in two forms. The number selects the variant: its remainder by 5 sets mode,
 * bet and winner, and half of it the days before Start. Play turns the moves into game events and
 * works out the turns itself, so hands, moves and starting seat must fit together.
 */
using Newtonsoft.Json.Linq;
using static Tolvix.Protocol.TLMN2Modals;

namespace Tolvix.Game;

/// <summary>Recorded matches for screens that are looked at alone, as the server would send them.</summary>
static class SampleReplay
{
    const long Day = 86_400_000;

    /// <summary>Christmas Eve, in the afternoon.</summary>
    const long Start = 1_766_586_000_000;

    static readonly string[] everybody = [SampleMatch.Me, .. SampleMatch.Others];

    /// <summary>
    /// One hand per seat, in the order of everybody. Each has 13 ids and none occurs twice; a card
    /// in the moves must come from the hand of the seat whose turn it is.
    /// </summary>
    static readonly int[][] hands =
    [
        [51, 64, 84, 91, 92, 93, 94, 113, 123, 132, 133, 152, 154],
        [52, 62, 63, 72, 73, 101, 104, 111, 112, 121, 141, 144, 153],
        [31, 33, 41, 42, 44, 54, 71, 74, 83, 102, 122, 131, 151],
        [32, 34, 43, 53, 61, 81, 82, 103, 114, 124, 134, 142, 143],
    ];

    /// <summary>Each pass goes to the next seat; who has passed waits for the next round.</summary>
    static readonly int[][] moves =
    [
        [31, 33], [], [], [62, 63], [], [101], [], [134], [], [144], [], [153], [], [], [91, 92, 93, 94], [],
        [132, 133], [], [], [], [152, 154], [], [], [], [51], [52], [54], [], [64], [73], [74], [84], [], [], [113], [121], [122], [], [123],
    ];

    /// <summary>Of two.</summary>
    static readonly int[][] movesOfSeries = [[51], [54], [64], [71], [84], [102], [113], [122], [123], [131], [152], [], [132, 133], [], [91, 92, 93, 94], [], [154]];

    /// <param name="number">Each one differs a little.</param>
    public static MatchHistoryResponse History(int number) => new()
    {
        id = $"sample{number}", user_id = SampleMatch.Me, created_at = "", metadata = JObject.Parse(WireJson.Write(Describe(number))),
    };

    public static MatchHighlightResponse Highlight(int number, string name)
    {
        var match = History(number);
        ((JObject)match.metadata!)["name"] = name;
        return new() { id = $"highlight{number}", match_id = match.id, match_replay_id = match.id, user_id = match.user_id, metadata = match.metadata, match_data = Moves(number) };
    }

    public static TLMN2MatchHistoryRecordImpl Record(int number)
    {
        var record = new TLMN2MatchHistoryRecordImpl(History(number));
        record.SetReplayData(Moves(number));
        return record;
    }

    /// <summary>The fourth is a series.</summary>
    public static JToken Moves(int number) => JObject.Parse(WireJson.Write(new
    {
        commands = IsSeries(number) ? (object)Enumerable.Range(0, 5).Select(index => new { commands = Play(number, index), matchIndex = index }) : Play(number, 0),
    }));

    /// <summary>
    /// True for 3, 8, 13 and so on. Moves then wraps five command lists with their match index
    /// instead of writing one flat list.
    /// </summary>
    static bool IsSeries(int number) => number % 5 == 3;

    /// <summary>
    /// A series seats the first and third of everybody with their own hands, the ones movesOfSeries
    /// plays from.
    /// </summary>
    static (string Player, int[] Hand)[] Seats(int number) => IsSeries(number) ? [(everybody[0], hands[0]), (everybody[2], hands[2])] : [.. everybody.Zip(hands)];

    static TableSettings Settings(int number) => new()
    {
        category = (number % 5) switch { 0 => TLMN2Category.DemLa, 2 => TLMN2Category.Ranked, 3 => TLMN2Category.SatPhat, _ => TLMN2Category.NhatAnTat },
        mode = (number % 5) switch { 0 or 4 => TLMN2Mode.DemLa, 3 => TLMN2Mode.SatPhat, _ => TLMN2Mode.Normal },
        betAmount = 10_000 * (1 + number % 5), currency = "gold", name = "", maxPlayers = 4,
    };

    /// <summary>
    /// Whole division puts 0 and 1 on the day of Start, 2 and 3 a day earlier.
    /// </summary>
    static TLMN2SaveTableMetadata Describe(int number) => new()
    {
        startedAt = Start - number / 2 * Day, settings = Settings(number), scoreBoard = End(number).scoreboard, rewards = [.. End(number).rewards!], moneyFlows = [.. End(number).moneyFlows!],
        players = [.. Seats(number).Select((seat, index) =>
        {
            var player = SampleServer.Find(seat.Player);
            return new TLMN2SavePlayer
            {
                id = player.id, name = player.display_name, avatar = player.metadata!.avatar, avatarFrame = player.metadata.avatarFrame, skinIds = player.metadata.skinIds,
                wallet = new() { gold = player.wallet!.gold, silver = player.wallet.silver }, cards = hands[(index + number) % 4], tournamentRankId = player.ranked_tournament!.ConfigRankId,
            };
        })],
    };

    static GameEndData End(int number)
    {
        var seats = Seats(number).Select(static seat => seat.Player).ToArray();
        // Seat 1 wins for remainders 1 and 4, otherwise seat 0. For number 1 the ranks become 3,
        // 1, 4 and 4.
        var winner = number % 5 is 1 or 4 ? 1 : 0;
        return new()
        {
            scoreboard = new()
            {
                winnerId = seats[winner],
                results = [.. seats.Select((id, seat) => new PlayerResult { playerId = id, rank = seat == winner ? 1 : seat == 0 ? 3 : 4, cards = [], isFrozen = number % 5 == 4 && seat == 0 })],
            },
            moneyFlows = [.. seats.Where((_, seat) => seat != winner).Select(id => new MergedMoneyFlow { fromId = id, toId = seats[winner], beforeTax = 20_000, tax = 1000, afterTax = 19_000 })],
            rewards = [new() { playerId = seats[0], itemId = ItemIds.Elo, quantity = 24 }],
        };
    }

    static List<TLMN2GameCommand> Play(int number, int match)
    {
        var seats = Seats(number).Select(static seat => seat.Player).ToArray();
        var moves = IsSeries(number) ? movesOfSeries : SampleReplay.moves;
        // The seat that holds the first set of the moves: 31 and 33 lie with seat 2, 51 with seat
        // 0.
        var first = IsSeries(number) ? 0 : 2;
        var time = Start - number / 2 * Day + 3200;
        var turn = new TurnData { id = 1, playerId = seats[first], startTimestamp = time, endTimestamp = time + 15_000 };
        var round = new RoundData { userIds = seats, playedCards = [], lastSetKind = SetKind.Any };
        var commands = new List<TLMN2GameCommand>();
        // The state before any move. Positions spread over four places: two seats get 1 and 3,
        // four get 1 to 4.
        Add(TLMN2Event.GameStarted, new GameStarted_Emit
        {
            startedAt = time,
            table = new()
            {
                id = "40218", numberId = 40218, gameId = "sample", state = TLMN2TableState.Playing, settings = Settings(number), guestsIds = [], turn = turn, round = round,
                satphat = IsSeries(number) ? new() { matchIndex = match, originalBetAmount = 40_000, pot = new() { amount = 80_000 * (match + 1), status = "unclaimed" }, pokerBetting = new() { phase = TLMN2BetPhase.Ended } } : null,
                players = new(seats.Index().ToDictionary(seat => seat.Index * 4 / seats.Length + 1, seat => new PlayerData
                {
                    id = seat.Item, position = seat.Index * 4 / seats.Length + 1, status = TLMN2PlayerStatus.Playing, wallet = new() { gold = SampleServer.Find(seat.Item).wallet!.gold },
                })),
            },
            cards = [.. Seats(number).Select(static seat => new PlayerCardData { id = seat.Player, cardsCount = 13, cards = seat.Hand })],
        });
        // Whose turn it is, who played the last set, and who has passed in this round.
        var (actor, owner, waiting) = (first, first, new HashSet<int>());
        time += 5000;
        foreach (var (index, cards) in moves.Index())
        {
            // Kept before actor moves on, since the event below names the seat that made this
            // move.
            var (mover, isLast) = (actor, index == moves.Length - 1);
            if (cards.Length == 0) waiting.Add(actor);
            else (owner, round) = (actor, new() { userIds = seats, lastPlayerId = seats[actor], lastCards = cards, lastSetKind = SetBase.CreateSet(ToCards(cards, null), SetBase.AllKinds)!.Kind, playedCards = [.. round.playedCards!, cards] });
            // In these moves the owner of the last set is never waiting, so the loop ends.
            do actor = (actor + 1) % seats.Length;
            while (waiting.Contains(actor));
            // All others have passed. In the first round seat 2 opens, 3 and 0 pass, 1 plays and 2
            // passes; the search then reaches 1, which may open with any kind of set.
            if (actor == owner)
            {
                waiting.Clear();
                round = new() { userIds = seats, playedCards = [], lastSetKind = SetKind.Any };
            }
            time += 1800;
            // The started event holds turn 1, so the move at index 0 ends turn 1 and announces
            // turn 2.
            turn = new() { id = index + 2, playerId = seats[actor], startTimestamp = time, endTimestamp = time + 15_000 };
            // No turn follows the last move. Seat 0 plays its last card there in both lists, so
            // the game end sent with it is built from a number for which seat 0 wins.
            var table = new TableData { turn = isLast ? null : turn, round = round };
            if (cards.Length == 0) Add(TLMN2Event.PassTurn, new PassTurnEmit { turnId = index + 1, playerId = seats[mover], table = table });
            else Add(TLMN2Event.PlayCard, new PlayCardsEmit
            {
                turnId = index + 1, playerId = seats[mover], cardIds = cards, table = table, gameEnd = isLast ? End(IsSeries(number) ? 3 : 0) : null, finishedPlayerIds = isLast ? [seats[mover]] : [],
                chatHeoPenalty = cards.Length == 4 && !IsSeries(number) ? new() { fromId = seats[1], toId = seats[0], beforeTax = 20_000, tax = 1000, afterTax = 19_000 } : null,
            });
        }
        return commands;

        // Writes the data to JSON at once, so a command keeps no link to the objects it came from.
        void Add(string command, object data) => commands.Add(new() { cmd = command, sender = SocketMessage.SYS, code = "success", data = JToken.Parse(WireJson.Write(data)) });
    }
}
