/*
 * Plays seeded rounds in memory to hold the client's model of the table against the server's. An
 * Evening owns the table and is also its house and its books: the table spreads events through
 * Tell and moves gold through Hold and Settle. Each step delivers one waiting request or jumps to
 * the table's next deadline; then the clients catch up and Compare holds them against models built
 * afresh. Table and clients draw from one seeded Random, so a failing seed can be played again as
 * long as the order of draws stays the same. The other tests set up single situations.
 */
using Newtonsoft.Json.Linq;
using Tolvix.Server;
using static Tolvix.Protocol.XDServerModals;

namespace Tolvix.Tests;

/// <summary>
/// Plays whole rounds with the client's real model at every seat. After each event everybody must see what somebody would
/// who came to the table just then.
/// </summary>
public sealed class XiDachRefereeTests(ITestOutputHelper output) : ClientTest
{
    /// <summary>TOLVIX_ROUNDS plays more of them, TOLVIX_SEED a single one again.</summary>
    [Fact]
    public void All_seats_agree_with_the_table()
    {
        // An evening chosen this way runs outside the try below, so its exception arrives
        // unwrapped.
        if (int.TryParse(Environment.GetEnvironmentVariable("TOLVIX_SEED"), out var only))
        {
            new Evening(only).Play();
            return;
        }
        var rounds = int.TryParse(Environment.GetEnvironmentVariable("TOLVIX_ROUNDS"), out var wanted) ? wanted : 300;
        // An evening gives back at least ten rounds, so the usual 300 need no more than thirty
        // seeds, counted from 0.
        for (var seed = 0; rounds > 0; seed++)
        {
            try
            {
                rounds -= new Evening(seed).Play();
            }
            catch (Exception exception)
            {
                // The seed goes into the message because it is what TOLVIX_SEED needs to repeat
                // the failure.
                throw new InvalidOperationException($"Seed {seed}: {exception.Message}", exception);
            }
        }
    }

    /// <summary>
    /// A bet of 0 or a cuopCai of null means that no answer was given yet, so the question comes
    /// again. A false is an answer as much as a bet of 3000, and must not be asked for twice.
    /// </summary>
    [Theory]
    [InlineData(XDTableState.WaitingForBet, 0, null, 1)]
    [InlineData(XDTableState.WaitingForBet, 3000, null, 0)]
    [InlineData(XDTableState.CuopCai, 0, null, 1)]
    [InlineData(XDTableState.CuopCai, 0, false, 0)]
    public void Who_comes_back_is_not_asked_again(string state, long bet, bool? wantsToDeal, int requests)
    {
        // Absence stays 0, so a question that is asked is also answered and can be counted as a
        // request.
        var client = new RefereeClient("me", new Random(1), static _ => 100_000);
        client.Sit(new JoinTable_Response
        {
            table = new TableData
            {
                id = "1", state = state, timer = new() { countDownMs = 5000 }, betAmounts = [3000, 6000],
                players = new() { [1] = new() { id = "me", status = "playing", position = 1, betAmount = bet, cuopCai = wantsToDeal }, [2] = new() { id = "other", status = "playing", position = 2 } },
            },
        });
        client.CatchUp();
        Assert.Equal(requests, client.Requests.Count);
    }

    [Fact]
    public void Who_has_gone_is_no_reason_for_the_bottle()
    {
        var client = new RefereeClient("me", new Random(1), static _ => 100_000);
        // Two others have registered to deal, "goes" and "stays", while "me" has not answered yet.
        client.Sit(new JoinTable_Response
        {
            table = new TableData
            {
                id = "1", state = XDTableState.CuopCai,
                players = new[] { "me", "goes", "stays" }.Index().ToDictionary(static one => one.Index + 1, static one => new PlayerData { id = one.Item, position = one.Index + 1, cuopCai = one.Item == "me" ? null : true }),
            },
        });
        // Has to be heard before the dealer is named. It leaves one registered player, so the
        // reason must be OnlyRegistered; counting the one who left would make it two.
        Hear(XDCommands.LeaveTable, new[] { new LeavingPlayer { playerId = "goes", reason = XDLeaveReason.Leave } });
        Hear(XDCommands.CuopCai, new CuopCai_Passive { dealerId = "stays" });
        client.CatchUp();
        Assert.Equal(LeaderType.OnlyRegistered, client.WhyDealer);

        void Hear(string command, object data) => client.Hear(new { cmd = command, data });
    }

