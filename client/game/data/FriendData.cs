/*
 * Mirrors the user's relations to others in one dictionary, with a single entry and state for each
 * user id. DoFetch rebuilds it from the server, the public actions call the server and then adjust
 * an entry, and Follow applies what arrives over the socket. Find, Connect and Remove are the
 * steps they share, and onBeChanged names the user whose entry was changed by an action or a
 * notification. A load replaces the entry objects, so code that has awaited something should look
 * its entry up again.
 */
using System.Collections;

namespace Tolvix.Game;

/// <summary>Friends, requests sent and received, and blocked users, by user id.</summary>
public sealed class FriendData : FeatureData, IFriendData
{
    /// <summary>
    /// What is stored under this key is a hash of the requests seen last, not a yes or no.
    /// </summary>
    const string SeenRequestsKey = "HasNewFriendRequest";
    const long ToastPauseMs = 300_000;

    readonly Dictionary<string, IFriend> friends = [];
    /// <summary>
    /// For each sender, the trusted time up to which further requests show no toast.
    /// </summary>
    readonly Dictionary<string, long> nextValidAddFriendToast = [];
    /// <summary>
    /// Keeps later loads from subscribing to the socket notifications again.
    /// </summary>
    bool isInitialized;

    public FriendData() => I = this;

    public static IFriendData I { get; private set; } = null!;

    public event Action<string>? onBeChanged;
    public event Action<bool>? onHasNewFriendRequest;

    GameApiServices Api => field ??= GlobalApp.Resolve<GameApiServices>();
    IChecksum Checksum => field ??= GlobalApp.Resolve<IChecksum>();
    IChatManager? Chat => field ??= GlobalApp.Resolve<IChatManager>();
    IToasts? Toasts => field ??= GlobalApp.Resolve<IToasts>();

    public override DataEvent[] GetReloadEvents() => DataEventEmpty;

    public async Task<IFriend[]> GetFriends(FriendState state, bool force)
    {
        // Without force the entries are returned as they stand, with no load awaited.
        if (force) await Load();
        return [.. friends.Values.Where(friend => friend.State == state)];
    }

    public async Task<bool> IsContainsFriend(string userId, FriendState state) => await GetFriendState(userId) == state;

    public async Task<FriendState?> GetFriendState(string userId)
    {
        await Load();
        // Null means that there is no entry for this user.
        return Find(userId)?.State;
    }

    public async Task AcceptFriendRequest(IFriend request)
    {
        // The held entry decides, not the one passed in, which may be out of date. For any state
        // but Pending nothing is sent.
        if (Find(request.Id) is not { State: FriendState.Pending } friend) return;
        // A load that ran meanwhile has made a new entry of the request.
        if (await Succeeds(Api.AcceptFriend(new() { friend_id = friend.Id }))) Connect(Find(friend.Id) ?? friend);
    }

    /// <summary>
    /// Rejecting, cancelling and ending a friendship are one and the same server call, followed by
    /// removal of the entry.
    /// </summary>
    public Task RejectFriendRequest(IFriend request) => UnFriend(request);

    public Task CancelFriendRequest(IFriend request) => UnFriend(request);

    public async Task UnFriend(IFriend friend)
    {
        if (Find(friend.Id) is null or { State: FriendState.Blocked }) return;
        if (await Succeeds(Api.Unfriend(new() { friend_id = friend.Id }))) Remove(friend.Id!);
    }

    public async Task AddFriendRequest(IPublicProfile target)
    {
        if (target.UserId is not { } id) return;
        // A known user never gets a new request. AcceptFriendRequest acts on a Pending entry and
        // returns at once for one that is sent, connected or blocked.
        if (Find(id) is { } known)
        {
            // Who is asked by the person that they want to ask simply agrees.
            await AcceptFriendRequest(known);
            return;
        }
        if (!await Succeeds(Api.AddFriend(new() { friend_id = id }))) return;
        friends[id] = new Friend(target, FriendState.Sent);
        onBeChanged?.Invoke(id);
    }

    /// <summary>The user disappears here even when the server could not be told; the next load shows how it really is.</summary>
    public async Task BlockFriend(string userId)
    {
        if (!await Succeeds(Api.BlockFriend(new() { friendId = userId }))) MarkDirty();
        Remove(userId);
    }

