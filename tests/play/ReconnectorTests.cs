/*
 * Checks how the client gets its connections back after a loss, and when it must not try. Tests
 * cut the lobby connection, restart the server or sign in elsewhere, then let frames pass until
 * the state they wait for is reached. Screens.Story joins what a person would have seen with
 * commas, so comparing it whole also finds a message shown twice. Screens.IsInGame and
 * Screens.Choice set the situation beforehand.
 */
namespace Tolvix.Tests;

public sealed class ReconnectorTests : LobbyTest
{
    [Fact]
    public void A_lost_lobby_comes_back_with_its_chat_and_friends()
    {
        var friend = Run(Server.Guest);
        var line = Run(() => friend.Connect());
        Run(() => friend.Ask(new AddFriend { friend_id = UserId }));
        var requests = Await(FriendData.I.GetFriends(FriendState.Pending, true));
        FriendData.I.AcceptFriendRequest(Assert.Single(requests)).Forget();
        Await(() => Chat.GetFriendChanel(friend.Id) != null);
        Await(Chat.JoinPublicChat());
        RedDotManager.I.Init();

        LoseLobby();
        // The channel has to be gone first, or the wait below could end before anything was joined
        // again.
        Assert.Null(Chat.GetJoinedPublicChanel());
        PlayWhile(() => Chat.GetJoinedPublicChanel() == null || Chat.GetFriendChanel(friend.Id) == null);
        Assert.Equal("wait, go on", Screens.Story);
        Await(static () => RedDotManager.I.HasRedDot("mail"));
        Assert.True(Presence.GetStatus(friend.Id).Online);
        // The friend goes offline after the return, which shows that news about friends arrives
        // over the new connection.
        line.DisposeAsync().AsTask().Forget();
        Await(() => !Presence.GetStatus(friend.Id).Online);
    }

    [Fact]
    public void A_match_out_of_step_gets_a_new_connection()
    {
        var returns = 0;
        Reconnector.OnReconnected += Count;
        // Also while game time stands still, as in a paused replay.
        World.Time.Scale = 0;
        TienLen.ForceErrorDisconnect();
        PlayWhile(() => returns == 0);
        Reconnector.OnReconnected -= Count;
        Assert.True(TienLen.IsValid);
        // The match gets its new connection without the session being reported as ended.
        Assert.Empty(Ends);

        // As a local function it can be taken off the event again by name, so that no later return
        // is counted.
        void Count() => returns++;
    }

    [Fact]
    public void A_server_that_starts_again_finds_its_players_again()
    {
        var id = UserId;
        var gold = (long)AccountData.I.Gold;
        Run(async () =>
        {
            await Server.Restart();
            return true;
        });
        Await(() => Ends.Count == 1);
        for (var i = 0; i < 3; i++) ExpectError("Socket_Closed");
        PlayWhile(() => Screens.Story != "wait, go on");
        Assert.All(GlobalApp.Resolve<IReconnectableSockets>().All, static socket => Assert.True(socket.IsValid));
        // Id and gold were noted before the restart, so the same account must have come back, not
        // a new one.
        Assert.Equal((id, gold), (UserId, (long)AccountData.I.Gold));
    }

    [Fact]
    public void Sockets_that_notice_a_loss_one_after_the_other_say_it_once()
    {
        Screens.IsInGame = true;
        LoseLobby();
        PlayWhile(() => !Screens.Story.EndsWith("go on"));
        LoseLobby();
        // The first loss shows RECONNECT_MESSAGE because a game is on. The second adds just
        // another wait and go on, without the message.
        PlayWhile(() => Screens.Story != "RECONNECT_MESSAGE, wait, go on, wait, go on");
    }

    [Fact]
    public void A_minimised_window_connects_again_when_it_comes_back()
    {
        World.Pause(true);
        LoseLobby();
        // In 25 seconds of play nothing is tried or shown while the window is paused. The return
        // starts after Pause(false).
        Play(25);
        Assert.Equal((false, ""), (Socket.IsValid, Screens.Story));
        World.Pause(false);
        PlayWhile(() => Screens.Story != "wait, go on");
        Assert.True(Socket.IsValid);
    }

    [Theory]
    [InlineData(AlertButton.PositiveCustom, true)]
    [InlineData(AlertButton.NegativeCustom, false)]
    public void A_sign_in_elsewhere_ends_this_one_and_is_left_alone(AlertButton choice, bool comesBack)
    {
        Screens.Choice = choice;
        // Connects with the same user and access token from outside the client, which makes the
        // server end the client's own connection.
        var other = Run(() => TestSocket.Connect(new Uri(Server.Local.Address), "", WireJson.Write(new { token = UserId, bearer = Authentication.AccessToken })));
        Await(() => Screens.Story.EndsWith("restart"));
        Assert.Equal("CONFLICT_LOGIN_MSG, restart", Screens.Story);
        Assert.False(Authentication.IsLogin);
        // Leaves time for a reconnection that must not happen, since it would push the other one
        // out in turn.
        Play(25);
        Assert.False(Socket.IsValid);
        Assert.False(other.Closed.IsCompleted);
        // The positive choice keeps the saved login for the next start, the negative one empties
        // it.
        Assert.Equal(comesBack, GlobalApp.Resolve<ILocalBaseStore>().LastLogin.Value != "");
    }

    [Fact]
    public void Who_leaves_on_purpose_stays_out()
    {
        Authentication.ManualLogout = true;
        LoseLobby();
        Play(25);
        Assert.False(Socket.IsValid);

        // The loss is the same as before. Once the flag is off the socket comes back, and up to
        // then nothing has been shown.
        Authentication.ManualLogout = false;
        PlayWhile(() => !Socket.IsValid);
        Assert.Equal("", Screens.Story);
    }

    [Fact]
    public void When_nothing_helps_the_start_scene_does()
    {
        Screens.IsInGame = true;
        // Device sign-in is refused up to fifteen times so that the tries run out and the client
        // gives up. The failure message then comes before the restart, and the login is gone.
        Server.Tests.Faults.Refuse("api/auth/device", "api.error", 15);
        LoseLobby();
        PlayWhile(() => !Screens.Story.EndsWith("restart"));
        Assert.Equal("RECONNECT_MESSAGE, wait, code_network_failed_to_reconnect, go on, restart", Screens.Story);
        Assert.False(Authentication.IsLogin);
    }
}
