/*
 * Lets a guest befriend one of the server's own players, chat with her and invite her to a table,
 * and checks how she answers. The test sets the pace: it moves the server's clock on, then reads
 * what has arrived on a socket. Later steps use the friend's id, the channel and the table gained
 * in earlier ones, so their order matters. The local functions share the lobby socket, and a
 * message read by one is gone for the next.
 */
using Newtonsoft.Json.Linq;

namespace Tolvix.Tests;

public sealed class NeighbourTests
{
    [Fact]
    public async Task The_servers_own_players_make_friends_talk_and_follow_invitations()
    {
        await using var server = await TestServer.Start();
        var an = await server.Guest();
        await using var lobby = await an.Connect();
        var na = Assert.Single(await an.Ask(new FriendSearchRequest { keyword = "bé na" })).id!;

        await an.Ask(new AddFriend { friend_id = na });
        server.Tests.MoveClock(TimeSpan.FromSeconds(8));
        Assert.Equal((SocketNotificationType.FriendAccept, na), await Told("senderId"));
        await lobby.Ask("friend.list.online", new { });
        Assert.Equal((SocketNotificationType.FriendStatus, $"[\"{na}\"]"), await Told("userIds"));

        var channel = (string)(await lobby.Ask("chat.join", new { type = "direct", targetId = na }))["data"]!["channelId"]!;
        server.Tests.MoveClock(TimeSpan.FromSeconds(10));
        Assert.Equal((na, "Bé Na", ChatModel.TYPE_GLOBAL), await Heard());

        await using var table = await an.Connect("/tienlen");
        var created = (await table.Ask("tlmn.createCasualTable", new { category = "casual", mode = "1234", betAmount = 100, name = "Nhà mình", password = "secret", maxPlayers = 2 }))["data"]!["table"]!;
        await Say(ChatModel.TYPE_INVITE_MATCH, new JObject { ["matchId"] = created["id"], ["password"] = "secret" }.ToString());
        Assert.Equal(na, (string)(await table.Next("tlmn.joinTable"))["data"]!["player"]!["id"]!);
        Assert.Equal((na, "Bé Na", ChatModel.TYPE_ONLINE_STATUS), await Heard());

        await Say(ChatModel.TYPE_GLOBAL, "Vui không?");
        Assert.Equal((na, "Bé Na", ChatModel.TYPE_GLOBAL), await Heard());

        // The lobby hears its own message too, so that echo is read away first; otherwise the next
        // Heard would return it in place of the reply. Only then does the clock move on, to give
        // the reply time to come.
        async Task Say(string type, string text)
        {
            await lobby.Ask("chat.send", new { channelId = channel, content = new { Type = type, Message = text } });
            await Heard();
            server.Tests.MoveClock(TimeSpan.FromSeconds(7));
        }

        async Task<(string, string, string)> Heard()
        {
            var message = (await lobby.Next("chat.send"))["data"]!;
            return ((string)message["userId"]!, (string)message["content"]!["Name"]!, (string)message["content"]!["Type"]!);
        }

        // Trim takes the quotes off a plain string but not those inside an array: "x" becomes x,
        // while ["x"] stays as it is.
        async Task<(string, string)> Told(string member)
        {
            var notification = await lobby.Next("notification");
            return ((string)notification["type"]!, notification["payload"]![member]!.ToString(Newtonsoft.Json.Formatting.None).Trim('"'));
        }
    }
}
