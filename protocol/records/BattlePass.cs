using Newtonsoft.Json;
using static Tolvix.Protocol.ApiMethod;

namespace Tolvix.Protocol;

[Endpoint(GET, "v1/battle_pass/current")]
public class BattlePassRequest : IApiRequest<BattlePassResponse>;

[Endpoint(POST, "v1/battle_pass/claim")]
public class BattlePassClaimRequest : IApiRequest<BattlePassRewardItem[]>
{
    public string? type;
    public int level;
}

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
    public BattlePassRewardItem[][]? special_rewards_json;
    public int special_rewards_max_claims, remaining_special_claims, max_ads_claim;
    public int complete_now_vora_required; // premium-currency price of completing the next target at once

    [JsonIgnore] public long SessionEndAt { get; private set; }
    [JsonIgnore] public long SessionCompleteNowEndAt { get; private set; }
    [JsonIgnore] public int TotalExpRequired { get; private set; }

    /// <summary>Turns what is left into moments, and what each level needs into what all levels up to it need.</summary>
    public void UpdateDataManual(ITime time)
    {
        SessionEndAt = time.Timestamp + remaining_ms;
        SessionCompleteNowEndAt = time.Timestamp + complete_now_remaining_ms;
        TotalExpRequired = 0;
        foreach (var level in levels ?? []) level.UpdateDataManual(TotalExpRequired += level.exp_required);
    }
}

public class BattlePassLevelResponse
{
    public int level, remaining_exp;
    public int exp_required; // experience this level needs
    public BattlePassLevelReward? normal_rewards; // the free track
    public BattlePassLevelReward? premium_rewards; // the paid track

    /// <summary>From the start of the pass to the end of this level.</summary>
    [JsonIgnore] public int ExpRequiredTotal { get; private set; }

    public void UpdateDataManual(int total) => ExpRequiredTotal = total;

    /// <summary>The first reward of the free or the paid track; -1 and false without any.</summary>
    public bool HasReward(bool isFree, out int itemId, out long quantity)
    {
        (itemId, quantity) = (-1, -1);
        if ((isFree ? normal_rewards : premium_rewards)?.items is not [var first, ..]) return false;
        (itemId, quantity) = (first.item_id, first.item_quantity);
        return true;
    }
}

public class BattlePassLevelReward
{
    public bool claimed, claimable;
    public BattlePassRewardItem[]? items;
}

public class BattlePassRewardItem : IItem
{
    public int item_id;
    public long item_quantity;

    public int GetId() => item_id;
    public long GetQuantity() => item_quantity;
}
