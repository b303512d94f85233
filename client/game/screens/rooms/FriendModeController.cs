/*
 * Lists casual tables, fetched by Renew, and puts a table found by its number on top. Renew and
 * Find both switch the automatic renewal off while they wait and end in ShowFetched, which redraws
 * the list and starts the countdown again. GetItems merges the fetched tables, the filter and the
 * found table into what is shown. Instance lets the overlays for filter, number and password reach
 * this screen.
 */
namespace Tolvix.Game;

/// <summary>The tables that players have opened for each other. The list renews itself while nothing covers it.</summary>
public sealed class FriendModeController : UIController
{
    const float SecondsToRefresh = 5;

    /// <summary>
    /// Seconds left until OnUpdate considers the next fetch.
    /// </summary>
    float t = -1;
    /// <summary>
    /// Off while a fetch or search is on its way and while the screen is hidden; ShowFetched turns
    /// it on again.
    /// </summary>
    bool enableAutoFetch;
    string emptyKey = "ROOM_LIST_EMPTY";
    UICellRoomData[]? items;
    UICellRoomData? matchByNumber;

    [UIOutlet("@[Button] InputRoom")] Button btnInputRoom = null!;
    [UIOutlet("@[Button] Filter")] Button btnFilter = null!;
    [UIOutlet("@[ReusableScrollView] Grid")] UIReusableScrollView collection = null!;
    [UIOutlet("NoTables")] Label textEmpty = null!;
    [UIOutlet("Hidden")] Label textHidden = null!;

    /// <summary>There while the screen is.</summary>
    public static FriendModeController? Instance { get; private set; }

    /// <summary>Which tables are shown, and in which order.</summary>
    [NotAuthored]
    public RoomFilter Filter
    {
        get;
        set
        {
            // Only a later assignment comes through here; the initial value goes straight into the
            // backing field, so ShowItems doesn't run before the outlets are filled.
            field = value;
            ShowItems();
        }
    } = new();

    static ITLMN2Tables TienLen => TLMN2Data.I;

    /// <param name="auto">Lets the player go on meanwhile.</param>
    public void Fetch(bool auto) => Renew(auto).Forget();

    /// <summary>Puts the table of that number first, if there is one.</summary>
    public void TLMN2_FetchByNumber(int number) => Find(number).Forget();

    /// <param name="password">Null for an open table.</param>
    public void JoinGame(UICellRoomData data, string? password) =>
        TLMN2GameSpawner.ViewCasualTable(new() { tableId = data.tlmn2Match.Id, password = password });

    /// <summary>What the list shows.</summary>
    public UICellRoomData[] GetItems()
    {
        // Before the first list has come there may already be a table found by number.
        if (items == null) return matchByNumber == null ? [] : [matchByNumber];
        var shown = Filter.Apply(items);
        if (matchByNumber is not { tlmn2Match.NumberId: var number } || !GlobalApp.Resolve<IConfigAll>().ConfigConstants.CheckTLMN2Impl(TLMN2Category.Casual)) return shown;
        // The list knows better how it is now.
        var first = items.LastOrDefault(item => item.tlmn2Match.NumberId == number) ?? matchByNumber;
        // The found table was looked up in the unfiltered items, so it shows even if the filter
        // leaves it out. Its number is then skipped among the rest, so that it doesn't appear
        // twice.
        return [first, .. shown.Where(item => item.tlmn2Match.NumberId != number)];
    }

    protected override void OnCreated()
    {
        Instance = this;
        base.OnCreated();
    }

    protected override void OnStarted()
    {
        base.OnStarted();
        btnInputRoom.Clicked += static () => UIManager.I!.Show<InputRoomNumberController>(UIMode.Overlay);
        btnFilter.Clicked += static () => UIManager.I!.Show<FilterRoomController>(UIMode.Overlay);
        collection.OnClicked += (_, data, _) => OnCellClicked(data);
    }

    protected override void OnBeforeAppear()
    {
        base.OnBeforeAppear();
        // A table found earlier is forgotten when the screen appears again.
        matchByNumber = null;
        Fetch(false);
    }

    protected override void OnBeforeDisappear()
    {
        base.OnBeforeDisappear();
        enableAutoFetch = false;
    }

    protected override void OnUpdate()
    {
        t -= World.Current.Time.Delta;
        if (t >= 0) return;
        t = SecondsToRefresh;
        // An overlay on top, such as the filter, pauses the renewal, but the countdown goes on.
        if (enableAutoFetch && UIManager.I?.GetTopController() == this) Fetch(true);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        // Another screen may have taken the place already, and its entry must stay.
        if (Instance == this) Instance = null;
    }

    async Task Renew(bool auto)
    {
        enableAutoFetch = false;
        using var cover = auto ? null : Busy.Cover();
        try
        {
            var list = await TienLen.ListCasualTables();
            // A failed answer empties the list and changes the text for it. An exception skips
            // both lines, so the former tables and text stay.
            items = [.. (list.IsSuccess ? list.Result ?? [] : []).Select(static table => new UICellRoomData(table))];
            emptyKey = list.IsSuccess ? "ROOM_LIST_EMPTY" : "ROOM_LIST_FAILED";
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
        }
        ShowFetched();
    }

    async Task Find(int number)
    {
        enableAutoFetch = false;
        using var cover = Busy.Cover();
        try
        {
            var found = await TienLen.FindCasualTableByNumber(new() { numberId = number });
            // A search without a hit also removes the table that an earlier one put on top.
            matchByNumber = found is { IsSuccess: true, Result: { } table } ? new(table) : null;
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
        }
        ShowFetched();
    }

    void ShowFetched()
    {
        if (!this.Exists()) return;
        ShowItems();
        // Hidden meanwhile, it begins anew when it is shown.
        enableAutoFetch = Host.ActiveInTree;
        // Counts from the end of the fetch, so a slow answer doesn't shorten the pause before the
        // next.
        t = SecondsToRefresh;
    }

    void ShowItems()
    {
        var shown = GetItems();
        // Only shown tables that belong to the fetched list count. With 10 fetched, 4 left by the
        // filter and one found outside the list, 5 are shown and 10 - 4 = 6 are hidden.
        var hidden = (items?.Length ?? 0) - shown.Count(room => items?.Contains(room) == true);
        collection.DataContext.Set(shown);
        textEmpty.Text = LocalizationManager.I!.Get(hidden > 0 ? "ROOM_LIST_FILTERED" : emptyKey);
        textHidden.Text = hidden > 0 ? LocalizationManager.I!.Get("ROOM_LIST_HIDDEN", hidden) : "";
    }

    void OnCellClicked(ICellData? data)
    {
        if (NotificationData.I.IsBannedFeature(UserBanCode.BAN_MATCH_JOIN, true, out _) || data is not UICellRoomData room) return;
        if (room.tlmn2Match.Settings?.IsPrivate() == true) UIManager.I!.Show<InputPasswordController>(UIMode.Overlay, room);
        else JoinGame(room, null);
    }
}
