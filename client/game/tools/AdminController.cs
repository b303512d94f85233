/*
 * Shows staff one player's name, money and bans, and sends the server a new ban or the end of one.
 * Each time the screen is about to appear it takes the player from DataContext, empties the form
 * and loads the player's record, from a short-lived cache or else from the server. SubmitForm
 * sends the form, and the record that comes back goes into the same cache and list. Both requests
 * are awaited while staff may move on to another player, so each remembers whom it asked about and
 * draws only if that player is still shown.
 */
namespace Tolvix.Game;

/// <summary>What staff see of a player and can do about them. The server asks again whether they may.</summary>
public sealed class AdminController : UIController
{
    /// <summary>
    /// A record kept at 1,000,000 is used up to and including 1,060,000 and asked for again after
    /// that.
    /// </summary>
    const long CACHE_TIME_IN_MILISEC = 60_000;

    /// <summary>
    /// By the id in the server's answer. Until is in milliseconds on the clock of TrustedTime. An
    /// entry that has run out stays until the next answer for that player replaces it.
    /// </summary>
    readonly Dictionary<string, (long Until, InternalUserResponse User)> cache = [];
    /// <summary>
    /// Null when DataContext is no profile; then the screen shows dashes and SubmitForm stops with
    /// a toast.
    /// </summary>
    IPublicProfile? profile;

    [UIOutlet("Action")] Dropdown dropdownBan = null!;
    [UIOutlet("Category")] Dropdown dropdownType = null!;
    [UIOutlet("Time")] Dropdown dropdownTime = null!;
    [UIOutlet("@[Toggle] HideTime")] Toggle toggleHideTime = null!;
    [UIOutlet("@[Toggle] Announce")] Toggle toggleShowOnPublicChat = null!;
    [UIOutlet("@[Input] Reason")] TextInput inputReason = null!;
    [UIOutlet("@[Button] Cancel")] Button buttonCancel = null!;
    [UIOutlet("@[Button] Apply")] Button buttonApply = null!;
    [UIOutlet("@[Text] UserId")] Label textUserId = null!;
    [UIOutlet("@[Text] UserName")] Label textUserName = null!;
    [UIOutlet("@[Text] Currency")] Label textCurrency = null!;
    [UIOutlet("Avatar")] AvatarPublicController avatarController = null!;
    [UIOutlet("Bans")] UICollection listBan = null!;

    /// <summary>Text keys by action; "BAN" bans for a time, every other one ends a ban.</summary>
    public Dictionary<string, string> TypeMap { get; set; } = [];

    /// <summary>Text keys by what one can be banned from.</summary>
    public Dictionary<string, string> CategoryMap { get; set; } = [];

    /// <summary>Text keys by milliseconds.</summary>
    public Dictionary<long, string> TimeMap { get; set; } = [];

    /// <summary>Whether the signed-in user is staff.</summary>
    public static bool IsStaff => GlobalApp.Resolve<IConfigAll>().ConfigTester.IsModerator(AccountData.I.UserId);

    static GameApiServices Api => GlobalApp.Resolve<GameApiServices>();

    static ITime TrustedTime => GlobalApp.Resolve<ITime>();

    static ILocalizationManager Texts => GlobalApp.Resolve<ILocalizationManager>();

    /// <summary>
    /// Goes back to the first choice of each list, without telling listeners. Also runs before each
    /// appearance, not only on the button.
    /// </summary>
    public void CancelForm()
    {
        foreach (var list in (Dropdown[])[dropdownBan, dropdownType, dropdownTime]) list.SetWithoutNotify(0);
        inputReason.Text = "";
        toggleHideTime.IsOn = false;
    }

    public async Task SubmitForm()
    {
        if (!IsStaff) return;
        if (profile?.UserId is not { } userId)
        {
            UIToast.I?.Show_LOC("STAFF_NO_PLAYER");
            return;
        }
        var isBan = (string?)dropdownBan.Chosen?.Data == "BAN";
        // The server gets a point in time, not a length: a choice of 86,400,000 made at
        // 1,700,000,000,000 sends 1,700,086,400,000. Only "BAN" reads the time list, so a choice
        // must exist there; other actions send 0.
        var call = await Busy.While(Api.InternalUserBanRequest(new()
        {
            id = userId,
            type = (string?)dropdownType.Chosen?.Data,
            expireTime = isBan ? TrustedTime.Timestamp + (long)dropdownTime.Chosen!.Data! : 0,
            reason = inputReason.Text,
            hiddenExpireTime = toggleHideTime.IsOn,
            shouldPublicAnnounce = toggleShowOnPublicChat.IsOn,
        }));
        if (!call.TryGet(out var changed, out var errorKey))
        {
            UIAlertController.ShowAlert_LOC(LangCode.TITLE_ALERT, errorKey, AlertButton.Ok).Forget();
            return;
        }
        // Kept before the check below, so the new state is there on return to this player even if
        // another one is on screen now.
        Keep(changed);
        if (this.Exists() && profile?.UserId == userId) ShowInternalProfile(changed);
    }

