/*
 * Asks for the current ranked season and claims its daily reward. Both requests have no members,
 * so the GET goes without a query and the POST carries an empty JSON object. The season's settings
 * list the tiers, and the user's record holds one of the same type as current_rank.
 */
using static Vostrel.Core.ApiMethod;

namespace Vostrel.Core;

[Endpoint(GET, "v1/ranked_tournaments/current")]
public class RankedV1Request : IApiRequest<RankedV1Response>;

public class RankedV1Response
{
    public RankedTournament? ranked_tournament;
    public RankedTournamentUser? ranked_tournament_user;
}

[Endpoint(POST, "v1/ranked_tournaments/claim-daily")]
public class RankedClaimV1Request : IApiRequest<RankedClaimV1Response>;

/// <summary>
/// Adds nothing to its base, so the claim's answer has the user's fields at the top level, where
/// RankedV1Response has them under ranked_tournament_user.
/// </summary>
public class RankedClaimV1Response : RankedTournamentUser;

public class RankedTournament
{
    public string? id, name, start_at, end_at;
    public bool active;
    public RankedTournamentSetting? settings;
    public int season;
}

public class RankedTournamentSetting
{
    public ApiItemV2[]? daily_rewards;
    public RankedConfigLevel[]? ranks;
}

public class RankedConfigLevel
{
    public int rank_id;
    public string? name;
    public int medal; // the tier's medal item id
    public int from_elo, to_elo;
    public ApiItemV2[]? rankup_rewards, final_rewards;
}

public class UserSingleRankedTournament
{
    public int public_elo;
    public bool is_challenger;
    public RankedConfigLevel? current_rank;
    public int elo;
}

public class RankedTournamentUser : UserSingleRankedTournament
{
    public string? id, user_id, ranked_tournament_id;
    public int today_matches;
    public long last_claimed_rank;
    public string? last_claimed_daily;
    public int wins, losses, win_chain, total_games;
    public float win_rate, lose_rate;
    public RankedTournamentUserConfig? config;
}

public class RankedTournamentUserConfig
{
    public int target_daily_matches; // matches a day needed for the daily rewards
}
