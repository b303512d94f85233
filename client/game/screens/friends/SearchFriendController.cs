/*
 * Lists connected friends and lets the player invite them to the table. Each opening of the popup,
 * and each status change while it is shown, fetches the friends anew and rebuilds the cell data,
 * after which the filter decides which cells are visible. A click on a cell's invite button runs
 * through the Parent in its data to SendInvite, which writes the invitation as a direct chat
 * message and limits how often each friend gets one. Whether a friend was invited is kept in the
 * data, and the cells are refreshed to show it.
 */
namespace Tolvix.Game;

/// <summary>Invites friends to the table at which the player sits.</summary>
public sealed class SearchFriendController : UIController
{
    readonly Dictionary<string, double> nextSendInvitationAt = [];
    readonly List<UICellSearchFriendData> lst = [];
    /// <summary>
    /// Number of the newest refresh. A friend list that arrives after a later refresh has begun is
    /// dropped, so answers that overtake each other cannot put older data back.
    /// </summary>
    int refreshes;

    [UIOutlet("@FriendList")] public UICollection FriendListView { get; set; } = null!;

    [UIOutlet("@[Input] Filter")] public TextInput NameFilter { get; set; } = null!;

    [UIOutlet("@[Button] Search")] public Button BtnSearch { get; set; } = null!;

    IOnlineStatus OnlineStatus => field ??= GlobalApp.Resolve<IOnlineStatus>();

    public async Task RefreshFriendList()
    {
        var refresh = ++refreshes;
        var friends = await FriendData.I.GetFriends(FriendState.Connected, false);
        if (!this.Exists() || refresh != refreshes) return;
        lst.Clear();
        lst.AddRange(FriendPresence.Sort(friends, static friend => friend.Id).Select(friend => new UICellSearchFriendData(friend, this)));
        Filter(NameFilter.Text);
    }

    /// <summary>Shows the friends in whose names the text is.</summary>
    public void Filter(string text)
    {
        // A friend without a name shows only while the text is empty, because the null-conditional
        // call gives null and the right side decides. Case is ignored, so "an" finds both "Lan"
        // and "ANH".
        foreach (var cell in lst) cell.IsCellVisible = cell.Friend.Name?.Contains(text, StringComparison.InvariantCultureIgnoreCase) ?? text == "";
        FriendListView.SetData(lst);
    }

    /// <summary>Each friend gets one after a while only.</summary>
    public async Task SendInvite(UICellSearchFriendData data)
    {
        var key = $"INTERVAL_INVITATION_{data.Friend.Id}";
        var now = World.Current.Time.Real;
        // A friend without an entry counts as 0 and passes. With an interval of 30, a send at 100
        // stores 130, so a click at 129 is ignored and one at 130 goes through.
        if (now < nextSendInvitationAt.GetValueOrDefault(key)) return;
        Log.Info($"==> DoSend invitation to: {data.Friend.Id}");
        await Busy.While(async () =>
        {
            if (TLMN2GameSceneComponents.TLMN2?.Data is not { } table || !table.CanManualInvite() && !table.CanInviteGuest()) return;
            // Stored before the chat is awaited, so a second click during the sending is stopped
            // by the check above. An attempt that does not get through uses up the interval too.
            nextSendInvitationAt[key] = now + GlobalApp.Resolve<IConfigAll>().ConfigConstants.GetInt(ConstantEnums.IntervalInvitation);
            var chat = GlobalApp.Resolve<IChatManager>();
            if (await chat.JoinDirectChat(data.Friend.Id) is not { } channel) return;
            var invitation = OwnChat.Write(WireJson.Write(FriendGameInvitation.To(table)), ChatModel.TYPE_INVITE_MATCH);
            if (await chat.SendMessage(channel.Id, invitation.ToJson(), false) != null) data.IsInvited = true;
        });
        if (this.Exists()) FriendListView.RefreshAll();
    }

    protected override void OnStarted()
    {
        base.OnStarted();
        BtnSearch.Clicked += () => Filter(NameFilter.Text);
        NameFilter.Changed += Filter;
    }

    protected override void InstallHookOnAppear() => OnlineStatus.OnReceivedStatus += OnReceivedStatus;

    protected override void UninstallHookOnDisappear() => OnlineStatus.OnReceivedStatus -= OnReceivedStatus;

    protected override void OnBeforeAppear()
    {
        base.OnBeforeAppear();
        // Cleared without notice, so the old list is not filtered once more. The refresh below
        // reads the empty text when the friends have arrived.
        NameFilter.SetWithoutNotify("");
        RefreshFriendList().Forget();
    }

    void OnReceivedStatus(OnlineStatusArgs[] changes) => RefreshFriendList().Forget();
}

public sealed class UICellSearchFriendData(IFriend friend, SearchFriendController parent) : BaseCellData
{
    public IFriend Friend => friend;

    public SearchFriendController Parent => parent;

    public bool IsInvited { get; set; }
}

/// <summary>A friend who could come to the table.</summary>
public sealed class UICellSearchFriend : UICell
{
    [UIOutlet("@AvatarPublic")] public AvatarPublicController Avatar { get; set; } = null!;

    [UIOutlet("@[Text] Username")] public Label TextUserName { get; set; } = null!;

    [UIOutlet("@[Text] Bio")] public Label TextEmojiStatus { get; set; } = null!;

    [UIOutlet("@[Button] Invite")] public Button BtnInvite { get; set; } = null!;

    /// <summary>The invitation is on its way.</summary>
    [UIOutlet("Invited", true)] public SceneObject? Invited { get; set; }

    [UIOutlet("@Presence", true)] public FriendPresence? Presence { get; set; }

    public Button[] BtnPublicProfile { get; set; } = [];

    public override void Refresh()
    {
        base.Refresh();
        if (DataContext is not UICellSearchFriendData { Friend: var friend } data) return;
        Avatar.SetFriend(friend);
        TextUserName.Text = friend.Name ?? "";
        TextEmojiStatus.Text = UICellFriend.BioOf(friend.UserMetadata.EmojiStatus);
        Presence?.Show(friend.Id);
        if (Invited.Exists()) Invited.SetActive(data.IsInvited);
    }

    protected override void OnStarted()
    {
        BtnInvite.Clicked += OnClickAdd;
        foreach (var button in BtnPublicProfile)
            button.Clicked += () =>
            {
                if (DataContext is UICellSearchFriendData data) PublicProfileController.ShowFriend(data.Friend.Id).Forget();
            };
    }

    void OnClickAdd()
    {
        if (DataContext is not UICellSearchFriendData data) return;
        // Without a table both comparisons are null == false, which is false, so the click goes on
        // to SendInvite, which returns without sending. The alert needs a table that allows
        // neither kind of invitation.
        if (TLMN2GameSceneComponents.TLMN2?.Data?.CanManualInvite() == false && TLMN2GameSceneComponents.TLMN2.Data.CanInviteGuest() == false)
            UIAlertController.ShowAlert_LOC(LangCode.TITLE_ALERT, "CAN_NOT_INVITE_PLAYER_USING_BET_GOLD", AlertButton.Ok).Forget();
        else data.Parent.SendInvite(data).Forget();
    }
}
