/*
 * Checks that gold is neither made nor lost. The first test plays tables directly on the ledger,
 * without clients, and kills the server between evenings. The second lets a crowd of random
 * players act at once over requests. Both compare the ledger's MissingGold with what is known to
 * have come in from outside. Evening stands in for the house: it holds the tables, runs its own
 * clock and calls whichever table is due next.
 */
using Tolvix.Server;
using static Tolvix.Protocol.TLMN2Modals;

namespace Tolvix.Tests;

public sealed class GoldTests
{
    const int Matches = 1000;

    [Fact, Trait("Speed", "Slow")]
    public async Task All_gold_adds_up_over_matches_of_every_kind_while_the_server_is_killed_now_and_then()
    {
        await using var server = await TestServer.Start();
        // A fixed seed deals the same random choices in every run.
        var random = new Random(5);
        var evening = new Evening(server, random);
        for (var played = 0; played < Matches;)
        {
            played += evening.PlayOn(steps: random.Next(500, 5000));
            Assert.Equal(0, server.MissingGold);
            await server.Crash();
            // The crash cuts off matches that still have stakes on the table, and after it no gold
            // may be missing.
            Assert.Equal(0, server.MissingGold);
            // The old tables are dropped with the crash, so new ones are set up on the restarted
            // server's ledger.
            evening = new Evening(server, random);
        }
    }

    [Fact, Trait("Speed", "Slow")]
    public async Task All_gold_adds_up_whatever_a_crowd_does_at_the_same_time()
    {
        const long purse = 5_000_000;
        await using var server = await TestServer.Start();
        var random = new Random(1);
        var crowd = new List<RestlessPlayer>();
        // Each player has a random source of its own, since they act at the same time and Random
        // isn't made for sharing between threads.
        for (var i = 0; i < 16; i++) crowd.Add(new RestlessPlayer(await server.Guest(), new Random(random.Next())));
        foreach (var player in crowd) server.Tests.Give(player.Id, ItemIds.Gold, purse);
        for (var round = 1; round <= 400; round++)
        {
            await Task.WhenAll(crowd.ConvertAll(static player => player.Act()));
            // Mostly less than a second passes, but about one round in a hundred jumps half a
            // minute, so that time limits run out in the middle of things.
            server.Tests.MoveClock(TimeSpan.FromMilliseconds(random.Next(100) == 0 ? 30_000 : random.Next(1000)));
            // Gold that was given from nothing makes MissingGold negative by as much. Sixteen
            // purses of 5,000,000 make it -80,000,000, and adding purses and gifts must bring it
            // back to 0.
            if (round % 20 == 0) Assert.Equal(0, server.MissingGold + crowd.Sum(static player => player.Gifts + purse));
        }
        foreach (var player in crowd) await player.DisposeAsync();
        // Once everybody has gone and all matches are over, nothing is kept for them any more.
        for (var seconds = 0; seconds < 30_000 && Kept() > 0; seconds++)
        {
            server.Tests.MoveClock(TimeSpan.FromSeconds(1));
            await Task.Delay(5);
        }
        Assert.Equal((0, 0), (Kept(), server.MissingGold + crowd.Sum(static player => player.Gifts + purse)));

        // Rows still in these two tables are gold that is held for somebody or staked in a match.
        long Kept() => server.Tests.Ledger.Do(static work => work.Db.Value<long>($"select (select count(*) from held) + (select count(*) from stake)"));
    }

    /// <summary>One table of each kind, where the house's own play because a person is there.</summary>
    sealed class Evening : ITableHouse
    {
        readonly OwnPlayers own;
        readonly List<GameTable> tables = [];
        readonly string person;

        public Evening(TestServer server, Random random)
        {
            var ledger = server.Tests.Ledger;
            own = new OwnPlayers(ledger);
            person = ledger.Do(Newcomers.Create);
            foreach (var (category, bet) in ((string, long)[])[(TLMN2Category.NhatAnTat, 1000), (TLMN2Category.DemLa, 700), (TLMN2Category.Ranked, 100_000), (TLMN2Category.SatPhat, 3333)])
            {
                var id = Guid.NewGuid().ToString("N");
                // The category serves as the mode too, except for ranked tables, which play the
                // normal one. One category has two seats instead of four.
                var settings = new TableSettings { category = category, mode = category == TLMN2Category.Ranked ? TLMN2Mode.Normal : category, betAmount = bet, currency = "gold", name = "", password = "", maxPlayers = category == TLMN2Category.SatPhat ? 2 : 4 };
                var table = new TienLenTable(id, 1, settings, this, new TienLenBooks(ledger, id), new Random(random.Next()));
                table.Watch(person);
                tables.Add(table);
            }
            var xiDach = Guid.NewGuid().ToString("N");
            var round = new XiDachTable(xiDach, new() { id = 1, betAmounts = [3000, 6000, 12_000, 30_000] }, this, new XiDachBooks(ledger, xiDach), new Random(random.Next()));
            round.Join(person);
            tables.Add(round);
        }

        /// <summary>
        /// A clock in milliseconds that only PlayOn moves, apart from the server's own.
        /// </summary>
        public long Now { get; private set; } = 1_000_000;

        /// <summary>How many matches have ended.</summary>
        public int PlayOn(int steps)
        {
            var ended = 0;
            for (; steps > 0; steps--)
            {
                // Takes the table that is due first; one without a time comes last. At least one
                // open table must have a time, or reading its value below throws.
                var next = tables.Where(static table => !table.IsOver).MinBy(static table => table.NextAt ?? long.MaxValue)!;
                // A table may be due at a moment already past, and the clock must not go back for
                // it.
                Now = Math.Max(Now, next.NextAt!.Value);
                var wasPlaying = IsPlaying(next);
                next.OnTime();
                // A match has ended if this very call took the table out of play.
                if (wasPlaying && !IsPlaying(next)) ended++;
                // The person answers at once when asked whether they are still there, so the table
                // goes on.
                if (next is XiDachTable round && round.Has(person)) round.AnswerIdleCheck(person, true);
            }
            return ended;
        }

        /// <summary>
        /// Nobody is connected, so what the tables say is dropped.
        /// </summary>
        public void Tell(GameTable table, IEnumerable<string> players, string name, object envelope) { }

        public OwnPlayer? Invite(GameTable table, int item, long purse) => own.Call(item, purse);

        /// <summary>
        /// Gives the house's player back, so that a later Invite can call on it again.
        /// </summary>
        public void Left(GameTable table, string player) => own.Release(player);

        static bool IsPlaying(GameTable table) => table is TienLenTable { IsPlaying: true } or XiDachTable { State: XDTableState.WaitingForDrawCards };
    }
}
