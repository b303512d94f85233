namespace Tolvix.Tests;

public sealed class ReconnectorTests : ServerTest
{
    readonly TestScreens screens = new();
    readonly NodejsWebSocketManager socket;
    readonly NodejsChatManager chat = new();
    readonly NodejsOnlineStatus presence = new();
    bool isLost;

    public ReconnectorTests()
    {
        Reconnector.ManualLogout = false;
        App.Serve<IConnectionScreens>(screens);
        App.Serve<IAlerts>(screens);
        App.Serve<ITableState>(screens);
        App.Serve<IFeatureDataManager, FeatureDataManager>(() => new SceneObject("Data").Add<FeatureDataManager>(), GlobalApp.Mode.NoneLazy);
        App.Serve<ISocketManager>(socket = new SceneObject("Socket").Add<NodejsWebSocketManager>());
        App.Serve<ILocalBaseStore>(new TestStore());
        App.Serve<IReconnectableSockets>(new TestSockets(socket));
        App.Serve<IChatManager>(chat);
        App.Serve<IOnlineStatus>(presence);
        chat.Initialize();
        presence.Initialize();
        new SceneObject("Reconnector").Add<Reconnector>();
        socket.OnDisconnected += _ => isLost = true;
        Assert.True(Await(AccountData.I.DoOpenSocketLoop(0, 0.1f)).IsSuccess);
    }

    [Fact]
    public void A_lost_lobby_comes_back_with_its_chat_and_friends()
    {
        var friend = Run(Server.Guest);
        var line = Run(() => friend.Connect());
        Run(() => friend.Ask(new AddFriend { friend_id = Authentication.UserId }));
        var requests = Await(FriendData.I.GetFriends(FriendState.Pending, true));
        FriendData.I.AcceptFriendRequest(Assert.Single(requests)).Forget();
        Await(() => chat.GetFriendChanel(friend.Id) != null);
        Await(chat.JoinPublicChat());

        var returns = 0;
        void Count() => returns++;
        Reconnector.OnReconnected += Count;
        Server.Tests.DropLobby(Authentication.UserId);
        Await(() => chat.GetJoinedPublicChanel() == null);
        PlayWhile(() => returns == 0);
        Reconnector.OnReconnected -= Count;
        ExpectError("Socket_Closed");
        Assert.Equal("wait, go on", screens.Story);
        Await(() => chat.GetJoinedPublicChanel() != null && chat.GetFriendChanel(friend.Id) != null);
        Assert.True(presence.GetStatus(friend.Id).Online);
        line.DisposeAsync().AsTask().Forget();
        Await(() => !presence.GetStatus(friend.Id).Online);
    }

    [Fact]
    public void A_sign_in_elsewhere_ends_this_one_and_is_left_alone()
    {
        Await(NotificationData.I.Load(true));
        var other = Run(() => TestSocket.Connect(new Uri(Server.Local.Address), "", WireJson.Write(new { token = Authentication.UserId, bearer = Authentication.AccessToken })));
        Await(() => screens.Story != "");
        Assert.Equal("CONFLICT_LOGIN_MSG, restart", screens.Story);
        Assert.False(Authentication.IsLogin);
        Play(25);
        Assert.False(socket.IsValid);
        Assert.False(other.Closed.IsCompleted);
    }

    [Fact]
    public void Who_leaves_on_purpose_stays_out()
    {
        Reconnector.ManualLogout = true;
        Server.Tests.DropLobby(Authentication.UserId);
        Await(() => isLost);
        Play(25);
        Reconnector.ManualLogout = false;
        ExpectError("Socket_Closed");
        Assert.False(socket.IsValid);

        PlayWhile(() => !socket.IsValid);
        Assert.Equal("", screens.Story);
    }

    [Fact]
    public void When_nothing_helps_the_start_scene_does()
    {
        screens.IsInGame = true;
        Authentication.CanReconnect = false;
        Server.Tests.DropLobby(Authentication.UserId);
        Await(() => screens.Story.EndsWith("restart"));
        ExpectError("Socket_Closed");
        Assert.Equal("RECONNECT_MESSAGE, wait, code_network_failed_to_reconnect, go on, restart", screens.Story);
        Assert.False(Authentication.IsLogin);
    }

    /// <summary>Lets some game time pass, slowly enough for the server to answer.</summary>
    void PlayWhile(Func<bool> condition) => Await(() =>
    {
        World.Step(0.01);
        return !condition();
    });

    sealed class TestStore : LocalBaseStore
    {
        public override IDatabase Database { get; } = new LocalDatabase(Directory.CreateTempSubdirectory("tolvix-").FullName);
    }

    sealed class TestSockets(params IReconnectableSocket[] all) : IReconnectableSockets
    {
        public IReadOnlyList<IReconnectableSocket> All => all;
    }
}
