/*
 * Shows another player's profile and lets the user add, accept, withdraw or end a friendship. The
 * data context names the player. OnBeforeAppear hides what belonged to a different one, then
 * OnAfterAppear starts Refresh, which loads the profile and the friend state before it draws
 * either. The friend buttons go through Act, which runs one action on the shown profile and
 * refreshes if the relation may have changed. The counter in refreshes lets only the newest load
 * draw.
 */
namespace Tolvix.Game;

/// <summary>Another player's profile, with what one can do about them.</summary>
public class PublicProfileController : ProfileScreen
{
    const string STATE_ACCEPT = "STATE_ACCEPT";
    const string STATE_REQUESTING = "STATE_REQUESTING";
    const string STATE_UNFRIEND = "STATE_UNFRIEND";
    const string STATE_ADD = "STATE_ADD";

    /// <summary>
    /// The player on show, or null until a load succeeds. Click handlers read it at the time of the
    /// click, and Act does nothing while it is null.
    /// </summary>
    IPublicProfile? profile;
    int refreshes;

    /// <summary>What is told of the player beside the character.</summary>
    [UIOutlet("Details")] public SceneObject Details { get; set; } = null!;

    [UIOutlet("Avatar")] public AvatarPublicController Avatar { get; set; } = null!;

    [UIOutlet("@[Button] Send Mail", true)] public Button? BtnSendMail { get; set; }

    [UIOutlet("@[Button] Report", true)] public Button? BtnReport { get; set; }

    [UIOutlet("@[Button] Block", true)] public Button? BtnBlock { get; set; }

    /// <summary>The player's matches and highlights.</summary>
    [UIOutlet("@[Button] History", true)] public Button? BtnHistory { get; set; }

    /// <summary>For staff only.</summary>
    [UIOutlet("@[Button] Admin", true)] public Button? BtnAdmin { get; set; }

    [UIOutlet("@[Button] Add Friend")] public Button BtnAddFriend { get; set; } = null!;

    [UIOutlet("@[Button] Pending Request")] public Button BtnPendingRequest { get; set; } = null!;

    [UIOutlet("@[Button] Accept")] public Button BtnAccept { get; set; } = null!;

    [UIOutlet("@[Button] Unfriend")] public Button BtnUnfriend { get; set; } = null!;

    /// <summary>Shows the button that fits how one stands to the player.</summary>
    [UIOutlet("FriendState")] public UIStateCore BtnFriendState { get; set; } = null!;

    [UIOutlet("Achievement")] public PublicProfileAchievement Achievement { get; set; } = null!;

    [UIOutlet("VipIcon", true)] public UIVipIcon? PublicProfileVipIcon { get; set; }

    [UIOutlet("Reaction", true)] public ProfileReaction? ProfileReaction { get; set; }

    static ISkinManager SkinManager => GlobalApp.Resolve<ISkinManager>();

    /// <summary>
    /// Worked out at each read, so a screen reused with a new context gives the new player. A
    /// context that is not profile data is tried as a notification payload.
    /// </summary>
    PublicProfileUIData? ProfileData => DataContext as PublicProfileUIData ?? PublicProfileUIData.From(DataContext as PushNotificationOpenPopup_Payload);

    public static void ShowPublicProfile(PublicProfileUIData data)
    {
        if (Utils.IsInGame()) UIManager.I?.Show<PublicProfileInGameController>(UIMode.Overlay, data);
        else UIManager.I?.Show<PublicProfileController>(UIMode.Overlay, data);
    }

    /// <summary>Looks a friend up before the screen opens, and tells when that fails.</summary>
    public static async Task ShowFriend(string? friendId)
    {
        var search = await Busy.While(PublicProfileCache.GetPublicProfilesByApiUserId("full", friendId == null ? [] : [friendId]));
        // Exactly one profile, with the very id that was asked for, counts as found; all else goes
        // on to the alert.
        if (search is { IsSuccess: true, Result: [{ } friend] } && friend.UserId == friendId)
        {
            ShowPublicProfile(new(friend));
            return;
        }
        // A search that succeeded without a match has no error of its own, and a failed one may
        // lack a code; both get the general text.
        var error = search.IsSuccess || string.IsNullOrEmpty(search.CodeStr) ? "FAILED_TO_LOAD_PUBLIC_PROFILE" : search.CodeStr;
        Log.Error($"{friendId}: {error}");
        UIAlertController.ShowAlert_LOC(LangCode.TITLE_ALERT, error, AlertButton.Ok).Forget();
    }

