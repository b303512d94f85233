/*
 * Runs the calendar of daily gifts: fetches it, fills the seven cells and claims the open day.
 * Refresh is where a calendar reaches the view; opening the screen, a changed counter and a claim
 * start it. IsDirtyForAutoPopup can run before that and leaves its answer in preloaded for the
 * next Refresh. Both ways to claim look up the day in items, which is empty until a Refresh has
 * succeeded, and meet in DoClaim.
 */
using System.Collections;

namespace Tolvix.Game;

/// <summary>A week of gifts, one for each day that the player comes. The server says which day is today and pays.</summary>
public sealed class DailyLoginController : UIController
{
    const float PopupCheckInterval = 600;

    [UIOutlet("@[Button] Receive")] Button btnReceive = null!;
    [UIOutlet("@[Button] ReceiveX2")] Button btnReceiveX2 = null!;
    [UIOutlet("@[Button] ReceiveX2VIP")] Button btnReceiveX2VIP = null!;
    [UIOutlet("@[Button] Claimed")] Button btnClaimed = null!;
    [UIOutlet("@[Button] NoAds")] Button btnNoAds = null!;
    [UIOutlet("@[Button] Videos")] Button btnVideos = null!;

    /// <summary>
    /// In the order of the days, so that cells[i] shows items[i].
    /// </summary>
    UICellDailyLogin[] cells = [];
    UICellDailyLoginData[] items = [];

    /// <summary>What the last check before a popup fetched, so that the popup opens complete. It is good for one showing.</summary>
    UserDailyReward? preloaded;

    float nextTimeCheckAutoPopup;
    /// <summary>
    /// Set while Refresh waits for the server; another call ends at once meanwhile.
    /// </summary>
    bool isRefreshing;

    // It is asked whether it has something to show before it is ever shown.
    static GameApiServices? Api => GlobalApp.Resolve<GameApiServices>();

    /// <summary>Asks the server at most every ten minutes.</summary>
    public override async Task<bool> IsDirtyForAutoPopup()
    {
        var now = World.Current.Time.Real;
        if (nextTimeCheckAutoPopup > now || Api == null) return false;
        // Dropped before asking, so that a failed request can't leave an older calendar for the
        // popup.
        preloaded = null;
        if (!(await Api!.DailyRewardsRequest(new())).TryGet(out var calendar, out _) || calendar?.state == null || !this.Exists()) return false;
        // Moved on only after a usable answer; after a failed request the next call may ask again
        // at once.
        nextTimeCheckAutoPopup = (float)now + PopupCheckInterval;
        var hasGift = CellsOf(calendar, -1).Any(static day => day.IsClaimable);
        if (hasGift) preloaded = calendar;
        return hasGift;
    }

    /// <param name="rewards">Fetched when none is given.</param>
    /// <param name="justClaimedIdx">The day that gets its stamp now; -1 for none.</param>
    public IEnumerator Refresh(UserDailyReward? rewards, int justClaimedIdx)
    {
        AccountCounters.MarkUpToDate(this);
        if (isRefreshing) yield break;
        isRefreshing = true;
        try
        {
            // A calendar that was handed in goes before the preloaded one, which is cleared in
            // either case and so can't turn up later when it is out of date.
            rewards ??= preloaded;
            preloaded = null;
            if (rewards == null)
            {
                var call = Api!.DailyRewardsRequest(new());
                using (Busy.Cover()) yield return call;
                // Leaves cells and buttons as they were; the finally block still frees the flag.
                if (!call.TryGet(out rewards, out _) || rewards == null) yield break;
            }
            items = CellsOf(rewards, justClaimedIdx);
        }
        finally
        {
            isRefreshing = false;
        }
        // Cells without a day are emptied: with 5 days from the server, the last two get null.
        for (var i = 0; i < cells.Length; i++) cells[i].Init(i < items.Length ? items[i] : null);
        var hasGift = items.Any(static day => day.IsClaimable);
        var isVip = VIPData.I.HasVipAndActive();
        btnReceive.Host.SetActive(hasGift && !isVip);
        btnReceiveX2.Host.SetActive(hasGift && !isVip);
        btnReceiveX2VIP.Host.SetActive(hasGift && isVip);
        btnClaimed.Host.SetActive(!hasGift);
        btnNoAds.Host.SetActive(!isVip);
    }

    /// <summary>The day's gift once, for VIPs twice.</summary>
    public void OnClickReceive()
    {
        // VIPs come here too and send the same empty ticket; the doubling isn't worked out on this
        // side.
        if (FindClaimable() is { } day) DoClaim(day, "").Forget();
    }

