namespace Tolvix.Tests;

/// <summary>A signed-in guest with all sockets open and everything that hangs on them.</summary>
public abstract class LobbyTest : PlayTest
{
    protected LobbyTest()
    {
        App.Serve<IConnectionScreens>(Screens);
        App.Serve<IAlerts>(Screens);
        App.Serve<ITableState>(Screens);
        App.Serve<ISocketManager>(Socket = new SceneObject("Socket").Add<NodejsWebSocketManager>());
        TienLen = new SceneObject("Tien Len").Add<TLMN2Server>();
        App.Serve<IReconnectableSockets>(new UserSockets(Socket, new SceneObject("Xi Dach").Add<XDGameServer>(), TienLen));
        App.Serve<IChatManager>(Chat);
        App.Serve<IOnlineStatus>(Presence);
        Chat.Initialize();
        Presence.Initialize();
        new SceneObject("Reconnector").Add<Reconnector>();

        Assert.Equal("OK", Await(Authentication.Login(LoginMode.GuestCreate, null, null)).Message);
        Assert.Equal("OK", Await(AccountData.I.DoOpenSocketLoop(0, 0.1f)).Message);
        Socket.OnDisconnected += Ends.Add;
    }

    private protected TestScreens Screens { get; } = new();
    protected NodejsWebSocketManager Socket { get; }
    protected TLMN2Server TienLen { get; }
    protected NodejsChatManager Chat { get; } = new();
    protected NodejsOnlineStatus Presence { get; } = new();

    /// <summary>How the lobby's connections ended.</summary>
    protected List<DisconnectCode> Ends { get; } = [];

    protected string UserId => AccountData.I.UserId;

    public override void Dispose()
    {
        foreach (var socket in GlobalApp.Resolve<IReconnectableSockets>().All) socket.Close();
        base.Dispose();
    }

    /// <summary>Lets the server's side work while no frame is played.</summary>
    protected static T Run<T>(Func<Task<T>> work) => Task.Run(work).GetAwaiter().GetResult();

    /// <summary>Lets game time pass: fast, but no faster than the server's while a connection opens.</summary>
    protected void PlayWhile(Func<bool> condition) => Await(() =>
    {
        World.Step(GlobalApp.Resolve<IReconnectableSockets>().All.Any(static socket => socket.IsOpening) ? 0.001 : 0.01);
        return !condition();
    });

    protected void LoseLobby()
    {
        var before = Ends.Count;
        Server.Tests.DropLobby(UserId);
        Await(() => Ends.Count > before);
        ExpectError("Socket_Closed");
    }
}
