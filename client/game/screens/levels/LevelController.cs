/*
 * Shows how far the account is towards a level and what the levels bring. Each opening runs
 * Prepare, which loads LevelData, builds the cells, selects the level to reach next and scrolls
 * near it. ShowLevel fills the details for one cell, called by Prepare and whenever a cell is
 * selected, and ends with ShowProgress for the bar. All of them read LevelData, so nothing may be
 * shown before Load has finished.
 */
namespace Tolvix.Game;

/// <summary>The account's level, and what each level brings. Those far away are one chest at the end.</summary>
public sealed class LevelController : UIController
{
    UICellLevelRewardAllData[] rewardAll = [];

    [UIOutlet("@[Slider] sliderLevelProgress")] Slider sliderLevelProgress = null!;
    [UIOutlet("@[Text] sliderLevelProgressText")] Label sliderLevelProgressText = null!;
    [UIOutlet("@[Text] nextLevel")] Label textNextLevel = null!;
    [UIOutlet("@[Text] QuestTitle")] Label textQuestTitle = null!;
    [UIOutlet("@[Text] QuestDescription")] Label textDescription = null!;
    [UIOutlet("@QuestDoneIndicator")] SceneObject questDoneIndicator = null!;
    [UIOutlet("@SubQuestDoneIndicator")] SceneObject subQuestDoneIndicator = null!;
    [UIOutlet("@[Text] LevelRewardTitle")] Label textLevelRewardTitle = null!;
    [UIOutlet("@[ScrollView] LevelReward")] UIReusableScrollView scrollLevelReward = null!;
    [UIOutlet("@[UICollection] AllLevelReward")] UICollection allLevelReward = null!;

    /// <summary>From here on levels are shown as a box, and share what is said about them.</summary>
    public int LevelToShowBox { get; set; } = 11;

    static LevelData Levels => LevelData.I;

    static ConfigConstants Constants => GlobalApp.Resolve<IConfigAll>().ConfigConstants;

    protected override void OnStarted()
    {
        base.OnStarted();
        allLevelReward.OnCellSelected += (_, data) => ShowLevel((UICellLevelRewardAllData)data);
    }

    protected override void OnBeforeAppear()
    {
        base.OnBeforeAppear();
        Prepare().Forget();
    }

    /// <summary>
    /// Experience is a running total. A level that isn't configured gives 0, so the first level is
    /// measured from zero.
    /// </summary>
    static long ExpOf(int level) => Levels.configLevel.Map.TryGet(level, out var record) ? record.Exp : 0;

    /// <summary>What players like best comes first.</summary>
    static int GetWeight(int itemId) => itemId switch
    {
        _ when Constants.IsBoxItemId(itemId) => 20,
        _ when InventoryConst.IsSkin(itemId) => 19,
        _ when InventoryConst.IsFrameNormal(itemId) => 18,
        _ when InventoryConst.IsAvatar(itemId) => 17,
        ItemIds.Hammer => 16,
        ItemIds.Egg => 15,
        ItemIds.Vora => 14,
        ItemIds.Gold => 13,
        ItemIds.Silver => 12,
        _ => 0,
    };

