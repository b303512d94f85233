/*
 * Reads and claims the daily reward cycle, and claims the daily kit. Reading and claiming a reward
 * both answer with the whole UserDailyReward, so a claim's answer can replace the state held
 * before; the kit answers only with what it granted.
 */
using static Tolvix.Protocol.ApiMethod;

namespace Tolvix.Protocol;

[Endpoint(GET, "api/game/daily-reward")]
public class DailyRewardsRequest : IApiRequest<UserDailyReward>;

[Endpoint(POST, "api/game/daily-reward/claim")]
public class DailyRewardClaimRequest : IApiRequest<UserDailyReward>
{
    public string? adTicketId;
}

public class UserDailyReward
{
    public string? id, userId;
    public long fromTime, toTime;
    public UserDailyState[]? state; // one entry per day of the cycle
    /// <summary>
    /// A zero-based index into state, which may be null; check both before using it.
    /// </summary>
    public int currentStateIndex; // today's entry
}

public class UserDailyState
{
    public UserDailyItem[]? items; // the day's rewards
    public bool isClaimed;
}

public class UserDailyItem : ApiItem;

[Endpoint(POST, "api/game/daily-kit/claim")]
public class ClaimDailyKit : IApiRequest<ClaimDailyKitResponse>
{
    public string? adTicketId;
}

public class ClaimDailyKitResponse
{
    public string? id, userId;
    public ApiItem[]? items; // what the kit granted
}
