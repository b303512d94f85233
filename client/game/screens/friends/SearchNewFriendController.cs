/*
 * Searches the server for players by keyword and offers to befriend those found. The search button
 * or a submitted text starts RefreshFriendList, which fills the list, while opening the popup runs
 * it with an empty keyword to show only the help text. Each cell asks separately how the player
 * stands to its profile and sets the look of its button by the answer. A click on that button goes
 * through the Parent in the cell's data to OnClickAdd, which refreshes the cells after a success
 * so that they ask again.
 */
namespace Tolvix.Game;

/// <summary>Finds players by name or number, and asks them to be friends.</summary>
public sealed class SearchNewFriendController : UIController
{
    /// <summary>
    /// Number of the newest search. Only the answer that belongs to it may change the list, the
    /// text and the input.
    /// </summary>
    int searches;

    [UIOutlet("@FriendList")] public UICollection FriendListView { get; set; } = null!;

    [UIOutlet("@[Input] Filter")] public TextInput NameFilter { get; set; } = null!;

    [UIOutlet("@[Button] Search")] public Button BtnSearch { get; set; } = null!;

    /// <summary>Says why there is nobody to see.</summary>
    [UIOutlet("Empty")] public Label TextEmpty { get; set; } = null!;

    static GameApiServices Api => GlobalApp.Resolve<GameApiServices>();

    public async Task RefreshFriendList(string keyword)
    {
        var search = ++searches;
        // Always anew: people join all the time.
        var found = keyword == "" ? [] : await SearchByKeyword(keyword);
        // Done before the check below, so the profiles of an overtaken search reach the cache as
        // well.
        foreach (var profile in found) PublicProfileCache.AddLight(profile);
        if (!this.Exists() || search != searches) return;
        // Set on each search, even when players were found. An empty keyword sends no request and
        // gets the help text, any other gets the text for no result.
        TextEmpty.Text = GlobalApp.Resolve<ILocalizationManager>().Get(keyword == "" ? "FRIEND_SEARCH_HELP" : "FRIEND_NOBODY_FOUND");
        NameFilter.SetWithoutNotify("");
        FriendListView.SetData(found.Select(profile => new UICellSearchNewFriendData(profile, this)));
    }

    public async Task<IPublicProfile[]> SearchByKeyword(string keyword)
    {
        var call = await Busy.While(Api.FriendSearchRequest(new() { keyword = keyword }));
        // A successful answer without a list counts as nobody found. A failure shows its toast and
        // also gives an empty array, so the caller needs no null check.
        if (call.TryGet(out var found, out var errorKey)) return found ?? [];
        UIToast.I?.Show_LOC(errorKey);
        return [];
    }

    public async Task OnClickAdd(UICellSearchNewFriendData data)
    {
        await Busy.While(async () =>
        {
            if (await PublicProfileController.AddFriend(data.Profile) && this.Exists()) FriendListView.RefreshAll();
        });
    }

    protected override void OnStarted()
    {
        base.OnStarted();
        BtnSearch.Clicked += () => RefreshFriendList(NameFilter.Text).Forget();
        NameFilter.Submitted += text => RefreshFriendList(text).Forget();
    }

    protected override void OnBeforeAppear()
    {
        base.OnBeforeAppear();
        RefreshFriendList("").Forget();
    }

    protected override void OnAfterAppear()
    {
        base.OnAfterAppear();
        NameFilter.Focus();
    }
}

public sealed class UICellSearchNewFriendData(IPublicProfile profile, SearchNewFriendController parent) : BaseCellData
{
    public IPublicProfile Profile => profile;

    public SearchNewFriendController Parent => parent;
}

/// <summary>A player who was found.</summary>
public sealed class UICellSearchNewFriend : UICell
{
    const string STATE_ADD = "@[State] Add";
    const string STATE_ACCEPT = "@[State] Accept";
    const string STATE_SENT = "@[State] Sent";
    const string STATE_DELETE = "@[State] Delete";

    /// <summary>
    /// Id of the user whose state the button shows or waits for. It tells a late answer for an
    /// earlier user from the current one.
    /// </summary>
    string? tmpId;

    [UIOutlet("@AvatarPublic")] public AvatarPublicController Avatar { get; set; } = null!;

    [UIOutlet("@[Text] Username")] public Label TextUserName { get; set; } = null!;

    [UIOutlet("@[Text] Bio")] public Label TextEmojiStatus { get; set; } = null!;

    /// <summary>Its looks say how one stands to the player.</summary>
    [UIOutlet("@[Button] Add", true)] public UIButton? BtnAddFriend { get; set; }

    public Button[] BtnPublicProfile { get; set; } = [];

    public override void Refresh()
    {
        base.Refresh();
        if (DataContext is not UICellSearchNewFriendData { Profile: var profile }) return;
        Avatar.SetProfile(profile, isRank: false);
        TextUserName.Text = profile.Name ?? "";
        TextEmojiStatus.Text = UICellFriend.BioOf(profile.UserMetadata?.emojiStatus);
        UpdateButtons(profile).Forget();
    }

    protected override void OnStarted()
    {
        BtnAddFriend?.OnClick += () =>
        {
            if (DataContext is UICellSearchNewFriendData data) data.Parent.OnClickAdd(data).Forget();
        };
        foreach (var button in BtnPublicProfile)
            button.Clicked += () =>
            {
                if (DataContext is UICellSearchNewFriendData data) PublicProfileController.ShowPublicProfile(new(data.Profile));
            };
    }

    /// <summary>The cell may show somebody else by the time the answer comes.</summary>
    async Task UpdateButtons(IPublicProfile profile)
    {
        if (!BtnAddFriend.Exists() || profile.UserId is not { } userId) return;
        // A cell that changes to another user must not keep the last one's look while the request
        // runs. For the same user the known look stays, so a refresh does not flicker through the
        // add state.
        if (tmpId != userId) BtnAddFriend.State = STATE_ADD;
        tmpId = userId;
        // The await binds before the switch, so the cases match the state that was fetched.
        // Whatever is not listed, such as a stranger, gets the add look.
        var state = await FriendData.I.GetFriendState(userId) switch
        {
            FriendState.Pending => STATE_ACCEPT,
            FriendState.Sent => STATE_SENT,
            FriendState.Connected => STATE_DELETE,
            _ => STATE_ADD,
        };
        if (this.Exists() && tmpId == userId) BtnAddFriend.State = state;
    }
}
