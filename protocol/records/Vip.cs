using static Tolvix.Protocol.ApiMethod;

namespace Tolvix.Protocol;

[Endpoint(GET, "api/user-vip")]
public class VIPRequest : IApiRequest<VIPResponse>;

[Endpoint(POST, "api/user-vip/claim")]
public class VIPClaim : IApiRequest<VIPResponse>
{
    public string[]? ids;
}

public class VIPResponse
{
    public string? id, userId;
    public int configVipId; // the VIP tier's configuration id
    public long currentScore, expireTime;
    public VipRewardItem[]? rewards;

    /// <summary>The rule of an active membership, for anybody.</summary>
    public static bool IsActive(int configVipId, long expiredAt, long now) => configVipId >= 1 && now < expiredAt;
}

public class VipRewardItem
{
    public string? id;
    public int configVipId;
    public string? type, status;
    public ApiItem[]? items;
}