    [Fact]
    public void Drawing_by_the_odds_loses_less_than_stopping_at_16()
    {
        var random = new Random(7);
        long byOdds = 0, cautious = 0;
        for (var round = 0; round < 10_000; round++)
        {
            // A copy, as Shuffle works in place and would otherwise disorder the shared pack.
            var pack = XDUtils.Pack.ToArray();
            random.Shuffle(pack);
            // The same cards for both, against the same dealer.
            byOdds += Play(pack, static hand => XiDachMind.WantsToHit(false, hand));
            // Draws just as long as the rules do not allow standing yet.
            cautious += Play(pack, static hand => CardsResult.Judge(false, hand) is { canStand: false, canHit: true });
        }
        output.WriteLine($"Of 10,000 stakes by the odds {byOdds}, stopping at 16 {cautious}");
        // The margin of 100 over 10,000 rounds is a hundredth of a stake per round; the fixed seed
        // keeps the result the same from run to run.
        Assert.True(byOdds > cautious + 100, $"{byOdds} against {cautious}");

        static int Play(int[] pack, Func<int[], bool> wantsToHit)
        {
            // The first four cards are dealt, so the player draws from index 4 on.
            var next = 4;
            int[] player = [pack[0], pack[1]], dealer = [pack[2], pack[3]];
            // A hand that wins by itself on either side ends the round before anybody draws.
            if (!XDUtils.GetPoints(true, dealer).kind.IsAutoWin() && !XDUtils.GetPoints(false, player).kind.IsAutoWin())
            {
                while (wantsToHit(player)) player = [.. player, pack[next++]];
                // The dealer draws from index 10 however many cards the player took. Otherwise one
                // more card for the player would change the dealer's hand, and the two ways of
                // playing would not meet the same one.
                next = 10;
                while (XiDachMind.WantsToHit(true, dealer)) dealer = [.. dealer, pack[next++]];
            }
            return (int)XDUtils.XDCompare(player, false, dealer, true);
        }
    }

    /// <summary>Some rounds at one table.</summary>
    sealed class Evening : ITableHouse, IXiDachBooks
    {
        const int Rounds = 10;

        readonly Random random;
        /// <summary>
        /// Replaced by a new one when it is over, while purses and rounds go on.
        /// </summary>
        XiDachTable table;
        readonly Dictionary<string, RefereeClient> clients = [];
        /// <summary>
        /// Nobody is taken out, not even who has left, so the sum at the end covers all the gold
        /// that was handed out.
        /// </summary>
        readonly Dictionary<string, long> purses = [];
        /// <summary>
        /// The most that a player can lose in the settlement to come.
        /// </summary>
        readonly Dictionary<string, long> held = [];
        /// <summary>
        /// Who lost the seat during this step and still has to learn of it.
        /// </summary>
        readonly List<RefereeClient> gone = [];
        readonly int people;
        readonly long purse;
        readonly bool isRestless;
        int rounds;
        long taxes;

        public Evening(int seed)
        {
            random = new Random(seed);
            // From 1 up to a full table, in turn with the seed.
            people = 1 + seed % XiDachTable.MaxPlayers;
            // On every fourth seed people leave, lose the connection or let questions run out.
            // Every fifth is poor, with 9000 for three of the lowest stakes, so seeds 0 and 20 are
            // both.
            isRestless = seed % 4 == 0;
            // Some evenings are for the poor, who soon have nothing left to bet.
            purse = seed % 5 == 0 ? 9000 : 200_000;
            // Comes last, because the table is handed the generator and this object itself.
            table = NewTable();
        }

        /// <summary>
        /// Does not run backwards: requests add to it, and deadlines raise it.
        /// </summary>
        public long Now { get; private set; } = 1_000_000;

        public int Play()
        {
            for (var steps = 0; rounds < Rounds; steps++)
            {
                Assert.True(steps < 5000, "The rounds do not end");
                if (isRestless && clients.Count > 0 && random.Next(12) == 0) Stir();
                // Done before seating, so that newcomers join a table that still plays.
                if (table.IsOver) table = NewTable();
                while (clients.Count < people && table.CanSeat) SitDown();
                Step();
                // Those who are gone catch up too, since the news of their leaving may still wait
                // in their inbox.
                foreach (var client in clients.Values.Concat(gone)) client.CatchUp();
                foreach (var client in gone) Assert.True(client.HasLeft, $"{client.UserId} does not know that the seat is gone");
                gone.Clear();
                // Follows the catching up, as events still waiting would look like differences.
                Compare();
            }
            // No gold may appear or vanish. If one loses 3000 and another wins 2900, the purses
            // fall by 100 and taxes rise by 100.
            Assert.Equal(purses.Count * purse, purses.Values.Sum() + taxes);
            return rounds;
        }

