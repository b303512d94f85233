/*
 * Joins two sources under one page number, currPageView: the gift lists come from the level's
 * configuration, while score bar, time left, claim buttons and gift marks come from the user's
 * data in VIPData. Appearing jumps to the user's own level and draws what is at hand, then Load
 * fetches and draws again. RefreshAll redraws the user's part through UpdateViews and the page
 * through UpdatePageViews; turning a page needs only the latter. A change of VIP data, a
 * successful claim and the moment the time runs out lead to RefreshAll too.
 */
namespace Tolvix.Game;

/// <summary>The VIP card: how far it is to the next level, and what each level brings. The VIP shop is its other tab.</summary>
public sealed class SVIPController : UIController
{
    const string STATE_INACTIVE = "@[State] InActive";
    const string STATE_ACTIVE = "@[State] Active";
    const string STATE_CLAIMED = "@[State] Claimed";
    const string STATE_LOCKED = "@[State] Locked";
    const string TAB_SHOP_VIP = "vip-shop";
    const string TAB_VIP_BENEFIT = "vip-benefit";

    /// <summary>
    /// Both daily types share one list and one button, so a single press claims them in one
    /// request.
    /// </summary>
    static readonly string[] dailyTypes = [VipRewardType.VIP_DAILY, VipRewardType.VIP_DAILY_TICKET];
    static readonly string[] levelUpTypes = [VipRewardType.VIP_UP];

    /// <summary>
    /// Level to full state name, filled on the first draw of the preview and kept from then on.
    /// </summary>
    Dictionary<int, string>? rewardPreviewStates;
    RewardTable? tbUpLevel;
    RewardTable? tbDailyLevel;
    double nextExpiredCheck;
    /// <summary>
    /// Whether time was left at the last UpdateExpiredTime; OnLateUpdate compares against it to
    /// notice the change.
    /// </summary>
    bool currentVisualVipInTime;
    int currPageView = 1;

    [UIOutlet("@[Text] TimeLeft")] public Label TextTimeLeft { get; set; } = null!;

    /// <summary>What is missing for the next level.</summary>
    [UIOutlet("@[Text] Score")] public Label TextXuRequre { get; set; } = null!;

    [UIOutlet("@[Slider] Score")] public Slider BarScore { get; set; } = null!;

    [UIOutlet("@[Button] Back")] public UIButton BtnBack { get; set; } = null!;

    [UIOutlet("@[Button] Next")] public UIButton BtnNext { get; set; } = null!;

    [UIOutlet("@[Text] LevelTitle")] public Label SvipTitle { get; set; } = null!;

    [UIOutlet("@[Text] Benefits")] public Label SvipContent { get; set; } = null!;

    [UIOutlet("@[Text] UpTitle")] public Label TextRewardUpLevel { get; set; } = null!;

    [UIOutlet("@[Button] ClaimUp")] public UIButton BtnClaimUpLevel { get; set; } = null!;

    [UIOutlet("UpItems")] public ScrollArea ScrollItemUpLevel { get; set; } = null!;

    [UIOutlet("UpItem")] public SVIPBenefitItem TemplateUpBenefitItem { get; set; } = null!;

    [UIOutlet("@[Text] DailyTitle")] public Label TextRewardDailyLevel { get; set; } = null!;

    [UIOutlet("@[Button] ClaimDaily")] public UIButton BtnClaimDailyLevel { get; set; } = null!;

    [UIOutlet("DailyItems")] public ScrollArea ScrollItemDailyLevel { get; set; } = null!;

    [UIOutlet("DailyItem")] public SVIPBenefitItem TemplateDailyBenefitItem { get; set; } = null!;

    /// <summary>A picture for one or more levels, named in the ends of its states' names: "@[State] Level 3_4".</summary>
    [UIOutlet("Preview")] public UIResolver SvipRewardPreview { get; set; } = null!;

    /// <summary>The level that is looked at, between its neighbours.</summary>
    [UIOutlet("Badge", true)] public UIVipIcon? Badge { get; set; }

    [UIOutlet("BadgeBefore", true)] public UIVipIcon? BadgeBefore { get; set; }

    [UIOutlet("BadgeAfter", true)] public UIVipIcon? BadgeAfter { get; set; }

