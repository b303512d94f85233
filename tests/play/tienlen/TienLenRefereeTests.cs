/*
 * Lets each seed play an Evening: one kind of table, a PaperHouse that keeps the money, and a
 * SeatFollower for each player who is connected. Play goes round in steps: Step places a bet,
 * moves the house's clock or starts a match, CatchUp runs the world until the clients are at rest,
 * Compare holds them against the table, and Watch replays finished matches. What the table tells
 * reaches the clients through the house's Told, and what they send is answered by Answer. Evening,
 * house and table draw from one Random made from the seed, so a failure can be played again.
 */
using System.Text.RegularExpressions;
using Newtonsoft.Json.Linq;
using Tolvix.Server;
using static Tolvix.Protocol.TLMN2Modals;

namespace Tolvix.Tests;

/// <summary>
/// Plays whole matches at tables of every kind, with the client's whole match code at every seat. Whenever it is quiet, every
/// client sees the table as it is, and no card and no money is lost. Each match is then watched again from its record, and is the same.
/// </summary>
public sealed class TienLenRefereeTests : PlayTest
{
    public TienLenRefereeTests() => App.Serve<IOnlineStatus>(new NodejsOnlineStatus());

    /// <summary>TOLVIX_MATCHES plays more of them, TOLVIX_SEED a single table again.</summary>
    [Fact]
    public void All_seats_agree_with_the_table()
    {
        if (int.TryParse(Environment.GetEnvironmentVariable("TOLVIX_SEED"), out var only))
        {
            new Evening(World, only).Play();
            return;
        }
        var matches = int.TryParse(Environment.GetEnvironmentVariable("TOLVIX_MATCHES"), out var wanted) ? wanted : 300;
        // Play gives back at least ten matches, so 300 take at most 30 seeds.
        for (var seed = 0; matches > 0; seed++)
        {
            try
            {
                matches -= new Evening(World, seed).Play();
            }
            catch (Exception exception)
            {
                throw new InvalidOperationException($"Seed {seed}: {exception.Message}", exception);
            }
        }
    }

    /// <summary>Some matches at one table.</summary>
    sealed class Evening
    {
        const int Matches = 10;

        /// <summary>
        /// Chosen by half the seed: 0 and 1 play the first kind, 2 and 3 the second, and after
        /// twelve seeds it starts again.
        /// </summary>
        static readonly (string Category, string Mode, int Seats)[] kinds =
        [
            (TLMN2Category.NhatAnTat, TLMN2Mode.NhatAnTat, 4), (TLMN2Category.DemLa, TLMN2Mode.DemLa, 4), (TLMN2Category.Ranked, TLMN2Mode.Normal, 4),
            (TLMN2Category.SatPhat, TLMN2Mode.SatPhat, 2), (TLMN2Category.Casual, TLMN2Mode.Normal, 4), (TLMN2Category.Casual, TLMN2Mode.DemLa, 2),
        ];

        readonly World world;
        readonly Random random;
        readonly PaperHouse house;
        readonly TableSettings settings;
        /// <summary>
        /// By player id, people and the house's own alike. Who is not in here hears nothing, which
        /// is how being cut off is played.
        /// </summary>
        readonly Dictionary<string, SeatFollower> clients = [];
        readonly bool isRestless;
        TienLenTable table;
        int people;

        public Evening(World world, int seed)
        {
            this.world = world;
            random = new Random(seed);
            // Seeds 3, 7, 11 and so on. Together with the choice of kind below, these fall on the
            // second, fourth and sixth kind.
            isRestless = seed % 4 == 3;
            house = new PaperHouse(random)
            {
                Told = (player, envelope) =>
                {
                    if (clients.TryGetValue(player, out var client)) client.Server!.Push(envelope);
                },
            };
            var (category, mode, seats) = kinds[seed / 2 % kinds.Length];
            var currency = category == TLMN2Category.Casual ? "silver" : "gold";
            settings = new() { category = category, mode = mode, betAmount = 1000, currency = currency, maxPlayers = seats, password = "" };
            table = Open();
        }

