/*
 * Shows how the user's invitations stand, claims their rewards, and reads or sets who invited the
 * user. The referrer has one route for both: GET answers with that player, PUT with the invitation
 * status.
 */
using static Tolvix.Protocol.ApiMethod;

namespace Tolvix.Protocol;

[Endpoint(GET, "v1/invite-friends/status")]
public class InviteStatusRequest : IApiRequest<InviteStatusResponse>;

[Endpoint(POST, "v1/invite-friends/claim")]
public class InviteStatusClaimRequest : IApiRequest<ApiItemV2[]>;

public class InviteStatusResponse
{
    public int rewards_count; // invitation rewards earned
    /// <summary>
    /// Counted within rewards_count: with 5 earned and 3 claimed, 2 are left.
    /// </summary>
    public int claimed_count; // rewards claimed
    public InviteStatusConfig[]? config_rewards;
    public string? referral_url; // this user's invitation link
}

public class InviteStatusConfig
{
    public InviteLinkAccountConfig? link_account;
}

public class InviteLinkAccountConfig
{
    public string? image_id;
    public ApiItemV2[]? items;
}

[Endpoint(GET, "v1/invite-friends/referrer")]
public class GetReferralPlayer : IApiRequest<ReferralPlayerResponse>;

[Endpoint(PUT, "v1/invite-friends/referrer")]
public class SetReferralPlayer : IApiRequest<InviteStatusResponse>
{
    /// <summary>
    /// The short id, not the long id that ReferralPlayerResponse also carries.
    /// </summary>
    public string? short_id;
}

public class ReferralPlayerResponse
{
    public string? id, short_id;
}
