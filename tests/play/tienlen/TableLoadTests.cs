/*
 * Measures a server in its own process under many tables at once. Four guests per table sit down
 * by a stake of their own, and from then on each plays by itself whenever an envelope says it is
 * its turn. One Sitter notes when a play is sent, and the others at its table turn that into a
 * delay when they hear of it. Meanwhile the test signs in newcomers for a minute, then checks
 * delays, sign-ins, processor time and memory against fixed limits.
 */
using System.Collections.Concurrent;
using System.Diagnostics;
using Newtonsoft.Json.Linq;
using static Tolvix.Protocol.TLMN2Modals;

namespace Tolvix.Tests;

public sealed class TableLoadTests(ITestOutputHelper output)
{
    /// <summary>
    /// Runs only when asked for (-explicit only). TOLVIX_TABLES plays at another number of tables.
    /// </summary>
    [Fact(Explicit = true)]
    public async Task Five_hundred_tables_play_at_human_speed()
    {
        var tables = int.TryParse(Environment.GetEnvironmentVariable("TOLVIX_TABLES"), out var wanted) ? wanted : 500;
        using var server = new ServerProcess();
        server.Start(people: 5 * tables + 1000);
        var people = new List<Sitter>();
        var played = new ConcurrentDictionary<string, long>();
        var delays = new ConcurrentBag<double>();
        for (var i = 0; i < tables; i++)
        {
            // Four people at each, who find each other by the stake.
            for (var seat = 0; seat < 4; seat++) people.Add(await Sitter.SitDown(server.Address, 1000 + i, played, delays));
        }
        // Early tables already play while others still sit down; only what is heard from here on
        // counts.
        delays.Clear();
        var clock = Stopwatch.StartNew();
        var busy = server.Busy;
        var signIns = new List<double>();
        while (clock.Elapsed < TimeSpan.FromSeconds(60))
        {
            var begin = Stopwatch.GetTimestamp();
            await TestPlayer.Guest(() => server.Address);
            signIns.Add(Stopwatch.GetElapsedTime(begin).TotalMilliseconds);
            await Task.Delay(100);
        }
        // Processor time per second of clock: 30 seconds of work in 60 make 0.5 cores.
        var cores = (server.Busy - busy) / clock.Elapsed;
        var (play, signIn) = (Late(delays), Late(signIns));
        output.WriteLine($"""
            {people.Count} people at {tables} tables: {delays.Count} times a play was heard, 99 of 100 within {play:F1} ms;
            99 of 100 newcomers were in within {signIn:F1} ms; {cores:F2} cores and {server.Megabytes} MB
            """);
        foreach (var person in people) await person.DisposeAsync();
        Assert.True(play < 50 && signIn < 50 && cores < 1 && server.Megabytes < 250);

        // Of 200 sorted times it takes index 198, the second longest. The pattern always matches
        // and only gives the array a name; an empty list would throw.
        static double Late(IEnumerable<double> times) => times.Order().ToArray() is var sorted ? sorted[sorted.Length * 99 / 100] : 0;
    }

    /// <summary>Plays its lowest card or passes, after a while.</summary>
    sealed class Sitter(TestPlayer player, TestSocket socket, ConcurrentDictionary<string, long> played, ConcurrentBag<double> delays) : IAsyncDisposable
    {
        List<int> cards = [];

        public static async Task<Sitter> SitDown(string server, long stake, ConcurrentDictionary<string, long> played, ConcurrentBag<double> delays)
        {
            var player = await TestPlayer.Guest(() => server);
            var socket = await player.Connect("/tienlen");
            var sitter = new Sitter(player, socket, played, delays);
            // Set before the request, since the deal may come before its answer is read.
            socket.Received = (_, envelope) => sitter.Hear(envelope);
            var joined = await socket.Ask("tlmn.joinNormalTable", new JoinNormalTableInput { category = TLMN2Category.NhatAnTat, minBet = stake, maxBet = stake });
            Assert.Equal("success", (string)joined["code"]!);
            return sitter;
        }

        public ValueTask DisposeAsync() => socket.DisposeAsync();

        void Hear(JToken envelope)
        {
            var (name, data) = ((string)envelope["cmd"]!, envelope["data"]!);
            if (name is not (TLMN2Event.GameStarted or TLMN2Event.PlayCard or TLMN2Event.PassTurn)) return;
            if (name == TLMN2Event.GameStarted) cards = [.. data["cards"]!.Single(hand => (string)hand["id"]! == player.Id)["cards"]!.Select(static card => (int)card)];
            else if ((string)data["playerId"]! != player.Id && played.TryGetValue($"{data["table"]!["gameId"]} {data["turnId"]}", out var at)) delays.Add(Stopwatch.GetElapsedTime(at).TotalMilliseconds);
            else if ((string)data["playerId"]! == player.Id) cards.RemoveAll(card => data["cardIds"]?.Any(other => (int)other == card) == true);
            // Not awaited, as a move thinks for a while and the socket may have more to deliver
            // meanwhile.
            if (data["table"]!["turn"] is JObject turn && (string)turn["playerId"]! == player.Id) Move(data["table"]!, turn).ContinueWith(static _ => { }, TaskScheduler.Default);
        }

        async Task Move(JToken table, JObject turn)
        {
            // Waits for the start of the turn, if that lies ahead, and then 500 to 2999 ms: with
            // 200 ms to go, that makes 700 to 3199.
            await Task.Delay(TimeSpan.FromMilliseconds(Math.Max(0, (long)turn["startTimestamp"]! - DateTimeOffset.UtcNow.ToUnixTimeMilliseconds()) + Random.Shared.Next(500, 3000)));
            // With nothing played in the round yet it leads with its lowest card; otherwise the
            // empty list passes.
            var isLead = !table["round"]!["playedCards"]!.Any();
            // Noted before it is sent, or others could hear of the play and find no time for it.
            // The key needs the game as well as the turn, because all tables share the dictionary.
            played[$"{table["gameId"]} {turn["id"]}"] = Stopwatch.GetTimestamp();
            await socket.Ask("tlmn.playCard", new PlayCardsInput { turnId = (int)turn["id"]!, cards = isLead ? [cards.Min()] : [] });
        }
    }
}
