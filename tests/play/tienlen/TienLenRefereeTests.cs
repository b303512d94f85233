using Tolvix.Server;
using static Vostrel.Rules.TLMN2Modals;

namespace Tolvix.Tests;

/// <summary>
/// Plays whole matches at tables of every kind, with the client's real state at every seat. After each event every client
/// sees the table as it is, and no card and no money is lost.
/// </summary>
public sealed class TienLenRefereeTests : PlayTest
{
    /// <summary>Makes itself known to the tables.</summary>
    readonly StaminaData stamina = new();

    /// <summary>TOLVIX_MATCHES plays more of them, TOLVIX_SEED a single table again.</summary>
    [Fact]
    public void All_seats_agree_with_the_table()
    {
        if (int.TryParse(Environment.GetEnvironmentVariable("TOLVIX_SEED"), out var only))
        {
            new Evening(only).Play();
            return;
        }
        var matches = int.TryParse(Environment.GetEnvironmentVariable("TOLVIX_MATCHES"), out var wanted) ? wanted : 300;
        for (var seed = 0; matches > 0; seed++)
        {
            try
            {
                matches -= new Evening(seed).Play();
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

        static readonly (string Category, string Mode, int Seats)[] kinds =
        [
            (TLMN2Category.NhatAnTat, TLMN2Mode.NhatAnTat, 4), (TLMN2Category.DemLa, TLMN2Mode.DemLa, 4), (TLMN2Category.Ranked, TLMN2Mode.Normal, 4),
            (TLMN2Category.SatPhat, TLMN2Mode.SatPhat, 2), (TLMN2Category.Casual, TLMN2Mode.Normal, 4), (TLMN2Category.Casual, TLMN2Mode.DemLa, 2),
        ];

        readonly Random random;
        readonly PaperHouse house;
        readonly TableSettings settings;
        readonly Dictionary<string, ClientSeat> clients = [];
        readonly bool isRestless;
        TienLenTable table;
        int people;

        public Evening(int seed)
        {
            random = new Random(seed);
            isRestless = seed % 4 == 3;
            house = new PaperHouse(random)
            {
                Told = (player, envelope) =>
                {
                    if (clients.TryGetValue(player, out var client)) client.Hear(envelope);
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
            }
            return house.Matches;
        }

        static bool IsPerson(string player) => player.StartsWith("person", StringComparison.Ordinal);

        TienLenTable Open() => new($"table{people}", 1, settings, house, house, random);

        void Come()
        {
            if (table.IsOver) table = Open();
            var id = $"person{people++}";
            table.Join(id);
            Sit(id);
        }

        void Sit(string id) => clients[id] = new ClientSeat(id, table.DescribeFor(id), house.MoneyOf);

        void Step()
        {
            MoveOrWait();
            // The house's own players have clients too, which only watch.
            while (house.Invited.TryDequeue(out var own))
                if (table.Has(own)) Sit(own);
            foreach (var (id, client) in clients.ToArray())
            {
                client.CatchUp();
                // Without people the others are sent home without a word.
                if (client.HasLeft || table.IsOver) clients.Remove(id);
            }
        }

        void MoveOrWait()
        {
            var ready = clients.Values.Where(static client => IsPerson(client.Id) && (client.IsToMove || client.Bet != null)).ToArray();
            if (ready.Length > 0 && !(isRestless && random.Next(6) == 0))
            {
                var client = ready[0];
                if (client.Bet is { } bet) table.Bet(client.Id, bet.LastBet == 0 ? TLMN2BetAction.Bet : TLMN2BetAction.Call, bet.LastBet);
                else
                {
                    var input = client.Choose();
                    table.Play(client.Id, input.turnId, input.cards!);
                }
                return;
            }
            if (table.NextAt is { } next)
            {
                house.Now = Math.Max(house.Now, next);
                table.OnTime();
            }
            else if (!table.IsOver) table.Start(clients.Values.Single(static client => client.Table.CanStartGame()).Id);
        }

        void Stir()
        {
            var id = clients.Keys.Where(IsPerson).OrderBy(_ => random.Next()).First();
            switch (random.Next(4))
            {
                case 0:
                    if (table.RequestLeave(id)) clients.Remove(id);
                    break;
                case 1:
                    // Cut off, and back with a fresh look at the table.
                    clients.Remove(id);
                    table.SetConnected(id, false);
                    for (var away = random.Next(20); away > 0 && table.Has(id); away--) Step();
                    if (!table.Has(id)) break;
                    table.Join(id);
                    Sit(id);
                    break;
                case 2:
                    if (table.CanSeat) Come();
                    break;
                case 3:
                    table.AnswerIdleCheck(id, true);
                    break;
            }
        }

        void Compare()
        {
            Assert.Equal(0, house.Missing);
            foreach (var (id, client) in clients)
            {
                var real = table.DescribeFor(id);
                var seen = client.Table;
                Assert.Equal(Seats(real.table!.players!.Values), Seats(seen.GetPlayers()));
                if (real.table.state != TLMN2TableState.Playing) continue;
                Assert.Equal(TLMN2TableState.Playing, seen.State);
                Assert.Equal((real.table.turn?.id, real.table.turn?.playerId), (seen.CurrentTurn?.Id, seen.CurrentTurn?.GetMainActor()));
                Assert.Equal(real.table.round!.lastCards, seen.CurrentRound!.LastCards);
                foreach (var hand in real.cards!)
                {
                    var shown = seen.GetPlayerById(hand.id)!;
                    Assert.Equal(hand.cardsCount, shown.CardCount);
                    // What was bet is taken off when the next cards are dealt.
                    if (real.table.satphat is not { potActiveMoneyFlows.Length: > 0 }) Assert.Equal(house.MoneyOf(hand.id!), Money(shown));
                    if (hand.cards != null) Assert.Equal(hand.cards, shown.Cards.Select(static card => card.Id));
                }
            }
        }

        long Money(ITLMN2PlayerData player) => table.IsCasual ? player.Profile!.Wallet!.silver : player.Profile!.Wallet!.gold;

        static string Seats(IEnumerable<ITLMN2PlayerData> players) => string.Join(" ", players.Select(static player => $"{player.Position}{player.Id}{player.IsLeader}{player.IsDisconnected}"));
    }
}
