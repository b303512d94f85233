/*
 * Shows a user's shelf of highlighted matches and lets its owner fill, rename and clear the
 * places. SetUserId starts Refresh, which fetches the matches, builds one item for each place and
 * hands them to ShowList, which picks the match to show beside them. Clicks on places and buttons
 * work on the items or on Current, the place held by the Chosen cell. Changes go through Do, and
 * what follows depends on its success.
 */
namespace Tolvix.Game;

/// <summary>The shelf with the matches that a user shows to others: a row of places, and the chosen match beside it.</summary>
public sealed class ProfileMatchHighlight : UIResolver
{
    const string STATE_CHOSEN = "@[State] Chosen";
    const string STATE_NOTHING = "@[State] Nothing";
    const string STATE_FAILED = "@[State] Failed";

    readonly List<UICellMatchHighlightData> items = [];
    string userId = "";
    /// <summary>
    /// Number of the newest refresh. SetUserId raises it before it returns, so once the check in
    /// Refresh has passed, userId is still the user who was asked for.
    /// </summary>
    int counter;

    [UIOutlet("Shelf")] public UICollection Shelf { get; set; } = null!;

    [UIOutlet("Match")] public UICellMatchHighlight Chosen { get; set; } = null!;

    [UIOutlet("@[Button] Replay")] public Button BtnReplay { get; set; } = null!;

    [UIOutlet("@[Button] Modify")] public Button BtnModify { get; set; } = null!;

    [UIOutlet("@[Button] Remove")] public Button BtnRemove { get; set; } = null!;

    static MatchHighlightData Highlights => MatchHighlightData.I;

    UICellMatchHighlightData? Current => Chosen.DataContext as UICellMatchHighlightData;

    public void SetUserId(string userId)
    {
        this.userId = userId;
        Refresh(0).Forget();
    }

    protected override void OnCreated()
    {
        Shelf.OnCellClicked += (_, cell) => OnClickPlace((UICellMatchHighlightData)cell);
        BtnReplay.Clicked += OnClickReplay;
        BtnModify.Clicked += OnClickModify;
        BtnRemove.Clicked += () => OnClickRemove().Forget();
    }

    /// <param name="chosen">The place whose match shows.</param>
    async Task Refresh(int chosen)
    {
        var request = ++counter;
        // Without them it isn't known what is on the shelf, and whoever adds a match would throw the others away.
        items.Clear();
        ShowList(0);
        var (fetch, unlocked) = await Fetch(userId);
        if (!this.Exists() || request != counter) return;
        if (!fetch.IsSuccess)
        {
            UIToast.I?.Show_LOC(fetch.CodeStr ?? "");
            State = STATE_FAILED;
            return;
        }
        // Others see only what is there.
        var count = userId == AccountData.I.UserId ? Highlights.GetMaxPotentialSlotCount() : unlocked;
        for (var i = 0; i < count; i++)
            items.Add(new(i, userId, fetch.Result?.GetValueOrDefault($"{i + 1}"), i < unlocked, Highlights.GetRequiredVipLevelForSlotCount(i + 1)));
        ShowList(chosen);
    }

    static async Task<(AsyncAction<Dictionary<string, MatchHighlightResponse>>, int Unlocked)> Fetch(string userId)
    {
        // Held until the method returns, so one cover spans all the requests. The slot counts are
        // read only after Load has been awaited.
        using var cover = Busy.Cover();
        await Highlights.Load();
        var fetch = await Highlights.GetMatchHighlights(userId);
        if (userId == AccountData.I.UserId) return (fetch, Highlights.GetUnlockedSlotCount(VIPData.I.VIP?.configVipId ?? 0));
        var owner = await PublicProfileCache.FullApiUsers.TryGetAsync([userId]);
        // The pattern wants exactly one profile that is not null. A failed lookup, or a profile
        // without metadata, counts as level 0.
        return (fetch, Highlights.GetUnlockedSlotCount(owner.Result is [{ } profile] ? profile.UserMetadata?.vipConfigId ?? 0 : 0));
    }

