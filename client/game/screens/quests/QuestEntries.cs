/*
 * Sets up gallery samples of the quest screens with made-up quests. Both entries sign in and give
 * SampleServer its answers before they open a screen, since the screens ask for quests as they
 * appear. The Quest helper makes the samples, and the state's name decides how far they are.
 */
namespace Tolvix.Game;

static class QuestEntries
{
    [GalleryEntry("quests", "today", "lifetime", "vip", "chest", "empty")]
    static void Show(SceneObject stage, string state)
    {
        // In "chest" the five ordinary daily quests are claimed, elsewhere the first two. The
        // number is also the score of the chest quest, so 5 of 5 makes that Completed and 2 of 5
        // leaves it Active.
        var claimed = state == "chest" ? 5 : 2;
        UserQuest[] quests =
        [
            Quest("QUEST_ALL_QUEST", claimed, 5, false, 0, (ItemIds.Gold, 20_000), (ItemIds.Vora, 3), (ItemIds.BattlePassPoint, 100)),
            Quest("QUEST_TITLE_VISIT", 1, 1, true, 0, (ItemIds.Gold, 1_000), (ItemIds.BattlePassPoint, 20)),
            Quest("QUEST_TITLE_TALK", 2, 2, true, 0, (ItemIds.Silver, 500), (ItemIds.BattlePassPoint, 20)),
            Quest("QUEST_TITLE_WIN", 3, 3, claimed == 5, 0, (ItemIds.Gold, 5_000), (ItemIds.BattlePassPoint, 60)),
            Quest("QUEST_TITLE_PLAY", claimed == 5 ? 5 : 3, 5, claimed == 5, 0, (ItemIds.Gold, 3_000), (ItemIds.Egg, 1)),
            Quest("QUEST_TITLE_XI_DACH", claimed == 5 ? 3 : 0, 3, claimed == 5, 0, (ItemIds.Gold, 3_000), (ItemIds.BattlePassPoint, 40)),
            Quest("QUEST_TITLE_FIRST_WIN", 1, 1, true, 6001, (6001, 1), (ItemIds.Gold, 10_000)),
            Quest("QUEST_TITLE_PLAY_50", 50, 50, false, 6002, (6002, 1), (ItemIds.Gold, 30_000)),
            Quest("QUEST_TITLE_CHOP_10", 4, 10, false, 6003, (6003, 1), (ItemIds.Gold, 50_000)),
            Quest("QUEST_TITLE_WIN_300", 128, 300, false, 6012, (6012, 1), (ItemIds.Vora, 100)),
        ];
        SampleServer.SignIn();
        SampleServer.Serve("api/game/quests", state == "empty" ? [] : quests);
        if (state == "vip") SampleServer.Serve("api/user-vip", new VIPResponse { configVipId = 3, expireTime = long.MaxValue });
        // The answer has to be served before this load, and the load comes before the screen,
        // whose rows read VIPData as they draw.
        if (state == "vip") VIPData.I.Load(true);
        SampleApp.Show<QuestController>(stage);
        // Waits for the screen to be up, because its first appearance chooses the daily list;
        // turning the toggle then filters as a player's click would.
        if (state == "lifetime") GlobalCoroutine.I.WaitForFrames(2, static () => UIManager.I!.GetOnStack<QuestController>()!.Host.Find("LifeTime")!.Get<Toggle>()!.IsOn = true);
    }

    [GalleryEntry("quests-tournament")]
    static void ShowTournament(SceneObject stage)
    {
        SampleServer.SignIn();
        UserQuest[] quests = [Quest("QUEST_TITLE_TOURNAMENT_1", 1, 1, false, 6009, (ItemIds.Gold, 20_000)), Quest("QUEST_TITLE_TOURNAMENT_WIN", 0, 1, false, 6011, (6011, 1), (ItemIds.Vora, 50))];
        // Quest makes these LifeTime since their medal isn't 0, but the tournament screen keeps
        // only the Tourney category.
        foreach (var quest in quests) quest.category = QuestCategory.Tourney;
        SampleServer.Serve("api/game/quests", quests);
        SampleApp.OpenUI(stage);
        UIManager.I!.Show<QuestTournamentController>();
    }

    /// <summary>
    /// The medal decides the kind: 0 makes a daily quest, another number a lifetime one with that
    /// thumb. Unclaimed, 50 of 50 gives Completed and 4 of 10 Active; a claimed quest is Claimed
    /// whatever its score.
    /// </summary>
    static UserQuest Quest(string title, long score, long target, bool isClaimed, int medal, params (int Id, long Quantity)[] items) => new()
    {
        id = title, title = title, titleParams = [$"{target}"], currentScore = score, targetScore = target, thumbId = medal,
        status = isClaimed ? QuestStatus.Claimed : score >= target ? QuestStatus.Completed : QuestStatus.Active,
        category = medal == 0 ? QuestCategory.Daily : QuestCategory.LifeTime, limitType = medal == 0 ? "Day" : "LifeTime",
        items = [.. items.Select(static item => new QuestReward { id = item.Id, quantity = item.Quantity })],
    };
}
