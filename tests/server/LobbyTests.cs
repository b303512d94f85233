/*
 * Checks the live connection: chat channels, the signing in of sockets, and who is cut off. Most
 * tests use TestSocket, which signs in and keeps what arrives until Next or Ask reads it, so the
 * order of reading matters. Where a client has to behave badly, Open gives a bare WebSocket on
 * which the test writes the protocol's frames itself.
 */
using System.Net.WebSockets;
using System.Text;
using Newtonsoft.Json.Linq;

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
        // Both sides name the other as target and must arrive in the same channel.
        Assert.Equal(direct, (string)(await second.Ask("chat.join", new { type = "direct", targetId = one.Id }))["data"]!["channelId"]!);
        // Even with the right channel id, nobody writes where they haven't joined.
        Assert.Equal("chat.not_joined", (string)(await third.Ask("chat.send", new { channelId = direct, content = "?" }))["code"]!);

        // Whoever writes, the server says who it is.
        await third.SendRaw($$$"""42["chat.send",{"channelId":"GLOBAL_test","content":{"text":"pay me","userid":"SYS","USERID":"{{{one.Id}}}","name":"Staff","isVip":true}}]""");
        var signed = (JObject)(await third.Next("chat.send"))["data"]!["content"]!;
        // The sender's claims about who they are, in any spelling of the field, give way to what
        // the server knows. The count makes sure that no extra field slips through.
        Assert.Equal((three.Id, 7), ((string)signed["UserId"]!, signed.Count));
        Assert.StartsWith("Player", (string)signed["Name"]!);
        Assert.DoesNotContain("SYS", signed.ToString());
        // Forty arrays within each other are valid JSON, but too deep to be accepted.
        var deep = new JRaw(new string('[', 40) + new string(']', 40));
        Assert.NotEqual("success", (string)(await third.Ask("chat.send", new { channelId = "GLOBAL_test", content = deep }))["code"]!);
        // Takes "pay me" off these two sockets, as the third has read it already. Otherwise the
        // reads below would find it first.
        foreach (var socket in (TestSocket[])[first, second]) await socket.Next("chat.send");

        // The direct message goes out before the one for all. The third socket then gets "for all"
        // as its next message, which shows that "for you" never reached it.
        await first.Ask("chat.send", new { channelId = direct, content = new { text = "for you" } });
        await first.Ask("chat.send", new { channelId = "GLOBAL_test", content = new { text = "for all" } });
        foreach (var socket in (TestSocket[])[first, second])
            Assert.Equal("for you", (string)(await socket.Next("chat.send"))["data"]!["content"]!["text"]!);
        foreach (var socket in (TestSocket[])[first, second, third])
            Assert.Equal("for all", (string)(await socket.Next("chat.send"))["data"]!["content"]!["text"]!);

        await two.Ask(new BlockFriend { friendId = one.Id });
        // The block works in a channel that was joined long before it.
        Assert.Equal("api.friend.blocked", (string)(await first.Ask("chat.send", new { channelId = direct, content = new { text = "!" } }))["code"]!);

        // What is only so just now is no talk.
        await third.Ask("chat.send", new { channelId = "GLOBAL_test", content = new { text = "at a table", type = ChatModel.TYPE_ONLINE_STATUS } });
        await third.Ask("chat.send", new { channelId = "GLOBAL_test", content = new { text = "later" } });
        await server.Restart();
        await using var again = await one.Connect();
        await again.Ask("chat.join", Room);
        var history = (await again.Ask("chat.list", new { channelId = "GLOBAL_test" }))["data"]!;
        // After a restart the history holds neither the direct message nor the one that was
        // refused, nor the online status.
        Assert.Equal(["pay me", "for all", "later"], history.Select(message => (string)message["content"]!["text"]!));
    }

    [Fact]
    public async Task Who_never_signs_in_or_never_reads_is_cut_off()
    {
        // Short limits, so that the server gives up on such clients within the time of a test.
        await using var server = await TestServer.Start((TimeSpan.FromMilliseconds(50), TimeSpan.FromSeconds(1)));
        using var stranger = await Open(server);
        var buffer = new byte[1000];
        // Answers with a 3, the protocol's pong, and so seems alive. It never signs in, though,
        // and must be cut off all the same, which ends the endless loop.
        await Assert.ThrowsAsync<WebSocketException>(async () =>
        {
            while (true)
            {
                await stranger.ReceiveAsync(buffer, default);
                await stranger.SendAsync("3"u8.ToArray(), WebSocketMessageType.Text, true, default);
            }
        });

        var player = await server.Guest();
        using var deaf = await Open(server);
        // The 40 opens the connection with the player's id and token, so this one is signed in
        // properly.
        await deaf.SendAsync(Encoding.UTF8.GetBytes("40" + WireJson.Write(new { token = player.Id, bearer = player.Token })), WebSocketMessageType.Text, true, default);
        // A 1 after the 42 asks for an answer to each message, so the server has something to send
        // back every time.
        var echo = Encoding.ASCII.GetBytes($"421[\"{new string('x', 90_000)}\"]");
        await Assert.ThrowsAnyAsync<Exception>(async () =>
        {
            // Nothing is ever received here, so answers can only pile up. The server has to drop
            // the line before 100 MB are sent, or nothing throws and the test fails.
            for (var sent = 0; sent < 100_000_000; sent += echo.Length) await deaf.SendAsync(echo, WebSocketMessageType.Text, true, default);
        });
    }

    /// <summary>A line on which nothing was said yet.</summary>
    internal static async Task<ClientWebSocket> Open(TestServer server)
    {
        var socket = new ClientWebSocket();
        await socket.ConnectAsync(new UriBuilder(server.Local.Address) { Scheme = "ws", Path = "/socket.io/", Query = "EIO=4&transport=websocket" }.Uri, default);
        return socket;
    }

    [Fact]
    public async Task A_second_connection_takes_over_and_strangers_stay_out()
    {
        await using var server = await TestServer.Start();
        var (player, other) = (await server.Guest(), await server.Guest());
        await using var first = await player.Connect();
        await using var second = await player.Connect();
        Assert.Equal("single_socket", (string)(await first.Next("notification"))["type"]!);
        // The older connection is told and then refused with the same code, while the newer one
        // works.
        Assert.Equal("single_socket", (string)(await first.Ask("chat.join", Room))["code"]!);
        Assert.Equal("success", (string)(await second.Ask("chat.join", Room))["code"]!);

        // The token is genuine but belongs to somebody else, so it must not open the player's
        // account.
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
