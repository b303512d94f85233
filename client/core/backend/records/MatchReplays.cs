/*
 * Requests saved matches: the history comes page by page with metadata only, and match_data comes
 * when one match is asked for by id.
 */
using static Vostrel.Core.ApiMethod;

namespace Vostrel.Core;

[Endpoint(GET, "v1/match_replays")]
public class MatchHistoryRequest : IApiRequest<MatchHistoryResponse[]>
{
    public int page, per_page;
    public string? user_id;
}

public class MatchHistoryResponse
{
    public string? id;
    public object? metadata; // the saved match's metadata object
    public string? user_id, created_at;
}

[Endpoint(GET, "v1/match_replays/{id}")]
public class MatchSaveDataRequest : IApiRequest<MatchSaveDataResponse>
{
    public string? id;
}

public class MatchSaveDataResponse : MatchHistoryResponse
{
    /// <summary>
    /// Typed as object, so whoever replays the match has to convert it first.
    /// </summary>
    public object? match_data; // the recorded match for the replay
    public string? updated_at;
}
