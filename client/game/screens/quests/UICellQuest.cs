/*
 * Draws a quest in one of two layouts, daily or achievement, and handles its buttons. Refresh
 * derives the look from the quest's status, its limitType and whether a VIP is active. A claim is
 * handed to the parent screen, while the video is dealt with here: show it, report its ticket,
 * mark the quest completed. QuestController also uses ShowRewards, for the gifts of its chest.
 */
namespace Tolvix.Game;

/// <summary>One quest: how far it is, what it brings, and the button to take that or to finish it with a video.</summary>
public sealed class UICellQuest : UICell
{
    const string STATE_DOING = "@[State] Doing";
    const string STATE_DONE = "@[State] Done";
    const string STATE_ACHIEVEMENT = "@[State] Achievement";
    const string STATE_CLAIM = "@[State] Claim";
    const string STATE_CLAIMED = "@[State] Claimed";
    const string STATE_CLAIM_VIP = "@[State] ClaimVIP";
    const string STATE_PROGRESS = "@[State] Progress";
    const string STATE_QUEST = "@[State] Quest";

    [Inject] readonly GameApiServices apiServices = null!;

    [UIOutlet("Back")] UIResolver stateQuest = null!;
    [UIOutlet("Ready")] SceneObject readyMark = null!;
    [UIOutlet("Content")] CanvasGroup content = null!;
    [UIOutlet("@[Text] Title")] Label textTitle = null!;
    [UIOutlet("@[Text] Progress")] Label textProgress = null!;
    [UIOutlet("@[Slider] Progress")] Slider sliderProgress = null!;
    [UIOutlet("@[Button] Claim")] UIButton btnClaim = null!;
    [UIOutlet("@[Button] Ads", true)] Button? btnAds = null;
    [UIOutlet("Kind", true)] UIResolver? cellState = null;
    [UIOutlet("QuestItems")] SceneObject questItems = null!;
    [UIOutlet("AchievementItems")] SceneObject achievementItems = null!;
    [UIOutlet("Picture")] Image imgAchievement = null!;

    UICellQuestData? Data => DataContext as UICellQuestData;

    public override void Refresh()
    {
        base.Refresh();
        if (Data is not { Quest: var quest }) return;
        var isDaily = quest.limitType == "Day";
        // For an active VIP a daily quest looks finished: one at 1 of 5 shows 5/5, a full bar and
        // the VIP button. Lifetime quests keep their real score.
        var isFree = isDaily && VIPData.I.HasVipAndActive();
        var isClaimed = quest.status == QuestStatus.Claimed;
        var score = isFree ? quest.targetScore : quest.currentScore;
        textTitle.Text = LocalizationManager.I!.Get(quest.title ?? "", [.. quest.titleParams ?? []]);
        textProgress.Text = $"{Utils.FormatNumber(score)}/{Utils.FormatNumber(quest.targetScore)}";
        // A target of zero or less counts as reached, which avoids dividing by zero; 3 of 5 gives
        // 0.6.
        sliderProgress.Value = quest.targetScore <= 0 ? 1 : (float)score / quest.targetScore;
        stateQuest.State = quest.status == QuestStatus.Active && !isFree ? STATE_DOING : STATE_DONE;
        readyMark.SetActive(isFree ? !isClaimed : quest.status == QuestStatus.Completed);
        content.Opacity = isClaimed ? 0.8f : 1;
        // The order matters: claimed comes before VIP and VIP before the status, so a VIP isn't
        // offered a claimed daily quest again.
        btnClaim.State = isClaimed ? STATE_CLAIMED : isFree ? STATE_CLAIM_VIP : quest.status == QuestStatus.Active ? STATE_PROGRESS : STATE_CLAIM;
        btnClaim.Interactable = isFree ? !isClaimed : quest.status == QuestStatus.Completed;
        // Only today's can be finished so.
        btnAds?.Host.SetActive(isDaily && !isFree && quest.status == QuestStatus.Active);
        cellState?.State = isDaily ? STATE_QUEST : STATE_ACHIEVEMENT;
        if (!isDaily && AssetItems.GetAnyItemFromId(quest.thumbId, null) is { } picture) imgAchievement.Sprite = picture;
        questItems.SetActive(isDaily);
        achievementItems.SetActive(!isDaily);
        ShowRewards(isDaily ? questItems : achievementItems, quest.items ?? []);
    }

    protected override void OnCreated()
    {
        GlobalApp.Inject(this);
        base.OnCreated();
        // Data is read at the click and not captured here, because the cell can be given another
        // quest after its creation.
        btnClaim.OnClick += () => { if (Data is { } data) data.Parent.OnClickClaim(data); };
        btnAds?.Clicked += () => OnClickAds().Forget();
    }

    /// <summary>One item a slot; the slots left over hide.</summary>
    internal static void ShowRewards(SceneObject slots, QuestReward[] items)
    {
        // The slots set the limit: with three slots and five items, the first three items are
        // shown.
        for (var i = 0; i < slots.Children.Count; i++)
        {
            slots.Children[i].SetActive(i < items.Length);
            if (i < items.Length) slots.Children[i].Get<UIItemId>()!.SetItem(items[i]);
        }
    }

    async Task OnClickAds()
    {
        // The cell may show another quest when the video has ended.
        if (Data is not { } data) return;
        // Held until the method ends, whichever way, so it spans the video and the request after
        // it.
        using var cover = Busy.Cover();
        var video = await AdsData.I.ShowRewardVideo(AdTicketType.DailyQuest, checkInterval: true, checkLimited: false);
        if (!video.IsSuccess)
        {
            // Not awaited, so the method ends and the cover lifts while the alert is still open.
            UIAlertController.ShowAlert_LOC(LangCode.TITLE_ALERT, video.GetCodeStrFallback("FAILED_TO_SHOW_ADS"), AlertButton.Ok).Forget();
            return;
        }
        // Set as soon as the video has been shown, so it applies even when the request below
        // fails.
        AdsData.I.SetNextValidIntervalForAds();
        var call = await apiServices.QuestCompleteRequest(new() { id = data.Quest.id, adTicketId = video.Result });
        if (!call.TryGet(out _, out var error))
        {
            UIAlertController.TellFailure(error, LangCode.TITLE_ERROR).Forget();
            return;
        }
        // The quest is changed locally instead of being loaded again. It is now Completed, not
        // Claimed, so the player still has to take the reward.
        data.Quest.status = QuestStatus.Completed;
        data.Quest.currentScore = data.Quest.targetScore;
        // If the cell has moved on to another quest, the data above is still right and only the
        // redraw is skipped.
        if (this.Exists() && Data == data) Refresh();
        data.Parent.OnWatchedAds();
    }
}
