/*
 * Feeds the gallery with made-up server answers for the ranked screens. Show signs in, serves the
 * season and both kinds of leaderboard for the chosen state, and only then opens a screen, so that
 * its loads meet these answers. Season, Level, Ranked and Board build the data; Level is shared,
 * so the season's ranks and the leaderboard's rows agree on medals and rewards.
 */
namespace Tolvix.Game;

static class RankedEntries
{
    /// <summary>
    /// Its length sets the number of rows: Ranked and Board both index it by place.
    /// </summary>
    static readonly string[] names = ["Thầy Ba", "Bé Na", "Hùng Cờ", "Cô Út", "Linh", "Tú Xoăn", "Chú Năm", "Lan Anh", "Sáu Lúa", "Minh Anh", "Tuấn", "Tí Sún"];

    static readonly string[] words = ["Từ từ mà đánh", "Ai chơi với Na không?", "Heo đâu ra đây!", "Bán trà đá, đánh bài", ""];

    [GalleryEntry("ranked", "season", "legend", "between", "failed", "rewards", "boards", "empty")]
    static void Show(SceneObject stage, string state)
    {
        SampleServer.SignIn();
        // Seasons last 30 days, so the start date picks the phase: 31 days ago ended yesterday, 9
        // days ago leaves 21 days, 18 days ago leaves 12. Ten matches reach the daily target, six
        // don't.
        SampleServer.Serve("v1/ranked_tournaments/current", state switch
        {
            "failed" => new NetResponse("api.error", "", null, 0),
            "between" => Season(0, World.Current.Time.UtcNow.AddDays(-31), 0),
            "legend" => Season(21, World.Current.Time.UtcNow.AddDays(-9), 10),
            _ => Season(8, World.Current.Time.UtcNow.AddDays(-18), 6),
        });
        SampleServer.Serve("v1/leaderboards/ranked-tournament", state == "empty" ? [] : Enumerable.Range(0, names.Length).Select(Ranked).ToArray());
        SampleServer.Serve("api/game/leaderboards", state == "failed" ? new NetResponse("api.error", "", null, 0) : new[] { Board("gold", 480_000_000), Board("level", 96) });
        // RankData is shared between entries, so it is marked dirty for the new state's answer to
        // be loaded.
        RankData.I.MarkDirty();
        SampleApp.OpenUI(stage);
        if (state is "boards" or "empty") UIRankingBoardController.Show();
        else if (state == "rewards") ShowRewards().Forget();
        else UIManager.I!.Show<RankController>();
    }

    /// <summary>
    /// RankRewardController reads the config without loading it, so the load has to finish first.
    /// </summary>
    static async Task ShowRewards()
    {
        await RankData.I.Load();
        UIManager.I!.Show<RankRewardController>();
    }

    /// <summary>
    /// Rank 0 gives a player without a current rank. Above rank 19 the score is 1,460, past the 100
    /// points of a normal rank, to show the endless form.
    /// </summary>
    static RankedV1Response Season(int rank, DateTime start, int matches) => new()
    {
        ranked_tournament = new()
        {
            id = "season-4", season = 4, start_at = $"{start:yyyy-MM-dd'T'HH:mm:ss.fff'Z'}", end_at = $"{start.AddDays(30):yyyy-MM-dd'T'HH:mm:ss.fff'Z'}", active = true,
            settings = new() { daily_rewards = [new() { item_id = ItemIds.Gold, item_quantity = 50_000 }], ranks = [.. Enumerable.Range(1, 21).Select(Level)] },
        },
        ranked_tournament_user = new()
        {
            user_id = "sample", public_elo = rank > 19 ? 1_460 : 60, elo = 860, current_rank = rank == 0 ? null : Level(rank), today_matches = matches, win_rate = 0.575f, win_chain = 4,
            config = new() { target_daily_matches = 10 },
        },
    };

    /// <summary>
    /// Up to rank 15 three ranks share a medal through integer division: ranks 1 to 3 get 8008,
    /// rank 8 gets 8008 - 7 / 3 = 8006. Ranks above 15 also get a third final item, which the
    /// reward screen shows as a box.
    /// </summary>
    static RankedConfigLevel Level(int rank) => new()
    {
        rank_id = rank, name = $"RANK_TITLE_{rank}", medal = rank switch { 21 => 8001, 20 => 8002, > 15 => 8003, _ => 8008 - (rank - 1) / 3 },
        rankup_rewards = [new() { item_id = ItemIds.Gold, item_quantity = 10_000 * rank }],
        final_rewards = [new() { item_id = ItemIds.Gold, item_quantity = 50_000 * rank }, new() { item_id = ItemIds.Vora, item_quantity = rank }, .. rank > 15 ? [new ApiItemV2 { item_id = 11003, item_quantity = 1 }] : Array.Empty<ApiItemV2>()],
    };

    /// <summary>
    /// The place counts from 0. Place 9 carries the same user id as the season's player, so their
    /// own row is in the list; it gets 90 - 63 = 27 points at rank 12.
    /// </summary>
    static LeaderboardV1Item Ranked(int place) => new()
    {
        id = $"{place}", user_id = place == 9 ? "sample" : $"player-{place}", elo = 2_460 - 130 * place, public_elo = place == 0 ? 860 : 90 - 7 * place, current_rank = Level(21 - place),
        user = new() { display_name = names[place], metadata = new() { avatar = $"{9001 + place % 8}", avatarFrame = "11003", emojiStatus = words[place % words.Length] } },
    };

    /// <summary>
    /// Scores fall by a twentieth of the best per place. Multiplying first keeps the integer
    /// division exact enough for small values: for 96 the second row gets 96 * 19 / 20 = 91.
    /// </summary>
    static LeaderBoardData Board(string type, long best) => new()
    {
        type = type,
        items = [.. names.Select((name, i) => new LeaderboardItem { id = $"{i}", userId = $"player-{i}", displayName = name, avatar = $"{9001 + i % 8}", avatarFrame = "11002", emojiStatus = words[i % words.Length], score = best * (20 - i) / 20, position = i + 1 })],
    };
}
