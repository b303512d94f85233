/*
 * Fills one chat room with guests who take turns sending numbered messages at a set pace, then
 * checks that everyone received each number exactly once. Both tests run Chat, which also measures
 * memory; only the slow one looks at that result.
 */
using System.Diagnostics;

namespace Tolvix.Tests;

public sealed class ChatLoadTests
{
    [Fact]
    public Task A_crowd_chats_without_losing_a_message() => Chat(people: 200, seconds: 2, messagesASecond: 50);

    [Fact, Trait("Speed", "Slow")]
    public async Task A_thousand_people_chat_for_a_minute_and_memory_stays_flat()
    {
        var growth = await Chat(people: 1000, seconds: 60, messagesASecond: 30);
        Assert.InRange(growth, double.MinValue, 20);
    }

    /// <summary>Returns by how many megabytes memory grew between the first and the last third.</summary>
    static async Task<double> Chat(int people, int seconds, int messagesASecond)
    {
        await using var server = await TestServer.Start();
        var sockets = new List<TestSocket>();
        var received = new int[people][];
        var sent = 0;
        var total = seconds * messagesASecond;
        for (var i = 0; i < people; i++)
        {
            var socket = await (await server.Guest()).Connect();
            await socket.Ask("chat.join", new { type = "room", targetId = "GLOBAL_crowd" });
            // Each guest has a counter per message number. They are raised with Interlocked, as
            // messages may arrive on several threads.
            var mine = received[i] = new int[total];
            socket.Received = (name, data) =>
            {
                if (name == "chat.send") Interlocked.Increment(ref mine[(int)data["data"]!["content"]!["number"]!]);
            };
            sockets.Add(socket);
        }

        var clock = Stopwatch.StartNew();
        var early = 0L;
        while (sent < total)
        {
            // Measured only after a third of the messages, so that what the start takes up doesn't
            // count as growth.
            if (sent == total / 3) early = GC.GetTotalMemory(true);
            var number = sent++;
            Assert.Equal("success", (string)(await sockets[number % people].Ask("chat.send", new { channelId = "GLOBAL_crowd", content = new { number } }))["code"]!);
            // Message n is due n / messagesASecond after the start: at 50 a second the tenth at
            // 0.2 s. Whoever is late doesn't wait, so the pace catches up.
            var ahead = TimeSpan.FromSeconds(sent / (double)messagesASecond) - clock.Elapsed;
            if (ahead > TimeSpan.Zero) await Task.Delay(ahead);
        }
        // An answer comes behind everything that was sent to the same client before it.
        foreach (var socket in sockets) await socket.Ask("chat.list", new { channelId = "GLOBAL_crowd" });
        var late = GC.GetTotalMemory(true);
        // A 0 is a lost message, a 2 one delivered twice.
        Assert.All(received, mine => Assert.All(mine, count => Assert.Equal(1, count)));
        foreach (var socket in sockets) await socket.DisposeAsync();
        return (late - early) / 1e6;
    }
}
