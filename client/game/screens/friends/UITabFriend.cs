/*
 * Keeps one list of people in step with FriendData for as long as it is visible. Activation shows
 * the known friends first and again after a load, while events about friends or presence lead
 * through RefreshSoon to one refresh in a later frame. Both ways end in RefreshFriends and share
 * one counter, so only the newest request fills the list.
 */
namespace Tolvix.Game;

public enum FriendTab { Friend = 0, Pending = 1, Sent = 2, Block = 3 }

/// <summary>One list of people: friends, requests received or sent. It is up to date whenever it can be seen.</summary>
public sealed class UITabFriend : UIResolver
{
    /// <summary>
    /// Raised by each refresh, begun or planned. From 4, three events in one frame make 5, 6 and 7,
    /// and only the callback that holds 7 goes on.
    /// </summary>
    int refreshes;

    /// <summary>The text key of an empty list, while it says that it could not be loaded.</summary>
    string? usualKey;

    public FriendTab TabType { get; set; }

    [UIOutlet("@[UIScroll] Friend")] public UIReusableScrollView ScrollView { get; set; } = null!;

    /// <summary>How many friends are here.</summary>
    [UIOutlet("@[Text] Online", true)] public Label? TextOnline { get; set; }

    IOnlineStatus? OnlineStatus => field ??= GlobalApp.Resolve<IOnlineStatus>();

    public async Task RefreshFriends()
    {
        var refresh = ++refreshes;
        var friends = await GetFriends();
        if (!this.Exists() || !Host.ActiveInTree || refresh != refreshes) return;
        if (TabType == FriendTab.Friend) friends = [.. FriendPresence.Sort(friends, static friend => friend.Id)];
        TellWhetherLoaded();
        ScrollView.DataContext.Set(friends.Select(friend => new UICellFriendData(friend, this)));
        TextOnline?.Text = GlobalApp.Resolve<ILocalizationManager>().Get("FRIEND_ONLINE_COUNT", friends.Count(static friend => FriendPresence.Of(friend.Id) is { Online: true }));
    }

    protected override void OnActivated()
    {
        if (TabType == FriendTab.Pending) FriendData.I.MarkNoFriendRequest();
        Renew().Forget();
    }

    protected override void OnStarted()
    {
        // Only the friend list is sorted by presence and counts who is online, so the other tabs
        // need not follow the status.
        if (TabType == FriendTab.Friend) OnlineStatus?.OnReceivedStatus += OnReceivedStatus;
        FriendData.I.onBeChanged += OnFriendChanged;
    }

    protected override void OnDestroyed()
    {
        OnlineStatus?.OnReceivedStatus -= OnReceivedStatus;
        FriendData.I.onBeChanged -= OnFriendChanged;
    }

    /// <summary>Nobody waits for the server to see the friends that are known.</summary>
    async Task Renew()
    {
        await RefreshFriends();
        var load = FriendData.I.Load();
        // With nothing left to load, the list just shown is current and a second refresh would
        // repeat it.
        if (load.IsDone) return;
        await load;
        if (this.Exists()) await RefreshFriends();
    }

    void TellWhetherLoaded()
    {
        var isFailed = FriendData.I.State == DataState.Failed;
        // Equal means that the text already fits the state. On a failure the indicator's key moves
        // to usualKey and the failure text takes its place; on the next success the kept key
        // returns and usualKey is null again.
        if (isFailed == (usualKey != null) || ScrollView.EmptyIndicator?.Get<LocalizationText>() is not { } words) return;
        var key = usualKey ?? "FRIEND_LIST_FAILED";
        usualKey = isFailed ? words.Key : null;
        words.ForceUpdateKey(key);
    }

    Task<IFriend[]> GetFriends() => TabType switch
    {
        FriendTab.Friend => FriendData.I.GetFriends(FriendState.Connected, false),
        FriendTab.Pending => FriendData.I.GetFriends(FriendState.Pending, false),
        FriendTab.Sent => FriendData.I.GetFriends(FriendState.Sent, false),
        _ => Task.FromResult<IFriend[]>([]),
    };

    void OnReceivedStatus(OnlineStatusArgs[] changes) => RefreshSoon();

    void OnFriendChanged(string userId) => RefreshSoon();

    /// <summary>Once for all that a frame brings.</summary>
    void RefreshSoon()
    {
        // A hidden tab skips the work, because its next activation refreshes it anyway.
        if (!Host.ActiveInTree) return;
        var refresh = ++refreshes;
        GlobalCoroutine.I.WaitForFrames(1, () =>
        {
            if (this.Exists() && refresh == refreshes) RefreshFriends().Forget();
        });
    }
}
