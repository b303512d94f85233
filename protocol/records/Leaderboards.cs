/*
 * Gives two differently shaped leaderboards one face, IRankingboardRecord, so that the same code
 * can show both. LeaderboardItem is a flat row that passes its own fields on, while
 * LeaderboardV1Item builds on the ranked season's user and takes the shown details from the nested
 * user and its metadata. The V1 rows come as a bare array without places, so Position has to be
 * set after reading and before the rows are shown.
 */
using Newtonsoft.Json;
using static Tolvix.Protocol.ApiMethod;

namespace Tolvix.Protocol;

[Endpoint(GET, "api/game/leaderboards")]
public class LeaderboardRequest : IApiRequest<LeaderBoardData[]>;

public class LeaderBoardData : IRankingboardRecords
{
    public string? type; // the board's name
    public LeaderboardItem[]? items;
    public LeaderboardItem? me; // the user's own row

    /// <summary>
    /// Explicit implementations are reached only through the interface, which leaves the public
    /// fields as the JSON shape.
    /// </summary>
    string? IRankingboardRecords.Type => type;
    /// <summary>
    /// A missing list becomes an empty one, so callers can loop without a null check.
    /// </summary>
    IRankingboardRecord[] IRankingboardRecords.Records => items ?? [];
    IRankingboardRecord? IRankingboardRecords.Me => me;
}

public class LeaderboardItem : IRankingboardRecord
{
    public string? id, userId, avatar, displayName, avatarFrame;
    public bool isVip;
    public long score;
    public int position;
    public string? emojiStatus;
    public int configRankId;
    public long subScore;
    public int[]? skinIds;

    string? IRankingboardRecord.Id => id;
    string? IRankingboardRecord.UserId => userId;
    string? IRankingboardRecord.Avatar => avatar;
    string? IRankingboardRecord.DisplayName => displayName;
    string? IRankingboardRecord.AvatarFrame => avatarFrame;
    /// <summary>
    /// The flag is taken as it came, so now has no effect here, unlike in LeaderboardV1Item.
    /// </summary>
    bool IRankingboardRecord.IsVip(long now) => isVip;
    long IRankingboardRecord.Score => score;
    int IRankingboardRecord.Position => position;
    string? IRankingboardRecord.EmojiStatus => emojiStatus;
    int IRankingboardRecord.ConfigRankId => configRankId;
    /// <summary>
    /// These rows carry no frame or medal of a rank, so each gets the defaults.
    /// </summary>
    string IRankingboardRecord.RankedFrame => InventoryConst.RankedDefaultFrame;
    int IRankingboardRecord.RankedMedal => InventoryConst.RankedDefaultMedal;
    long IRankingboardRecord.SubScore => subScore;
    int[] IRankingboardRecord.SkinIds => skinIds ?? [];
}

/// <summary>The ranked season's board.</summary>
[Endpoint(GET, "v1/leaderboards/ranked-tournament")]
public class LeaderboardV1List : IApiRequest<LeaderboardV1Item[]>;

public class LeaderboardV1Item : RankedTournamentUser, IRankingboardRecord
{
    public LeaderboardUserV1? user;

    /// <summary>The place in the list, from 1; the server leaves it to us.</summary>
    [JsonIgnore] public int Position { get; set; }

    string? IRankingboardRecord.Id => id;
    string? IRankingboardRecord.Avatar => user?.metadata?.avatar;
    string? IRankingboardRecord.DisplayName => user?.display_name;
    string? IRankingboardRecord.AvatarFrame => user?.metadata?.avatarFrame;
    /// <summary>
    /// Worked out at the given moment from the VIP level and its expiry; without a user or metadata
    /// it is false.
    /// </summary>
    bool IRankingboardRecord.IsVip(long now) =>
        user?.metadata is { } shown && VIPResponse.IsActive(shown.vipConfigId, shown.vipExpireTime, now);
    long IRankingboardRecord.Score => elo;
    string? IRankingboardRecord.EmojiStatus => user?.metadata?.emojiStatus;
    long IRankingboardRecord.SubScore => public_elo;
    /// <summary>
    /// Null and empty both fall back to the default set, so a figure is never shown without skins;
    /// LeaderboardItem hands out an empty array instead.
    /// </summary>
    int[] IRankingboardRecord.SkinIds => user?.metadata?.skinIds is { Length: > 0 } worn ? worn : DefaultSkins.GetDefaultSet();
}

public class LeaderboardUserV1
{
    public string? id, short_id, display_name;
    public LeaderboardUserMetaV1? metadata;
}

public class LeaderboardUserMetaV1
{
    public string? avatar, avatarFrame;
    public int[]? skinIds;
    public string? emojiStatus;
    public int vipConfigId;
    public long vipExpireTime;
}
