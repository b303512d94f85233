/*
 * Keeps what is known of each friend's presence and tells friends of the player's own. News comes
 * in two ways, as status messages in direct channels and as notifications from the socket; Learn
 * stores a change in the cache, joins a missing direct channel and raises OnReceivedStatus. The
 * other way, SendStatus writes one message into the channels of the friends known to be online.
 * Initialize has to run first: until then nothing is heard, and SendStatus drops what it is given.
 */
using Newtonsoft.Json;

namespace Tolvix.Game;

/// <summary>
/// Presence without a channel of its own: the server tells who comes and goes, and friends tell each other of their
/// tables by messages in their direct channels.
/// </summary>
public sealed class NodejsOnlineStatus : IOnlineStatus
{
    const string GameIdKey = "GameId";
    const string PasswordKey = "Password";

    /// <summary>
    /// The direct channels that are listened to, by channel id; Follow and Unfollow keep it in step
    /// with the subscriptions.
    /// </summary>
    readonly Dictionary<string, IChatChanel> fChannels = [];
    /// <summary>
    /// The last known state by user id. Whoever is missing counts as offline.
    /// </summary>
    readonly Dictionary<string, OnlineInfo> cache = [];
    bool isInitialize;

    IChatManager Chat => field ??= GlobalApp.Resolve<IChatManager>();
    ISocketManager Socket => field ??= GlobalApp.Resolve<ISocketManager>();

    public event Action<OnlineStatusArgs[]>? OnReceivedStatus;

    public void Initialize()
    {
        if (isInitialize) return;
        isInitialize = true;
        Chat.OnJoinedChanel += Follow;
        Chat.OnLeavedChanel += Unfollow;
        Chat.OnLeaveAllChannels += () =>
        {
            // Goes over a copy, because Unfollow takes entries out of fChannels.
            foreach (var chanel in fChannels.Values.ToArray()) Unfollow(chanel);
        };
        Socket.OnNotification += Receive;
    }

    public void FetchStatuses() => Socket.Emit(LobbyEvents.FriendListOnline, new EmptyResponse(), true);

    public IFriendOnlineState GetStatus(string? friendId) =>
        friendId != null && cache.TryGetValue(friendId, out var info) ? info : OnlineInfo.Offline;

    public void SendStatus(OnlineStatusArgs? arg)
    {
        if (arg != null && isInitialize) Tell(arg).Forget();
    }

    public void Online() => SendStatus(new() { Type = OnlineStatusType.Online });

    public void Offline() => SendStatus(new() { Type = OnlineStatusType.Offline });

    public void OutMatch() => SendStatus(new() { Type = OnlineStatusType.OutMatch });

    /// <summary>
    /// Friends get the id and password along with the status; without an id nothing is told.
    /// </summary>
    public void InMatch(string? gameId, string? password)
    {
        if (!string.IsNullOrEmpty(gameId))
            SendStatus(new OnlineStatusArgs { Type = OnlineStatusType.InMatch }.SetParam(GameIdKey, gameId).SetParam(PasswordKey, password));
    }

    void Follow(IChatChanel chanel)
    {
        // TryAdd fails for a channel that is already followed, so joining twice doesn't make every
        // message arrive twice.
        if (chanel.Type == ChatType.Direct && fChannels.TryAdd(chanel.Id, chanel)) chanel.OnMessage += Receive;
    }

    void Unfollow(IChatChanel chanel)
    {
        // Unsubscribes from the stored object, since the one handed in may be another with the
        // same id.
        if (fChannels.Remove(chanel.Id, out var followed)) followed.OnMessage -= Receive;
    }

    void Receive(IChatMessage message)
    {
        // Friends' talk uses the same channels; anything but a status is left to others.
        if (ChatModel.From(message) is not { Type: ChatModel.TYPE_ONLINE_STATUS } model) return;
        try
        {
            if (WireJson.Read<OnlineStatusArgs>(model.Message) is not { } change) return;
            // The user id is taken from the message's model and replaces whatever the change
            // carries. Learn needs it as its key, so it is set first.
            change.UserId = model.UserId;
            Learn(change);
        }
        catch (JsonException exception)
        {
            // One unreadable status is logged and dropped; later ones still arrive.
            GameLogger.I.LogException(exception);
        }
    }

    void Receive(SocketNotification notification)
    {
        switch (notification.Type)
        {
            case SocketNotificationType.FriendRequest or SocketNotificationType.FriendAccept:
                // Only the cache changes here: unlike Learn, this neither joins a channel nor
                // raises OnReceivedStatus.
                if (notification.TryDeserialize<NotiFriendPayload>(out var sender) && sender?.senderId is { } senderId)
                    cache[senderId] = new OnlineInfo { Online = true };
                break;
            case SocketNotificationType.FriendStatus:
                if (!notification.TryDeserialize<NotiFriendStatusPayload>(out var friends)) break;
                foreach (var id in friends?.userIds ?? [])
                    Learn(new() { UserId = id, Type = friends!.isOnline ? OnlineStatusType.Online : OnlineStatusType.Offline });
                break;
        }
    }

    void Learn(OnlineStatusArgs change)
    {
        var userId = change.UserId!;
        // A new entry replaces the old one, so nothing of an earlier match survives. After InMatch
        // with an id, OutMatch leaves the friend online with no id and no password.
        var info = cache[userId] = new OnlineInfo { Online = change.Type != OnlineStatusType.Offline };
        if (change.Type == OnlineStatusType.InMatch)
        {
            info.InMatch = true;
            info.MatchId = change.GetParam<string>(GameIdKey);
            info.MatchPassword = change.GetParam<string>(PasswordKey);
        }
        // This also brings the direct channels back after a lost connection.
        if (info.Online && Chat.GetFriendChanel(userId) == null) Chat.JoinDirectChat(userId).Forget();
        OnReceivedStatus?.Invoke([change]);
    }

    async Task Tell(OnlineStatusArgs change)
    {
        var message = OwnChat.Write(WireJson.Write(change), ChatModel.TYPE_ONLINE_STATUS).ToJson();
        // Whoever is not known to be online, or has no open channel, is skipped, and nothing is
        // kept to be sent later.
        foreach (var friend in await FriendData.I.GetFriends(FriendState.Connected, false))
            if (GetStatus(friend.Id).Online && Chat.GetFriendChanel(friend.Id) is { } chanel)
                Chat.SendMessage(chanel.Id, message, false).Forget();
    }

    sealed class OnlineInfo : IFriendOnlineState
    {
        /// <summary>
        /// A new object on each read, because the setters would let a change to a shared one show
        /// up for everybody who is offline.
        /// </summary>
        public static OnlineInfo Offline => new();

        public bool Online { get; init; }
        public bool InMatch { get; set; }
        public string? MatchId { get; set; }
        public string? MatchPassword { get; set; }
    }
}
