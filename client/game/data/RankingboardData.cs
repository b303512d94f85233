/*
 * Gathers the leaderboards from two requests into one dictionary by type. The general answer fills
 * every type except "elo", which comes only from the ranked answer and is wrapped in a
 * RankedBoard. Fetches overwrite single entries, so a board missing from a newer answer stays
 * until DoReset.
 */
using System.Collections;

namespace Tolvix.Game;

public interface IRankingboardData : IFeatureData
{
    /// <summary>Null for a board that the server has not sent.</summary>
    IRankingboardRecords? GetBoard(string type);

    IRankingboardRecords[] GetAllBoards();
}

/// <summary>The leaderboards by type. The ranked season's, "elo", has an address of its own.</summary>
public sealed class RankingboardData : FeatureData, IRankingboardData
{
    public const string Ranked = "elo";

    readonly OrderedDictionary<string, IRankingboardRecords> records = [];

    public RankingboardData() => I = this;

    public static IRankingboardData I { get; private set; } = null!;

    GameApiServices Api => field ??= GlobalApp.Resolve<GameApiServices>();

    protected override long TimeoutDirtyMs => 300_000;

    public override DataEvent[] GetReloadEvents() => DataEventEmpty;

    public override DataEvent[] GetDirtyEvents() => [DataEvent.PlayedGame];

    public IRankingboardRecords? GetBoard(string type) => records.GetValueOrDefault(type);

    public IRankingboardRecords[] GetAllBoards() => [.. records.Values];

    protected override IEnumerator DoFetch(AsyncAction callback)
    {
        // Both calls are made before either is waited for.
        var (askGeneral, askRanked) = (Api.LeaderboardRequest(new()), Api.LeaderboardV1List(new()));
        yield return askGeneral;
        yield return askRanked;
        if (askRanked.IsApiSuccess(out var players, out var message, out var code))
        {
            // An empty list leaves the previous ranked board in place.
            if (players is { Length: > 0 }) records[Ranked] = new RankedBoard(players);
        }
        // Between two seasons there is nothing wrong.
        else if (code == "api.ranked-tournament.not_found") code = message = "";

        if (askGeneral.IsApiSuccess(out var boards, out var generalMessage, out var generalCode))
        {
            // Boards without a type are skipped, and so is "elo", which would otherwise replace
            // the ranked one.
            foreach (var board in boards ?? [])
                if (board.type is { } type and not Ranked) records[type] = board;
        }
        else (code, message) = (generalCode, generalMessage == "" ? message : generalMessage);

        // The code left over decides. A missing season has cleared its own, so it passes if the
        // general call succeeded; a general failure overrides the ranked code, yet boards already
        // stored remain.
        if (code == "") callback.Invoke(true, "OK");
        else callback.WithCodeStr(code).Invoke(false, message);
    }

    protected override void DoReset() => records.Clear();

    sealed class RankedBoard : IRankingboardRecords
    {
        public RankedBoard(LeaderboardV1Item[] players)
        {
            // Places follow the order of the answer, starting at 1 for index 0.
            for (var i = 0; i < players.Length; i++) players[i].Position = i + 1;
            Records = players;
            // Null when the signed-in user is not among the rows received.
            Me = Array.Find(Records, static row => row.UserId == AccountData.I.UserId);
        }

        public string Type => Ranked;

        public IRankingboardRecord[] Records { get; }

        public IRankingboardRecord? Me { get; }
    }
}
