/*
 * Brings the player from the lobby to a table in several ways: by a friend's number and password,
 * by a game with its stakes and energy, by a ranked match, and by an invitation. The other players
 * are clients without a window, whose answers show what the server holds. Table is the common sign
 * of success, since null means that the player sits nowhere. Leave waits for that null, so that
 * each new way begins without a table.
 */
using Microsoft.Xna.Framework.Input;
using static Tolvix.Protocol.TLMN2Modals;

namespace Tolvix.Tests;

/// <summary>From the lobby to a table, by what can be seen and pressed.</summary>
public sealed class MatchEntryTests : TableVisitTest
{
    /// <summary>
    /// Null without TLMN2Data as well as without a table, so a pattern on it simply fails while
    /// nothing is there. It is read anew at each use, which the waits depend on.
    /// </summary>
    static ITLMN2TableData? Table => TLMN2Data.I?.Data;

    [Fact]
    public void Friends_find_each_others_tables_by_number_and_password()
    {
        Launch();
        EnterAsGuest();
        var friend = Run(async () => await TienLenClient.Connect(Server, await Server.Guest()));

        Do("Friends");
        Live(static () => !UIManager.I!.IsUIWaitingActive());
        Do("OpenTable");
        Do("@[Button] Mode demla");
        // The tags in the name must reach the friend unchanged, as the comparison below shows.
        Fill("TableName", "Nhà <b>mình</b>", "Pass", "tám");
        Do("@[Button] Create");
        Live(static () => Table is { Settings.IsFriendMode: true });
        var mine = Run(() => friend.Send<FindCasualTableByNumberOutput>("findCasualTableByNumber", new { numberId = TLMN2Data.I.Data!.NumberId })).table!;
        Assert.Equal(("Nhà <b>mình</b>", TLMN2Mode.DemLa, CreateTableInput.HiddenPassword), (mine.settings!.name, mine.settings.mode, mine.settings.password));
        // The friend is shown HiddenPassword in place of the real password. Sending that back must
        // be refused like any other wrong word, and only "tám" opens the table.
        Assert.Equal("error.wrong_password", Run(() => friend.Refused("viewCasualTable", new ViewCasualTableInput { tableId = mine.id, password = CreateTableInput.HiddenPassword })));
        Run(() => friend.Send("joinSpecificTable", new JoinSpecificTableInput { tableId = mine.id, password = "tám" }));
        Live(static () => Table!.GetPlayers().Count() == 2);
        Leave();

        var theirs = Run(async () =>
        {
            // The friend still sits at the first table and has to leave it before opening one of
            // his own.
            await friend.Send("requestLeaveTable", new { });
            return (await friend.Send<CreateTableOutput>("createCasualTable",
                new CreateTableInput { category = TLMN2Category.Casual, mode = TLMN2Mode.Normal, betAmount = 100, name = "Bàn kín", password = "chín", maxPlayers = 2 })).table!;
        });
        // The form lies beside the list, not over it.
        Live(static () => !UIManager.I!.IsUIWaitingActive());
        Do("@[Button] InputRoom");
        Fill("RoomNumber", $"{theirs.numberId}");
        Do("@[Button] Submit");
        // Waits for the form to close and for the found table to be first in the list. An empty
        // list, or one that still begins with another table, doesn't match.
        Live(() => !Sees("@[Input] RoomNumber") && FriendModeController.Instance!.GetItems() is [{ tlmn2Match: var first }, ..] && first.Id == theirs.id);
        World.Step();
        // The cell gets a name of its own, because Do finds controls by name. The step before it
        // gives the list a frame to show the new items, so that there is a visible cell.
        See("@[ReusableScrollView] Grid").Get<UIReusableScrollView>()!.GetVisibleCell(FriendModeController.Instance!.GetItems()[0])!.Host.Name = "Found";
        Do("Found");
        Fill("Password", "tám");
        Do("@[Button] Submit");
        Do("Ok");
        // A wrong password leads to no table but leaves the form open, so the right one can be
        // written into the same field.
        Assert.Null(Table);
        Fill("Password", "chín");
        Do("@[Button] Submit");
        Live(() => Table?.Id == theirs.id);
        Leave();
        Live(static () => !UIManager.I!.IsUIWaitingActive());
        Do("@[Button] Close");
        Press(Keys.Escape);
        Live(static () => LobbyController.I!.Host.ActiveInTree);
    }

