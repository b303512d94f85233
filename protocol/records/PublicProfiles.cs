using Newtonsoft.Json;
using static Tolvix.Protocol.ApiMethod;

namespace Tolvix.Protocol;

[Endpoint(POST, "v1/users/search")]
public class FriendSearchRequest : IApiRequest<FriendSearchResponse[]>
{
    public string? keyword;
}

public class FriendSearchResponse : IPublicProfile
{
    public string? id, short_id, display_name, avatar, status;
    public UserMetadata? metadata;
    public string? referral_code_id, referral_link_id;
    public UserWallet? wallet;
    public ProfileAchievementInfo? achievements;

    /// <summary>Attached when the user's standing becomes known.</summary>
    [JsonIgnore] public IUserRank? Ranked { get; set; }

    string? IPublicProfile.UserId => id;
    string? IPublicProfile.ShortId => short_id;
    string? IPublicProfile.Name => display_name;
    string? IPublicProfile.Avatar => avatar;
    UserWallet? IPublicProfile.Wallet => wallet;
    UserSingleMetadata? IPublicProfile.UserMetadata => metadata;
    ProfileAchievementInfo? IPublicProfile.Achievements => achievements;
}

[Endpoint(POST, "v1/users/find-single")]
public class FindUserSingle : IApiRequest<FindUserSingleResponse>
{
    public string? user_id;
}

[Endpoint(POST, "v1/users/find-many")]
public class FindUserMany : IApiRequest<FindUserSingleResponse[]>
{
    public string[]? user_ids;
}

public class FindUserSingleResponse
{
    public string? id, short_id, display_name;
    public UserSingleMetadata? metadata;
    public UserWallet? wallet;
    public UserSingleRankedTournament? ranked_tournament;
    public ProfileAchievementInfo? achievements;
}
