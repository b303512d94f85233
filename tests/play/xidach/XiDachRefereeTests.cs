using Newtonsoft.Json.Linq;
using Tolvix.Server;
using static Vostrel.Rules.XDServerModals;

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
        if (int.TryParse(Environment.GetEnvironmentVariable("TOLVIX_SEED"), out var only))
        {
            new Evening(only).Play();
            return;
        }
        var rounds = int.TryParse(Environment.GetEnvironmentVariable("TOLVIX_ROUNDS"), out var wanted) ? wanted : 300;
        for (var seed = 0; rounds > 0; seed++)
        {
            try
            {
                rounds -= new Evening(seed).Play();
            }
            catch (Exception exception)
            {
                throw new InvalidOperationException($"Seed {seed}: {exception.Message}", exception);
            }
        }
    }

    [Fact]
    public void Drawing_by_the_odds_loses_less_than_stopping_at_16()
    {
        var random = new Random(7);
        long byOdds = 0, cautious = 0;
        for (var round = 0; round < 10_000; round++)
        {
            var pack = XDUtils.Pack.ToArray();
            random.Shuffle(pack);
            // The same cards for both, against the same dealer.
            byOdds += Play(pack, static hand => XiDachMind.WantsToHit(false, hand));
            cautious += Play(pack, static hand => CardsResult.Judge(false, hand) is { canStand: false, canHit: true });
        }
        output.WriteLine($"Of 10,000 stakes by the odds {byOdds}, stopping at 16 {cautious}");
        Assert.True(byOdds > cautious + 100, $"{byOdds} against {cautious}");

        static int Play(int[] pack, Func<int[], bool> wantsToHit)
        {
            var next = 4;
            int[] player = [pack[0], pack[1]], dealer = [pack[2], pack[3]];
            if (!XDUtils.GetPoints(true, dealer).kind.IsAutoWin() && !XDUtils.GetPoints(false, player).kind.IsAutoWin())
            {
                while (wantsToHit(player)) player = [.. player, pack[next++]];
                next = 10;
                while (XiDachMind.WantsToHit(true, dealer)) dealer = [.. dealer, pack[next++]];
            }
            return (int)XDUtils.XDCompare(player, false, dealer, true);
        }
    }

    /// <summary>Some rounds at one table.</summary>
    sealed class Evening : IXiDachWorld
    {
        const int Rounds = 10;
        const long Purse = 200_000;

        readonly Random random;
        readonly XiDachTable table;
        readonly Dictionary<string, RefereeClient> clients = [];
        readonly Dictionary<string, long> purses = [];
        readonly Dictionary<string, long> held = [];
        readonly bool isRestless;
        int rounds;
        long taxes;

        public Evening(int seed)
        {
            random = new Random(seed);
            isRestless = seed % 4 == 0;
            table = new XiDachTable("table", new() { id = 1, betAmounts = [3000, 6000, 12_000, 30_000] }, random, this);
            for (var guests = 3 + seed % 4; guests > 0; guests--) SitDown();
        }

        public long Now { get; private set; } = 1_000_000;

        public int Play()
        {
            var steps = 0;
            while (rounds < Rounds)
            {
                Assert.True(++steps < 3000, "The round does not end");
                if (isRestless && random.Next(12) == 0) Stir();
                Step();
                foreach (var client in clients.Values) client.CatchUp();
                Compare();
            }
            Assert.Equal(purses.Count * Purse, purses.Values.Sum() + taxes);
            return rounds;
        }

        public void Tell(string player, string command, object data)
        {
            if (clients.TryGetValue(player, out var client)) client.Hear(command, data);
        }

        public long GetGold(string player) => purses[player];

        public long Hold(string player, long most) => held[player] = Math.Min(most, purses[player]);

        public void Settle(IReadOnlyDictionary<string, long> changes)
        {
            foreach (var (player, change) in changes)
            {
                Assert.True(change >= -held[player], $"{player} loses more than was held");
                purses[player] += change;
            }
            taxes -= changes.Values.Sum();
            held.Clear();
            rounds++;
        }

        public void Left(string player) { }

        void SitDown()
        {
            var id = $"player{purses.Count}";
            purses[id] = Purse;
            var client = new RefereeClient(id, random, GetGold) { Absence = isRestless ? 0.2 : 0 };
            client.Sit(table.Join(id));
            clients[id] = client;
        }

        /// <summary>Lets one of the waiting requests arrive; without any, time passes.</summary>
        void Step()
        {
            if (clients.Values.Where(static client => client.Requests.Count > 0).ToArray() is { Length: > 0 } waiting)
            {
                var client = waiting[random.Next(waiting.Length)];
                var (command, payload) = client.Requests.Dequeue();
                Now += random.Next(100);
                try
                {
                    Take(client.UserId, command, payload);
                }
                catch (Refusal refusal) when (refusal.Code is "xidach.error.too_late" or "xidach.error.not_enough_gold")
                {
                    Assert.True(isRestless || command == XDCommands.PlayerCuopCai, $"{command}: {refusal.Message}");
                }
            }
            else
            {
                Assert.NotEqual(long.MaxValue, table.NextAt);
                Now = Math.Max(Now, table.NextAt);
                table.Advance();
            }
            foreach (var gone in clients.Values.Where(client => table.Seats.All(seat => seat.Player != client.UserId)).ToArray())
            {
                gone.CatchUp();
                Assert.True(gone.HasLeft, $"{gone.UserId} does not know that the seat is gone");
                clients.Remove(gone.UserId);
            }
            while (table.Seats.Count < XiDachTable.MinPlayers) SitDown();
        }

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

        /// <summary>Somebody comes, goes, or is cut off and perhaps back.</summary>
        void Stir()
        {
            var (id, client) = clients.ElementAt(random.Next(clients.Count));
            var seat = table.Seats.First(seat => seat.Player == id);
            switch (random.Next(4))
            {
                case 0 when table.Seats.Count < XiDachTable.MaxPlayers:
                    SitDown();
                    break;
                case 1 when seat.LeavingReason == null:
                    client.Answer(XDCommands.RequestLeaveTable, new RequestLeaveTable_Response { leaveImmediately = table.RequestLeave(id) });
                    break;
                case 1:
                    client.Answer(XDCommands.CancelLeaveTable, table.CancelLeave(id));
                    break;
                case 2:
                    table.Disconnect(id);
                    if (random.Next(3) > 0) client.Sit(table.Rejoin(id));
                    break;
            }
        }

        void Compare()
        {
            foreach (var (id, client) in clients)
            {
                if (table.Seats.First(seat => seat.Player == id).IsDisconnected) continue;
                var fresh = new XDTableData(table.See(id), false, id);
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
            var gold = purses?[player.Id] ?? player.Profile!.Wallet!.gold;
            var leaving = player is { IsMainPlayer: true, IsLeaving: true } ? " leaving" : "";
            return $"{player.Order} {player.Id} {player.State} guest {player.IsGuest} dealer {player.IsLeader} lost {player.IsDisconnected} bet {player.CurrentBet} [{cards}] {points} {kind} gold {gold}{leaving}";
        }));

        static void CheckHidden(IXDPlayerData other)
        {
            other.GetPoints(out _, out _, out var isAutoWin);
            for (var card = 0; card < other.Cards?.Count; card++)
                Assert.True(other.Cards[card].IsAnonymoust || isAutoWin || other.IsLeader && card >= 2, $"{other.Id}'s cards can be seen");
        }
    }
}