    /// <summary>Gifts wait on one of the pages before, or after.</summary>
    [UIOutlet("GiftsBack", true)] public SceneObject? GiftsBack { get; set; }

    [UIOutlet("GiftsNext", true)] public SceneObject? GiftsNext { get; set; }

    [UIOutlet("BenefitTab")] public Toggle ToggleBenefit { get; set; } = null!;

    [UIOutlet("ShopTab", true)] public Toggle? ToggleShopVip { get; set; }

    static VIPData Vip => VIPData.I;

    static ILocalizationManager Texts => LocalizationManager.I!;

    static IFeatureDataManager Manager => GlobalApp.Resolve<IFeatureDataManager>();

    /// <summary>
    /// Without configuration the answer is 1, so Turn cannot leave page 1 and the neighbouring
    /// badges stay hidden.
    /// </summary>
    static int LastLevel => Vip.GetConfigMax()?.Id ?? 1;

    protected override void OnStarted()
    {
        base.OnStarted();
        BtnNext.OnClick += () => Turn(1);
        BtnBack.OnClick += () => Turn(-1);
        BtnClaimUpLevel.OnClick += () => DoClaimReward(levelUpTypes).Forget();
        BtnClaimDailyLevel.OnClick += () => DoClaimReward(dailyTypes).Forget();
        Manager.OnFeatureDataChanged += OnFeatureDataChanged;
    }

    protected override void OnBeforeAppear()
    {
        base.OnBeforeAppear();
        ShowOwnLevel();
    }

    protected override void OnAfterAppear()
    {
        base.OnAfterAppear();
        if (DataContext is string tab)
        {
            // The tab name is used up here, so appearing again without a new one leaves the tabs
            // as the user set them.
            DataContext = null;
            if (tab == TAB_VIP_BENEFIT) ToggleBenefit.IsOn = true;
            else if (tab == TAB_SHOP_VIP) ToggleShopVip?.IsOn = true;
        }
        Load().Forget();
    }

    protected override void OnLateUpdate()
    {
        // Keeps the label from being formatted in each frame: UpdateExpiredTime moves
        // nextExpiredCheck ahead, and until then nothing happens.
        if (!Vip.HasVip() || World.Current.Time.Real < nextExpiredCheck) return;
        // Has to be read first, since UpdateExpiredTime overwrites the field.
        var wasInTime = currentVisualVipInTime;
        UpdateExpiredTime();
        if (wasInTime != currentVisualVipInTime) RefreshAll();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        // The manager is not owned by this screen; a handler left on it would still be called
        // after the screen is gone.
        Manager?.OnFeatureDataChanged -= OnFeatureDataChanged;
    }

    async Task Load()
    {
        await Vip.Load();
        // The screen may be destroyed during the wait. The page is chosen anew because the load
        // may have brought another level.
        if (this.Exists()) ShowOwnLevel();
    }

    void ShowOwnLevel()
    {
        // Users without a VIP level have 0 or no data at all, and both lead to page 1.
        currPageView = Math.Max(1, Vip.VIP?.configVipId ?? 0);
        RefreshAll();
    }

    void OnFeatureDataChanged(FeatureData feature)
    {
        // A hidden screen can skip this, because OnBeforeAppear redraws it anyway.
        if (feature is VIPData && Host.ActiveInTree) RefreshAll();
    }

    void RefreshAll()
    {
        UpdateViews();
        UpdatePageViews(currPageView);
    }

    void Turn(int by)
    {
        var level = currPageView + by;
        if (level >= 1 && level <= LastLevel) UpdatePageViews(level);
    }

