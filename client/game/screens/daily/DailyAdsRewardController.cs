/*
 * Shows the day's rewards from the shared DailyAdsData and claims them. Opening loads the data,
 * then fills the list or tells the failure and closes. From then on a tick each second keeps the
 * countdown and reloads once the session is over. A press on a row arrives at OnClickClaim, which
 * checks expiry, lock and claim, has a video watched unless the gift is free, and claims with the
 * ticket from it.
 */
namespace Tolvix.Game;

/// <summary>A ladder of gifts, most of them for a video, that begins anew each day.</summary>
public sealed class DailyAdsRewardController : UIController
{
    float t = 1;
    /// <summary>
    /// Held from the end of the checks until the claim is done, so that further presses do nothing
    /// while a video or a request runs.
    /// </summary>
    bool isBusy;
    /// <summary>
    /// OnSecond asks for a reload at every tick while the time is over; this lets one load run at a
    /// time.
    /// </summary>
    bool isReloading;

    [Inject] readonly ITime _trustedTime = null!;

    [UIOutlet("Time")] SceneObject time = null!;
    [UIOutlet("@[Text] Left")] Label textExpiredAt = null!;
    [UIOutlet("List")] UIReusableScrollView itemListView = null!;

    static DailyAdsData Gifts => DailyAdsData.I;

    /// <summary>
    /// In milliseconds by the app's clock; zero or less means that the session is over.
    /// </summary>
    long TimeLeft => Gifts.GetSessionExpiredAt() - _trustedTime.Timestamp;

    public async Task OnClickClaim(UICellDailyAdsData cell)
    {
        if (isBusy || Gifts.State != DataState.Loaded) return;
        if (TimeLeft <= 0)
        {
            await UIAlertController.ShowAlertAsync_LOC(LangCode.TITLE_ALERT, "DAILY_ADS_EXPIRED_ALERT", AlertButton.Ok);
            await Reload();
            return;
        }
        if (cell.Item.IsLocked() || cell.Item.IsClaimed())
        {
            UIToast.I?.Show_LOC(cell.Item.IsLocked() ? "DAILY_ADS_ITEM_LOCKED" : "DAILY_ADS_ITEM_CLAIMED");
            return;
        }
        isBusy = true;
        try
        {
            // Stays null for a free gift, which is claimed without a video.
            string? ticket = null;
            if (!cell.Item.IsFree())
            {
                var video = await Busy.While(Gifts.WatchAds());
                if (!video.IsSuccess)
                {
                    UIToast.I?.Show_LOC(video.GetCodeStrFallback("FAILED_TO_SHOW_ADS"));
                    return;
                }
                ticket = video.Result;
            }
            await Busy.While(async () =>
            {
                var claim = await Gifts.ClaimReward(cell.Item, ticket);
                if (claim.IsSuccess) VFXCollectAnyItems.Play(claim.Result);
                else
                {
                    UIToast.I?.Show_LOC(claim.GetCodeStrFallback(LangCode.UNKNOWN_ERROR));
                    // The server may have paid although its answer got lost.
                    await Gifts.Load(true);
                }
            }, "DAILY_ADS_CLAIM_EXCEPTION");
            // The player may have left the screen during the video or the claim.
            if (this.Exists()) UpdateViews();
        }
        finally
        {
            isBusy = false;
        }
    }

    protected override void OnCreated()
    {
        GlobalApp.Inject(this);
        base.OnCreated();
    }

    protected override void OnBeforeAppear()
    {
        base.OnBeforeAppear();
        Open().Forget();
    }

    protected override void OnUpdate()
    {
        if ((t -= (float)World.Current.Time.Delta) > 0) return;
        // Starts over from 1 instead of adding to the rest, so a frame of 3 seconds gives one
        // tick, not three.
        t = 1;
        OnSecond();
    }

    async Task Open()
    {
        await Busy.While(Gifts.Load(Gifts.State == DataState.Failed));
        if (!this.Exists()) return;
        if (Gifts.LastError is { } code)
        {
            await UIAlertController.TellFailure(code);
            HideThis();
        }
        else UpdateViews();
    }

    /// <summary>The next day's gifts.</summary>
    async Task Reload()
    {
        if (isReloading) return;
        isReloading = true;
        await Gifts.Load(true);
        isReloading = false;
        if (this.Exists()) UpdateViews();
    }

    void OnSecond()
    {
        if (Gifts.State != DataState.Loaded) return;
        var isOver = TimeLeft <= 0;
        textExpiredAt.Text = LocalizationManager.I!.Get(isOver ? "DAILY_ADS_ENDED" : "DAILY_ADS_LEFT", Utils.FormatTimeSpan(Math.Max(0, TimeLeft)));
        if (isOver) Reload().Forget();
    }

    void UpdateViews()
    {
        var rows = Gifts.State == DataState.Loaded ? Gifts.GetRewardList() : [];
        itemListView.DataContext.Set(rows.Select((row, index) => new UICellDailyAdsData(row, this, index, index == rows.Length - 1)));
        time.SetActive(rows.Length > 0);
        // Fills the countdown at once, which would otherwise keep its old text for up to a second.
        if (rows.Length > 0) OnSecond();
    }
}
