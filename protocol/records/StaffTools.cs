using static Tolvix.Protocol.ApiMethod;

namespace Tolvix.Protocol;

[Endpoint(POST, "api/internal/game-master/users/{id}")]
public class InternalUserRequest : IApiRequest<InternalUserResponse>
{
    public string? id;
}

public class InternalUserResponse
{
    public string? id, shortId, displayName;
    public InternalUserMetadata? metadata;
    public string? createTime, updateTime;
    public long loginTime;
}

public class InternalUserMetadata
{
    public Dictionary<string, UserBan>? banInfo; // the user's bans by feature
}

[Endpoint(POST, "api/internal/game-master/users/{id}/ban")]
public class InternalUserBanRequest : IApiRequest<InternalUserResponse>
{
    public string? id, type;
    public long expireTime;
    public string? reason;
    public bool hiddenExpireTime, shouldPublicAnnounce;
}

[Endpoint(POST, "api/internal/tourney/tool")]
public class TourneyTool : IApiRequest<TourneyToolResponse>
{
    public string? type;
    public TourneyToolPayload? payload;
}

public class TourneyToolPayload
{
    public string? tourneyId, userId;
    public long points;
}

public class TourneyToolResponse;
