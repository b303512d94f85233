/*
 * Shows the match history screens in the gallery with answers from the sample server. The state
 * picks both the answers and the screen: "empty" and "failed" change what is served, the others
 * which controller opens or whose matches it shows. The answers are registered before the caches
 * are cleared and the highlights loaded, so that the load meets them.
 */
namespace Tolvix.Game;

static class HistoryEntries
{
    [GalleryEntry("history", "full", "empty", "failed", "other", "choose", "name", "device")]
    static void Show(SceneObject stage, string state)
    {
        SampleServer.SignIn();
        var refusal = new NetResponse(ApiCode.ServerError, "", null, 0);
        // Twelve matches stand for a full history, and their moves are served one by one further
        // down.
        SampleServer.Serve("v1/match_replays", state switch { "empty" => Array.Empty<MatchHistoryResponse>(), "failed" => refusal, _ => Enumerable.Range(0, 12).Select(SampleReplay.History).ToArray() });
        SampleServer.Serve("v1/match_replays/config", new MatchHighlightConfigItem[] { new() { vip_level = 0, limit = 3 }, new() { vip_level = 4, limit = 4 }, new() { vip_level = 7, limit = 5 } });
        SampleServer.Serve("v1/highlight_match_replays", state switch
        {
            "empty" => new Dictionary<string, MatchHighlightResponse>(),
            "failed" => refusal,
            _ => new Dictionary<string, MatchHighlightResponse> { ["1"] = SampleReplay.Highlight(0, "Tứ quý chặt heo"), ["2"] = SampleReplay.Highlight(3, "") },
        });
        for (var number = 0; number < 12; number++) SampleServer.Serve($"v1/match_replays/sample{number}", new MatchSaveDataResponse { id = $"sample{number}", match_data = SampleReplay.Moves(number) });
        // What another entry has shown.
        MatchHistoryData.I.DeleteCache(SampleMatch.Me);
        MatchHighlightData.I.DeleteCache(SampleMatch.Me);
        // Begun before a screen opens and not awaited here.
        MatchHighlightData.I.Load(true);
        switch (state)
        {
            case "choose": SampleApp.Show<HighlightMatchSelectController>(stage); break;
            case "name": SampleApp.Show<UpdateHighlightNameController>(stage, "Tứ quý chặt heo"); break;
            case "device": SampleApp.Show<LocalMatchHistoryController>(stage); break;
            // A null user stands for the player's own history, so only "other" names somebody.
            default: SampleApp.Show<ProfileMatchHistory>(stage, state == "other" ? "na" : null); break;
        }
    }
}
