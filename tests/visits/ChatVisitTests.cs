/*
 * Plays the public room and the friends' talks in the running program, while the server is told to
 * silence, delay, drop or refuse particular chat calls. Each test sets its fault before the step
 * that has to meet it, drives the window by the names of its controls, and then waits for a joined
 * channel or for words on the screen. In the tests of the room, a guest with a connection of his
 * own speaks there, so that lines also come from somebody else. Say and HasJoined serve the
 * friends' test.
 */
using Microsoft.Xna.Framework.Input;

namespace Tolvix.Tests;

/// <summary>The public room, from the lobby.</summary>
public sealed class ChatVisitTests : ProgramTest
{
    [Fact]
    public void The_talk_goes_on_after_a_lost_answer_a_lost_connection_and_an_impatient_Enter()
    {
        // The silence is set before the launch, so that the joins made on entering the lobby meet
        // it. The null check after Play(11) shows that the room is still not joined by then.
        Run(() => Server.Tests.Faults.Silence("chat.join", 2));
        Launch();
        EnterWithGoogle("Lan");
        Play(11);
        Assert.Null(GlobalApp.Resolve<IChatManager>().GetJoinedPublicChanel());

        var neighbour = Run(Server.Guest);
        var line = Run(() => neighbour.Connect());
        Run(() => line.Ask("chat.join", new { type = "room", targetId = NodejsChatManager.PublicRoomId }));
        Do("Chat");
        Live(static () => GlobalApp.Resolve<IChatManager>().GetJoinedPublicChanel() != null);
        Write("@[Input] Message", "xin chào");
        // Write has already sent one line. Five hasty Enters follow, then a last one after
        // Play(3). The history must hold exactly two lines, so the hasty Enters may not become a
        // line each.
        for (var i = 0; i < 5; i++)
        {
            World.Input.Type("còn chỗ");
            Press(Keys.Enter);
            World.Step();
        }
        Play(3);
        Press(Keys.Enter);
        Await("xin chào");
        Live(static () => GlobalApp.Resolve<IChatManager>().GetJoinedPublicChanel()!.History.Count == 2);
        Do("Close");

        Run(() => Server.Tests.DropLobby(AccountData.I.UserId));
        // The loss has to be seen first. Without this wait the next one would hold at once, before
        // the program has noticed anything.
        Live(static () => Reconnector.I!.IsReconnecting);
        Live(static () => !Reconnector.I!.IsReconnecting);
        // The end of reconnecting doesn't mean that the room is joined again, so the channel is
        // waited for by itself before the neighbour speaks.
        Live(static () => GlobalApp.Resolve<IChatManager>().GetJoinedPublicChanel() != null);
        Play(1);
        // Only the player's connection was dropped. The neighbour still speaks over the old one
        // and needn't join again.
        Assert.Equal("success", (string)Run(() => line.Ask("chat.send", new { channelId = NodejsChatManager.PublicRoomId, content = new { Message = "bàn 7 nhé", Type = ChatModel.TYPE_GLOBAL } }))["code"]!);
        Live(() => Read("@[Text] Preview").EndsWith("bàn 7 nhé", StringComparison.Ordinal));
    }

    [Fact]
    public void Whoever_opens_the_chat_before_it_is_there_sees_what_was_said_before()
    {
        var neighbour = Run(Server.Guest);
        var line = Run(() => neighbour.Connect());
        Run(() => line.Ask("chat.join", new { type = "room", targetId = NodejsChatManager.PublicRoomId }));
        Run(() => line.Ask("chat.send", new { channelId = NodejsChatManager.PublicRoomId, content = new { Message = "có ai không?", Type = ChatModel.TYPE_GLOBAL } }));
        // The neighbour's line is older than the launch, so it can only come from what the server
        // has kept. The delay lets the chat be opened while that list is still on its way.
        Run(() => Server.Tests.Faults.Delay("chat.list", TimeSpan.FromSeconds(3)));
        Launch();
        EnterWithGoogle("Lan");
        Do("Chat");
        Await("có ai không?");
    }

    [Fact]
    public void Whoever_writes_just_as_the_connection_is_lost_reads_that_the_line_may_not_have_arrived()
    {
        Launch();
        EnterWithGoogle("Lan");
        Do("Chat");
        Live(static () => GlobalApp.Resolve<IChatManager>().GetJoinedPublicChanel() != null);
        // Set only after the room is joined, and just before Write, which sends the line and so
        // meets the drop.
        Run(() => Server.Tests.Faults.Drop("chat.send"));
        Write("@[Input] Message", "xin chào");
        Await("The connection was lost. Your line may not have arrived.");
    }

    [Fact]
    public void Who_asked_to_be_a_friend_while_the_connection_was_lost_is_noticed_and_a_talk_goes_on_after_another_loss()
    {
        Launch();
        EnterWithGoogle("Lan");
        var friend = Run(Server.Guest);
        Run(() => Server.Tests.DropLobby(AccountData.I.UserId));
        // The request comes after the drop, so the badge mustn't depend on a message over the old
        // connection.
        Run(() => friend.Ask(new AddFriend { friend_id = AccountData.I.UserId }));
        Live(() => World.Roots.SelectMany(static root => root.GetAllInChildren<FriendRequestBadge>()).Any(static badge => badge.DotContainer.ActiveInTree));
        Do("@[Button] Friend");
        Do("@[Button] Agree");
        Do("@[Button] Chat");
        Live(() => HasJoined(friend.Id));
        Say("xin chào");
        // The first return brings the lobby back, but not the talk.
        Run(() => Server.Tests.Faults.Refuse("chat.join", "api.error", 2));
        // In the first round the wait for IsInit to be false makes sure that the talk has failed
        // before the connection is dropped again. After the second round the old words must be
        // back.
        for (var i = 0; i < 2; i++)
        {
            Run(() => Server.Tests.DropLobby(AccountData.I.UserId));
            Live(static () => Reconnector.I!.IsReconnecting);
            Live(static () => !Reconnector.I!.IsReconnecting);
            if (i == 0) Live(static () => !AllChatController.I!.FriendChat!.IsInit);
        }
        Await("xin chào");
        Say("còn đó không?");

        // Nobody waits for one talk before choosing another.
        var others = Enumerable.Range(0, 2).Select(_ => Run(Server.Guest).Id).ToArray();
        // Both talks are chosen without a wait between them. Both channels must still be joined,
        // and the last words are written with the second one chosen.
        foreach (var other in others) AllChatController.I!.ShowChatWithFriend(other);
        Live(() => others.All(HasJoined));
        Say("chào bạn");
    }

    static bool HasJoined(string friend) => GlobalApp.Resolve<IChatManager>().GetFriendChanel(friend) != null;

    /// <summary>What is refused stays in the field.</summary>
    void Say(string words)
    {
        // Write also sends. The field must be empty directly afterwards, so a refused line fails
        // here and not only at the wait for its words.
        Write("@[Input] Message", words);
        Assert.Equal("", Field("Message").Text);
        Await(words);
    }
}
