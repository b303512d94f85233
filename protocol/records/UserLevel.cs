using static Tolvix.Protocol.ApiMethod;

namespace Tolvix.Protocol;

[Endpoint(GET, "api/user-level")]
public class UserLevelRequest : IApiRequest<UserLevelResponse>;

[Endpoint(POST, "api/user-level/claim")]
public class UserLevelClaimRequest : IApiRequest<UserLevelClaimResponse>;

public class UserLevelResponse
{
    public string? id;
    public int level;
    public long exp;
    public string? userId;
    public int currentCompletedQuestLevel, lastClaimedLevel;
}

public class UserLevelClaimResponse
{
    public int lastClaimedLevel;
    public UserLevelClaimInfo[]? rewards;
}

public class UserLevelClaimInfo
{
    public int level;
    public ApiItem[]? items;
}