        /// <summary>
        /// Own players of the house have no client and are passed over; who has lost the connection
        /// drops the message in Hear.
        /// </summary>
        public void Tell(GameTable table, IEnumerable<string> players, string name, object envelope)
        {
            foreach (var player in players)
                if (clients.TryGetValue(player, out var client)) client.Hear(envelope);
        }

        /// <summary>The house fills up to a full table only when few people come.</summary>
        public OwnPlayer? Invite(GameTable table, int item, long needed) =>
            people > 4 ? null : new OwnPlayer(NewPurse("own"), random.Next(3), 0.7 + random.NextDouble() / 2, random.NextDouble());

        public void Left(GameTable table, string player)
        {
            // Tell no longer reaches this client. One without a connection cannot know that the
            // seat is gone, so it is not put on the list that is asked about it.
            if (clients.Remove(player, out var client) && !client.IsLost) gone.Add(client);
        }

        public long Admit(string player, long lowestStake) => purses[player];

        public long GoldOf(string player) => purses[player];

        /// <summary>
        /// Sets a limit and leaves the purse as it is. A purse of 9000 asked for 12,000 holds 9000,
        /// and a second call replaces the first hold instead of adding to it.
        /// </summary>
        public long Hold(string player, long most)
        {
            return held[player] = Math.Min(most, purses[player]);
        }

        public void Release(string player) => held.Remove(player);

        public void Settle(IEnumerable<Share> shares)
        {
            var hasMoved = false;
            foreach (var (player, change) in shares)
            {
                // Without a hold the limit is 0, so such a player may win but not lose.
                Assert.True(change >= -held.GetValueOrDefault(player), $"{player} loses more than was held");
                purses[player] += change;
                taxes -= change;
                hasMoved |= change != 0;
            }
            held.Clear();
            // A settlement in which nobody's gold changes is not counted as a round.
            if (hasMoved) rounds++;
        }

        XiDachTable NewTable() => new("table", new() { id = 1, betAmounts = [3000, 6000, 12_000, 30_000] }, this, this, random);

        string NewPurse(string kind)
        {
            // Purses are not removed, so their count gives an id that is not taken yet, such as
            // player0 and then own1.
            var id = $"{kind}{purses.Count}";
            purses[id] = purse;
            return id;
        }

        /// <summary>
        /// The purse has to exist before the client sits down, as Sit reads its gold. The client is
        /// registered last: what the table tells during Join does not reach it, and the answer to
        /// Join carries the state instead.
        /// </summary>
        void SitDown()
        {
            var id = NewPurse("player");
            var client = new RefereeClient(id, random, GoldOf) { Absence = isRestless ? 0.2 : 0 };
            client.Sit(table.Join(id));
            clients[id] = client;
        }

        /// <summary>Lets one of the waiting requests arrive; without any, time passes.</summary>
        void Step()
        {
            if (clients.Values.Where(static client => client.Requests.Count > 0).ToArray() is { Length: > 0 } waiting)
            {
                // Clients are picked at random, so requests of different players arrive in any
                // order, while those of one player keep theirs.
                var client = waiting[random.Next(waiting.Length)];
                var (command, payload) = client.Requests.Dequeue();
                // Up to 99 pass with a request, so a deadline can go by before OnTime is called
                // and the request is refused as too late.
                Now += random.Next(100);
                try
                {
                    Take(client.UserId, command, payload);
                }
                catch (Refusal refusal) when (refusal.Code is "error.too_late" or "error.not_enough_gold")
                {
                    // On quiet evenings these two refusals are accepted for cuopCai alone. Any
                    // other code is not caught and ends the run.
                    Assert.True(isRestless || command == XDCommands.PlayerCuopCai, $"{command}: {refusal.Message}");
                }
            }
            else
            {
                // Jumps straight to the deadline but not back, if requests have already carried
                // the time past it. A table without one would stand still, so that is an error.
                Now = Math.Max(Now, table.NextAt ?? throw new InvalidOperationException("The table waits for nothing"));
                table.OnTime();
            }
        }

