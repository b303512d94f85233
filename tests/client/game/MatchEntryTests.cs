/*
 * Drives the level screen, the list of friends' tables and the form for a new table against a fake
 * match server. The tests change the signed-in player's data or the server's rooms directly, let
 * some time play, and then read what the screen shows. The waits matter, because the list is
 * fetched again at intervals and a message needs time to appear and to vanish.
 */
using static Tolvix.Protocol.TLMN2Modals;

namespace Tolvix.Tests;

/// <summary>What the screens before a table show, and what they refuse.</summary>
public sealed class MatchEntryTests : UITest
{
    readonly SampleMatch server = new();

    public MatchEntryTests()
    {
        SampleServer.SignIn();
        Services.Serve<ITLMN2Server>(server);
    }

    [Fact]
    public void The_level_screen_shows_the_way_to_each_level()
    {
        // The own level, what was collected for it, quests done, the chosen level; then the bar and the words beside it.
        foreach (var (level, exp, quest, chosen, bar, words) in new[]
        {
            (3, 300, 3, 4, 0.25f, "50 / 200 Exp"),
            (3, 460, 3, 4, 1f, "200 / 200 Exp"),
            (3, 300, 4, 4, 0.25f, "50 / 200 Exp"),
            (3, 300, 3, 5, 0f, "0 / 250 Exp"),
            (3, 300, 3, 2, 1f, "100 / 100 Exp"),
            (12, 4310 + 83, 12, 13, 0.1f, "83 / 830 Exp"),
            (60, 300_000, 60, 60, 1f, "9.380 / 9.380 Exp"),
        })
        {
            // The loaded response is changed in place, and the screen is shown anew for each row
            // to pick it up.
            var mine = LevelData.I.Response!;
            (mine.level, mine.exp, mine.currentCompletedQuestLevel) = (level, exp, quest);
            UI.Show<LevelController>();
            Play(0.3);
            var list = See("@[UICollection] AllLevelReward").Get<UICollection>()!;
            // The screen opens on the next level, the fourth cell at level 3, and on the last cell
            // from level 10 on.
            Assert.Equal(level < 10 ? level + 1 : list.GetData().Length, Array.IndexOf(list.GetData(), list.GetSelectedCell()) + 1);
            if (list.GetData().FirstOrDefault(cell => ((UICellLevelRewardAllData)cell).level == chosen) is { IsSelected: false } other) list.SelectCell(other, true);
            // Of 300 Exp at level 3, 250 belong to the levels before, which leaves 50 of 200 or
            // 0.25. With 460 it would be 210, cut to 200. A level already reached shows a full
            // bar, one beyond the next an empty bar.
            Assert.Equal((bar, words), (MathF.Round(See("@[Slider] sliderLevelProgress").Get<Slider>()!.Value, 2), Read("@[Text] sliderLevelProgressText")));
            // A reached level has the full mark. The other mark is for a level whose quests are
            // done but whose Exp is still missing, as with quests 4 and level 3.
            Assert.Equal((level >= chosen, quest >= chosen && level < chosen), (Sees("@QuestDoneIndicator"), Sees("@SubQuestDoneIndicator")));
            Press(Microsoft.Xna.Framework.Input.Keys.Escape);
        }
    }

    [Fact]
    public void The_list_of_friends_tables_renews_itself_while_nothing_covers_it()
    {
        server.Rooms = [Room(1, 500), Room(2, 100), Room(3, 900)];
        var rooms = UI.Show<FriendModeController>()!;
        Play(0.2);
        Assert.Equal([1, 2, 3], Numbers());
        // Order -1 puts the highest bet first: 900, 500, 100. A new filter restores the server's
        // order.
        rooms.Filter = new() { Order = -1 };
        Assert.Equal([3, 1, 2], Numbers());
        rooms.Filter = new();

        server.Rooms = [Room(2, 100), Room(7, 100)];
        UI.Show<FilterRoomController>();
        // Six seconds are enough for a renewal, as the same wait after hiding the filter shows, so
        // the old numbers here mean that the covered list did not ask.
        Play(6);
        Assert.Equal([1, 2, 3], Numbers());
        UI.Hide<FilterRoomController>();
        Play(6);
        Assert.Equal([2, 7], Numbers());

        // A number that nobody can be asked about does no harm.
        Click("@[Button] InputRoom");
        // This is more than a 32-bit number can hold, the largest being 2,147,483,647.
        World.Input.Type("99999999999");
        Click("@[Button] Submit");
        Play(0.5);
        Assert.Equal(LocalizationManager.I!.Get("INVALID_ROOM_NUMBER_INPUT"), Read("@[Text] Message"));
        Click("@[Button] Close");

        // Null makes the fake server fail, which must read differently from an empty list.
        server.Rooms = null;
        Play(6);
        Assert.Equal(LocalizationManager.I.Get("ROOM_LIST_FAILED"), Read("NoTables"));

        int[] Numbers() => [.. rooms.GetItems().Select(static room => room.tlmn2Match.NumberId)];
    }

    [Fact]
    public void Only_a_table_that_can_be_paid_for_is_opened()
    {
        UI.Show<CreateTableController>();
        // With 86,400 silver, of which card counting takes thirteen bets.
        Assert.Equal(3, See("@[Slider] Bet").Get<Slider>()!.Max);
        Click("@[Button] Mode demla");
        Assert.Equal(3, See("@[Slider] Bet").Get<Slider>()!.Max);
        See("@[Input] TableName").Get<TextInput>()!.Text = "";
        Refuses("CREATE_TABLE_MATCH_NAME_EMPTY");
        // The name is still empty here, so the lack of silver has to be noticed before the name.
        AccountData.I.SetSilver(50, true);
        Refuses("code_not_enough_silver_to_play");
        Click("@[Button] Mode 1234");
        Assert.Equal("0", Read("@[Text] Bet"));
        AccountData.I.SetSilver(0, true);
        Refuses("code_not_enough_silver_to_play");

        void Refuses(string key)
        {
            Click("@[Button] Create");
            Play(0.5);
            Assert.Equal(LocalizationManager.I!.Get(key), Read("@[Text] Message"));
            // Waits until the message has gone. Two refusals in a row expect the same words, and
            // the second could otherwise pass on the old message.
            Play(4);
        }
    }

    static ListCasualTableOutput Room(int number, long bet) => new()
    {
        id = $"{number}", numberId = number, state = TLMN2TableState.Initial,
        settings = new() { category = TLMN2Category.Casual, mode = TLMN2Mode.Normal, betAmount = bet, currency = "silver", name = "Bàn", maxPlayers = 4 },
    };
}
