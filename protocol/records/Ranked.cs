using System.Globalization;
using Newtonsoft.Json;
using static Tolvix.Protocol.ApiMethod;

namespace Tolvix.Protocol;

[Endpoint(GET, "v1/ranked_tournaments/current")]
public class RankedV1Request : IApiRequest<RankedV1Response>;

public class RankedV1Response
{
    public RankedTournament? ranked_tournament;
    public RankedTournamentUser? ranked_tournament_user;
}

[Endpoint(POST, "v1/ranked_tournaments/claim-daily")]
public class RankedClaimV1Request : IApiRequest<RankedClaimV1Response>;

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

public class RankedConfigLevel : IRankConfigRecord
{
    public int rank_id;
    public string? name;
    public int medal; // the tier's medal item id
    public int from_elo, to_elo;
    public ApiItemV2[]? rankup_rewards, final_rewards;

    int IRankConfigRecord.RankId => rank_id;
    string? IRankConfigRecord.Name => name;
    long IRankConfigRecord.FromElo => from_elo;
    long IRankConfigRecord.ToElo => to_elo;
    int IRankConfigRecord.Medal => medal;
    IItem[] IRankConfigRecord.UpRewards => rankup_rewards ?? [];
    IItem[] IRankConfigRecord.FinalRewards => final_rewards ?? [];
}

public class UserSingleRankedTournament : IUserRank
{
    public int public_elo;
    public bool is_challenger;
    public RankedConfigLevel? current_rank;
    public int elo;

    [JsonIgnore] public virtual string? UserId { get; set; }
    [JsonIgnore] public int Elo => elo;
    [JsonIgnore] public int RelativeElo => public_elo;
    [JsonIgnore] public int ConfigRankId => current_rank?.rank_id ?? 0;
    [JsonIgnore] public bool HasRanked => current_rank != null && InventoryConst.IsMedalRank(current_rank.medal);

    [JsonIgnore] public string RankedName => HasRanked ? current_rank!.name ?? "" : "";

    [JsonIgnore]
    public string RankedFrame => HasRanked
        ? (current_rank!.medal + InventoryConst.DELTAL_RANK_MEDAL_TO_FRAME).ToString(CultureInfo.InvariantCulture)
        : InventoryConst.RankedDefaultFrame;

    [JsonIgnore] public int RankedMedal => HasRanked ? current_rank!.medal : InventoryConst.RankedDefaultMedal;

    public void UpdateData(int elo, int publicElo, RankedConfigLevel? rank)
    {
        current_rank = rank ?? new RankedConfigLevel();
        this.elo = elo;
        public_elo = publicElo;
    }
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

    [JsonIgnore] public override string? UserId { get => user_id; set => user_id = value; }
}

public class RankedTournamentUserConfig
{
    public int target_daily_matches; // matches a day needed for the daily rewards
}
