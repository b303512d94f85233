/*
 * Runs the season pass screen, from loading to the ticking clock. OnAfterAppear starts Begin,
 * which readies the level markers and then calls Refresh; Refresh loads the season and either
 * hands it to Show or tells the player what is wrong and closes. Show fills the ticket button, the
 * list of levels, the markers along the cord and the special reward. Beside that, OnUpdate calls
 * UpdateTimmers about once a second for the remaining time and the ads. Two flags keep repeated
 * calls from repeating the jump to the current level and the alert at the season's end.
 */
using System.Collections;

namespace Tolvix.Game;

/// <summary>The season pass: its levels on a cord of lanterns, above them what everybody gets, below what the ticket brings.</summary>
public partial class RoyalPassController : UIController, IEventListener<PaymentButton.PaymentButtonArgs>
{
    const int ReadyMarkers = 30;
    const int MarkersPerFrame = 20;

    /// <summary>
    /// Markers whose button already has its click handler. They come out of the pool again with
    /// each ShowMarkers, and a second handler would run the quick completion twice for one click.
    /// </summary>
    readonly HashSet<UIResolver> wiredMarkers = [];
    QuickPool<UIResolver>? levelItemPool;
    /// <summary>
    /// Cleared by the first jump and set again by HideThis, so a refresh while the screen is open
    /// leaves the list where the player has scrolled it.
    /// </summary>
    bool needJumpToCurrentLevel = true;
    bool showEndSessionPopup;
    /// <summary>
    /// Seconds until UpdateTimmers runs next. Refresh sets it to 0 so that new data shows on the
    /// next update.
    /// </summary>
    float time;

    [UIOutlet("@[Text] Remain")] Label textRemainTime = null!;
    [UIOutlet("@[Text] Tip")] Label textCompleteNowTip = null!;
    [UIOutlet("@[Slider] Level")] Slider progressLevel = null!;
    [UIOutlet("@[Text] Points")] Label textProgressPoints = null!;
    [UIOutlet("@[Text] NextLevel")] Label textNextLevel = null!;
    /// <summary>
    /// This and the next field are bound to the same object: one for its look and clicks, the other
    /// for the purchase.
    /// </summary>
    [UIOutlet("@[Button] Ticket")] UIButton buttonBuyTicket = null!;
    [UIOutlet("@[Button] Ticket")] PaymentButton ticketPayment = null!;
    [UIOutlet("@[Button] Ads")] UIButton buttonWatchAds = null!;
    [UIOutlet("@[Text] RemainAds")] Label textRemainAds = null!;
    [UIOutlet("Levels")] UIReusableScrollView scrollList = null!;
    [UIOutlet("Follower")] SceneObject scrollContentFollower = null!;
    [UIOutlet("Marker")] UIResolver itemLevelTemplate = null!;
    [UIOutlet("Markers")] SceneObject itemLevelContainer = null!;
    [UIOutlet("@[Slider] All")] Slider sliderAllLevelProgress = null!;
    [UIOutlet("@[Button] ToStart")] Button btnJumpToStartList = null!;
    [UIOutlet("@[Slider] Special")] Slider progressSpecial = null!;
    [UIOutlet("@[Text] Special")] Label textProgressSpecial = null!;
    [UIOutlet("@[Button] ClaimSpecial")] Button buttonClaimSpecial = null!;
    [UIOutlet("SpecialItem")] ItemRoyalPass specialItem = null!;

    /// <summary>From one level to the next.</summary>
    public float ItemLevelSpacing { get; set; } = 430;

    /// <summary>The way back to the first level is offered from this one on.</summary>
    public int EnableJumpToStartForLevel { get; set; } = 6;

    public bool IsValid => this.Exists();

    static BattlePassData Season => BattlePassData.I;

    static ILocalizationManager Texts => LocalizationManager.I!;

    static ITime TrustedTime => GlobalApp.Resolve<ITime>();

    public static UIController? Open() => Utils.IsIPad()
        ? UIManager.I?.Show<RoyalPassIpadController>(UIMode.Overlay)
        : UIManager.I?.Show<RoyalPassController>(UIMode.Overlay);

    public override Task<bool> IsDirtyForAutoPopup() => Task.FromResult(Season.HasRunningSession());

    public override void HideThis()
    {
        base.HideThis();
        needJumpToCurrentLevel = true;
    }

    /// <summary>Whether the season's ticket can be bought.</summary>
    public PaymentButton.PaymentCondition TicketBuyCondition() => new(!Season.HasTicket, "ALREADY_PURCHASED");

    /// <summary>The ticket was bought.</summary>
    public void OnInvoke(PaymentButton.PaymentButtonArgs value) => Refresh().Forget();

