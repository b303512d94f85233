/*
 * Runs the chat panel, the medal editor and the level progress against SampleServer, signed in as
 * its sample user. The chat tests load AllChatController through its placeholder first, because
 * its static instance is used from then on. Messages come in by two ways: sent through
 * IChatManager, or handed straight to a channel as if a friend had written. The medal test counts
 * server requests to see when something is saved.
 */
namespace Tolvix.Tests;

public sealed class SocialScreenTests : UITest
{
    readonly SampleServer server;

    public SocialScreenTests()
    {
        SampleServer.SignIn();
        server = (SampleServer)GlobalApp.Resolve<IHttpService>();
        Play(0.2);
    }

    [Fact]
    public void A_chat_line_takes_exactly_the_room_that_its_words_need()
    {
        Await(ResourcePlaceholder.LoadCommand(nameof(AllChatController)));
        var panel = AllChatController.I!;
        panel.Initialize();
        panel.ShowChat(AllChatTypes.Global, true);
        Play(0.1);
        // Each text strains the layout in its own way: one short word, wrapping with stacked
        // accents, sprites alone and among words, 90 letters without a place to break, huge and
        // unclosed tags, format braces, and other scripts.
        string[] texts =
        [
            "ừ", "Một câu dài hơn cả khung thì xuống dòng, và dòng nào cũng phải vừa, dấu hỏi dấu ngã cũng vậy.", "<sprite=49>", "haha <sprite=21><sprite=22> vui <sprite=46> quá",
            new string('W', 90), "<size=900>to</size> <color=#F00>đỏ</color> <b", "{0} %n {", "日本語 и кириллица",
        ];
        var chat = GlobalApp.Resolve<IChatManager>();
        foreach (var text in texts)
        {
            Await(chat.SendMessage("GLOBAL", OwnChat.Write(text, ChatModel.TYPE_GLOBAL).ToJson(), false));
            Play(0.1);
            var list = panel.GetChat(AllChatTypes.Global)!.ScrollView;
            list.JumpTo(0);
            Play(0.1);
            // Sorted from top to bottom, so the last cell is the lowest one and must hold the
            // message just sent. Inactive cells are left out, as they may carry old content.
            var cells = list.GetVisibleCells().Where(static cell => cell.Host.ActiveInTree).Cast<UICellChat>().OrderByDescending(static cell => cell.Rect.AnchoredPosition.Y).ToArray();
            Assert.Equal(text, ((UICellChatData)cells[^1].DataContext!).ChatModel.Message);
            foreach (var cell in cells)
            {
                var words = cell.TextMessage;
                Assert.False(words.IsCut);
                Assert.True(words.TextSize.X <= words.Rect.Size.X + 0.5f, $"\"{words.Text}\" is {words.TextSize.X} wide in {words.Rect.Size.X}");
                // Above the minimum height the words decide the size of the cell, so both heights
                // must agree. At the minimum the words only have to fit in.
                if (cell.Rect.Size.Y > cell.MinCellSize) Assert.Equal(words.TextSize.Y, words.Rect.Size.Y, 0.1f);
                else Assert.True(words.TextSize.Y <= words.Rect.Size.Y + 0.5f);
            }
            foreach (var (upper, lower) in cells.Zip(cells.Skip(1)))
                Assert.Equal(list.Spacing.Y, upper.Rect.AnchoredPosition.Y - upper.Rect.Size.Y * upper.Rect.Pivot.Y - lower.Rect.AnchoredPosition.Y - lower.Rect.Size.Y * (1 - lower.Rect.Pivot.Y), 0.1f);
        }
    }

    [Fact]
    public void What_a_friend_wrote_meanwhile_is_read_when_the_talk_shows_again()
    {
        var panel = GetALetter();
        panel.ShowChat(panel.Chats.Find(tab => tab.Chat == panel.FriendChat)!.Index, true);
        Assert.Equal(0, panel.FriendChat!.UnreadCount);
    }

    [Fact]
    public void What_a_friend_wrote_outlasts_a_lost_connection_but_no_sign_out()
    {
        var chat = GetALetter().FriendChat!;
        // Without ManualLogout this counts as a lost connection and the unread letter stays; with
        // it, the same call clears the count.
        chat.OnLeaveAllChannels();
        Assert.Equal(1, chat.UnreadCount);
        GlobalApp.Resolve<IAuthentication>().ManualLogout = true;
        chat.OnLeaveAllChannels();
        Assert.Equal(0, chat.UnreadCount);
    }

    [Fact]
    public void A_letter_waits_while_others_talk_but_not_from_somebody_who_is_no_friend_any_more()
    {
        var panel = GetALetter();
        panel.ShowChatWithFriend("na");
        Play(0.2);
        Assert.Equal(1, panel.FriendChat!.UnreadCount);
        // The letter from hung stays unread while na is talked to, but once hung is blocked,
        // showing a talk again drops it from the count.
        Await(FriendData.I.BlockFriend("hung"));
        panel.ShowChatWithFriend("na");
        Play(0.2);
        Assert.Equal(0, panel.FriendChat.UnreadCount);
    }

