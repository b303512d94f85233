/*
 * Shows one person on a friends tab and carries out what that tab allows. The same cell serves
 * each FriendTab: its buttons are optional, and TabType decides whether a click changes the
 * friendship or only shows a toast. Changes run through Change, which calls FriendData and then
 * has the parent tab fetch its list again. TabType has to be set before OnStarted, since one of
 * the texts is chosen there.
 */
namespace Tolvix.Game;

public sealed class UICellFriendData(IFriend profile, UITabFriend parent) : BaseCellData
{
    public IFriend Profile => profile;

    public UITabFriend Parent => parent;
}

/// <summary>A friend, or somebody who might become one, with what can be done on that tab.</summary>
public sealed class UICellFriend : UICell
{
    const string NotPending = "FRIEND_NOT_ON_PENDING_LIST";

    public FriendTab TabType { get; set; }

    [UIOutlet("@AvatarPublic")] public AvatarPublicController AvatarController { get; set; } = null!;

    [UIOutlet("@[Text] Username")] public Label TextUserName { get; set; } = null!;

    [UIOutlet("@[Text] Bio")] public Label TextBio { get; set; } = null!;

    [UIOutlet("@Presence", true)] public FriendPresence? Presence { get; set; }

    [UIOutlet("@[Button] Send Mail", true)] public Button? BtnSendMail { get; set; }

    [UIOutlet("@[Button] Invite", true)] public Button? BtnInvite { get; set; }

    [UIOutlet("@[Button] Agree", true)] public Button? BtnAgree { get; set; }

    [UIOutlet("@[Button] Delete", true)] public Button? BtnDelete { get; set; }

    [UIOutlet("@[Button] Unblock", true)] public Button? BtnUnBlock { get; set; }

    [UIOutlet("@[Button] View", true)] public Button? BtnViewFriend { get; set; }

    [UIOutlet("@[Button] Chat", true)] public Button? BtnChat { get; set; }

    /// <summary>What people say about themselves, or that they say nothing.</summary>
    public static string BioOf(string? emojiStatus) => string.IsNullOrEmpty(emojiStatus) ? GlobalApp.Resolve<ILocalizationManager>().Get("FRIEND_NO_BIO") : emojiStatus;

    public override void Refresh()
    {
        base.Refresh();
        if (DataContext is not UICellFriendData { Profile: var friend })
        {
            // The cell keeps what it showed before, since nothing below runs without the right
            // data.
            Log.Error("UICellFriend: Data is null");
            return;
        }
        TextUserName.Text = friend.Name ?? "";
        TextBio.Text = BioOf(friend.UserMetadata.EmojiStatus);
        Presence?.Show(friend.Id);
        AvatarController.SetFriend(friend);
    }

    protected override void OnStarted()
    {
        // Chosen once at the start, whereas the handlers for unblocking, agreeing and deleting
        // read TabType at each click.
        var notFriends = TabType == FriendTab.Friend ? LangCode.code_feature_under_development : "FRIEND_YOU_ARE_NOT_FRIEND";
        BtnSendMail?.Clicked += () => UIToast.I?.Show_LOC(notFriends);
        BtnInvite?.Clicked += () => UIToast.I?.Show_LOC(notFriends);
        BtnUnBlock?.Clicked += () => UIToast.I?.Show_LOC(TabType == FriendTab.Block ? LangCode.code_feature_under_development : NotPending);
        // Only a received request can be accepted. On any other tab null is passed, and Change
        // answers with the toast instead.
        BtnAgree?.Clicked += () => Change(TabType == FriendTab.Pending ? FriendData.I.AcceptFriendRequest : null, NotPending).Forget();
        // The same button rejects a request on the Pending tab and withdraws one on the Sent tab.
        // The other tabs give null and so only the toast.
        BtnDelete?.Clicked += () => Change(TabType switch
        {
            FriendTab.Pending => FriendData.I.RejectFriendRequest,
            FriendTab.Sent => FriendData.I.CancelFriendRequest,
            _ => null,
        }, "FRIEND_NOT_ON_PENDING_LIST_OR_SENT_LIST").Forget();
        BtnViewFriend?.Clicked += () =>
        {
            if (DataContext is UICellFriendData data) PublicProfileController.ShowFriend(data.Profile.Id).Forget();
        };
        BtnChat?.Clicked += () =>
        {
            if (DataContext is UICellFriendData data) AllChatController.I?.ShowChatWithFriend(data.Profile.Id);
        };
    }

    /// <summary>
    /// A null change means that the tab does not offer the action, and otherwise is the text key
    /// that says so. Without data the click does nothing at all, not even a toast.
    /// </summary>
    async Task Change(Func<IFriend, Task>? change, string otherwise)
    {
        if (DataContext is not UICellFriendData data) return;
        if (change == null)
        {
            UIToast.I?.Show_LOC(otherwise);
            return;
        }
        await Busy.While(() => change(data.Profile));
        // The tab may have been destroyed during the request, so it is checked before its list is
        // fetched again.
        if (data.Parent.Exists()) await data.Parent.RefreshFriends();
    }
}