    /// <summary>Asks the player, unless there is no need to. Says whether the relation may have changed.</summary>
    public static async Task<bool> AddFriend(IPublicProfile shown)
    {
        // The profile must have a UserId. Act ensures that for the button; other callers have to
        // see to it themselves.
        if (await FriendData.I.IsContainsFriend(shown.UserId!, FriendState.Connected)) UIToast.I?.Show_LOC("FRIEND_CAN_NOT_ADD_ALREADY");
        else if (await FriendData.I.IsContainsFriend(shown.UserId!, FriendState.Sent)) UIToast.I?.Show_LOC("FRIEND_CAN_NOT_ADD_ALREADY_SENT");
        else
        {
            await FriendData.I.AddFriendRequest(shown);
            return true;
        }
        return false;
    }

    protected override void OnStarted()
    {
        base.OnStarted();
        foreach (var button in (Button?[])[BtnSendMail, BtnReport, BtnBlock, BtnClothesDetail])
            button?.Clicked += static () => UIToast.I?.Show_LOC(LangCode.code_feature_under_development);
        BtnAdmin?.Clicked += () => UIManager.I?.Show<AdminController>(dataContext: profile);
        BtnHistory?.Clicked += () => UIManager.I?.Show<ProfileMatchHistory>(dataContext: profile?.UserId);
        BtnAddFriend.Clicked += () => Act(AddFriend).Forget();
        BtnAccept.Clicked += () => Act(AcceptFriend).Forget();
        BtnUnfriend.Clicked += () => Act(shown => Remove(shown, FriendState.Connected)).Forget();
        BtnPendingRequest.Clicked += () => Act(shown => Remove(shown, FriendState.Sent)).Forget();
        BtnAvatarDetails?.Clicked += () =>
            UIManager.I?.Show<AvatarDetailController>(UIMode.Overlay, new AvatarDetailsProps(profile?.Avatar, profile?.UserMetadata?.avatarFrame, profile?.Name ?? ""));
    }

    protected override void OnBeforeAppear()
    {
        base.OnBeforeAppear();
        // It would cover the table.
        BtnHistory?.Host.SetActive(!Utils.IsInGame());
        BtnAdmin?.Host.SetActive(AdminController.IsStaff);
        // For the same player the old details stay visible while Refresh loads them again.
        if (profile?.UserId == ProfileData?.UserId) return;
        // Nobody sees, or acts on, the player who was shown before.
        profile = null;
        ShowAnybody(false);
    }

    protected override void OnAfterAppear()
    {
        base.OnAfterAppear();
        // Refresh needs an active host, since IsShown drops each answer that arrives while the
        // host is inactive.
        Refresh().Forget();
    }

    /// <summary>
    /// Pending is a request that the user can accept, Sent one that the user made and can withdraw.
    /// Whatever is not listed, no relation included, offers to add the player.
    /// </summary>
    static async Task<string> FindFriendState(string userId) => await FriendData.I.GetFriendState(userId) switch
    {
        FriendState.Pending => STATE_ACCEPT,
        FriendState.Sent => STATE_REQUESTING,
        FriendState.Connected => STATE_UNFRIEND,
        _ => STATE_ADD,
    };

    static async Task<bool> AcceptFriend(IPublicProfile shown)
    {
        // FriendData wants its own friend record rather than the profile. If the request is no
        // longer in the list there is nothing to accept, and false spares the refresh.
        if (await Find(shown, FriendState.Pending) is not { } request) return false;
        await FriendData.I.AcceptFriendRequest(request);
        return true;
    }

