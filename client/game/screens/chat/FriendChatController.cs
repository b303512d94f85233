namespace Tolvix.Game;

/// <summary>Talks with one friend at a time.</summary>
public sealed class FriendChatController : BaseSocketChatController
{
    readonly HashSet<string> unread = [];
    string friendId = "";

    /// <summary>Friends have written, or the player has read it.</summary>
    public event Action? UnreadChanged;

    /// <summary>The friends to choose from.</summary>
    [UIOutlet("Friends")] public UICollection Friends { get; set; } = null!;

    /// <summary>Shown until one is chosen.</summary>
    [UIOutlet("Choose")] public Label TextChoose { get; set; } = null!;

    /// <summary>Where one writes, once somebody is chosen.</summary>
    [UIOutlet("Write")] public SceneObject Write { get; set; } = null!;

    /// <summary>Shows how many friends have written.</summary>
    public SceneObject? UnreadMark { get; set; }

    public Label? TextUnread { get; set; }

    /// <summary>How many friends have written something that the player has not seen.</summary>
    public int UnreadCount => unread.Count;

    protected override float ChatInterval => 0;

    public bool HasUnread(string? friendId) => friendId != null && unread.Contains(friendId);

    public override void OnJoinedAnyChannel(IChatChanel channel) => channel.OnMessage += Notice;

    public override void OnLeaveAllChannels()
    {
        var talkedWith = friendId;
        base.OnLeaveAllChannels();
        // A lost connection only interrupts, but after a sign-out somebody else may sign in.
        if (!GlobalApp.Resolve<IAuthentication>().ManualLogout)
        {
            Choose(talkedWith);
            return;
        }
        unread.Clear();
        ShowUnread();
    }

    /// <summary>Goes on with the talk after a lost connection.</summary>
    public void Renew()
    {
        if (friendId != "" && ObjContent.ActiveInTree) Show().Forget();
    }

    public override async Task Show()
    {
        if (unread.Remove(friendId)) ShowUnread();
        ShowFriends().Forget();
        await base.Show();
    }

    public async Task ShowChatWithFriend(string? friendId)
    {
        if (string.IsNullOrEmpty(friendId))
        {
            UIToast.I?.Show_LOC("CHAT_FRIEND_ID_IS_NULL");
            return;
        }
        ReleaseChat(false);
        Choose(friendId);
        await Show();
    }

    protected override async Task<IChatChanel?> JoinChannel() => friendId == "" ? null : await ChatManager.JoinDirectChat(friendId);

    /// <summary>Presence and invitations travel the same way.</summary>
    protected override bool FilterMessage(IChatMessage message) => ChatModel.From(message) is { Type: ChatModel.TYPE_GLOBAL };

    protected override void DoReleaseChat(bool destroyed)
    {
        base.DoReleaseChat(destroyed);
        if (destroyed) friendId = "";
        else Choose("");
    }

    protected override void OnStarted()
    {
        base.OnStarted();
        Friends.OnCellSelected += (_, cell) => ShowChatWithFriend((cell as UICellChatFriendData)?.Friend.Id).Forget();
    }

    void Choose(string friendId)
    {
        this.friendId = friendId;
        TextChoose.Host.SetActive(friendId == "");
        Write.SetActive(friendId != "");
    }

    void Notice(IChatMessage message)
    {
        if (message.SenderId == AccountData.I.UserId || !FilterMessage(message)) return;
        if (message.SenderId == friendId && ObjContent.ActiveInTree) return;
        if (unread.Add(message.SenderId)) ShowUnread();
    }

    void ShowUnread()
    {
        if (UnreadMark.Exists()) UnreadMark.SetActive(unread.Count > 0);
        TextUnread?.Text = $"{unread.Count}";
        if (Friends.Host.ActiveInTree) Friends.RefreshAll();
        UnreadChanged?.Invoke();
    }

    async Task ShowFriends()
    {
        var friends = await FriendData.I.GetFriends(FriendState.Connected, true);
        if (!this.Exists()) return;
        var isLoaded = FriendData.I.State != DataState.Failed;
        TextChoose.Text = Texts.Get(friends.Length > 0 ? "CHAT_CHOOSE_FRIEND" : isLoaded ? "FRIEND_NONE" : "FRIEND_LIST_FAILED");
        // Nobody could open the letter of somebody who is no friend any more.
        if (isLoaded && unread.RemoveWhere(writer => !Array.Exists(friends, friend => friend.Id == writer)) > 0) ShowUnread();
        Friends.SetData(FriendPresence.Sort(friends, static friend => friend.Id).Select(friend => new UICellChatFriendData(friend, this) { IsSelected = friend.Id == friendId }));
    }
}

public sealed class UICellChatFriendData(IFriend friend, FriendChatController parent) : BaseCellData
{
    public IFriend Friend => friend;

    public bool HasUnread => parent.HasUnread(friend.Id);
}

/// <summary>A friend to talk with.</summary>
public sealed class UICellChatFriend : UICell
{
    [UIOutlet("Avatar")] public AvatarPublicController Avatar { get; set; } = null!;

    [UIOutlet("@[Text] Username")] public Label TextUserName { get; set; } = null!;

    [UIOutlet("@Presence", true)] public FriendPresence? Presence { get; set; }

    /// <summary>The friend has written.</summary>
    [UIOutlet("Letter", true)] public SceneObject? Letter { get; set; }

    public override void Refresh()
    {
        base.Refresh();
        if (DataContext is not UICellChatFriendData { Friend: var friend } data) return;
        if (Letter.Exists()) Letter.SetActive(data.HasUnread);
        Avatar.SetFriend(friend);
        TextUserName.Text = friend.Name ?? "";
        Presence?.Show(friend.Id);
    }
}
