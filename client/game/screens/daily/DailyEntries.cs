namespace Vostrel.Game;

static class DailyEntries
{
    [GalleryEntry("daily-login", "open", "taken")]
    static void ShowCalendar(SceneObject stage, string state)
    {
        SampleServer.SignIn();
        (int Id, long Quantity)[] week = [(ItemIds.Gold, 1000), (ItemIds.Gold, 2000), (ItemIds.Vora, 5), (ItemIds.Gold, 3000), (ItemIds.Gold, 5000), (ItemIds.Vora, 10), (ItemIds.Vora, 30)];
        var taken = state == "open" ? 2 : 3;
        SampleServer.Serve("api/game/daily-reward", new UserDailyReward
        {
            currentStateIndex = 2,
            state = [.. week.Select((gift, day) => new UserDailyState { isClaimed = day < taken, items = [new() { id = gift.Id, quantity = gift.Quantity }] })],
        });
        SampleApp.Show<DailyLoginController>(stage);
    }
}
