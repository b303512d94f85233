using static Tolvix.Protocol.ApiMethod;

namespace Tolvix.Protocol;

[Endpoint(GET, "api/me")]
public class MeRequest : IApiRequest<MeResponse>;

[Endpoint(GET, "api/me/wallet")]
public class MeWalletRequest : IApiRequest<MeResponse>;

public class MeResponse
{
    public string? id, shortId, displayName, createTime, status;
    public UserMetadata? metadata;
    public UserWallet? wallet;
    public string[]? providers; // the linked sign-in providers
    public string? legacy_avatar, legacy_avatarFacebook;
}

public class UserWallet
{
    public long gold, vora, silver, exp;
}

[Endpoint(POST, "api/me/exchange-gold-for-silver")]
public class GoldToSilverRequest : IApiRequest<UserWallet>
{
    public long gold;
}

[Endpoint(GET, "api/me/red-dot")]
public class RedDotsRequest : IApiRequest<EmptyResponse>;

[Endpoint(POST, "api/me/delete-account")]
public class DeleteAccountRequest : IApiRequest<EmptyResponse>;

[Endpoint(POST, "api/other-users/{id}/react")]
public class ProfileReactionRequest : IApiRequest<ProfileReactionResponse>
{
    public string? id;
}

public class ProfileReactionResponse
{
    public int totalReactions; // the reacted user's total after this reaction
    public long trackedTime; // when this reaction was recorded
    public Dictionary<string, long>? myLastReactions; // this user's last reaction time for each user id reacted to
}

[Endpoint(GET, "api/game/achievements")]
public class ProfileAchievementRequest : IApiRequest<ProfileAchievement>;

public class ProfileAchievement
{
    public string? id, userId;
    public ProfileAchievementInfo? data;
}

public class ProfileAchievementInfo
{
    public long WIN_ALL; // games won
    public long LOSE_ALL; // games lost
    public long CHAT_HEO;
    public long NHOT_HEO; // the two Tien Len feat counters of those names shown on the profile
    public long SKIN_COUNT; // skins owned
}