    /// <summary>Loads the season and shows all of it anew.</summary>
    public async Task Refresh()
    {
        await Busy.While(Season.Load());
        // The screen may have been destroyed or switched off while the season loaded.
        if (!this.Exists() || !Host.ActiveSelf) return;
        time = 0;
        if (Season.State != DataState.Loaded) await TellAndClose(Season.LastError is { Length: > 0 } error ? error : "BATTLE_PASS_FAILED_TO_LOAD");
        else if (Season.HasRunningSession()) Show(Season.Response!);
        else
        {
            // Done before the alert, because TellAndClose waits until the player has answered.
            Season.DeleteSession();
            await TellAndClose("BATTLE_PASS_NO_RUNNING_SESSION_NOW");
        }
    }

    public void JumpToLevel(int level) => scrollList.JumpTo(GetNormalizeToLevel(level));

    /// <summary>Where the list must stand for the level to be its first.</summary>
    public float GetNormalizeToLevel(int level)
    {
        // The width that can be scrolled away, which is what position 1 stands for. With a content
        // of 4300, a viewport of 1300 and a left margin of 20, level 3 stands at (20 + 2 * 430) /
        // 3000, about 0.29. If everything fits, nothing is hidden and the position is 0, which
        // also avoids the division.
        var hidden = scrollList.ContentRect.Size.X - scrollList.Viewport.Size.X;
        return hidden <= 0 ? 0 : (scrollList.GetMarginLT() + ItemLevelSpacing * Math.Max(level - 1, 0)) / hidden;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        itemLevelTemplate.Host.SetActive(false);
        btnJumpToStartList.Host.SetActive(false);
    }

    protected override void OnStarted()
    {
        base.OnStarted();
        buttonClaimSpecial.Clicked += () => OnClickClaimSpecialReward().Forget();
        buttonWatchAds.OnClick += () => OnClickWatchAds().Forget();
        ticketPayment.Condition = TicketBuyCondition;
        ticketPayment.OnPurchased.AddListener(this);
        scrollList.ScrollRect.Changed += _ => OnScrolledItems();
        btnJumpToStartList.Clicked += () =>
        {
            scrollList.JumpTo(0);
            btnJumpToStartList.Host.SetActive(false);
        };
    }

    protected override void OnAfterAppear()
    {
        base.OnAfterAppear();
        // Lets the end of the season be told once more in this appearance.
        showEndSessionPopup = false;
        StartRoutine(Begin());
    }

    protected override void OnUpdate()
    {
        if ((time -= (float)World.Current.Time.Delta) > 0) return;
        time = 1;
        UpdateTimmers();
    }

    IEnumerator Begin()
    {
        // The pool is made once and kept for later appearances. Refresh has to come after it,
        // since ShowMarkers takes its markers from here.
        levelItemPool ??= new(itemLevelTemplate, itemLevelContainer, ReadyMarkers);
        yield return levelItemPool.Initialize(MarkersPerFrame);
        Refresh().Forget();
    }

    async Task TellAndClose(string key)
    {
        await UIAlertController.ShowAlertAsync_LOC(LangCode.TITLE_ALERT, key, AlertButton.Ok);
        if (this.Exists()) HideThis();
    }

    void Show(BattlePassResponse season)
    {
        Season.GetCurrentLevel(out var current, out var next);
        BattlePassData.GetNextLevelProgress(out var nextLevel, out var progress, out var points);
        // Milliseconds to minutes: 1,800,000 gives 30.
        textCompleteNowTip.Text = Texts.Get("BATTLE_PASS_COMPLETE_NOW_TIP", Season.GetFinalAcceptedTimeBeforeLockBuyTargetInMs / 60_000);
        (progressLevel.Value, textProgressPoints.Text, textNextLevel.Text) = (progress, points, $"{nextLevel}");
        ShowTicket(buttonBuyTicket);

        scrollList.DataContext.Set(season.levels!.Select(level => new UICellRoyalPassData(this, level)));
        ShowMarkers(season.levels!, next, progress);
        // Jumps to the level before the current one, so at level 5 the list starts with 4. At
        // level 1, or with no current level, the flag stays set and a later refresh may still
        // jump. The cells are set first, as the position is worked out from the content's width.
        if (needJumpToCurrentLevel && current is { level: > 1 })
        {
            needJumpToCurrentLevel = false;
            JumpToLevel(current.level - 1);
        }

        var (collected, cost) = (Season.GetSpecialRewardCurrentExp, Season.GetSpecialRewardRequiredPoints);
        // The bar stops at 1 while the text keeps the true numbers: 700 of 600 points fill the bar
        // and read 700 / 600. A cost of 0 leaves the bar empty instead of dividing by it.
        progressSpecial.Value = cost <= 0 ? 0 : Math.Min(1, (float)collected / cost);
        textProgressSpecial.Text = $"{Utils.FormatNumber(collected)} / {Utils.FormatNumber(cost)}";
        // The special reward belongs to no level, hence the null.
        specialItem.SetData(new(this, null, ItemRoyalPass.RoyalItemType.Special)
        {
            itemId = season.special_rewards_item_id, quantity = 1, isLocked = !Season.HasTicket, isWaiting = !Season.IsSpecialRewardClaimable(out _),
        });
    }