    async Task Prepare()
    {
        await Levels.Load();
        if (!this.Exists()) return;
        var current = Levels.GetCurrentLevel;
        // The level of the closing chest, which is never below LevelToShowBox.
        var highest = Math.Max(Levels.GetMaxLevelWithCurrentEXP(LevelToShowBox), LevelToShowBox);
        // With levels 1 to 60 and boxes from 11, levels 1 to 10 get a cell each and one chest
        // follows. If the levels end at 8, there are 8 cells and no chest. Math.Max keeps Range
        // from getting a negative count, on which it would throw.
        rewardAll =
        [
            .. Enumerable.Range(Levels.MinLevel, Math.Max(0, Math.Min(LevelToShowBox - 1, Levels.MaxLevel) - Levels.MinLevel + 1)).Select(level => Describe(level, false)),
            .. highest >= Levels.MinLevel && highest <= Levels.MaxLevel ? [Describe(highest, true)] : Array.Empty<UICellLevelRewardAllData>(),
        ];
        var next = Array.FindIndex(rewardAll, level => level.level == current + 1);
        // Without a cell for the next level the current one is taken, and failing that the first.
        if (next < 0) next = Math.Max(0, Array.FindIndex(rewardAll, level => level.level == current));
        // From level 10 on, with boxes from 11, the chest at the end is selected. Without cells
        // this gives -1, which the length check below keeps from being used.
        if (current >= LevelToShowBox - 1) next = rewardAll.Length - 1;
        if (rewardAll.Length > 0)
        {
            rewardAll[next].IsSelected = true;
            ShowLevel(rewardAll[next]);
        }
        allLevelReward.SetData(rewardAll);
        // Waits at least one frame and until the list is initialized, as the jump relies on its
        // measures. It gives up when the screen is closed or hidden.
        do await World.Current.NextFrame();
        while (this.Exists() && Host.ActiveInTree && !allLevelReward.ScrollView.IsInitialized);
        if (this.Exists() && Host.ActiveInTree && rewardAll.Length > 0) ScrollTo(Math.Max(0, next - 1));

        UICellLevelRewardAllData Describe(int level, bool isHighest)
        {
            // The best reward must be first, because the level's cell shows only the first item.
            IItem[] rewards = [.. Levels.GetRewards(level, out var box).OrderByDescending(static reward => GetWeight(reward.GetId()))];
            // The -1 makes the cell show the rewards themselves; from LevelToShowBox on it shows
            // the box.
            return new(level, rewards, level < LevelToShowBox ? -1 : box) { isUnlocked = current >= level, isHighestLevel = isHighest };
        }
    }

    void ScrollTo(int index)
    {
        var list = (UIReusableScrollView)allLevelReward.ScrollView;
        // Cells of 100 with a spacing of 10 put index 3 at 330.
        list.JumpTo(Utils.FindJumpToByPosition(list.ScrollRect, (list.CellSize + list.GetSpacing()) * index));
    }

    void ShowLevel(UICellLevelRewardAllData shown)
    {
        var texts = LocalizationManager.I!;
        var level = shown.level;
        scrollLevelReward.DataContext.Set(shown.Items.Select(static item => new UICellLevelRewardData(item)));
        scrollLevelReward.JumpTo(0);
        textLevelRewardTitle.Text = texts.Get("LEVEL_REWARD_TITLE", level);
        textQuestTitle.Text = texts.Get("LEVEL_QUEST_TITLE", level);
        // Each level below the boxes needs its own text, such as LEVEL_QUEST_CONTENT_LEVEL_4.
        textDescription.Text = level < LevelToShowBox ? texts.Get($"LEVEL_QUEST_CONTENT_LEVEL_{level}") : texts.Get("LEVEL_QUEST_CONTENT_SHARE", level);
        textNextLevel.Text = $"{level}";
        questDoneIndicator.SetActive((Levels.Response?.level ?? 0) >= level);
        ShowProgress(level);
    }

    void ShowProgress(int level)
    {
        var current = Levels.GetCurrentLevel;
        var (exp, from, to) = (Levels.GetCurrentExp, ExpOf(level - 1), ExpOf(level));
        // Only the part within this level counts: with 300 for the level before, 500 for this one
        // and 350 in total, it is 50 of 200, a quarter of the bar.
        var (gained, needed) = (Math.Max(exp - from, 0), to - from);
        // Only the very next level can have its quest done here, and only below the boxes. Without
        // a response the comparison is false.
        var isQuestDone = level == current + 1 && current < LevelToShowBox && Levels.Response?.currentCompletedQuestLevel >= level;
        subQuestDoneIndicator.SetActive(isQuestDone);
        var isFull = current >= level || exp >= to && (isQuestDone || current >= LevelToShowBox);
        // Levels beyond the next one stay at 0. A span of zero or less counts as full, which also
        // avoids dividing by zero.
        sliderLevelProgress.Value = current + 1 < level ? 0 : isFull || needed <= 0 ? 1 : (float)gained / needed;
        // Once the total reaches the target the text stops at the span, such as 200 / 200.
        sliderLevelProgressText.Text = $"{Utils.FormatNumber(exp < to ? gained : needed)} / {Utils.FormatNumber(needed)} Exp";
    }
}