    public bool HasNewFriendRequest()
    {
        var requests = HashRequests();
        // If the requests of two people have been seen and a third one asks, the hash differs from
        // the stored one and the result is true.
        if (requests != "") return requests != AuthDeviceViewStatus.Local.Get(SeenRequestsKey, "");
        // Forgetting the old hash lets the same person count as new when they ask again later.
        AuthDeviceViewStatus.Local.Set(SeenRequestsKey, "");
        return false;
    }

    public void MarkNoFriendRequest()
    {
        AuthDeviceViewStatus.Local.Set(SeenRequestsKey, HashRequests());
        onHasNewFriendRequest?.Invoke(false);
    }

    protected override IEnumerator DoFetch(AsyncAction callback)
    {
        if (!isInitialized)
        {
            isInitialized = true;
            GlobalApp.Resolve<ISocketManager>().OnNotification += notification => Follow(notification).Forget();
        }
        var call = Api.GetFriendsByState(new() { state = (int)FriendState.All });
        yield return call;
        var isSuccess = call.IsApiSuccess(out var records, out var message, out var code);
        // Cleared only after the answer is in, so the former entries stay readable while the
        // request is running.
        friends.Clear();
        foreach (var record in records ?? [])
            if (record.id != null) friends[record.id] = new Friend(record);
        callback.WithCodeStr(isSuccess ? null : code).Invoke(isSuccess, isSuccess ? "OK" : message);
    }

    protected override void DoReset() => friends.Clear();

    IFriend? Find(string? id) => id == null ? null : friends.GetValueOrDefault(id);

    void Remove(string id)
    {
        friends.Remove(id);
        onBeChanged?.Invoke(id);
    }

    void Connect(IFriend friend)
    {
        friend.State = FriendState.Connected;
        // Joining the chat is not awaited; the new state and the event do not depend on it.
        Chat?.JoinDirectChat(friend.Id).Forget();
        onBeChanged?.Invoke(friend.Id!);
    }

    /// <summary>
    /// Shows a failure to the user itself, so callers need only stop or clean up.
    /// </summary>
    async Task<bool> Succeeds(AsyncAction<Response<EmptyResponse>> call)
    {
        await call;
        if (call.IsApiSuccess(out _, out var code)) return true;
        Toasts?.Show_LOC(code);
        return false;
    }

    async Task Follow(SocketNotification notification)
    {
        if (notification.Type is not (SocketNotificationType.FriendRequest or SocketNotificationType.FriendAccept or SocketNotificationType.FriendRemove)
            || !notification.TryDeserialize<NotiFriendPayload>(out var payload) || payload?.senderId is not { } senderId) return;
        // A request may come from a stranger, so it is handled before the lookup; the other two
        // kinds need an existing entry and are dropped without one.
        if (notification.Type == SocketNotificationType.FriendRequest) await TakeRequest(senderId);
        else if (Find(senderId) is not { } friend) return;
        else if (notification.Type == SocketNotificationType.FriendAccept) Connect(friend);
        else Remove(senderId);
    }

    async Task TakeRequest(string senderId)
    {
        // A sender who has an entry in any state, blocked included, causes neither a toast nor an
        // event.
        if (friends.ContainsKey(senderId)) return;
        // Who asks and takes it back again and again is looked up once.
        var search = await PublicProfileCache.LightApiUsers.TryGetAsync([senderId]);
        // Goes on only with exactly one profile that is not null.
        if (search.Result is not [{ } sender]) return;
        friends[senderId] = new Friend(sender, FriendState.Pending);

        var now = TrustedTime.Timestamp;
        // A request at 1,000,000 moves the next toast to 1,300,000. Another at 1,200,000, after
        // the first was withdrawn, is still entered and raises the events, but shows no toast.
        if (nextValidAddFriendToast.GetValueOrDefault(senderId) < now)
        {
            nextValidAddFriendToast[senderId] = now + ToastPauseMs;
            Toasts?.Show(GlobalApp.Resolve<ILocalizationManager>().Get("FRIEND_ADD_FRIEND_REQUEST", sender.Name));
        }
        onBeChanged?.Invoke(senderId);
        onHasNewFriendRequest?.Invoke(true);
    }

    /// <summary>Tells one set of waiting requests from another; empty for none.</summary>
    string HashRequests()
    {
        // Sorted because a dictionary promises no order; the same set of ids has to give the same
        // hash each time.
        var ids = friends.Values.Where(static friend => friend.State == FriendState.Pending).Select(static friend => friend.Id)
            .Order(StringComparer.Ordinal).ToArray();
        return ids.Length == 0 ? "" : Checksum.HashMd5String(Utils.ArrayToString(ids))!;
    }
}
