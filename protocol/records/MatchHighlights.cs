using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using static Tolvix.Protocol.ApiMethod;

namespace Tolvix.Protocol;

[Endpoint(GET, "v1/highlight_match_replays")]
public class MatchHighlightRequest : IApiRequest<Dictionary<string, MatchHighlightResponse>>
{
    public string? user_id;
}

[Endpoint(POST, "v1/match_replays/highlight")]
public class MatchHighlightSetOrderRequest : IApiRequest<Dictionary<string, MatchHighlightResponse>>
{
    public string[]? match_replay_ids;
}

public class MatchHighlightResponse
{
    public string? id, match_id, user_id, match_replay_id;
    public object? metadata, match_data;
    public int position;
    public string? created_at, updated_at;

    [JsonIgnore] public bool IsTlmn2 => ReplayFormat.IsTlmn2(metadata);
    [JsonIgnore] public bool IsLegacy => !IsTlmn2;

    public string? GetHighlightName() => IsLegacy ? MatchHistorySerializer.Legacy : (string?)((JObject)metadata!)["name"];

    /// <summary>A match in the old format keeps its name.</summary>
    public void UpdateHighlightName(string name)
    {
        if (IsTlmn2) ((JObject)metadata!)["name"] = name;
    }
}

[Endpoint(GET, "v1/match_replays/config")]
public class MatchHighlightConfigRequest : IApiRequest<MatchHighlightConfigItem[]>;

public class MatchHighlightConfigItem
{
    public int vip_level;
    public int limit; // the number of highlights allowed from that VIP level up
}

[Endpoint(PUT, "v1/highlight_match_replays/{id}")]
public class MatchHighlightChangeNameRequest : IApiRequest<EmptyResponse>
{
    public string? id, name;
}

[Endpoint(DELETE, "v1/highlight_match_replays/{id}")]
public class MatchHighlightDeleteRequest : IApiRequest<bool>
{
    public string? id;
}