    /// <summary>
    /// Static, because the skin preview shows its own ticket button through it.
    /// </summary>
    internal static void ShowTicket(UIButton button)
    {
        button.State = Season.HasTicket ? "@[State] HasTicket" : "@[State] NoTicket";
        button.Interactable = !Season.HasTicket;
    }

    void ShowMarkers(BattlePassLevelResponse[] levels, BattlePassLevelResponse? next, float progress)
    {
        // All markers go back first, so the number shown follows the number of levels in this
        // response.
        levelItemPool!.CollectAll();
        var completed = 0;
        for (var i = 0; i < levels.Length; i++)
        {
            var marker = levelItemPool.ProvideT();
            marker.Rect.AnchoredPosition = marker.Rect.AnchoredPosition with { X = ItemLevelSpacing * i };
            marker.FindSubView<Label>("@TextLevel")!.Text = $"{i + 1}";
            var isCompleted = levels[i].remaining_exp < 1;
            if (isCompleted) completed++;
            marker.State = isCompleted ? "@[State] Completed" : "@[State] InCompleted";
            var buy = marker.FindSubView<Button>("@[Button] Quick complete")!;
            // Set both ways, because a reused marker may have belonged to another level before.
            buy.Host.SetActive(levels[i] == next);
            if (levels[i] == next) marker.FindSubView<Label>("@[Text] MissingPoints")!.Text = Texts.Get("BATTLE_PASS_BUY_POINTS", Utils.FormatNumber(next.remaining_exp));
            if (wiredMarkers.Add(marker)) buy.Clicked += () => OnClickQuickComplete().Forget();
        }
        // There is one step fewer than levels. With 11 levels, 4 completed and half of the next
        // one done, the cord is lit to (4 - 1 + 0.5) / 10 = 0.35. With no next level the progress
        // is left out, so 11 completed give exactly 1. A single level has no steps and stays at 0.
        var steps = levels.Length - 1;
        itemLevelContainer.Rect.Size = itemLevelContainer.Rect.Size with { X = ItemLevelSpacing * steps };
        // On the way to the first level nothing of the cord is lit yet.
        sliderAllLevelProgress.Value = completed == 0 || steps == 0 ? 0 : Math.Min(1, (completed - 1 + (next == null ? 0 : progress)) / steps);
    }

    void OnScrolledItems()
    {
        // Copies the content's X, so that whatever hangs on the follower moves along with the
        // cells.
        scrollContentFollower.Rect.LocalPosition = scrollContentFollower.Rect.LocalPosition with { X = scrollList.ContentRect.LocalPosition.X };
        // Needs at least five levels. The small tolerance lets a list that stands exactly at the
        // level count despite rounding.
        if (Season.Response?.levels is { Length: > 4 }) btnJumpToStartList.Host.SetActive(scrollList.NormalizedPosition >= GetNormalizeToLevel(EnableJumpToStartForLevel) - 0.001f);
    }

    void UpdateTimmers()
    {
        if (Season.Response is not { } season) textRemainTime.Text = Texts.Get("BATTLE_PASS_TIMMER_NO_RUNNING_SESSION");
        else if (TrustedTime.Timestamp is var now && now >= season.SessionEndAt)
        {
            textRemainTime.Text = Texts.Get("BATTLE_PASS_TIMMER_SESSION_ENDED");
            // The clock comes by here again each second; without the flag it would open one alert
            // after another.
            if (showEndSessionPopup) return;
            showEndSessionPopup = true;
            TellAndClose("BATTLE_PASS_NO_RUNNING_SESSION_NOW").Forget();
            return;
        }
        else textRemainTime.Text = Texts.Get("BATTLE_PASS_REMAING_TIME", Utils.FormatTimeSpan(season.SessionEndAt - now, false));

        var isVip = VIPData.I.HasVipAndActive();
        buttonWatchAds.State = isVip ? "@[State] Vip" : "@[State] Normal";
        // Shows the ads used, not those left: with 5 allowed and 3 remaining it reads 2/5.
        if (!isVip) textRemainAds.Text = $"{Season.GetMaxAdsClaim - AdsData.I.GetRemainingAdsForType(AdTicketType.DailyBattlePass)}/{Season.GetMaxAdsClaim}";
    }
}

/// <summary>The same on screens that are nearly square.</summary>
public sealed class RoyalPassIpadController : RoyalPassController;
