/*
 * Shows the two daily screens in the gallery with sample answers. Both methods sign in first, then
 * set the answer, and show the screen last, because it asks for its data as it opens.
 */
namespace Tolvix.Game;

static class DailyEntries
{
    [GalleryEntry("daily-login", "open", "taken")]
    static void ShowCalendar(SceneObject stage, string state)
    {
        SampleServer.SignIn();
        (int Id, long Quantity)[] week = [(ItemIds.Gold, 1000), (ItemIds.Gold, 2000), (ItemIds.Vora, 5), (ItemIds.Gold, 3000), (ItemIds.Gold, 5000), (ItemIds.Vora, 10), (ItemIds.Vora, 30)];
        // Today is index 2. With 2 taken the third day can be claimed; with 3 nothing can, since
        // the other days are still to come.
        var taken = state == "open" ? 2 : 3;
        SampleServer.Serve("api/game/daily-reward", new UserDailyReward
        {
            currentStateIndex = 2,
            state = [.. week.Select((gift, day) => new UserDailyState { isClaimed = day < taken, items = [new() { id = gift.Id, quantity = gift.Quantity }] })],
        });
        SampleApp.Show<DailyLoginController>(stage);
    }

    [GalleryEntry("daily-videos", "third", "nothing")]
    static void ShowVideos(SceneObject stage, string state)
    {
        SampleServer.SignIn();
        (int Id, long Quantity)[] gifts = [(ItemIds.Gold, 5_000), (ItemIds.Gold, 10_000), (ItemIds.Hammer, 1), (ItemIds.Gold, 15_000), (ItemIds.Silver, 20_000), (ItemIds.Egg, 1), (ItemIds.Gold, 30_000), (ItemIds.Vora, 3)];
        // The other state sets no answer here. The end lies 18,750 seconds ahead, so the countdown
        // starts near 5 hours 12 minutes.
        if (state == "third") SampleServer.Serve("v1/ads_grind/current", new DailyAdsRewardResponse
        {
            end_at = GlobalApp.Resolve<ITime>().Timestamp + 18_750_000,
            rewards = [.. gifts.Select(static (gift, index) => new DailyAdsRewardInfo { index = index, is_claimed = index < 2, free = index == 0, rewards = [new() { item_id = gift.Id, item_quantity = gift.Quantity }] })],
        });
        SampleApp.Show<DailyAdsRewardController>(stage);
    }
}
