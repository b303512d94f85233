/*
 * Declares the battle pass requests and their answers. Endpoint gives each request its method and
 * path, and the type argument of IApiRequest names what comes back. Reading the pass, claiming
 * experience and buying points return the whole BattlePassResponse, so the caller gets the new
 * state without asking again; the two reward claims return just the items.
 */
using static Vostrel.Core.ApiMethod;

namespace Vostrel.Core;

[Endpoint(GET, "v1/battle_pass/current")]
public class BattlePassRequest : IApiRequest<BattlePassResponse>;

[Endpoint(POST, "v1/battle_pass/claim")]
public class BattlePassClaimRequest : IApiRequest<BattlePassRewardItem[]>
{
    public string? type;
    public int level;
}

/// <summary>
/// Carries no fields, so unlike the claim by type and level the caller can't choose here.
/// </summary>
[Endpoint(POST, "v1/battle_pass/claim-special")]
public class BattlePassClaimSpecialRequest : IApiRequest<BattlePassRewardItem[]>;

[Endpoint(POST, "v1/battle_pass/claim-exp")]
public class BattlePassClaimExpRequest : IApiRequest<BattlePassResponse>
{
    public string? ad_ticket_id;
}

[Endpoint(POST, "v1/battle_pass/buy-points")]
public class BattlePassBuyPointsRequest : IApiRequest<BattlePassResponse>;

public class BattlePassResponse
{
    public int total_exp;
    public string? start_at, end_at;
    public long complete_now_remaining_ms;
    public bool is_vip;
    public BattlePassLevelResponse[]? levels;
    public long remaining_ms; // time left in the pass
    public int special_rewards_item_cost, special_rewards_item_id;
    /// <summary>
    /// An array of item lists, not one flat list, so reading it takes two loops.
    /// </summary>
    public BattlePassRewardItem[][]? special_rewards_json;
    public int special_rewards_max_claims, remaining_special_claims, max_ads_claim;
    public int complete_now_vora_required; // premium-currency price of completing the next target at once
}

public class BattlePassLevelResponse
{
    public int level, remaining_exp;
    public int exp_required; // experience this level needs
    public BattlePassLevelReward? normal_rewards; // the free track
    public BattlePassLevelReward? premium_rewards; // the paid track
}

public class BattlePassLevelReward
{
    public bool claimed, claimable;
    public BattlePassRewardItem[]? items;
}

/// <summary>
/// Implementing IItem lets claimed rewards go wherever other items are accepted.
/// </summary>
public class BattlePassRewardItem : IItem
{
    public int item_id;
    public long item_quantity;

    public int GetId() => item_id;
    public long GetQuantity() => item_quantity;
}