    /// <summary>
    /// The lists copy their choices from the maps here, once, so the maps have to be filled before;
    /// what is added later doesn't reach the lists.
    /// </summary>
    protected override void OnCreated()
    {
        Fill(dropdownBan, TypeMap);
        Fill(dropdownType, CategoryMap);
        Fill(dropdownTime, TimeMap);
        base.OnCreated();
    }

    protected override void OnStarted()
    {
        base.OnStarted();
        buttonCancel.Clicked += CancelForm;
        buttonApply.Clicked += () => SubmitForm().Forget();
    }

    protected override void OnBeforeAppear()
    {
        base.OnBeforeAppear();
        profile = DataContext as IPublicProfile;
        // What was written for one player isn't said to the next.
        CancelForm();
        DoRefreshProfile().Forget();
    }

    /// <summary>
    /// The key travels as the option's Data, which SubmitForm casts back. It is boxed, so the time
    /// keys must stay long: unboxing an int as long would throw.
    /// </summary>
    static void Fill<T>(Dropdown list, Dictionary<T, string> choices) where T : notnull
    {
        list.Options = [.. choices.Select(static choice => new DropdownOption(Texts.Get(choice.Value), choice.Key))];
        list.SetWithoutNotify(0);
    }

    async Task DoRefreshProfile()
    {
        // Emptied first, so that the last player's bans don't stand under the new name while the
        // request runs or after it fails.
        listBan.SetData([]);
        textUserId.Text = profile == null ? "–" : $"{profile.ShortId} · {profile.UserId}";
        textUserName.Text = profile?.Name ?? "–";
        textCurrency.Text = profile == null ? "" : Utils.FormatMoneyBKM(profile.Wallet?.gold ?? 0);
        avatarController.SetProfile(profile, isRank: false);
        if (profile?.UserId is not { } userId) return;

        // If nothing was cached, known is an empty tuple. It is a local copy either way: setting
        // its User serves only the drawing below, and Keep writes the dictionary.
        if (!cache.TryGetValue(userId, out var known) || known.Until < TrustedTime.Timestamp)
        {
            var call = await Busy.While(Api.InternalUserRequest(new() { id = userId }));
            if (!call.TryGet(out var user, out var errorKey))
            {
                UIAlertController.ShowAlert_LOC(LangCode.TITLE_ALERT, errorKey, AlertButton.Ok).Forget();
                return;
            }
            known.User = user!;
            Keep(user);
        }
        // Somebody else may be shown by now.
        if (this.Exists() && profile?.UserId == userId) ShowInternalProfile(known.User);
    }

    void Keep(InternalUserResponse? user)
    {
        // An answer without an id can't be found again, so it isn't cached.
        if (user?.id != null) cache[user.id] = (TrustedTime.Timestamp + CACHE_TIME_IN_MILISEC, user);
    }

    /// <summary>
    /// An end time of 0 means no ban and is left out, while a ban whose time has passed stays in
    /// the list as history. A category without a text key shows its raw key, and a record without
    /// metadata gives an empty list.
    /// </summary>
    void ShowInternalProfile(InternalUserResponse? user) => listBan.SetData(
        from ban in user?.metadata?.banInfo ?? []
        where ban.Value is { toTime: not 0 }
        select new UICellBanData(ban.Value, CategoryMap.TryGetValue(ban.Key, out var key) ? Texts.Get(key) : ban.Key));
}

/// <summary>
/// Pairs a ban with its category's name, already translated, so that the cell needs no map.
/// </summary>
public sealed class UICellBanData(UserBan info, string typeLoc) : BaseCellData
{
    public UserBan Info => info;

    public string TypeLoc => typeLoc;
}

/// <summary>One ban of the player, running or over.</summary>
public sealed class UICellBan : UICell
{
    [UIOutlet("@[Text] Type")] Label textType = null!;
    [UIOutlet("@[Text] To")] Label textTo = null!;
    [UIOutlet("@[Text] Reason")] Label textReason = null!;
    [UIOutlet("Status")] Image imageStatus = null!;

    public Color StatusActive { get; set; } = Color.White;

    public Color StatusDone { get; set; } = Color.Gray;

    /// <summary>
    /// Times are shown at UTC+7 wherever the device is: 0 milliseconds would read 01/01/1970 07:00.
    /// A ban that ends at this very millisecond still counts as running.
    /// </summary>
    public override void Refresh()
    {
        base.Refresh();
        if (DataContext is not UICellBanData { Info: var ban } data) return;
        textType.Text = data.TypeLoc;
        textTo.Text = DateTimeOffset.FromUnixTimeMilliseconds(ban.toTime).ToOffset(TimeSpan.FromHours(7)).ToString("dd/MM/yyyy HH:mm");
        textReason.Text = ban.reason ?? "";
        imageStatus.Color = ban.toTime < GlobalApp.Resolve<ITime>().Timestamp ? StatusDone : StatusActive;
    }
}
