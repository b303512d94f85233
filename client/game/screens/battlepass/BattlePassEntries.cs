/*
 * Shows the season pass screens in the gallery with a made-up season. Both entries first call
 * ServeSeason, which signs the sample user in, serves an answer for the current season and loads
 * it into BattlePassData, and only then open the UI.
 */
namespace Tolvix.Game;

static class BattlePassEntries
{
    /// <summary>
    /// Levels cycle through these lists: with five free gifts, level 6 gets the first again, and
    /// with six premium ones, level 7 does.
    /// </summary>
    static readonly (int Id, long Quantity)[] free = [(ItemIds.Gold, 10_000), (ItemIds.Egg, 1), (ItemIds.Gold, 15_000), (ItemIds.Silver, 500), (ItemIds.Hammer, 1)];
    static readonly (int Id, long Quantity)[] premium = [(ItemIds.Vora, 20), (ItemIds.Gold, 30_000), (1060022, 1), (ItemIds.HammerVIP, 1), (1010090, 1), (11006, 1)];

    [GalleryEntry("battle-pass", "running", "ticket", "first", "last", "over")]
    static void Show(SceneObject stage, string state)
    {
        ServeSeason(state);
        SampleApp.OpenUI(stage);
        RoyalPassController.Open();
    }

    [GalleryEntry("battle-pass-clothes")]
    static void TryOn(SceneObject stage)
    {
        ServeSeason("running");
        SampleApp.OpenUI(stage);
        // The preview's data takes the pass screen itself, so that has to be opened first.
        var screen = (RoyalPassController)RoyalPassController.Open()!;
        UIManager.I!.Show<RoyalPassSkinPreviewController>(dataContext: new RoyalPassSkinPreviewData([1060022, 1010090, 1060041, 1100021, 1010081, 1060042], screen.DefaultPreviewSet, screen));
    }

    /// <summary>Signs the sample player in, in the middle of a season.</summary>
    internal static void ServeSeason(string state)
    {
        SampleServer.SignIn();
        // For over, both values go unused, as the answer is then an error.
        var (reached, hasTicket) = state switch { "first" => (0, false), "last" => (30, true), _ => (7, state == "ticket") };
        // With 7 levels reached the total is 7,250. The odd 250 count towards the next level, so
        // level 8 still needs 750 and level 9 needs 1,750.
        SampleServer.Serve("v1/battle_pass/current", state == "over" ? new NetResponse("api.battle_pass.inactive", "", null, 0) : new BattlePassResponse
        {
            total_exp = reached * 1_000 + 250, is_vip = hasTicket, remaining_ms = 1_056_000_000, complete_now_remaining_ms = 1_054_200_000,
            levels = [.. Enumerable.Range(1, 30).Select(level => new BattlePassLevelResponse
            {
                level = level, exp_required = 1_000, remaining_exp = level <= reached ? 0 : (level - reached) * 1_000 - 250,
                normal_rewards = Reward(free[(level - 1) % free.Length], level, true), premium_rewards = Reward(premium[(level - 1) % premium.Length], level, hasTicket),
            })],
            special_rewards_item_id = ItemIds.HiddenBoxPurple, special_rewards_item_cost = 1_000, special_rewards_max_claims = 10, remaining_special_claims = 10, max_ads_claim = 3, complete_now_vora_required = 20,
        });
        BattlePassData.I.Load(true);

        // The last two levels reached stay claimable and those below are claimed: with 7 reached,
        // 1 to 5 are claimed and 6 and 7 are open. A track that isn't open has neither.
        BattlePassLevelReward Reward((int Id, long Quantity) item, int level, bool isOpen) => new()
        {
            items = [new() { item_id = item.Id, item_quantity = item.Quantity }], claimed = isOpen && level < reached - 1, claimable = isOpen && level <= reached && level >= reached - 1,
        };
    }
}