    /// <summary>
    /// Meant for Sent and Connected only: each state other than Sent ends in UnFriend.
    /// </summary>
    static async Task<bool> Remove(IPublicProfile shown, FriendState state)
    {
        if (await Find(shown, state) is not { } friend) return false;
        await (state == FriendState.Sent ? FriendData.I.CancelFriendRequest(friend) : FriendData.I.UnFriend(friend));
        return true;
    }

    /// <summary>
    /// Null when no friend in that state has the profile's id.
    /// </summary>
    static async Task<IFriend?> Find(IPublicProfile shown, FriendState state) =>
        Array.Find(await FriendData.I.GetFriends(state, false), friend => friend.Id == shown.UserId);

    /// <param name="action">Says whether the relation may have changed.</param>
    async Task Act(Func<IPublicProfile, Task<bool>> action)
    {
        // The profile is held in a local, so the action stays with the player who was clicked even
        // if the screen changes to another one meanwhile.
        if (profile is not { UserId: not null } shown) return;
        var hasChanged = false;
        await Busy.While(async () => hasChanged = await action(shown));
        // Loading again picks the button for the new relation; after a false result the screen
        // stays as it is.
        if (hasChanged && this.Exists()) await Refresh();
    }

    async Task Refresh()
    {
        // Taken before the first await. If a second call starts while the first waits, the field
        // is 2 and the first still holds 1, so the first stops at its next IsShown.
        var refresh = ++refreshes;
        if (ProfileData?.UserId is not { Length: > 0 } userId)
        {
            CloseAndTell("Invalid datacontext");
            return;
        }
        var search = await Busy.While(PublicProfileCache.FullApiUsers.TryGetAsync([userId]));
        // Checked after each await and before the alert below, so an outdated load neither draws
        // nor closes the screen.
        if (!IsShown()) return;
        if (search.Result is not [{ } found])
        {
            CloseAndTell(Texts.Get("PUBLISH_PROFILE_LIST_NULL"));
            return;
        }
        var friendState = await FindFriendState(userId);
        if (!IsShown()) return;
        // The parts are switched on before they are filled, because ProfileReaction.SetData only
        // stores its values while its host is inactive.
        ShowAnybody(true);
        BtnFriendState.EnableObjectsByState(friendState);
        // The field is set together with the drawing, so the buttons act on the player who is
        // visible.
        Show(profile = found);

        // A slow answer must not show in place of a newer one.
        bool IsShown() => this.Exists() && refresh == refreshes && Host.ActiveInTree;
    }

    void Show(IPublicProfile shown)
    {
        var metadata = shown.UserMetadata;
        Avatar.SetProfile(shown, isRank: false);
        ShowIdentity(shown.Name, shown.ShortId, UICellFriend.BioOf(metadata?.emojiStatus), shown.Wallet?.gold ?? 0);
        ShowRank(shown.Ranked);
        var isVip = VIPData.I.HasVipAndActive(shown);
        CharacterView.Wear(SkinManager.ValidOrDefault(metadata?.skinIds), isVip);
        // SetData runs first, and its result decides whether the icon is visible.
        PublicProfileVipIcon?.Host.SetActive(PublicProfileVipIcon.SetData(metadata?.vipConfigId ?? 0, isVip));
        Achievement.Refresh(shown);
        // The total belongs to the shown player, but the time of the last reaction comes from the
        // signed-in account, which is what the waiting time depends on.
        ProfileReaction?.SetData(shown.UserId, metadata?.totalReactions ?? 0, AccountData.I.GetLastReactionAt(shown.UserId));
    }

    void ShowAnybody(bool isShown)
    {
        foreach (var part in (SceneObject?[])[Details, CharacterView.Host, ProfileReaction?.Host]) part?.SetActive(isShown);
    }

    void CloseAndTell(string message)
    {
        // The screen goes first and the alert is not awaited, so the message stands without the
        // profile behind it.
        HideThis();
        UIAlertController.ShowAlert(Texts.Get("TITLE_INFO"), message, AlertButton.Ok).Forget();
    }
}

/// <summary>The same over a table.</summary>
public sealed class PublicProfileInGameController : PublicProfileController;
