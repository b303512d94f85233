using Newtonsoft.Json;
using static Tolvix.Protocol.ApiMethod;

namespace Tolvix.Protocol;

[Endpoint(GET, "v1/tourneys")]
public class TourneyListGet : IApiRequest<Dictionary<string, TourneyResponse>>;

[Endpoint(GET, "v1/tourneys/current/{category} ")]
public class TourneyGet : IApiRequest<TourneyResponse>
{
    public string? category;
}

public class TourneyResponse
{
    public string? id, code, category;
    public long start_timestamp, end_timestamp;
    public TourneySetting? settings;
    public long register_timestamp, next_tourney_timestamp, prevent_join_timestamp;
    public string? participation; // this user's state in the tournament
    public TourneyLocalRank[]? top_rankings;
    public long prevent_rejoin_timestamp;
}

public class TourneySetting
{
    public long bet_amount;
    public TourneyTime? end_time;
    public int max_participants;
    public long min_points;
    public string? mode;
    public TourneyPrice? register_price, rejoin_price;
    public int shuffle_rounds;
    public long starting_points;
    public TourneyTime? start_time;
    public TourneyReward[]? rewards;
    public int hours_before_open, hours_before_registration, maximum_wait, min_participants;
    public TourneyTotalReward? total_rewards;
}

public class TourneyTime
{
    public int hour, minute;
}

public class TourneyReward
{
    public float pot_percentage;
    public int rank;
    public ApiItemV2[]? items;
}

public class TourneyTotalReward
{
    public TourneyPrice? initial_pot;
    public float player_percentage;
    public ApiItemV2[]? items;
}

public class TourneyPrice : ITourneyPrice, IItemPrice
{
    public long gold, vora;

    public long GetGold() => gold;
    public long GetVora() => vora;
    public IItemPrice Mul(long count) => new ItemPrice { vora = vora * count, gold = gold * count };

    public long GetValue() => vora >= 1 ? vora : gold;
    public int GetItemId() => vora >= 1 ? ItemIds.Vora : gold >= 1 ? ItemIds.Gold : -1;
}

[Endpoint(POST, "v1/tourneys/{id}/register ")]
public class TourneyRegister : IApiRequest<TourneyRegisterResponse>
{
    public string? id;
}

public class TourneyRegisterResponse
{
    public string? dummy;
}

[Endpoint(POST, "v1/tourneys/{id}/rejoin ")]
public class TourneyRejoin : IApiRequest<TourneyRejoinResponse>
{
    public string? id;
}

public class TourneyRejoinResponse
{
    public string? dummy;
}

[Endpoint(POST, "v1/tourneys/{id}/checkin")]
public class TourneyCheckIn : IApiRequest<EmptyResponse>
{
    public string? id;
}

[Endpoint(GET, "v1/tourneys/{id}/my-ranking ")]
public class TourneyMyRanking : IApiRequest<TourneyMyRakingResponse>
{
    public string? id;
}

public class TourneyMyRakingResponse
{
    public string? dummy;
}

[Endpoint(GET, "v1/tourneys/{id}/top-ranking")]
public class TourneyTopRanking : IApiRequest<TourneyLocalRank[]>
{
    public string? id;
}

public class TourneyLocalRank : ITourneyPlayerRank
{
    public int rank;
    public string? user_id;
    public long points;
    public ApiItemV2[]? rewards;
    public string? tourney_id;

    [JsonIgnore] public string Name { get; set; } = "Unknown";
    [JsonIgnore] public string Avatar { get; set; } = "";
    [JsonIgnore] public string Frame { get; set; } = "";

    string? ITourneyPlayerRank.UserId => user_id;
    int ITourneyPlayerRank.Rank => rank;
    IItem[] ITourneyPlayerRank.Items => rewards ?? [];
}
