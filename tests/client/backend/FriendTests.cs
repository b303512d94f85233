/*
 * Runs the friend list, the chat and the online status together, with both of their servers played
 * by the test. Friend requests go over HTTP to the peer, while notifications and chat messages
 * come in through TestLobby, which raises the events and records what is sent. The steps of a test
 * build on the list held by FriendData, so their order matters.
 */
using Newtonsoft.Json.Linq;

namespace Tolvix.Tests;

public sealed class FriendTests : PeerTest
{
    readonly TestLobby lobby = new();
    readonly NodejsChatManager chat = new();
    readonly NodejsOnlineStatus presence = new();

    public FriendTests()
    {
        // One lobby serves as socket manager and as toasts, so a test finds sent messages and
        // shown texts in the same object. The services are bound before chat and presence are
        // initialised, so that what those look up in the app is there.
        App.Serve<ISocketManager>(lobby);
        App.Serve<IChatManager>(chat);
        App.Serve<IOnlineStatus>(presence);
        App.Serve<IFeatureDataManager, FeatureDataManager>(() => new SceneObject("Data").Add<FeatureDataManager>(), GlobalApp.Mode.NoneLazy);
        App.Serve<IToasts>(lobby);
        // TestAuthentication starts logged in and raises no event for it, so this login is
        // reported by hand.
        AuthDeviceViewStatus.Local.OnLogin(Authentication.UserId);
        chat.Initialize();
        presence.Initialize();
    }

    [Fact]
    public void Asking_whoever_asked_already_makes_friends()
    {
        // State 2 comes out as pending and 0 as connected; ba, with 3, appears in neither list.
        peer.Then("""{"code":"api.success","data":[{"id":"lan","state":2},{"id":"minh","state":0},{"id":"ba","state":3}]}""");
        Assert.Equal("lan", Ids(FriendState.Pending, true));
        Assert.True(FriendData.I.HasNewFriendRequest());
        // This clears the mark of something new, not the request itself, which is accepted next.
        FriendData.I.MarkNoFriendRequest();
        Assert.False(FriendData.I.HasNewFriendRequest());

        // Because lan has asked already, adding lan sends an acceptance instead of a new request.
        // Afterwards lan counts as connected and has a chat channel.
        Do(FriendData.I.AddFriendRequest(Profile("lan")));
        Assert.EndsWith("""accept-friend {"friend_id":"lan"}""", peer.Requests.Last());
        Assert.Equal("lan,minh", Ids(FriendState.Connected));
        Assert.True(chat.GetFriendChanel("lan") != null);

        // Neither call has anything to change, since minh is a friend already and ba is not one.
        // So the peer must not see another request.
        var requests = peer.Requests.Count;
        Do(FriendData.I.AddFriendRequest(Profile("minh")));
        Do(FriendData.I.UnFriend(new Friend(Profile("ba"), FriendState.Connected)));
        Assert.Equal(requests, peer.Requests.Count);

        // A refusal does not fail the task; its code is shown as a toast.
        peer.Then("""{"code":"no.such.user"}""");
        Do(FriendData.I.AddFriendRequest(Profile("nobody")));
        Assert.Equal("no.such.user", lobby.Toast);

        lobby.Notify("friend.remove", new { senderId = "minh" });
        Assert.Equal("lan", Ids(FriendState.Connected));
    }

    [Fact]
    public void Friends_hear_who_is_here_and_at_which_table()
    {
        // The list is loaded first, so that both friends are known when the status arrives.
        peer.Then("""{"code":"api.success","data":[{"id":"lan","state":0},{"id":"minh","state":0}]}""");
        Ids(FriendState.Connected, true);
        lobby.Notify("friend.status", new { userIds = new[] { "lan" }, isOnline = true });
        Assert.Equal((true, false), (presence.GetStatus("lan").Online, presence.GetStatus("minh").Online));

        presence.InMatch("table-7", "secret");
        // There are two friends, but lan is the one online, so one message is expected, on lan's
        // channel.
        Await(() => lobby.Sent.Count == 1);
        var sent = lobby.Sent[0];
        Assert.Equal("direct.me.lan", sent.channelId);

        // The same words, said by the friend; then by somebody who lies about who it is.
        lobby.Say("direct.me.lan", "lan", Presence("lan"));
        Assert.Equal((true, "table-7", "secret"), State("lan"));
        lobby.Say("direct.me.lan", "lan", Presence("minh"));
        Assert.Equal((false, null, null), State("minh"));

        // Going offline also clears the table and its password, although no chat message took them
        // back.
        lobby.Notify("friend.status", new { userIds = new[] { "lan" }, isOnline = false });
        Assert.Equal((false, null, null), State("lan"));

        object Presence(string userId)
        {
            // Starts from the content that the client itself sent, so the test need not know its
            // format, and replaces just the user.
            var content = JObject.FromObject(sent.content!);
            content["UserId"] = userId;
            return content;
        }

        (bool, string?, string?) State(string id) => (presence.GetStatus(id).InMatch, presence.GetStatus(id).MatchId, presence.GetStatus(id).MatchPassword);
    }

