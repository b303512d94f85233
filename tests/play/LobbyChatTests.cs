using Newtonsoft.Json.Linq;

namespace Tolvix.Tests;

public sealed class LobbyChatTests : ServerTest
{
    readonly NodejsWebSocketManager socket;
    readonly NodejsChatManager chat = new();

    public LobbyChatTests()
    {
        App.Serve<ISocketManager>(socket = new SceneObject("Socket").Add<NodejsWebSocketManager>());
        Assert.Equal("OK", Await(socket.Open()).Message);
        chat.Initialize();
    }

    [Fact]
    public void Messages_reach_everybody_and_come_back_once()
    {
        var room = Await(chat.JoinPublicChat())!;
        Assert.Same(room, Await(chat.JoinPublicChat()));

        var other = Run(Server.Guest);
        var line = Run(() => other.Connect());
        Run(() => line.Ask("chat.join", new { type = "room", targetId = NodejsChatManager.PublicRoomId }));
        Run(() => line.Ask("chat.send", new { channelId = room.Id, content = new { Message = "xin chào" } }));
        Await(() => room.History.Count == 1);
        Assert.Equal(other.Id, room.History[0].SenderId);

        Await(chat.SendMessage(room.Id, """{"Message":"chào"}""", false));
        Await(() => room.History.Count == 2);
        Await(chat.SendMessage(room.Id, """{"Message":"just me"}""", true));
        Assert.Equal(["just me", "chào", "xin chào"], room.History.Select(static message => (string?)message.DeserializeContent<JObject>()!["Message"]));
        Assert.Equal(["chào", "xin chào"], Await(chat.GetMessages(room.Id))!.Select(static message => (string?)message.DeserializeContent<JObject>()!["Message"]));
    }

    [Fact]
    public void Friends_have_a_channel_of_their_own_until_the_connection_goes()
    {
        var friend = Run(Server.Guest);
        var joined = 0;
        var left = 0;
        chat.OnJoinedChanel += _ => joined++;
        chat.OnLeaveAllChannels += () => left++;

        var channel = Await(chat.JoinDirectChat(friend.Id))!;
        Assert.True(channel.ContainsPlayer(friend.Id));
        Assert.Same(channel, Await(chat.JoinDirectChat(friend.Id)));
        Assert.Null(Await(chat.JoinDirectChat(Authentication.UserId)));
        Assert.Equal(1, joined);

        var lost = new List<DisconnectCode>();
        socket.OnDisconnected += lost.Add;
        Server.Tests.DropLobby(Authentication.UserId);
        Await(() => lost.Count > 0);
        ExpectError("Socket_Closed");
        Assert.Equal((1, 0), (left, chat.GetFriendChanels().Length));
        Assert.False(socket.IsValid);

        var again = socket.Reconnect(2, 0.001f);
        Assert.True(Await(again).IsSuccess);
        Assert.NotNull(Await(chat.JoinDirectChat(friend.Id)));
        socket.Close();
        World.Step();
        Assert.Equal([DisconnectCode.Error, DisconnectCode.Manual], lost);
    }

    [Fact]
    public void A_question_without_an_answer_ends_after_ten_seconds()
    {
        Server.Tests.Faults.Silence("chat.join");
        var errors = new List<string?>();
        var asking = socket.EmitAsync<AppResponseDto>("chat.join", (_, error) => errors.Add(error), new ChatJoinInput(), false);
        Play(9.9);
        Assert.Empty(errors);
        Play(0.2);
        Assert.Equal(["timeout"], errors);
        Assert.True(asking.IsCompleted);
    }
}
