using Newtonsoft.Json.Linq;
using Vostrel.Core;

namespace Tolvix.Tests;

public sealed class LobbyTests
{
    static readonly object Room = new { type = "room", targetId = "GLOBAL_test" };

    [Fact]
    public async Task Chat_reaches_everybody_in_the_channel_and_is_remembered()
    {
        await using var server = await TestServer.Start();
        var (one, two, three) = (await server.Guest(), await server.Guest(), await server.Guest());
        await using var first = await one.Connect();
        await using var second = await two.Connect();
        await using var third = await three.Connect();
        foreach (var socket in (TestSocket[])[first, second, third]) await socket.Ask("chat.join", Room);

        var direct = (string)(await first.Ask("chat.join", new { type = "direct", targetId = two.Id }))["data"]!["channelId"]!;
        Assert.Equal(direct, (string)(await second.Ask("chat.join", new { type = "direct", targetId = one.Id }))["data"]!["channelId"]!);
        Assert.Equal("chat.not_joined", (string)(await third.Ask("chat.send", new { channelId = direct, content = "?" }))["code"]!);

        Assert.NotEqual("success", (string)(await third.Ask("chat.send", new { channelId = "GLOBAL_test", content = new { UserId = "SYS" } }))["code"]!);

        await first.Ask("chat.send", new { channelId = direct, content = new { text = "for you" } });
        await first.Ask("chat.send", new { channelId = "GLOBAL_test", content = new { text = "for all" } });
        foreach (var socket in (TestSocket[])[first, second])
            Assert.Equal("for you", (string)(await socket.Next("chat.send"))["data"]!["content"]!["text"]!);
        foreach (var socket in (TestSocket[])[first, second, third])
            Assert.Equal("for all", (string)(await socket.Next("chat.send"))["data"]!["content"]!["text"]!);

        await third.Ask("chat.send", new { channelId = "GLOBAL_test", content = new { text = "later" } });
        await server.Restart();
        await using var again = await one.Connect();
        await again.Ask("chat.join", Room);
        var history = (await again.Ask("chat.list", new { channelId = "GLOBAL_test" }))["data"]!;
        Assert.Equal(["for all", "later"], history.Select(message => (string)message["content"]!["text"]!));
    }

    [Fact]
    public async Task A_second_connection_takes_over_and_strangers_stay_out()
    {
        await using var server = await TestServer.Start();
        var (player, other) = (await server.Guest(), await server.Guest());
        await using var first = await player.Connect();
        await using var second = await player.Connect();
        Assert.Equal("single_socket", (string)(await first.Next("notification"))["type"]!);
        Assert.Equal("single_socket", (string)(await first.Ask("chat.join", Room))["code"]!);
        Assert.Equal("success", (string)(await second.Ask("chat.join", Room))["code"]!);

        var stolen = WireJson.Write(new { token = player.Id, bearer = other.Token });
        await Assert.ThrowsAsync<InvalidOperationException>(() => TestSocket.Connect(new Uri(server.Local.Address), "", stolen));

        await other.Ask(new ProfileReactionRequest { id = player.Id });
        var reaction = await second.Next("notification");
        Assert.Equal(("reaction", 1), ((string)reaction["type"]!, (int)reaction["payload"]!["totalReactions"]!));

        foreach (var game in (string[])["tlmn", "xidach"])
        {
            await using var table = await player.Connect(game == "tlmn" ? "/tienlen" : "/xidach");
            Assert.Equal("no_unfinished_table", (string)(await table.Ask(game + ".tableInfo", new { }))["code"]!);
        }
    }
}