        public int Play()
        {
            for (var steps = 0; house.Matches < Matches; steps++)
            {
                Assert.True(steps < 10_000, "The match does not end");
                if (!clients.Keys.Any(IsPerson)) Come();
                if (isRestless && random.Next(30) == 0) Stir();
                Step();
                Compare();
                while (house.Records.TryDequeue(out var record)) Watch(record);
            }
            // Dictionary allows removal while its keys are walked, so no copy is needed.
            foreach (var id in clients.Keys) Forget(id);
            return house.Matches;
        }

        static bool IsPerson(string player) => player.StartsWith("person", StringComparison.Ordinal);

        static bool HasGone(SeatFollower client) => client.Shown.Contains("lobby");

        TienLenTable Open() => new($"table{people}", 1, settings, house, house, random);

        void Come()
        {
            if (table.IsOver) table = Open();
            Follow($"person{people++}").Enter(static match => match.JoinNormalTable(new()));
            CatchUp();
        }

        SeatFollower Follow(string id)
        {
            SeatFollower.Introduce(id);
            var client = clients[id] = SeatFollower.Of(id, (name, data) => Answer(id, name, data));
            // The house's own players get no Choose, as their clients only watch. A restless
            // person answers about one turn in eight with "none" rather than with a suggestion.
            if (IsPerson(id)) client.Choose = turn => isRestless && random.Next(8) == 0 ? ("none", null) : Suggest(client, turn);
            return client;
        }

        void Forget(string id)
        {
            if (clients.Remove(id, out var client)) client.Host.Destroy();
        }

        /// <summary>Lets some time pass, and all people do what they want to.</summary>
        void Step()
        {
            // A person's open bet comes before the clock and goes straight to the table: Bet if
            // nothing is laid yet, Call otherwise. Without one, the table's next appointment is
            // due, and without that a client must start the match; Single fails if none or several
            // may.
            if (clients.Values.FirstOrDefault(static client => IsPerson(client.Server!.UserId) && client.Table?.SatPhatData?.GetBetInfo()?.ActorId == client.Server.UserId) is { } better)
                table.Bet(better.Server!.UserId, better.Table!.SatPhatData!.GetBetInfo()!.LastBet == 0 ? TLMN2BetAction.Bet : TLMN2BetAction.Call, 0);
            else if (table.NextAt is { } next)
            {
                // The clock jumps instead of waiting, and does not go back: at 5000, a time of
                // 8000 moves it to 8000, one of 4000 leaves it.
                house.Now = Math.Max(house.Now, next);
                table.OnTime();
            }
            else if (!table.IsOver) Assert.True(clients.Values.Single(static client => client.Table!.CanStartGame()).Match.Send_LeaderStartGame().IsSuccess);
            CatchUp();
        }

        void CatchUp()
        {
            // The house's own players have clients too, which only watch.
            while (house.Invited.TryDequeue(out var own))
                if (table.Has(own)) Follow(own).Resume();
            // Those back in the lobby no longer count, as they have no table to catch up with. The
            // world moves by tiny steps here; the table's own clock moves in Step.
            for (var frames = 0; clients.Values.Any(static client => !client.IsCaughtUp && !HasGone(client)); frames++)
            {
                Assert.True(frames < 5000, "A client does not come to rest");
                world.Step(0.0001);
            }
            // Without people the others are sent home without a word.
            foreach (var (id, client) in clients.ToArray())
                if (HasGone(client) || table.IsOver) Forget(id);
        }

        void Stir()
        {
            // Play lets somebody come first if no person is there, since First needs one. The draw
            // uses the evening's Random, so the seed decides who it is.
            var id = clients.Keys.Where(IsPerson).OrderBy(_ => random.Next()).First();
            switch (random.Next(3))
            {
                case 0:
                    clients[id].Match.RequestLeaveTable();
                    CatchUp();
                    break;
                case 1:
                    // Cut off, and back with a fresh look at the table.
                    Forget(id);
                    // The client is gone before the table learns of it, so whatever is told during
                    // the 0 to 19 steps away is lost on this player. By then the table may have
                    // given up the seat, and there is nothing to resume.
                    table.SetConnected(id, false);
                    for (var away = random.Next(20); away > 0 && table.Has(id); away--) Step();
                    if (table.Has(id)) Follow(id).Resume();
                    CatchUp();
                    break;
                case 2:
                    if (table.CanSeat) Come();
                    break;
            }
        }