    void ShowList(int chosen)
    {
        // The wanted place shows only if it holds a match, otherwise the first one that does. With
        // none in use shown is null, nothing is selected, and Choose switches to the empty state.
        var shown = items.ElementAtOrDefault(chosen) is { IsUsing: true } wanted ? wanted : items.Find(static place => place.IsUsing);
        foreach (var place in items) place.IsSelected = place == shown;
        Shelf.SetData(items);
        Choose(shown);
    }

    void Choose(UICellMatchHighlightData? place)
    {
        Chosen.SetDataContext(place, true);
        State = place == null ? STATE_NOTHING : STATE_CHOSEN;
        // A null place does not match the pattern, so both buttons are hidden when nothing is
        // chosen as well as on another user's shelf.
        BtnModify.Host.SetActive(place is { IsMine: true });
        BtnRemove.Host.SetActive(place is { IsMine: true });
    }

    void OnClickPlace(UICellMatchHighlightData place)
    {
        // A place in use can be viewed by anybody. An empty one does nothing for visitors, lets
        // the owner pick a match if it is unlocked, and otherwise opens the page about membership.
        if (place.IsUsing)
        {
            foreach (var other in items) other.IsSelected = other == place;
            Shelf.RefreshAll();
            Choose(place);
        }
        else if (!place.IsMine) return;
        else if (place.IsUnlock) UIManager.I!.Show<HighlightMatchSelectController>(UIMode.Overlay, items)!.OnSelectHighlight = match => Mark(place, match).Forget();
        else UIManager.I!.Show<SVIPController>(UIMode.Overlay, "vip-benefit");
    }

    async Task Mark(UICellMatchHighlightData place, string match)
    {
        // The whole row is sent, one id for each place in order, with "" for an empty one. If the
        // first of three holds "a", putting "b" on the second sends "a", "b", "".
        string[] ids = [.. items.Select(other => other == place ? match : other.Response?.match_replay_id ?? "")];
        if (await Do(Highlights.MarkHighlights(ids))) await Refresh(place.SlotIndex);
    }

    void OnClickReplay()
    {
        if (Current is not { IsUsing: true, Response: { } highlight }) return;
        // A legacy highlight gets no record and leads to a toast, while a record that is invalid
        // or has no replay data does nothing.
        var record = highlight.IsLegacy ? null : new TLMN2MatchHistoryRecordImpl(highlight, true);
        if (record == null) UIToast.I?.Show_LOC("legacy_replay_data");
        else if (record.IsValid() && record.GetReplayData() != null) TLMN2GameSpawner.Replay(highlight.user_id, record, 0);
    }

    void OnClickModify()
    {
        if (Current is not { IsUsing: true, Response: { } highlight }) return;
        var known = highlight.GetHighlightName() ?? "";
        UIManager.I!.Show<UpdateHighlightNameController>(UIMode.Overlay, known)!.OnConfirm = name =>
        {
            // Confirming the name unchanged sends no request. A highlight without a name counts as
            // "", so leaving the input empty changes nothing either.
            if (name != known) Rename(highlight, name).Forget();
        };
    }

    async Task Rename(MatchHighlightResponse highlight, string name)
    {
        if (await Do(Highlights.ChangeHighlightName(highlight.id, name)) && this.Exists()) Chosen.Refresh();
    }

    async Task OnClickRemove()
    {
        if (Current is not { IsUsing: true, Response: { } highlight } place) return;
        if (!await UIAlertController.ConfirmLoss_LOC(LangCode.TITLE_ALERT, "REPLAY_HIGHLIGHT_ASK_REMOVE")) return;
        if (!await Do(Highlights.DeleteHighlight(highlight.id)) || !this.Exists()) return;
        // Cleared on the item instead of fetching the shelf again. ShowList then moves on to a
        // place that still holds a match.
        place.Response = null;
        ShowList(0);
    }

    /// <summary>
    /// Turns a failure into a toast and false, so callers need only skip their next step.
    /// </summary>
    static async Task<bool> Do(AsyncAction change)
    {
        var done = await Busy.While(change);
        if (!done.IsSuccess) UIToast.I?.Show_LOC(done.CodeStr ?? "");
        return done.IsSuccess;
    }
}