    /// <summary>From the friend whose talk was open before.</summary>
    AllChatController GetALetter()
    {
        Await(ResourcePlaceholder.LoadCommand(nameof(AllChatController)));
        var panel = AllChatController.I!;
        panel.ShowChatWithFriend("hung");
        Play(0.2);
        // The friend's talk has to be out of sight before the letter arrives, because showing it
        // marks its letters as read.
        panel.ShowChat(AllChatTypes.Global, true);
        var channel = (BaseChatChanel)Await(GlobalApp.Resolve<IChatManager>().JoinDirectChat("hung"))!;
        // Goes straight into the channel, so the letter arrives without a server sending it.
        channel.OnReceivedMessage(new NodejsChatMsg(channel.Id, new() { userId = "hung", content = new ChatModel { UserId = "hung", Message = "Đâu rồi?", Type = ChatModel.TYPE_GLOBAL } }));
        Assert.Equal(1, panel.FriendChat!.UnreadCount);
        return panel;
    }

    [Fact]
    public void No_message_harms_who_reads_it()
    {
        Await(ResourcePlaceholder.LoadCommand(nameof(AllChatController)));
        var panel = AllChatController.I!;
        panel.Initialize();
        panel.ShowChat(AllChatTypes.Global, true);
        // Content that a client could receive but would not write itself: missing and null fields,
        // the smallest and largest time, a negative level, odd picture paths, and 4000 line
        // breaks.
        string[] contents =
        [
            "{}", """{"Message":null,"Name":null,"Avatar":null,"SendAt":-9223372036854775808}""", """{"Message":"x","SendAt":9223372036854775807,"IsVip":true,"ConfigVipLevel":-7}""",
            """{"Message":"x","Avatar":"../../x","Frame":"http://","Type":"global_broadcast","UserId":"SYS"}""", WireJson.Write(new { Message = new string('\n', 4000) }),
        ];
        foreach (var content in contents)
        {
            Await(GlobalApp.Resolve<IChatManager>().SendMessage("GLOBAL", content, false));
            Play(0.2);
        }
        var cells = panel.GetChat(AllChatTypes.Global)!.ScrollView.DataContext;
        // Five lines are in the list besides those sent here, so none of the contents may be
        // dropped.
        Assert.Equal(contents.Length, cells.Count - 5);
        // Even 4000 line breaks must not make a cell higher than 700, and an empty message still
        // needs some height.
        Assert.All(cells, static cell => Assert.InRange(cell.CellSize, 1, 700));
    }

    [Fact]
    public void Medals_are_saved_when_the_editor_closes_and_only_after_a_change()
    {
        Await(MedalData.I.Load());
        var editor = UI.Show<UpdateAchievementController>()!;
        Play(0.2);
        // Taken after the medals are loaded and the editor is open, so that only requests made by
        // closing are counted.
        var before = server.RequestCount;
        Click("@[Button] Close");
        Assert.Equal(before, server.RequestCount);

        // The variable from the first Show is used on, which relies on the same editor instance
        // coming back.
        UI.Show<UpdateAchievementController>();
        Click("@[Button] Remove");
        Assert.False(editor.IsEquiped("6008"));
        Choose("6003");
        Assert.Equal(1, editor.CollectionCurrent.GetData().Count(static slot => ((UICellUserMedalData)slot).Medal == "6003"));
        Choose("6001");
        Click("@[Button] Close");
        // One removal and two choices make a single request, sent on closing.
        Assert.Equal(before + 1, server.RequestCount);
        // An empty slot keeps its place, here the third of five, and the medals behind it do not
        // move up.
        Assert.Equal("6012, 6003, , 6004, 6001", string.Join(", ", MedalData.I.GetEquipedMedals_AsStringIds()));

        void Choose(string medal) =>
            editor.CollectionOwned.SelectCell(editor.CollectionOwned.GetData().Single(cell => ((UICellUserMedalData)cell).Medal == medal), true);
    }

    [Fact]
    public void The_bar_says_how_far_the_next_level_is()
    {
        var levels = LevelData.I.configLevel.Records;
        // Progress runs from the experience of the level's own record to that of the next, so the
        // mean of both gives one half.
        Assert.Equal(0.5f, LevelData.I.GetProgress(5, (levels[4].Exp + levels[5].Exp) / 2), 0.01f);
        // The last level has no next one and counts as full whatever the experience; too little
        // experience gives 0, not a negative share.
        Assert.Equal((1, 0), (LevelData.I.GetProgress(levels[^1].Id, 0), LevelData.I.GetProgress(5, 0)));
    }
}
