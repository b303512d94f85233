using static Tolvix.Protocol.ApiMethod;

namespace Tolvix.Protocol;

public class UserSingleMetadata
{
    public string? avatar, avatarFrame, emojiStatus;
    public int level;
    public string[]? medals;
    public int[]? skinIds; // the worn skin items
    public int totalReactions, totalSkins;
    public int vipConfigId; // the VIP tier's configuration id
    public long vipExpireTime; // the end of the VIP period
}

public class UserMetadata : UserSingleMetadata
{
    public string? avatarFacebook;
    public Dictionary<string, object?>? playerPrefs; // the server-stored preferences
    public string? updateDisplayNameCurrency;
    public long updateDisplayNameCurrencyPrice; // the currency and price of a display-name change
    public UserGameMetadata? gameMetadata;
    public Dictionary<string, UserBan>? banInfo; // active bans by feature name
    public Dictionary<string, int>? adTicket; // the remaining ad tickets by ticket type
    public MedalInfo? medalInfo;
    public Dictionary<string, long>? lastReactions; // the time of this user's last reaction to each user id
}

public class UserGameMetadata
{
    public UserBetMetadata[]? betGold;
}

public class UserBetMetadata
{
    public string? mode;
    public float[]? rates;
}

public class MedalInfo
{
    public string?[]? medal2Ids;
}

public class UserBan
{
    public string? type; // the banned feature
    public string? reason;
    public long toTime; // the end of the ban (millisecond timestamp)
    public bool hiddenToTime; // the end is not shown to the user
}

[Endpoint(PUT, "api/me/metadata")]
public class UpdateUserMetadata : IApiRequest<EmptyResponse>
{
    public string? displayName;
    public UserMetadataUpdate? metadata;
}

/// <summary>Only what changes is filled in: null, 0 and false mean "leave as it is". An empty status takes it away.</summary>
public class UserMetadataUpdate : UserMetadata;

[Endpoint(POST, "api/me/metadata/read")]
public class RemoteDataRead : IApiRequest<RemoteDataResponse>
{
    public string? key;
}

/// <summary>Merges the values into the set stored under the key.</summary>
[Endpoint(POST, "api/me/metadata/write")]
public class RemoteDataWrite : IApiRequest<RemoteDataResponse>
{
    public string? key;
    public Dictionary<string, object?>? value;
}

public class RemoteDataResponse
{
    public string? id, userId, key;
    public Dictionary<string, object?>? value;
}
