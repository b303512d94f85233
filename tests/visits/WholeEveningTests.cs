/*
 * Runs one guest against a server in a process of its own, which can be killed and started again.
 * The guest chats with a second player, is thrown out when the same device signs in elsewhere,
 * returns, and then lives through a server restart. CheckThatAllIsThere runs after the first entry
 * and again at the end, so the restart must leave the same state as a fresh start.
 */
namespace Tolvix.Tests;

public sealed class WholeEveningTests : ServerProcessTest
{
    [Fact]
    public void A_guest_meets_others_is_thrown_out_comes_back_and_outlives_the_server()
    {
        Process.Start();
        Launch();
        EnterAsGuest();
        var id = AccountData.I.UserId;
        CheckThatAllIsThere();

        var room = GlobalApp.Resolve<IChatManager>().GetJoinedPublicChanel()!;
        var friend = Run(() => TestPlayer.Guest(() => Address));
        var line = Run(() => friend.Connect());
        // The friend has to be in the room before the guest writes, in order to receive the
        // message.
        Run(() => line.Ask("chat.join", new { type = "room", targetId = NodejsChatManager.PublicRoomId }));
        GlobalApp.Resolve<IChatManager>().SendMessage(room.Id, """{"Message":"chào"}""", false).Forget();
        Live(() => room.History.Count == 1);
        Assert.Equal((id, "chào"), Run(async () =>
        {
            var message = (await line.Next("chat.send"))["data"]!;
            return ((string)message["userId"]!, (string)message["content"]!["Message"]!);
        }));
        Run(() => line.Ask("chat.send", new { channelId = room.Id, content = new { Message = "xin chào" } }));
        Live(() => room.History.Count == 2);
        // The newest message stands first: the friend's, sent second, is at index 0.
        Assert.Equal(friend.Id, room.History[0].SenderId);

        // The same device id yields the same account, and its second connection is what pushes the
        // first one out.
        var elsewhere = Run(() => TestPlayer.Guest(() => Address, GlobalApp.Resolve<ISystemInfo>().DeviceId));
        Assert.Equal(id, elsewhere.Id);
        var otherLine = Run(() => elsewhere.Connect());
        Do("PositiveCustom");
        Live(() => !LobbyController.I.Exists());
        Assert.DoesNotContain(GlobalApp.Resolve<IReconnectableSockets>().All, static socket => socket.IsValid);
        ReturnToLobby();
        Assert.Equal("single_socket", (string)Run(() => otherLine.Next("notification"))["type"]!);

        Process.Kill();
        Process.Start();
        // The loss has to be seen first, or the next wait would hold before anything was noticed.
        Live(() => Reconnector.I!.IsReconnecting);
        Live(() => !Reconnector.I!.IsReconnecting);
        Assert.False(UIManager.I!.IsUIWaitingActive());
        Assert.Equal(id, AccountData.I.UserId);
        CheckThatAllIsThere();
    }

    void CheckThatAllIsThere()
    {
        Assert.True(LobbyController.I.Exists() && AccountData.I.IsValid && InventoryData.I.State == DataState.Loaded);

        var tables = GlobalApp.Resolve<IConfigAll>();
        var saved = GlobalApp.Resolve<ILocalBaseStore>();
        Assert.Equal(18, tables.Bootstrap!.assets!.Length);
        // Each table the server lists must be stored locally with the same checksum.
        Assert.All(tables.Bootstrap.assets, table => Assert.Equal(table.checksum, saved.GetConfig(table.type!)!.Checksum.Value));

        Assert.Equal(3, GlobalApp.Resolve<IReconnectableSockets>().All.Count(static socket => socket.IsValid));
        Assert.Equal("no_unfinished_table", Ask(GlobalApp.Resolve<ITLMN2Server>(), "tlmn.tableInfo"));
        Assert.Equal("no_unfinished_table", Ask(GlobalApp.Resolve<IXDGameServer>(), "xidach.tableInfo"));
    }

    /// <summary>
    /// Returns the code of the server's answer, so a refusal such as "no_unfinished_table" can be
    /// compared as a plain string.
    /// </summary>
    string? Ask<TCommand>(ITableSocket<TCommand> socket, string question)
    {
        var answer = new AsyncAction<EmptyRpcData>();
        World.StartRoutine(socket.SendCoroutine(question, answer, new EmptyRpcData()));
        Live(() => answer.IsDone);
        return answer.CodeStr;
    }
}