    /// <summary>
    /// Suppose the own level starts at 1000, the next at 2000 and the score is 1240: 760 are
    /// missing and the bar stands at 0.24. Users without VIP are measured from 0 towards the lowest
    /// level.
    /// </summary>
    void UpdateViews()
    {
        var score = Vip.VIP?.currentScore ?? 0;
        var own = Vip.GetMyConfig();
        // The next level is looked up as own Id plus one, so the Ids must be consecutive; a null
        // here is shown as the highest level reached.
        var next = Vip.HasVip() ? Vip.GetConfig((own?.Id ?? 0) + 1) : Vip.GetConfigMin();
        if (next == null || Vip.HasMaxVip())
        {
            TextXuRequre.Text = Texts.Get("SVIP_MAX_LEVEL_TIP");
            BarScore.Value = 1;
        }
        else
        {
            var from = Vip.HasVip() ? own?.FromScore ?? 0 : 0;
            TextXuRequre.Text = Texts.Get("SVIP_NEXT_LEVEL_TIP", Utils.FormatNumber(next.FromScore - score), next.Id);
            // Two levels with the same FromScore would divide by zero, so the bar is full then.
            // The cast to float comes before the division to keep the fraction, and the clamp
            // catches scores outside the range.
            BarScore.Value = next.FromScore > from ? Math.Clamp((float)(score - from) / (next.FromScore - from), 0, 1) : 1;
        }
        UpdateExpiredTime();
    }

    void UpdateExpiredTime()
    {
        nextExpiredCheck = World.Current.Time.Real + 1;
        // Missing data counts as an expiry of 0, which gives a negative rest and so the text for a
        // card that has run out.
        var left = (Vip.VIP?.expireTime ?? 0) - GlobalApp.Resolve<ITime>().Timestamp;
        currentVisualVipInTime = left > 0;
        // The label's parent is switched, so what surrounds the text disappears with it for users
        // without VIP.
        TextTimeLeft.Host.Parent!.SetActive(Vip.HasVip());
        TextTimeLeft.Text = left > 0 ? Texts.Get("SVIP_TIME_LEFT", Utils.FormatTimeSpan(left)) : Texts.Get("SVIP_TIME_END");
    }

    void UpdatePageViews(int level)
    {
        // Must be set before the rest: ShowRewards, RewardsOfPage and UpdateSvipRewardPreview read
        // the field, not the parameter.
        currPageView = level;
        TextRewardUpLevel.Text = Texts.Get($"SVIP_UP_RW_TITLE_{level}");
        TextRewardDailyLevel.Text = Texts.Get($"SVIP_DAILY_RW_TITLE_{level}");
        SvipTitle.Text = Texts.Get($"SVIP_BENEFIT_TITLE_{level}");
        SvipContent.Text = Texts.Get($"SVIP_BENEFIT_CONTENT_{level}");
        BtnNext.State = level < LastLevel ? STATE_ACTIVE : STATE_INACTIVE;
        // Without a lowest level the comparison with null is false, and the button becomes
        // inactive.
        BtnBack.State = Vip.GetConfigMin()?.Id < level ? STATE_ACTIVE : STATE_INACTIVE;
        ShowRewards(tbUpLevel ??= new(TemplateUpBenefitItem, ScrollItemUpLevel), BtnClaimUpLevel, levelUpTypes);
        ShowRewards(tbDailyLevel ??= new(TemplateDailyBenefitItem, ScrollItemDailyLevel), BtnClaimDailyLevel, dailyTypes);
        // The comparisons are strict, so gifts of the shown page light neither mark. On page 3, a
        // claimable gift of level 2 lights only the one for going back.
        GiftsBack?.SetActive(HasGifts(of => of < level));
        GiftsNext?.SetActive(HasGifts(of => of > level));
        ShowBadge(Badge, level);
        ShowBadge(BadgeBefore, level - 1);
        ShowBadge(BadgeAfter, level + 1);
        UpdateSvipRewardPreview();
    }

    static void ShowBadge(UIVipIcon? badge, int level)
    {
        if (!badge.Exists()) return;
        // On page 1 the badge before would be level 0, and on the last page the one after would be
        // LastLevel + 1; both are hidden.
        badge.Host.SetActive(level >= 1 && level <= LastLevel);
        badge.SetData(level, true);
    }

    static bool HasGifts(Func<int, bool> ofLevel) => Vip.VIP?.rewards?.Any(reward => reward.status == VipRewardStatus.claimable && ofLevel(reward.configVipId)) == true;

    /// <summary>
    /// Leaves the status unchecked, because ShowRewards must tell claimed gifts from missing ones.
    /// DoClaimReward narrows the result to the claimable.
    /// </summary>
    VipRewardItem[] RewardsOfPage(string[] types) => [.. (Vip.VIP?.rewards ?? []).Where(reward => reward.configVipId == currPageView && types.Contains(reward.type))];

