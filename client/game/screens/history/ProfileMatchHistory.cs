/*
 * Lists a user's matches page by page and starts replays from them. Opening the screen and
 * switching on a page toggle both lead to Refresh, which fetches one page, fills the list and then
 * probes the following page to decide how many toggles to show. The buttons only switch a toggle
 * on, and its Changed handler does the loading. refreshes numbers the calls, so an answer that a
 * newer call has overtaken is dropped.
 */
namespace Tolvix.Game;

/// <summary>The matches that a user has played, each to be watched again. Opened with an id it shows another user's.</summary>
public class ProfileMatchHistory : UIController
{
    /// <summary>
    /// Counts from 1, so the toggle of a page has the index currentPage - 1.
    /// </summary>
    int currentPage = 1;
    /// <summary>
    /// Grows as pages are found and falls back to 1 only in ForgetPage.
    /// </summary>
    int knownPages;
    int refreshes;
    string? shownUser;

    [UIOutlet("History")] public UIReusableScrollView HistoryList { get; set; } = null!;

    /// <summary>Why nothing is listed.</summary>
    [UIOutlet("NoMatches")] public Label TextEmpty { get; set; } = null!;

    [UIOutlet("@[Button] Next")] public Button BtnNextPage { get; set; } = null!;

    [UIOutlet("@[Button] Previous")] public Button BtnPrevPage { get; set; } = null!;

    /// <summary>What the same user shows to others.</summary>
    [UIOutlet("Highlights", true)] public ProfileMatchHighlight? Highlights { get; set; }

    /// <summary>One for each page.</summary>
    public Toggle[] TogglePages { get; set; } = [];

    public int PerPage { get; set; } = 20;

    protected virtual string? MainUserId => DataContext as string;

    string UserId => string.IsNullOrEmpty(MainUserId) ? AccountData.I.UserId : MainUserId;

    /// <summary>Starts the replay of a listed match.</summary>
    public async Task OnClickReplay(UICellProfileMatchHistoryData data)
    {
        var record = data.Record;
        // Fetched once and then kept on the record. After a failed load it stays null, so the next
        // click tries again.
        if (record.GetReplayData() == null)
        {
            var load = await Busy.While(MatchHistoryData.I.FetchSaveGame(record.GetId()!));
            if (!load.IsSuccess) UIToast.I?.Show_LOC(load.CodeStr ?? "");
            else record.SetReplayData(load.Result!.match_data);
        }
        if (record.GetReplayData() != null) TLMN2GameSpawner.Replay(data.UserId, record, 0);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        MatchHistoryData.I.PerPage = PerPage;
        foreach (var (index, toggle) in TogglePages.Index()) toggle.Changed += isOn =>
        {
            if (isOn) Refresh(index + 1).Forget();
        };
        BtnNextPage.Clicked += () => Turn(1);
        BtnPrevPage.Clicked += () => Turn(-1);
    }

    protected override void OnBeforeAppear()
    {
        base.OnBeforeAppear();
        // The same user comes back to the page left open. For another user the old rows go before
        // the fetch starts.
        if (shownUser != UserId) ForgetPage();
        shownUser = UserId;
        Refresh(currentPage).Forget();
        Highlights?.SetUserId(UserId);
    }

    protected virtual UICellProfileMatchHistoryData MakeItem(IMatchHistoryRecord record) => new(record.SetMainPlayerId(UserId), record, this);

    async Task Refresh(int page)
    {
        var refresh = ++refreshes;
        currentPage = page;
        var fetch = await Busy.While(MatchHistoryData.I.FetchPage(UserId, page));
        if (!this.Exists() || refresh != refreshes) return;
        TextEmpty.Text = GlobalApp.Resolve<ILocalizationManager>().Get(fetch.IsSuccess ? "HISTORY_EMPTY" : "HISTORY_FAILED");
        if (!fetch.IsSuccess)
        {
            UIToast.I?.Show_LOC(fetch.CodeStr ?? "");
            return;
        }
        HistoryList.DataContext.Set(fetch.Result!.Select(MakeItem));
        // The next page is probed only if there is a toggle for it.
        var hasMore = page < TogglePages.Length && (await MatchHistoryData.I.FetchPage(UserId, page + 1)) is { Result.Length: > 0 };
        // Math.Max keeps pages already found: back on page 1 with 3 known pages, the count stays 3
        // and not 2.
        if (this.Exists() && refresh == refreshes) ShowPages(Math.Max(knownPages, hasMore ? page + 1 : page));
    }

    /// <summary>There are as many as there are matches for, as far as that is known.</summary>
    void ShowPages(int count)
    {
        knownPages = count;
        for (var i = 0; i < TogglePages.Length; i++) TogglePages[i].Host.SetActive(i < count && count > 1);
        BtnPrevPage.Host.SetActive(count > 1);
        BtnNextPage.Host.SetActive(count > 1);
    }

    void Turn(int by)
    {
        // On page 1 a step of -1 looks up index -1, finds nothing and does nothing. A hidden
        // toggle stops the step in the same way.
        if (TogglePages.ElementAtOrDefault(currentPage - 1 + by) is { Host.ActiveSelf: true } toggle) toggle.IsOn = true;
    }

    void ForgetPage()
    {
        currentPage = 1;
        ShowPages(1);
        // Set without notice, because Changed would start a Refresh besides the one in
        // OnBeforeAppear.
        for (var i = 0; i < TogglePages.Length; i++) TogglePages[i].SetWithoutNotify(i == 0);
        HistoryList.DataContext.Clear();
    }
}