    static IPublicProfile Profile(string id) => PublicProfileImpl.FromApiProfile(new() { id = id });

    string Ids(FriendState state, bool force = false)
    {
        // Loading can need the peer, so frames are played meanwhile. The ids are sorted, which
        // makes the expected text independent of the list's order.
        var friends = FriendData.I.GetFriends(state, force);
        Await(() => friends.IsCompleted);
        return string.Join(",", friends.Result.Select(static friend => friend.Id).Order());
    }

    /// <summary>
    /// A task that fails or is cancelled never meets this condition, so the test then ends with
    /// Await's message that the peer did not answer.
    /// </summary>
    void Do(Task task) => Await(() => task.IsCompletedSuccessfully);

    /// <summary>A lobby that agrees with everything.</summary>
    sealed class TestLobby : ISocketManager, IReconnectableSocket, IToasts
    {
        public event Action<SocketNotification>? OnNotification;
        public event Action<JToken?>? OnChatSend;
        /// <summary>
        /// This event and the ones below with empty accessors drop their handlers, because the
        /// lobby never raises them.
        /// </summary>
        public event Action<DisconnectCode>? OnDisconnected { add { } remove { } }
        public event Action<ISocketMessage>? OnMessage { add { } remove { } }
        public event Action<JToken?>? OnChatJoin { add { } remove { } }
        public event Action<JToken?>? OnChatLeave { add { } remove { } }

        public List<NodejsChatDTO> Sent { get; } = [];
        public string Toast { get; private set; } = "";
        public bool MainSocket => true;
        public bool IsValid => true;
        public bool IsOpening => false;

        /// <summary>
        /// The trip through JSON gives the payload the form it would have after arriving as text,
        /// instead of the test's anonymous type.
        /// </summary>
        public void Notify(string type, object payload) =>
            OnNotification?.Invoke(WireJson.Read<SocketNotification>(WireJson.Write(new { type, payload }))!);

        /// <summary>
        /// The sender stands beside the content, so a test can let the two disagree about who is
        /// speaking.
        /// </summary>
        public void Say(string channelId, string userId, object content) =>
            OnChatSend?.Invoke(JObject.FromObject(new { data = new { channelId, userId, content } }));

        public Task EmitAsync<T>(string command, Action<T?, string?> callback, object? data, bool log)
        {
            // Chat messages are recorded and get no callback. A join is answered before the method
            // returns, with a channel named after the target: lan gives direct.me.lan. The cast
            // requires a caller whose T accepts an AppResponseDto.
            if (data is NodejsChatDTO message) Sent.Add(message);
            if (data is ChatJoinInput { targetId: var id })
                callback((T)(object)new AppResponseDto { data = JObject.FromObject(new { channelId = $"direct.me.{id}" }) }, null);
            return Task.CompletedTask;
        }

        public void Emit(string command, object? data, bool log) { }
        /// <summary>
        /// Both kinds of toast land in the same property, and a later one replaces an earlier one.
        /// </summary>
        public void Show(string text, float seconds) => Toast = text;
        public void Show_LOC(string key, float seconds) => Toast = key;
        /// <summary>
        /// Members that throw make a test fail when the client takes a way that the test has not
        /// foreseen.
        /// </summary>
        public void Send(SocketCommand key, object? message) => throw new NotSupportedException();
        public AsyncAction<ISocketMessage> SendTwoWays(SocketCommand key, object? message, float timeout) => throw new NotSupportedException();
        public AsyncAction Open() => throw new NotSupportedException();
        public AsyncAction Reconnect(int retryTimes, float retryIntervalInSeconds) => throw new NotSupportedException();
        public void Close() { }
    }
}
