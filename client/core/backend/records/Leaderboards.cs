/*
 * Declares two leaderboard requests with differently shaped answers. LeaderboardRequest brings
 * several boards, each with its rows and the user's own row, while LeaderboardV1List brings the
 * rows of a single board directly.
 */
using static Vostrel.Core.ApiMethod;

namespace Vostrel.Core;

[Endpoint(GET, "api/game/leaderboards")]
public class LeaderboardRequest : IApiRequest<LeaderBoardData[]>;

public class LeaderBoardData
{
    public string? type; // the board's name
    public LeaderboardItem[]? items;
    public LeaderboardItem? me; // the user's own row
}

public class LeaderboardItem
{
    public string? id, userId, avatar, displayName, avatarFrame;
    public bool isVip;
    public long score;
    public int position;
    public string? emojiStatus;
    public int configRankId;
    public long subScore;
    public int[]? skinIds;
}

/// <summary>The ranked season's board.</summary>
[Endpoint(GET, "v1/leaderboards/ranked-tournament")]
public class LeaderboardV1List : IApiRequest<LeaderboardV1Item[]>;

/// <summary>
/// The row's own values come from RankedTournamentUser; the player's looks lie deeper, in user and
/// then metadata, and either may be null.
/// </summary>
public class LeaderboardV1Item : RankedTournamentUser
{
    public LeaderboardUserV1? user;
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