        void Compare()
        {
            // Everyone starts with the same purse, so purses, pot and taxes together must still
            // make that sum.
            Assert.Equal(0, house.Missing);
            foreach (var (id, client) in clients)
            {
                Assert.Equal(0, client.Server!.ForcedDisconnects);
                var real = table.DescribeFor(id);
                var seen = client.Table!;
                Assert.Equal(Seats(real.table!.players!.Values), Seats(seen.GetPlayers()));
                // Asked of each client for every seat, not just its own. The house keeps one
                // number per player, which the client shows as silver or gold.
                Assert.All(real.table.players!.Values, seat => Assert.Equal(house.MoneyOf(seat.id!), client.Money(seat.id!, table.IsCasual)));
                if (real.table.state != TLMN2TableState.Playing) continue;
                Assert.Equal(TLMN2TableState.Playing, seen.State);
                Assert.Equal((real.table.turn?.id, real.table.turn?.playerId), (seen.CurrentTurn?.Id, seen.CurrentTurn?.GetMainActor()));
                Assert.Equal(real.table.round!.lastCards, seen.CurrentRound!.LastCards);
                foreach (var hand in real.cards!)
                {
                    var shown = seen.GetPlayerById(hand.id)!;
                    Assert.Equal(hand.cardsCount, shown.CardCount);
                    // A hand described without cards can only be checked by its count. Where the
                    // cards are given, their order must agree too.
                    if (hand.cards != null) Assert.Equal(hand.cards, shown.Cards.Select(static card => card.Id));
                }
            }
        }

        /// <summary>Plays a record, and compares it with what somebody who was there has seen.</summary>
        void Watch(MatchRecord match)
        {
            var players = match.Table.players!.Values;
            var record = new TLMN2MatchHistoryRecordImpl(new MatchHistoryResponse
            {
                id = match.Table.gameId,
                metadata = JObject.Parse(WireJson.Write(new
                {
                    serializer = MatchHistorySerializer.TLMN2, startedAt = match.StartedAt, settings, scoreBoard = match.End.scoreboard,
                    players = players.Select(player => new { player.id, player.wallet, cards = match.Dealt[player.id!] }),
                })),
            });
            record.SetReplayData(JObject.Parse(WireJson.Write(match.Data)));
            // The witness must have been dealt in and have seen at least as many whole matches as
            // the record holds. If nobody fits, FirstOrDefault gives a pair with a null key; that
            // is accepted only on restless evenings, where people leave or are cut off.
            if (clients.FirstOrDefault(client => match.Dealt.ContainsKey(client.Key) && StoriesOf(client.Value).Length >= record.GetMatchCount()) is not { Key: { } witness, Value: var client })
            {
                Assert.True(isRestless, "Nobody has seen the match");
                return;
            }
            var seen = StoriesOf(client)[^record.GetMatchCount()..];
            for (var index = 0; index < record.GetMatchCount(); index++)
            {
                // Replays share one TLMN2ReplayData, so they run one after another, and each
                // viewer is destroyed before the next.
                Assert.True(TLMN2ReplayData.I.Replay(witness, record, index).IsSuccess);
                var viewer = SeatFollower.Of(TLMN2ReplayData.I);
                viewer.StartRoutine(TLMN2ReplayData.I.SetHandlerAndStartGame(viewer));
                world.Time.Scale = 1e6f;
                for (var frames = 0; !viewer.Shown.Contains("settled"); frames++)
                {
                    Assert.True(frames < 5000, "The replay does not end");
                    world.Step(0.0001);
                }
                // Set back at once, as the clients at the table live in the same world.
                world.Time.Scale = 1;
                Assert.Equal(seen[index], StoriesOf(viewer).Single());
                viewer.Host.Destroy();
            }
        }

