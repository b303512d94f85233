/*
 * Measures how quickly plays reach the opponent when many tables are busy at once, and what that
 * costs in processor time and memory. Each Sitter is a client on its own socket that answers its
 * turns by itself after a human pause. All of them share two collections: the player who moves
 * notes the time in played, and the opponent who hears of it takes the note out and adds the delay
 * to delays. The test only waits a minute and evaluates these.
 */
using System.Collections.Concurrent;
using System.Diagnostics;
using Newtonsoft.Json.Linq;
using static Tolvix.Protocol.TLMN2Modals;

namespace Tolvix.Tests;

public sealed class TableLoadTests(ITestOutputHelper output)
{
    /// <summary>Runs only when asked for (-explicit only). TOLVIX_TABLES plays at another number of tables.</summary>
    [Fact(Explicit = true)]
    public async Task Five_hundred_tables_play_at_human_speed()
    {
        // Without the variable, or when it isn't a whole number, 500 tables are used.
        var tables = int.TryParse(Environment.GetEnvironmentVariable("TOLVIX_TABLES"), out var wanted) ? wanted : 500;
        await using var server = await TestServer.Start();
        var people = new List<Sitter>();
        var played = new ConcurrentDictionary<string, long>();
        var delays = new ConcurrentBag<double>();
        for (var i = 0; i < tables; i++)
        {
            // Two people at each, who find each other by the stake.
            for (var seat = 0; seat < 2; seat++) people.Add(await Sitter.SitDown(server, 1000 + i, played, delays));
        }
        // Drops what was measured while people were still sitting down, so that only the time with
        // all tables occupied counts.
        delays.Clear();
        var process = Process.GetCurrentProcess();
        // The processor time used so far is subtracted later; the difference divided by the
        // elapsed time gives the average number of busy cores.
        var (clock, busy) = (Stopwatch.StartNew(), process.TotalProcessorTime);
        await Task.Delay(TimeSpan.FromSeconds(60));
        // Process keeps the values it has read, so without this the memory figure could be an old
        // one.
        process.Refresh();

        var sorted = delays.Order().ToArray();
        // Of 200 sorted delays this takes index 198, so nearly all plays were at least as fast.
        var late = sorted[sorted.Length * 99 / 100];
        output.WriteLine($"""
            {tables} tables, {sorted.Length} plays of people reached the other in {sorted[sorted.Length / 2]:F1} ms, 99 of 100 within {late:F1} ms;
            {(process.TotalProcessorTime - busy) / clock.Elapsed:F2} cores and {process.WorkingSet64 / 1e6:F0} MB with all its clients
            """);
        foreach (var person in people) await person.DisposeAsync();
        Assert.True(late < 50 && process.WorkingSet64 < 1e9);
    }

    /// <summary>Plays its lowest card or passes, after a while.</summary>
    sealed class Sitter(TestPlayer player, TestSocket socket, ConcurrentDictionary<string, long> played, ConcurrentBag<double> delays) : IAsyncDisposable
    {
        List<int> cards = [];

        public static async Task<Sitter> SitDown(TestServer server, long stake, ConcurrentDictionary<string, long> played, ConcurrentBag<double> delays)
        {
            var player = await server.Guest();
            var socket = await player.Connect("/tienlen");
            var sitter = new Sitter(player, socket, played, delays);
            // Set before joining, because the deal may arrive as soon as the second player sits
            // down.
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
            else if ((string)data["playerId"]! != player.Id && played.TryRemove($"{data["table"]!["gameId"]} {data["turnId"]}", out var at)) delays.Add(Stopwatch.GetElapsedTime(at).TotalMilliseconds);
            else if ((string)data["playerId"]! == player.Id) cards.RemoveAll(card => data["cardIds"]?.Any(other => (int)other == card) == true);
            // The move isn't awaited: it takes seconds, and the messages that follow must be heard
            // meanwhile.
            if (data["table"]!["turn"] is JObject turn && (string)turn["playerId"]! == player.Id) Move(data["table"]!, turn).ContinueWith(static _ => { }, TaskScheduler.Default);
        }

        async Task Move(JToken table, JObject turn)
        {
            // Waits until the turn begins, if that is still ahead, and then 500 to 2999 ms more. A
            // turn starting in 200 ms is played after 700 to 3199 ms.
            await Task.Delay(TimeSpan.FromMilliseconds(Math.Max(0, (long)turn["startTimestamp"]! - DateTimeOffset.UtcNow.ToUnixTimeMilliseconds()) + Random.Shared.Next(500, 3000)));
            var isLead = !table["round"]!["playedCards"]!.Any();
            // Noted before sending, since the opponent may hear of the play before the answer
            // arrives here. Game and turn together make the key, which the opponent builds from
            // the event.
            played[$"{table["gameId"]} {turn["id"]}"] = Stopwatch.GetTimestamp();
            await socket.Ask("tlmn.playCard", new PlayCardsInput { turnId = (int)turn["id"]!, cards = isLead ? [cards.Min()] : [] });
        }
    }
}
