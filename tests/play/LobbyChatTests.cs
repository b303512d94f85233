/*
 * Tries the chat manager against the test server: the public room with a second user in it, a
 * direct channel between two users, and a question that the server leaves unanswered.
 */
using Newtonsoft.Json.Linq;

namespace Tolvix.Tests;

public sealed class LobbyChatTests : LobbyTest
{
    [Fact]
    public void Messages_reach_everybody_and_come_back_once()
    {
        var room = Await(Chat.JoinPublicChat())!;
        // Joining again must return the same channel object, not a second one with a history of
        // its own.
        Assert.Same(room, Await(Chat.JoinPublicChat()));

        var other = Run(Server.Guest);
        var line = Run(() => other.Connect());
        Run(() => line.Ask("chat.join", new { type = "room", targetId = NodejsChatManager.PublicRoomId }));
        Run(() => line.Ask("chat.send", new { channelId = room.Id, content = new { Message = "xin chào" } }));
        // Each message is awaited before the next is sent, which fixes the order that is compared
        // below, newest first.
        Await(() => room.History.Count == 1);
        Assert.Equal(other.Id, room.History[0].SenderId);

        Await(Chat.SendMessage(room.Id, OwnChat.Write("chào", ChatModel.TYPE_GLOBAL).ToJson(), false));
        Await(() => room.History.Count == 2);
        Assert.Equal(AccountData.I.DisplayName, ChatModel.From(room.History[0])!.Name);
        // With true the message stays on this side: the room's history shows it, but what the
        // server returns doesn't.
        Await(Chat.SendMessage(room.Id, """{"Message":"just me"}""", true));
        Assert.Equal(["just me", "chào", "xin chào"], room.History.Select(Text));
        Assert.Equal(["chào", "xin chào"], Await(Chat.GetMessages(room.Id))!.Select(Text));

        static string? Text(IChatMessage message) => (string?)message.DeserializeContent<JObject>()!["Message"];
    }

    [Fact]
    public void Two_users_have_a_channel_of_their_own()
    {
        var other = Run(Server.Guest);
        var joined = 0;
        Chat.OnJoinedChanel += _ => joined++;
        var channel = Await(Chat.JoinDirectChat(other.Id))!;
        Assert.True(channel.ContainsPlayer(other.Id));
        Assert.Same(channel, Await(Chat.JoinDirectChat(other.Id)));
        Assert.Null(Await(Chat.JoinDirectChat(UserId)));
        // Joining twice counts once, and trying to chat with oneself gives null and no event.
        Assert.Equal(1, joined);
    }

    [Fact]
    public void A_question_without_an_answer_ends_after_ten_seconds()
    {
        Server.Tests.Faults.Silence("chat.join");
        var errors = new List<string?>();
        // Not awaited, because the game time that ends it has to be played by the test: no error
        // after 9.9 seconds, one after 10.1.
        var asking = Socket.EmitAsync<AppResponseDto>("chat.join", (_, error) => errors.Add(error), new ChatJoinInput(), false);
        Play(9.9);
        Assert.Empty(errors);
        Play(0.2);
        Assert.Equal(["timeout"], errors);
        Assert.True(asking.IsCompleted);
    }
}
