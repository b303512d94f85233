/*
 * Builds the lists of the best players, up to 100 places each. General ranks by gold, level and
 * wins, OfSeason by the ranked season. Both build their lists through work.Shared, so what goes in
 * there mustn't depend on who asks; General adds the asking player's own entry afterwards.
 */
using System.Globalization;

namespace Tolvix.Server;

/// <summary>Who is best, by several measures.</summary>
static class Leaderboards
{
    const int Places = 100;

    public static LeaderBoardData[] General(Work work, LeaderboardRequest _)
    {
        // Equal gold or exp is settled by created, the earlier first. The level board is sorted by
        // exp but shows the level, so players of one level still stand in order of their exp.
        var boards = work.Shared(nameof(General), () => (LeaderBoardData[])
        [
            Board(work, "gold", work.Db.List($"select id, gold from player order by gold desc, created limit {Places}", Entry)),
            Board(work, "level", work.Db.List($"select id, level from player order by exp desc, created limit {Places}", Entry)),
            Board(work, "wins", Achievements.MostWins(work, Places)),
        ]);
        // Makes new boards around the shared items, so one player's entry doesn't end up in
        // another's answer. It is null for those outside the listed places.
        return [.. boards.Select(board => new LeaderBoardData { type = board.type, items = board.items, me = Array.Find(board.items!, item => item.userId == work.User) })];
    }

    /// <summary>The ranked season's, the highest first.</summary>
    public static LeaderboardV1Item[] OfSeason(Work work, LeaderboardV1List _) => work.Shared(nameof(OfSeason), () => (LeaderboardV1Item[])[.. Ranked.Best(work, Places).Select(id =>
    {
        var player = Player.Find(work, id);
        var standing = Ranked.Of(work, id)!;
        return new LeaderboardV1Item
        {
            id = id, user_id = id, elo = standing.elo, public_elo = standing.public_elo, current_rank = standing.current_rank, is_challenger = standing.is_challenger,
            user = new LeaderboardUserV1
            {
                id = id, short_id = player.ShortId, display_name = player.Name,
                metadata = new LeaderboardUserMetaV1
                {
                    avatar = player.Avatar, avatarFrame = player.Frame, emojiStatus = player.Emoji, skinIds = [.. Outfits.Worn(work, id)], vipConfigId = player.Vip, vipExpireTime = player.VipUntil,
                },
            },
        };
    })]);

    /// <summary>
    /// Relies on the column order of the queries above: the id first, then the number to show.
    /// </summary>
    static (string Id, long Score) Entry(Row row) => (row.Text(0)!, row.Long(1));

    /// <summary>
    /// Places follow the order of the list, so equal scores still get different positions.
    /// </summary>
    static LeaderBoardData Board(Work work, string type, List<(string Id, long Score)> best) =>
        new() { type = type, items = [.. best.Select((entry, index) => Describe(work, entry.Id, entry.Score, index + 1))] };

    /// <summary>
    /// The item's id is its position as text, not the player's id, which is in userId. A player
    /// without a current rank gets rank 0.
    /// </summary>
    static LeaderboardItem Describe(Work work, string id, long score, int position)
    {
        var player = Player.Find(work, id);
        return new LeaderboardItem
        {
            id = position.ToString(CultureInfo.InvariantCulture), userId = id, displayName = player.Name, avatar = player.Avatar, avatarFrame = player.Frame, emojiStatus = player.Emoji,
            isVip = Vip.IsActive(work, player), score = score, position = position, configRankId = Ranked.Of(work, id)?.current_rank?.rank_id ?? 0, skinIds = [.. Outfits.Worn(work, id)],
        };
    }
}