    [Fact]
    public void A_game_its_stakes_and_the_energy_for_it_lead_to_a_table_and_are_remembered()
    {
        Launch();
        EnterAsGuest();
        Do("TienLen");
        Assert.Equal("1K - 2K", Read("@[Text] BetRange"));
        Do("@[Toggle] Solo");
        Do("@[Button] Plus");
        Assert.Equal("3K - 5K", Read("@[Text] BetRange"));

        // Who hasn't enough to play anywhere is led to the tables that fit, or to some gold.
        Do("@[Button] Close");
        // Kept because the next lines change the purse. It is put back before the first table is
        // asked for.
        var gold = (long)AccountData.I.Gold;
        // Three purses are tried. 12,000 is less than the 13K that the message asks for, 20,000 is
        // enough and leads to the stakes of 3K - 5K, and 2,000 is less than the 3K needed for
        // Xizach.
        AccountData.I.SetGold(12_000, false);
        Do("@[Button] QuickPlay");
        Assert.Equal("You need 13K gold to sit down here.", Read("@[Text] Title"));
        Do("@[Button] Close");
        AccountData.I.SetGold(20_000, false);
        Do("@[Button] QuickPlay");
        Assert.Equal("3K - 5K", Read("@[Text] BetRange"));
        AccountData.I.SetGold(2_000, false);
        Do("@[Toggle] Xizach");
        Do("@[Button] Play");
        Assert.Equal("You need 3K gold to sit down here.", Read("@[Text] Title"));
        Do("@[Button] Close");
        Do("@[Toggle] Solo");
        AccountData.I.SetGold(gold, false);

        // Too tired, until some Vora helps.
        StaminaData.I.SetStamina(StaminaData.SatPhat, 24);
        Do("@[Button] Play");
        Do("@[Button] Vora");
        Do("Ok");
        Live(static () => VFXCollectAnyItems.I is { IsPlaying: true });
        // Bought energy may go above the full mark. It is read while the effect plays, and Play is
        // pressed only when that is over.
        Assert.Equal("125/100", Read("@[Text] Enery"));
        Live(static () => !VFXCollectAnyItems.I!.IsPlaying);
        Do("@[Button] Play");
        Live(static () => Table is { Settings: { Category: TLMN2Category.SatPhat, MaxPlayers: 2 } });
        // The bet is the lower end of the chosen 3K - 5K, and the two seats come from the Solo
        // toggle.
        Assert.Equal(3000, Table!.Settings.BetAmount.GetQuantity());
        Leave();

        // A bet that is too high for the purse leads to no table.
        for (var step = 0; step < 5; step++) Do("@[Button] Plus");
        Do("@[Button] Play");
        Assert.Equal("You need 10M gold to sit down here.", Read("@[Text] Title"));
        Do("@[Button] Close");
        Do("@[Button] Close");

        Do("TienLen");
        // The choice must have outlived the closed window, even though the last stakes led to no
        // table.
        Assert.True(See("@[Toggle] Solo").Get<Toggle>()!.IsOn);
        Assert.Equal("From 2M", Read("@[Text] BetRange"));

        Server.Tests.Give(AccountData.I.UserId, ItemIds.Gold, 10_000_000);
        // The ranked match is asked for in code, not by a button. The gold for it is given on the
        // server beforehand, not with SetGold.
        TLMN2GameSpawner.MatchMaking(TLMN2Category.Ranked, 0, 0, isReadonly: false, minCurrency: 0, isRanked: true);
        Live(static () => Table is { Settings.IsRankingMatch: true });
        Leave();
    }

