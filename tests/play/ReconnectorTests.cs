namespace Tolvix.Tests;

public sealed class ReconnectorTests : ServerTest
{
    readonly TestScreens screens = new();
    readonly NodejsWebSocketManager socket;
    readonly NodejsChatManager chat = new();
    readonly NodejsOnlineStatus presence = new();

    public ReconnectorTests()
    {
        App.Serve<IConnectionScreens>(screens);
        App.Serve<IAlerts>(screens);
        App.Serve<IFeatureDataManager, FeatureDataManager>(() => new SceneObject("Data").Add<FeatureDataManager>(), GlobalApp.Mode.NoneLazy);
        App.Serve<ISocketManager>(socket = new SceneObject("Socket").Add<NodejsWebSocketManager>());
        App.Serve<IReconnectableSockets>(new TestSockets(socket));
        App.Serve<IChatManager>(chat);
        App.Serve<IOnlineStatus>(presence);
        chat.Initialize();
        presence.Initialize();
        new SceneObject("Reconnector").Add<Reconnector>();
        Assert.True(Await(AccountData.I.DoOpenSocketLoop(0, 0.1f)).IsSuccess);
    }

    [Fact]
    public void A_lost_lobby_comes_back_with_its_chat()
    {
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
        Await(() => chat.GetJoinedPublicChanel() != null);
    }

    [Fact]
    public void Who_leaves_on_purpose_stays_out()
    {
        Reconnector.ManualLogout = true;
        Server.Tests.DropLobby(Authentication.UserId);
        Await(() => !socket.IsValid);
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
        screens.IsTableOpen = true;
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

    sealed class TestSockets(params IReconnectableSocket[] all) : IReconnectableSockets
    {
        public IReadOnlyList<IReconnectableSocket> All => all;
    }
}

/// <summary>Notes what a player would see, and answers every question at once.</summary>
sealed class TestScreens : IConnectionScreens, IAlerts
{
    readonly List<string> story = [];

    public event Action? Changed;

    public string Story => string.Join(", ", story);
    public bool IsOpen => false;
    public bool IsTableOpen { get; set; }
    public bool IsLobbyReady => true;

    public void ShowWaiting() => story.Add("wait");
    public void HideWaiting() => story.Add("go on");
    public void RenewPublicChat() => Changed?.Invoke();
    public void HideAll() => story.Add("hide");
    public void Restart(bool silent) => story.Add("restart");

    public AsyncAction<AlertButton> ShowAlert(string title, string message, params AlertButton[] commands) => ShowAlert_LOC(title, message, commands);

    public AsyncAction<AlertButton> ShowAlert_LOC(string titleKey, string messageKey, params AlertButton[] commands)
    {
        story.Add(messageKey);
        return AsyncAction<AlertButton>.FromResult(true, commands[0]);
    }
}