        /// <summary>The whole matches that somebody has seen, without what only concerns those who are there.</summary>
        static string[][] StoriesOf(SeatFollower client)
        {
            // Keeps the lines that every seat should tell alike. The lookahead drops plays and
            // passes that begin with I, as these are told from one seat only.
            var story = client.Story.Where(static line => Regex.IsMatch(line, @"^(deal|turn|round|finished|settled|bet|(?!I )\w+ (plays|passes))")).ToArray();
            // Cuts the story at each deal, leaves out the deal line itself, and keeps what ends
            // with settled: deal, turn, settled, deal, turn gives one match, made of turn and
            // settled.
            return
            [
                .. story.Index().Where(static line => line.Item.StartsWith("deal", StringComparison.Ordinal))
                    .Select(deal => story[deal.Index..].TakeWhile((line, i) => i == 0 || !line.StartsWith("deal", StringComparison.Ordinal)).Skip(1).ToArray())
                    .Where(static match => match is [.., var last] && last.StartsWith("settled", StringComparison.Ordinal)),
            ];
        }

        /// <summary>
        /// Joined in the order given, so the client must list its seats as the table does.
        /// </summary>
        static string Seats(IEnumerable<ITLMN2PlayerData> players) => string.Join(" ", players.Select(static player => $"{player.Position}{player.Id}{player.IsLeader}{player.IsDisconnected}"));

        static (string, int[]?) Suggest(SeatFollower client, ITLMN2Turn turn)
        {
            var (me, round) = (client.Table!.MainPlayer!, client.Table.CurrentRound!);
            var target = round.GetLastPlayedSet(round.LastPlayerId);
            // A forced turn takes only a chain of four pairs, a round without a last set is led
            // freely, and otherwise that set has to be beaten. No set at all becomes "ignore".
            var set = turn.IsForceTakenInput(me.Id) ? me.TryGetFourPairsChain() : target == null ? me.SuggestFirstTurn(turn.IsFirstTurnOnFreshTable) : me.SuggestedSet(target);
            return set == null ? ("ignore", null) : ("play", [.. set.GetCardIds().Select(TLMN2Utils.FromLegacy_CardId)]);
        }

        /// <summary>The table's answer to what a client sends.</summary>
        string Answer(string player, string name, JToken data)
        {
            // A Refusal is part of the game and travels back as its code; any other exception is
            // not turned into an answer.
            try
            {
                return WireJson.Write(new { cmd = name, sender = player, data = Do(), code = "success" });
            }
            catch (Refusal refusal)
            {
                return WireJson.Write(new { cmd = name, sender = "SYS", data = new { }, code = refusal.Code });
            }

            object Do()
            {
                switch (name)
                {
                    case TLMN2Event.JoinNormalTable:
                        // Joining comes first, so that the description already holds the new seat.
                        // The next case relies on the same, as initialisers run in the order
                        // written.
                        var seat = table.Join(player);
                        var seen = table.DescribeFor(player);
                        return new JoinNormalTableOutput { player = seat, table = seen.table, cards = seen.cards };
                    case TLMN2Event.JoinSpecificTable:
                        return new JoinSpecificTableOutput { player = table.Join(player), table = table.Describe(true) };
                    case TLMN2Event.TableInfo:
                        return table.DescribeFor(player);
                    case TLMN2Event.PlayCard:
                        return table.Play(player, (int)data["turnId"]!, [.. data["cards"]!.Select(static card => (int)card)]);
                    case TLMN2Event.RequestLeaveTable:
                        return new { leaveImmediately = table.RequestLeave(player) };
                    case TLMN2Event.StartGame:
                        table.Start(player);
                        return new GameStarted_Response { table = table.Describe(true) };
                    case TLMN2Event.IdleCheck:
                        table.AnswerIdleCheck(player, (bool)data["stillPlaying"]!);
                        return new { };
                    case TLMN2Event.PlayerContinueDecision:
                        table.Decide(player, (bool)data["continuePlaying"]!);
                        return new { };
                    default:
                        throw new Refusal(name);
                }
            }
        }
    }
}
