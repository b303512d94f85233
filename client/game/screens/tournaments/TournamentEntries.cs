/*
 * Shows the tournament screens in a gallery, in named states and without a live server. Show signs
 * in, serves made-up answers for the tournament and ranking paths, and opens the UI before it
 * shows a screen. From there TourneyData loads those answers, so "list" and "failed" end at the
 * overview and the other states at one tournament's details. Describe and Prize build the content,
 * and the clock decides which phase it is in.
 */
namespace Tolvix.Game;

static class TournamentEntries
{
    static readonly string[] players = ["hung", "na", "ba", "linh", "sample"];

    [GalleryEntry("tournament", "register", "registered", "play", "out", "rewards", "end", "list", "failed")]
    static void Show(SceneObject stage, string state)
    {
        SampleServer.SignIn();
        // In minutes from the registration's begin: now, then the start and all that follows.
        var now = state switch { "play" or "out" => 730, "end" => 790, _ => 300 };
        var participation = state switch { "registered" => TourneyJoinState.Registered, "play" => TourneyJoinState.Active, "out" => TourneyJoinState.Eliminated, _ => TourneyJoinState.NotJoined };
        // The quick one is fixed at 721 minutes, a minute after its start at 720, so the list also
        // has one in play while the daily one still registers at 300.
        SampleServer.Serve("v1/tourneys", state == "failed" ? new NetResponse("api.error", "", null, 0)
            : new Dictionary<string, TourneyResponse> { ["daily"] = Describe("daily", now, participation), ["quick"] = Describe("quick", 721, participation) });
        SampleServer.Serve("v1/tourneys/daily/top-ranking", players.Select((id, i) => new TourneyLocalRank { rank = i + 1, user_id = id, rewards = Prize(i + 1) }).ToArray());
        SampleApp.OpenUI(stage);
        if (state is "list" or "failed") UIManager.I!.Show<TournamentController>();
        else Open(state == "rewards").Forget();
    }

    static async Task Open(bool showsRewards)
    {
        // FindByType can only find what has been loaded, so the load is awaited first.
        await TourneyData.I.Load(true);
        var screen = UIManager.I!.Show<TournamentDetailsController>(UIMode.FullScreen, TourneyData.I.FindByType("daily"))!;
        if (!showsRewards) return;
        // Five frames pass between showing the screen and switching its tab.
        for (var i = 0; i < 5; i++) await World.Current.NextFrame();
        screen.Host.Find("RewardTab")!.Get<Toggle>()!.IsOn = true;
    }

    static TourneyResponse Describe(string type, int minutes, string participation)
    {
        // The begin is put back from the current time. With 730 minutes the start at 720 is ten
        // minutes past and joining ends at 735, five minutes from now; 790 lies behind the end at
        // 780.
        var begin = GlobalApp.Resolve<ITime>().Timestamp / 1000 - minutes * 60;
        return new()
        {
            id = type, category = type, participation = participation, register_timestamp = begin, start_timestamp = begin + 720 * 60, prevent_join_timestamp = begin + 735 * 60,
            prevent_rejoin_timestamp = begin + 760 * 60, end_timestamp = begin + 780 * 60, next_tourney_timestamp = begin + 1440 * 60,
            settings = new()
            {
                bet_amount = 500, max_participants = 128, min_participants = 16, mode = "demla", starting_points = 10_000, register_price = new() { gold = 5_000 }, rejoin_price = new() { gold = 5_000 },
                total_rewards = new() { initial_pot = new() { gold = 1_000_000 }, player_percentage = 80 },
                rewards = [.. Enumerable.Range(1, 5).Select(static place => new TourneyReward { rank = place, items = Prize(place), pot_percentage = 50 / place })],
            },
        };
    }

    /// <summary>
    /// Whole-number division: the first place gets 500,000 gold and 50 Vora, the second 150,000 and
    /// 25, the third 100,000 and 16. From the fourth on it is 50,000 gold alone.
    /// </summary>
    static ApiItemV2[] Prize(int place) => place > 3 ? [new() { item_id = ItemIds.Gold, item_quantity = 50_000 }]
        : [new() { item_id = ItemIds.Gold, item_quantity = place == 1 ? 500_000 : 300_000 / place }, new() { item_id = ItemIds.Vora, item_quantity = 50 / place }];
}
