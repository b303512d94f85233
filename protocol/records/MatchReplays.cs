using Newtonsoft.Json;
using static Tolvix.Protocol.ApiMethod;

namespace Tolvix.Protocol;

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

    /// <summary>Whether the match was saved in the format that the replay plays.</summary>
    [JsonIgnore] public bool IsTlmn2 => ReplayFormat.IsTlmn2(metadata);
    [JsonIgnore] public bool IsLegacy => !IsTlmn2;
}

[Endpoint(GET, "v1/match_replays/{id}")]
public class MatchSaveDataRequest : IApiRequest<MatchSaveDataResponse>
{
    public string? id;
}

public class MatchSaveDataResponse : MatchHistoryResponse
{
    public object? match_data; // the recorded match for the replay
    public string? updated_at;
}