    [Fact]
    public void A_friends_invitation_waits_as_long_as_the_table()
    {
        Launch();
        EnterAsGuest();
        var me = AccountData.I.UserId;
        var host = Run(Server.Guest);
        var lobby = Run(() => host.Connect());
        var tables = Run(() => TienLenClient.Connect(Server, host));
        Run(() => host.Ask(new AddFriend { friend_id = me }));
        var requests = FriendData.I.GetFriends(FriendState.Pending, true);
        // The condition renews its own request. An unfinished one gives false and is left alone,
        // an empty answer gives false and is asked for again, and an answer with somebody in it
        // ends the wait. Result is read only after completion, so the program is never blocked by
        // it.
        Live(() =>
        {
            if (requests is not { IsCompleted: true, Result: [] }) return requests.IsCompleted;
            requests = FriendData.I.GetFriends(FriendState.Pending, true);
            return false;
        });
        FriendData.I.AcceptFriendRequest(Assert.Single(requests.Result)).Forget();
        Live(() => GlobalApp.Resolve<IChatManager>().GetFriendChanel(host.Id) != null);
        // The host joins the talk over his own connection. Invite needs the id of this channel, so
        // it can't be called earlier.
        var channel = (string)Run(() => lobby.Ask("chat.join", new { type = "direct", targetId = me }))["data"]!["channelId"]!;

        // Who plays elsewhere is asked afterwards.
        TLMN2GameSpawner.QuickPlay();
        Live(() => Table != null && Sees("@[Button] Exit"));
        var isHeard = false;
        // Listening begins before the invitation is sent, or it could be missed. Once it has been
        // heard, the missing Ignore toggle shows that it is held back, not merely late.
        GlobalApp.Resolve<IChatManager>().GetFriendChanel(host.Id)!.OnMessage += _ => isHeard = true;
        Invite();
        Live(() => isHeard);
        Assert.False(Sees("@[Toggle] Ignore"));
        Leave();
        Live(() => Sees("@[Toggle] Ignore"));

        // When the host leaves, his table no longer holds the invitation, which must vanish by
        // itself. He also has to be free before he can open the next table.
        Run(() => tables.Send("requestLeaveTable", new { }));
        Live(() => !Sees("@[Toggle] Ignore"));
        var table = Invite();
        Hurry(() => Sees("@[Toggle] Ignore"));
        // The second invitation must still be there after this long while, because its table is.
        // Accepting it must lead to exactly the table whose id was kept.
        Play(30);
        Do("@[Button] OK");
        Live(() => Table?.Id == table);

        // Opens a table, sends its id and password through the friends' talk and returns the id.
        // The table comes first, because the message has to name it.
        string Invite() => Run(async () =>
        {
            var wish = new CreateTableInput { category = TLMN2Category.Casual, mode = TLMN2Mode.Normal, betAmount = 100, name = "Nhà mình", password = "chín", maxPlayers = 4 };
            var id = (await tables.Send<CreateTableOutput>("createCasualTable", wish)).table!.id!;
            var invitation = WireJson.Write(new FriendGameInvitation { matchId = id, password = "chín", bet = new() { silver = 100 } });
            await lobby.Ask("chat.send", new { channelId = channel, content = new { Type = ChatModel.TYPE_INVITE_MATCH, Message = invitation } });
            return id;
        });
    }

    /// <summary>By the table's own button. A match that has begun is first played to its end, slowly, because nobody plays here.</summary>
    void Leave()
    {
        // The button may come late, so it is waited for before the click. Leaving is complete only
        // when the table is gone and its screen is off the stack, since the callers go on in the
        // windows beneath.
        Live(() => Sees("@[Button] Exit"));
        Click("@[Button] Exit");
        Hurry(static () => Table == null && UIManager.I!.GetOnStack<TLMN2GameSpawner>() == null, 600);
    }
}
