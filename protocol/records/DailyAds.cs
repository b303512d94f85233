using static Tolvix.Protocol.ApiMethod;

namespace Tolvix.Protocol;

[Endpoint(GET, "v1/ads_grind/current")]
public class DailyAdsRewardRequest : IApiRequest<DailyAdsRewardResponse>;

public class DailyAdsRewardResponse
{
    public long end_at; // when the current list ends
    public DailyAdsRewardInfo[]? rewards;
}

public class DailyAdsRewardInfo : IDailyAdsItem
{
    public int index;
    public bool is_claimed, free, claimable;
    public ApiItemV2[]? rewards;
    public bool isLock; // set by the daily ads feature after each read or through SetIsLock

    public IItem[] GetRewards() => rewards ?? [];
    public bool IsClaimed() => is_claimed;
    public bool IsFree() => free;
    public bool IsLocked() => isLock;
    public void SetIsLock(bool value) => isLock = value;
}

[Endpoint(POST, "v1/ads_grind/claim")]
public class DailyAdsRewardClaimRequest : IApiRequest<DailyAdsRewardClaimResponse>
{
    public string? ad_ticket_id;
}

public class DailyAdsRewardClaimResponse
{
    public ApiItemV2[]? rewards; // what the claim granted
}