    /// <summary>Twice, for a video.</summary>
    public async Task OnClickReceiveX2()
    {
        // Looked up before the video, so that nobody watches one with no gift left to claim.
        if (FindClaimable() is not { } day) return;
        var video = await Busy.While(AdsData.I.ShowRewardVideo(AdTicketType.DailyReward, false, false));
        if (video.IsSuccess) await DoClaim(day, video.Result ?? "");
        else UIAlertController.ShowAlert_LOC(LangCode.TITLE_ALERT, string.IsNullOrEmpty(video.CodeStr) ? "FAILED_TO_SHOW_ADS" : video.CodeStr, AlertButton.Ok).Forget();
    }

    protected override void OnCreated()
    {
        cells = [.. Enumerable.Range(0, 7).Select(day => Host.GetAllInChildren<UICellDailyLogin>(true).First(cell => cell.Host.Name == $"@D{day}"))];
        base.OnCreated();
    }

    protected override void OnStarted()
    {
        base.OnStarted();
        btnReceive.Clicked += OnClickReceive;
        btnReceiveX2VIP.Clicked += OnClickReceive;
        btnReceiveX2.Clicked += () => OnClickReceiveX2().Forget();
        btnClaimed.Clicked += HideThis;
        btnNoAds.Clicked += static () => UIManager.I?.Show<SVIPController>();
        btnVideos.Clicked += static () => UIManager.I?.Show<DailyAdsRewardController>();
    }

    /// <summary>
    /// The event is static and would hold on to a closed screen, so it is bound only between
    /// appearing and disappearing.
    /// </summary>
    protected override void InstallHookOnAppear() => UIManager.OnUIStackChanged += I_OnUIStackChanged;

    protected override void UninstallHookOnDisappear() => UIManager.OnUIStackChanged -= I_OnUIStackChanged;

    protected override void OnBeforeAppear()
    {
        base.OnBeforeAppear();
        // Only before the first calendar; later openings keep showing the last one until the new
        // one is there.
        if (items.Length == 0)
            foreach (var cell in cells) cell.Init(null);
        GlobalCoroutine.I.StartCoroutine(Refresh(null, -1));
    }

    static UICellDailyLoginData[] CellsOf(UserDailyReward calendar, int justClaimed) =>
        [.. (calendar.state ?? []).Select((state, i) => new UICellDailyLoginData(i, calendar.currentStateIndex, state) { PlayStamp = i == justClaimed })];

    /// <summary>
    /// Takes the earliest open day: with today at index 3 and only days 0 and 2 claimed, it returns
    /// day 1. Without a calendar it returns null and shows no toast.
    /// </summary>
    UICellDailyLoginData? FindClaimable()
    {
        var day = items.FirstOrDefault(static day => day.IsClaimable);
        if (day == null && items.Length > 0) UIToast.I?.Show_LOC("DAILY_LOGIN_CLAIM_ALREADY");
        return day;
    }

    /// <summary>
    /// The request carries only the ticket, not the day; the day given here decides which cell gets
    /// the stamp and whose gifts fly.
    /// </summary>
    async Task DoClaim(UICellDailyLoginData claimed, string adTicketId)
    {
        await Busy.While(async () =>
        {
            var call = await Api!.DailyRewardClaimRequest(new() { adTicketId = adTicketId });
            if (!call.TryGet(out var calendar, out var errorKey))
            {
                UIToast.I?.Show_LOC(string.IsNullOrEmpty(errorKey) ? "DAILY_LOGIN_FAILED_TO_CLAIM" : errorKey);
                if (!call.IsSuccess) return;
                // The server may have paid before, although its answer got lost.
                await AccountData.I.RefreshInventory();
                if (this.Exists()) GlobalCoroutine.I.StartCoroutine(Refresh(null, -1));
                return;
            }
            await AccountData.I.RefreshInventory();
            if (this.Exists()) GlobalCoroutine.I.StartCoroutine(Refresh(calendar, claimed.Index));
            VFXCollectAnyItems.Play([.. calendar?.state?[claimed.Index].items ?? []], static () => PushNotificationData.I.InitializeIfNeed(true));
        });
    }

    void I_OnUIStackChanged(UIController? top)
    {
        if (Host.ActiveInTree && AccountCounters.HasChange(this)) GlobalCoroutine.I.StartCoroutine(Refresh(null, -1));
    }
}
