namespace Vostrel.Game;

/// <summary>Talks with one friend at a time.</summary>
public sealed class FriendChatController : BaseSocketChatController
{
    string friendId = "";

    /// <summary>The friends to choose from.</summary>
    [UIOutlet("Friends")] public UICollection Friends { get; set; } = null!;

    /// <summary>Shown until one is chosen.</summary>
    [UIOutlet("Choose")] public SceneObject Choose { get; set; } = null!;

    protected override float ChatInterval => 0;

    public override async Task Show()
    {
        ShowFriends().Forget();
        await base.Show();
    }

    public async Task ShowChatWithFriend(string? friendId)
    {
        if (string.IsNullOrEmpty(friendId))
        {
            UIToast.I?.Show_LOC("CHAT_FRIEND_ID_IS_NULL", ToastSeconds);
            return;
        }
        ReleaseChat(false);
        this.friendId = friendId;
        Choose.SetActive(false);
        await Show();
    }

    protected override async Task<IChatChanel?> JoinChannel() => friendId == "" ? null : await ChatManager.JoinDirectChat(friendId);

    /// <summary>Presence and invitations travel the same way.</summary>
    protected override bool FilterMessage(IChatMessage message) => ChatModel.From(message) is { Type: ChatModel.TYPE_GLOBAL };

    protected override void DoReleaseChat(bool destroyed)
    {
        base.DoReleaseChat(destroyed);
        friendId = "";
        if (!destroyed) Choose.SetActive(true);
    }

    protected override void OnStarted()
    {
        base.OnStarted();
        Friends.OnCellSelected += (_, cell) => ShowChatWithFriend((cell as UICellChatFriendData)?.Friend.Id).Forget();
    }

    async Task ShowFriends()
    {
        var friends = await FriendData.I.GetFriends(FriendState.Connected, true);
        if (this.Exists()) Friends.SetData(FriendPresence.Sort(friends, static friend => friend.Id).Select(friend => new UICellChatFriendData(friend) { IsSelected = friend.Id == friendId }));
    }
}

public sealed class UICellChatFriendData(IFriend friend) : BaseCellData
{
    public IFriend Friend => friend;
}

/// <summary>A friend to talk with.</summary>
public sealed class UICellChatFriend : UICell
{
    [UIOutlet("Avatar")] public AvatarPublicController Avatar { get; set; } = null!;

    [UIOutlet("@[Text] Username")] public Label TextUserName { get; set; } = null!;

    [UIOutlet("@Presence", true)] public FriendPresence? Presence { get; set; }

    public override void Refresh()
    {
        base.Refresh();
        if (DataContext is not UICellChatFriendData { Friend: var friend }) return;
        Avatar.SetFriend(friend);
        TextUserName.Text = friend.Name ?? "";
        Presence?.Show(friend.Id);
    }
}
