/*
 * Shows the egg screens in the gallery with sample data instead of a real account. Show signs in,
 * sets up the server's answers and opens the egg screen, then uses the state's name to press or
 * break eggs, play a prize or open another screen on top. The answers have to be in place first,
 * because the screens load them when they appear.
 */
using System.Globalization;

namespace Tolvix.Game;

static class EggEntries
{
    static readonly EggRewardItem lionHead = new() { id = 1010090, quantity = 1, rarity = nameof(ItemRarity.Orange) };

    /// <summary>
    /// The state "empty" has no case in the switch below: it differs in the served data alone, with
    /// no eggs and an empty wallet.
    /// </summary>
    [GalleryEntry("eggs", "basket", "broken", "empty", "prize", "history", "no-history", "guide", "legends", "outfit")]
    static void Show(SceneObject stage, string state)
    {
        SampleServer.SignIn();
        SampleServer.Serve("api/game/egg-basket", new EggBasketResponse
        {
            id = "sample",
            eggs = state == "empty" ? [] : [.. Enumerable.Range(0, 5).Select(static _ => new EggInfo { status = EggController.EggState.Active, items = [] })],
            wallet = state == "empty" ? [] : new() { ["13"] = 3, ["12"] = 6, ["14010"] = 12 },
            progress = new() { ["1"] = new() { current = 7, target = 10 }, ["2"] = new() { current = 0, target = 10 }, ["3"] = new() { current = 2, target = 10 } },
        });
        // Listed oldest first, as the history screen reverses the list: 11003 ends up on top.
        SampleServer.Serve("api/game/egg-basket/history", state == "no-history" ? [] : new[]
        {
            Past(1010090, 1), Past(ItemIds.Gold, 250_000), Past(1070041, 1, 30_000), Past(ItemIds.Hammer, 3), Past(ItemIds.Vora, 5), Past(11003, 1),
        });
        // The set id makes the screen select the first hammer for set 1, unless a tutorial is
        // running.
        var screen = SampleApp.Show<EggController>(stage, new Dictionary<string, object> { ["legendSetId"] = 1 });
        switch (state)
        {
            case "basket":
                screen.WaitFor(0.3f, screen.Eggs[2].Press);
                break;
            case "broken":
                // Breaks the eggs 0, 1 and 3 after 0.3 seconds, so 2 and 4 stay whole beside them.
                // The last prize also carries an alternative of 30,000 gold.
                screen.WaitFor(0.3f, () =>
                {
                    screen.Eggs[0].Break(lionHead, true).Forget();
                    screen.Eggs[1].Break(new() { id = ItemIds.Gold, quantity = 50_000, rarity = nameof(ItemRarity.Blue) }, true).Forget();
                    screen.Eggs[3].Break(new() { id = 1070041, quantity = 1, alternativeId = ItemIds.Gold, alternativeQuantity = 30_000, rarity = nameof(ItemRarity.Purple) }, true).Forget();
                });
                break;
            case "prize":
                screen.Host.GetAllInChildren<VFXBreakEgg>().First().Play("red", lionHead, true, true, true).Forget();
                break;
            case "history" or "no-history":
                UIManager.I!.Show<EggHistoryController>();
                break;
            case "guide" or "legends":
                UIManager.I!.Show<GachaGuideController>(dataContext: state == "legends" ? GachaGuideController.TabLegend : null);
                break;
            case "outfit":
                UIManager.I!.Show<SkinSetPreviewController>(dataContext: GlobalApp.Resolve<IConfigAll>().ConfigLegendSet.Records[0]);
                break;
        }
    }

    /// <summary>
    /// A positive instead adds gold as the alternative, as with 1070041 and 30,000 above; with 0
    /// both alternative fields stay 0.
    /// </summary>
    static GachaHistoryItem Past(int id, long quantity, long instead = 0) => new()
    {
        id = id, quantity = quantity, altId = instead > 0 ? ItemIds.Gold : 0, altQuantity = instead,
        time = DateTimeOffset.Parse("2026-03-14T20:05:00+07:00", CultureInfo.InvariantCulture).ToUnixTimeMilliseconds(),
    };
}
