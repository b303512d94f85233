/*
 * Serves match history by page and the saved data of single matches, both loaded on demand. Pages
 * live only in memory and are all thrown away together when a common deadline has passed. Saved
 * matches are looked for in memory, then in a file, then on the server; what the server sends is
 * put in both places. DoReset clears the memory but leaves the files.
 */
using System.Collections;

namespace Tolvix.Game;

/// <summary>Matches that were played, page by page, and the whole record of those that are watched again.</summary>
public sealed class MatchHistoryData : FeatureData
{
    /// <summary>
    /// By user id, then by page number. The raw entries are kept, before any filtering.
    /// </summary>
    readonly Dictionary<string, Dictionary<int, MatchHistoryResponse[]>> histories = [];
    readonly Dictionary<string, MatchSaveDataResponse> cacheMatchData = [];
    /// <summary>
    /// Starts at 0, so the first request for a page sets the first deadline.
    /// </summary>
    long nextDeleteCache;

    public MatchHistoryData() => I = this;

    public static MatchHistoryData I { get; private set; } = null!;

    /// <summary>How long pages stay good.</summary>
    public long TimeoutMiliseconds { get; set; } = 600_000;

    /// <summary>
    /// Cached pages are found by number alone, so after a change those already loaded keep their
    /// old size until they are cleared.
    /// </summary>
    public int PerPage { get; set; } = 10;

    GameApiServices Api => field ??= GlobalApp.Resolve<GameApiServices>();

    public override DataEvent[] GetReloadEvents() => DataEventEmpty;

    /// <param name="page">From 1; the first has the newest.</param>
    public AsyncAction<IMatchHistoryRecord[]> FetchPage(string userId, int page) => ActionRoutine.Start<IMatchHistoryRecord[]>(result => FetchPage(userId, page, result));

    /// <summary>The moves of a match. They are kept on the device.</summary>
    public AsyncAction<MatchSaveDataResponse> FetchSaveGame(string matchId) => ActionRoutine.Start<MatchSaveDataResponse>(result => FetchSaveGame(matchId, result));

    /// <summary>Another match was played.</summary>
    public void DeleteCache(string userId) => histories.Remove(userId);

    protected override IEnumerator DoFetch(AsyncAction callback)
    {
        // There is nothing to load in advance, so success is reported at once.
        callback.Invoke(true, "OK");
        yield break;
    }

    protected override void DoReset()
    {
        histories.Clear();
        cacheMatchData.Clear();
    }

    IEnumerator FetchPage(string userId, int page, AsyncAction<IMatchHistoryRecord[]> result)
    {
        // The deadline belongs to the whole cache, not to a page. With 600,000, a page loaded
        // 599,000 after the last clearing is dropped by the first call made more than 1,000 later.
        if (nextDeleteCache < TrustedTime.Timestamp)
        {
            histories.Clear();
            nextDeleteCache = TrustedTime.Timestamp + TimeoutMiliseconds;
        }
        // The dictionary is held across the wait. If DeleteCache runs meanwhile, the late reply
        // goes into the detached one and cannot bring old pages back.
        if (!histories.TryGetValue(userId, out var pages)) histories[userId] = pages = [];
        if (!pages.TryGetValue(page, out var entries))
        {
            var call = Api.MatchHistoryRequest(new() { user_id = userId, page = page, per_page = PerPage });
            yield return call;
            if (!call.TryGet(out entries, orFail: result)) yield break;
            // A null reply is kept as an empty page, so it is not requested again before the next
            // clearing.
            pages[page] = entries ??= [];
        }
        // Filtering comes after paging, so a page can give fewer records than PerPage, or none,
        // although older pages have more.
        result.Invoke(true, "OK", [.. entries.Where(static entry => entry.IsTlmn2).Select(static entry => new TLMN2MatchHistoryRecordImpl(entry)).Where(static record => record.IsValid())]);
    }

    IEnumerator FetchSaveGame(string matchId, AsyncAction<MatchSaveDataResponse> result)
    {
        var path = PathOf(matchId);
        // A record found in the file is not copied to memory, so the next call reads the file
        // again.
        if ((cacheMatchData.GetValueOrDefault(matchId) ?? ReadFile(path)) is { } kept)
        {
            result.Invoke(true, "OK", kept);
            yield break;
        }
        var call = Api.MatchSaveDataRequest(new() { id = matchId });
        yield return call;
        if (!call.TryGet(out var record, orFail: result)) yield break;
        // An empty record is neither cached nor written, so a later call can still get the real
        // one.
        if (record?.match_data == null)
        {
            result.WithCodeStr("HISTORY_FETCH_MATCH_EMPTY_OR_NULL").Invoke(false, "Failed to fetch match data, empty or null");
            yield break;
        }
        cacheMatchData[matchId] = record;
        WriteFile(path, record);
        result.Invoke(true, "OK", record);
    }

    /// <summary>Null for an id that could lead elsewhere.</summary>
    static string? PathOf(string matchId) =>
        matchId.AsSpan().IndexOfAny('/', '\\') >= 0 || matchId.Trim('.') == "" ? null : Path.Combine(CorePaths.FileService, $"save_game_{matchId}_v2.dat");

    static MatchSaveDataResponse? ReadFile(string? path)
    {
        if (path == null || !File.Exists(path)) return null;
        try
        {
            // A file without match_data counts as missing; the match is then requested again and
            // the file overwritten.
            return WireJson.ReadOrDefault<MatchSaveDataResponse>(File.ReadAllText(path)) is { match_data: not null } record ? record : null;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            // A file that cannot be read is logged and treated as absent, so playback falls back
            // to the server.
            GameLogger.I.LogException(exception);
            return null;
        }
    }

    static void WriteFile(string? path, MatchSaveDataResponse record)
    {
        // An id without a usable path is kept in memory only.
        if (path == null) return;
        try
        {
            // Does nothing if the folder exists, but the first write on a device may need it.
            Directory.CreateDirectory(CorePaths.FileService);
            AtomicFile.WriteAllText(path, WireJson.Write(record));
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            // It will be asked for again.
            GameLogger.I.LogException(exception);
        }
    }
}