    /// <summary>
    /// The list shows what the level brings by configuration, even to users who have not reached
    /// it. The button follows the user's own rewards: one claimable gift activates it, even beside
    /// claimed ones; otherwise one claimed gift marks it as claimed, and no match at all locks it.
    /// </summary>
    void ShowRewards(RewardTable table, UIButton claim, string[] types)
    {
        table.SetItems(Vip.GetConfigVipRewards(currPageView, reward => types.Contains(reward.RewardType)).Select(static reward => new ApiItem { id = reward.ItemId, quantity = reward.ItemQuantity }));
        var rewards = RewardsOfPage(types);
        // What was missed while the card had run out can be taken with the next one.
        claim.State = rewards.Any(static reward => reward.status == VipRewardStatus.claimable) ? STATE_ACTIVE
            : rewards.Any(static reward => reward.status == VipRewardStatus.claimed) ? STATE_CLAIMED : STATE_LOCKED;
    }

    void UpdateSvipRewardPreview()
    {
        if (rewardPreviewStates == null)
        {
            rewardPreviewStates = [];
            // The last word of the name is cut at the underscores, so "@[State] Level 3_4" is
            // entered under both 3 and 4. Parts that are no number are skipped, and if two states
            // name the same level, the later one wins.
            foreach (var state in SvipRewardPreview.GetAllStateObjects())
                foreach (var part in state.Name.Split(' ')[^1].Split('_'))
                    if (int.TryParse(part, out var level) && level >= 0) rewardPreviewStates[level] = state.Name;
        }
        // A level without a picture borrows that of level 1; if that is missing too, the state
        // stays as it was.
        if (rewardPreviewStates.TryGetValue(currPageView, out var shown) || rewardPreviewStates.TryGetValue(1, out shown)) SvipRewardPreview.State = shown;
    }

    async Task DoClaimReward(string[] types)
    {
        // The ids are copied into an array before the wait, so turning the page meanwhile does not
        // change what is claimed.
        string[] ids = [.. RewardsOfPage(types).Where(static reward => reward.status == VipRewardStatus.claimable).Select(static reward => reward.id!)];
        // Stops presses on a locked or already claimed button before a request is made.
        if (ids.Length == 0) return;
        var claim = await Busy.While(ActionRoutine.Start<ApiItem[]>(result => Vip.ClaimUserVip(ids, result)));
        if (!claim.IsSuccess)
        {
            // The code is preferred as the text to look up; the message serves only when the code
            // is null or empty.
            UIAlertController.ShowAlert_LOC(LangCode.TITLE_ALERT, claim.CodeStr is { Length: > 0 } code ? code : claim.Message ?? "", AlertButton.Ok).Forget();
            return;
        }
        VFXCollectAnyItems.Play(claim.Result);
        await AccountData.I.RefreshInventory();
        // Only the redraw depends on the screen; the effect and the inventory refresh happen even
        // if it has been closed meanwhile.
        if (this.Exists()) RefreshAll();
    }

    /// <summary>
    /// Fills one scroll area with pooled entries made from a template, so redrawing a page reuses
    /// them.
    /// </summary>
    sealed class RewardTable
    {
        const int Ready = 5;

        readonly QuickPool<SVIPBenefitItem> pool;

        public RewardTable(SVIPBenefitItem template, ScrollArea rec)
        {
            pool = new(template, rec.Content!, Ready);
            pool.InitializeSync();
        }

        public void SetItems(IEnumerable<ApiItem> items)
        {
            // Taking back the old entries first makes the call replace the list; no items leave it
            // empty.
            pool.CollectAll();
            foreach (var item in items)
            {
                var entry = pool.ProvideT();
                // A reused entry still has its former place among its siblings, so it is moved to
                // the end to keep the order of the items.
                entry.Host.SetAsLastSibling();
                entry.SetData(item);
            }
        }
    }
}

/// <summary>Something that a VIP level brings.</summary>
public sealed class SVIPBenefitItem : UIResolver
{
    [UIOutlet("Item")] public UIItemId ItemView { get; set; } = null!;

    [NotAuthored]
    public IItem? DataContext { get; private set; }

    public void SetData(IItem item)
    {
        DataContext = item;
        ItemView.SetItem(item);
    }
}