        /// <summary>
        /// Reads the payload as the request type that belongs to the command, so what the client
        /// sends has to fit what the table expects.
        /// </summary>
        void Take(string player, string command, JToken payload)
        {
            switch (command)
            {
                case XDCommands.PlayerCuopCai:
                    table.AnswerCuopCai(player, payload.ToObject<CuopCai_Request>()!.cuopCai);
                    break;
                case XDCommands.PlayerBet:
                    table.Bet(player, payload.ToObject<PlayerBet_Request>()!.betAmount);
                    break;
                case XDCommands.PlayerHit:
                    table.Hit(player, payload.ToObject<PlayerHit_Request>()!.turnId);
                    break;
                case XDCommands.PlayerStand:
                    table.Stand(player, payload.ToObject<PlayerStand_Request>()!.turnId);
                    break;
                case XDCommands.IdleCheck:
                    table.AnswerIdleCheck(player, payload.ToObject<Misc_IdleCheck_Request>()!.stillPlaying);
                    break;
                default:
                    Assert.Fail($"Nobody expected {command}");
                    break;
            }
        }

        /// <summary>Somebody goes, or is cut off and perhaps comes back.</summary>
        void Stir()
        {
            var (id, client) = clients.ElementAt(random.Next(clients.Count));
            // 2 and 3 change nothing. With a chance of 1 in 12 to get here, something happens in
            // about one step of 24.
            switch (random.Next(4))
            {
                // Who has already asked to leave falls through to the next case and takes it back.
                case 0 when table.Seats.First(seat => seat.Player == id).Leaves == null:
                    client.Answer(XDCommands.RequestLeaveTable, new RequestLeaveTable_Response { leaveImmediately = table.RequestLeave(id) });
                    break;
                case 0:
                    client.Answer(XDCommands.CancelLeaveTable, table.CancelLeave(id));
                    break;
                case 1:
                    // The old IsLost is the new state of the connection, so this has to come
                    // before the flip. On a return the client is still deaf to what the table
                    // tells meanwhile, and the Sit below brings it all.
                    table.SetConnected(id, client.IsLost);
                    client.IsLost = !client.IsLost;
                    if (!client.IsLost) client.Sit(table.See(id));
                    break;
            }
        }

        void Compare()
        {
            // Null stands for not having seen a dealer chosen and is left out; the reasons that
            // remain have to be the same one.
            Assert.True(clients.Values.Select(static client => client.WhyDealer).OfType<LeaderType>().Distinct().Count() < 2, "They are told different reasons why somebody deals");
            foreach (var (id, client) in clients)
            {
                // Forgotten for clients without a connection too, or an old reason would be
                // compared with that of the next dealer.
                client.WhyDealer = null;
                if (client.IsLost) continue;
                var fresh = new XDTableData(table.See(id), false, id);
                // The fresh model has no profiles, so its gold comes from the books. The client's
                // is taken from its own model, which proves that it followed the settlements.
                Assert.Equal(Describe(fresh, purses), Describe(client.Table, null));
                Assert.Equal(purses[id], client.Gold);
                foreach (var other in client.Table.Players.Where(player => player.Id != id)) CheckHidden(other);
            }
        }

        /// <param name="purses">Null to believe the model.</param>
        static string Describe(IXDTableData table, Dictionary<string, long>? purses) => string.Join('\n', table.Players.OrderBy(static player => player.Order).Select(player =>
        {
            player.GetPoints(out var points, out var kind, out _);
            var cards = string.Join(' ', player.Cards?.Select(static card => card.Identify) ?? []);
            // With purses given, a player without one throws here and does not fall back to the
            // profile.
            var gold = purses?[player.Id] ?? player.Profile!.Wallet!.gold;
            // Compared for the own seat alone, so the wish of others to leave does not count as a
            // difference.
            var leaving = player is { IsMainPlayer: true, IsLeaving: true } ? " leaving" : "";
            return $"{player.Order} {player.Id} {player.State} guest {player.IsGuest} dealer {player.IsLeader} lost {player.IsDisconnected} bet {player.CurrentBet} [{cards}] {points} {kind} gold {gold}{leaving}";
        }));

        /// <summary>
        /// A known card is allowed in a hand that wins by itself and among those the dealer has
        /// drawn. Of a dealer's four cards, indexes 2 and 3 may be seen while 0 and 1 must be
        /// hidden.
        /// </summary>
        static void CheckHidden(IXDPlayerData other)
        {
            other.GetPoints(out _, out _, out var isAutoWin);
            // Without cards the comparison with null is false and nothing is checked.
            for (var card = 0; card < other.Cards?.Count; card++)
                Assert.True(other.Cards[card].IsAnonymoust || isAutoWin || other.IsLeader && card >= 2, $"{other.Id}'s cards can be seen");
        }
    }
}
