/*
 * Shows daily and lifetime quests in two lists, with a progress bar and a chest for the daily
 * ones. Each appearance first draws what QuestData already holds, then loads and draws again.
 * ShowQuests wraps the quests as cell data, Filter marks the rows that belong to the chosen
 * toggle, and UpdateDailyTotalProgressBar works out the chest. Rows and chest both claim through
 * OnClickClaim, so Claim is where rewards are requested and refusals are handled.
 */
namespace Tolvix.Game;

/// <summary>Today's quests and those of a lifetime. The chest is the bonus for whoever takes all of today's rewards.</summary>
public sealed class QuestController : UIController, IQuestController, IHoldsAccountData
{
    /// <summary>
    /// Title of the quest behind the chest. It is kept out of the rows and out of the count, but is
    /// claimed like the others.
    /// </summary>
    const string dailyQuestAllTitle = "QUEST_ALL_QUEST";
    const string Daily = "Day";
    const string LifeTime = "LifeTime";

    /// <summary>
    /// Empty until the first appearance; after that it keeps the chosen list from one appearance to
    /// the next.
    /// </summary>
    string filterType = "";
    UICellQuestData[] userQuests = [];
    UICellQuestData? allDailyQuestData;

    [UIOutlet("Daily")] Toggle toggleDailyQuest = null!;
    [UIOutlet("LifeTime")] Toggle toggleProgressQuest = null!;
    [UIOutlet("Quests")] UIReusableScrollView scrollViewDaily = null!;
    [UIOutlet("Achievements")] UIReusableScrollView scrollViewLifetime = null!;
    [UIOutlet("Lists")] UIStateCore uiState = null!;
    [UIOutlet("@[Slider] Total")] Slider sliderTotalProgress = null!;
    [UIOutlet("@[Text] Total")] Label textTotalProgress = null!;
    [UIOutlet("@[Button] ClaimTotal")] UIButton buttonClaimTotalProgress = null!;
    [UIOutlet("Chest")] SkeletonGraphic animButtonClaimTotalProgress = null!;
    [UIOutlet("Bonus")] SceneObject bonus = null!;
    [UIOutlet("@[Text] Bonus")] Label textBonus = null!;

    /// <summary>Seconds from the opening of the chest until its gifts fly out.</summary>
    public float TimeDelayPlayClaimTotalReward { get; set; } = 0.08f;

    public void MarkDataDirty() => QuestData.I.MarkDirty();

    public void OnWatchedAds() { }

    public void OnClickClaim(UICellQuestData data) => Claim(data).Forget();

    protected override void OnStarted()
    {
        base.OnStarted();
        // Only the toggle that is turned on acts; reacting to the one turned off would bring back
        // the list just left.
        toggleDailyQuest.Changed += isOn => { if (isOn) Filter(Daily); };
        toggleProgressQuest.Changed += isOn => { if (isOn) Filter(LifeTime); };
        buttonClaimTotalProgress.OnClick += ClaimAll;
    }

    protected override void OnBeforeAppear()
    {
        base.OnBeforeAppear();
        if (filterType.Length == 0)
        {
            // Set without notice, because ShowQuests filters below in any case.
            toggleDailyQuest.SetWithoutNotify(true);
            toggleProgressQuest.SetWithoutNotify(false);
            filterType = Daily;
        }
        ShowQuests();
        Refresh().Forget();
    }

    async Task Refresh()
    {
        await Busy.While(QuestData.I.Load());
        if (!this.Exists()) return;
        if (QuestData.I.State == DataState.Loaded)
        {
            AccountCounters.MarkUpToDate(this);
            // Taken before ShowQuests, while the screen still shows the empty list.
            if (userQuests.Length == 0) UIManager.I?.Afterimage.Take();
            ShowQuests();
        }
        else await UIAlertController.ShowAlertAsync_LOC(LangCode.TITLE_ALERT, QuestData.I.LastCodeStr ?? LangCode.UNKNOWN_ERROR, AlertButton.Ok);
    }

    /// <summary>Those last loaded for this user, so nobody sees another's.</summary>
    void ShowQuests()
    {
        userQuests = [.. QuestData.I.FilterQuests(QuestCategory.Daily, QuestCategory.LifeTime).Select(quest => new UICellQuestData(quest, this)).Order()];
        Filter(filterType);
    }

    void Filter(string type)
    {
        filterType = type;
        // The array keeps the quests of both lists and only their visibility changes, so a toggle
        // needs no loading and the chest can be counted whichever list is open.
        foreach (var data in userQuests) data.IsCellVisible = data.Quest.limitType == filterType && data.Quest.title != dailyQuestAllTitle;
        SetQuestList();
        UpdateDailyTotalProgressBar();
    }

    void SetQuestList()
    {
        var isDaily = filterType == Daily;
        uiState.EnableObjectsByState(isDaily ? "@[State] DAILY" : "@[State] LIFETIME");
        (isDaily ? scrollViewDaily : scrollViewLifetime).DataContext.Set(userQuests);
    }

    void UpdateDailyTotalProgressBar()
    {
        var daily = Array.FindAll(userQuests, static data => data.Quest.limitType == Daily && data.Quest.title != dailyQuestAllTitle);
        var claimed = daily.Count(static data => data.Quest.status == QuestStatus.Claimed);
        allDailyQuestData = Array.FindLast(userQuests, static data => data.Quest.limitType == Daily && data.Quest.title == dailyQuestAllTitle);
        // The chest is unlocked here, without asking the server: at 5 of 5 claimed an Active chest
        // quest becomes Completed, at 4 of 5 it stays. The check for more than zero is needed
        // because 0 of 0 would unlock it too.
        if (claimed == daily.Length && daily.Length > 0 && allDailyQuestData is { Quest.status: QuestStatus.Active } all) all.Quest.status = QuestStatus.Completed;

        // 2 of 5 gives 0.4; without quests the division would be 0 / 0, which is no number.
        sliderTotalProgress.Value = daily.Length == 0 ? 0 : (float)claimed / daily.Length;
        textTotalProgress.Text = $"{claimed} / {daily.Length}";
        var status = allDailyQuestData?.Quest.status;
        // Without quests there is nothing to count: the chest rests.
        foreach (var part in new[] { sliderTotalProgress.Host, textTotalProgress.Host, buttonClaimTotalProgress.Host, textBonus.Host.Parent! }) part.SetActive(daily.Length > 0);
        buttonClaimTotalProgress.State = status switch { QuestStatus.Completed => "@[State] Claim", QuestStatus.Claimed => "@[State] Claimed", _ => "@[State] Progress" };
        // The "or" belongs to the pattern, so the check for quests guards both statuses. A claimed
        // or missing chest quest plays "off".
        animButtonClaimTotalProgress.Play(daily.Length > 0 && status is QuestStatus.Completed or QuestStatus.Active ? "idle" : "off", loops: true);
        textBonus.Text = LocalizationManager.I!.Get("QUEST_CHEST_SPEECH", daily.Length);
        UICellQuest.ShowRewards(bonus, allDailyQuestData?.Quest.items ?? []);
    }

    void ClaimAll()
    {
        if (allDailyQuestData is not { } all) return;
        // The status set by UpdateDailyTotalProgressBar decides here, so a chest still in progress
        // costs no request, just a toast.
        if (all.Quest.status == QuestStatus.Completed) OnClickClaim(all);
        else UIToast.I?.Show_LOC(all.Quest.status == QuestStatus.Claimed ? "QUEST_CAN_NOT_CLAIM_REWARD_ALL_ALREADY" : "QUEST_CAN_NOT_CLAIM_REWARD_ALL");
    }

    async Task Claim(UICellQuestData data)
    {
        var claim = await Busy.While(QuestData.I.QuestClaim(data.Quest));
        if (!this.Exists()) return;
        // A returned quest is shown before success is looked at, so the rows are up to date on
        // either way out.
        if (claim.Result is { } quest) OnItemClaimed(quest);
        if (claim.IsSuccess) return;
        UIToast.I?.Show_LOC(claim.GetCodeStrFallback(LangCode.UNKNOWN_ERROR));
        // A new day has begun, or the server has paid although its answer got lost.
        if (claim.CodeStr is not ("api.quest.not_found" or "api.quest.claimed")) return;
        AccountData.I.RefreshInventory().Forget();
        // Marked before Refresh, so that its Load fetches the quests anew. Other error codes end
        // above and leave the list as it is.
        QuestData.I.MarkDirty();
        await Refresh();
    }

    void OnItemClaimed(UserQuest quest)
    {
        // The rows change their places.
        UIManager.I?.Afterimage.Take();
        ShowQuests();
        // Gifts of an ordinary quest fly at once; those of the chest wait until its opening has
        // begun to play.
        if (quest.limitType != Daily || quest.title != dailyQuestAllTitle)
        {
            VFXCollectAnyItems.Play(quest.items);
            return;
        }
        animButtonClaimTotalProgress.PlayOnce("open", "off");
        this.WaitFor(TimeDelayPlayClaimTotalReward, () => VFXCollectAnyItems.Play(quest.items));
    }
}
