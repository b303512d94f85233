/*
 * Experience from matches adds up to a level, and levels are paid for in a separate step.
 * PlayedTienLen and PlayedXiDach feed AddExp, which stores the new total and the level found for
 * it in ConfigLevel, and notifies the player of a rise. No reward is given at that moment. Claim
 * later pays the levels between the stored claimedLevel and the current level, then moves that
 * mark up.
 */
using static Tolvix.Protocol.TLMN2Modals;

namespace Tolvix.Server;

/// <summary>
/// UsualExp is the mean of the tienLen values, (20 + 14 + 10 + 8) / 4 = 13, so a change to one
/// calls for a change to the other.
/// </summary>
static class Levels
{
    /// <summary>What places bring in a match of Tien Len, from the first to the last.</summary>
    static readonly int[] tienLen = [20, 14, 10, 8];

    /// <summary>What a match brings on the average.</summary>
    public const int UsualExp = 13;

    const int XiDachWon = 6, XiDachPlayed = 4;

    public static UserLevelResponse State(Work work, UserLevelRequest _)
    {
        var player = Player.Find(work, work.User);
        return new UserLevelResponse
        {
            id = player.Id,
            userId = player.Id,
            level = player.Level,
            exp = player.Exp,
            currentCompletedQuestLevel = player.Level,
            lastClaimedLevel = ClaimedLevel(work),
        };
    }

    /// <summary>Gives the rewards of every level that was reached since the last claim.</summary>
    public static UserLevelClaimResponse Claim(Work work, UserLevelClaimRequest _)
    {
        var player = Player.Find(work, work.User);
        var claimed = ClaimedLevel(work);
        // A level may have several rows, which become one entry with several items. With 3 claimed
        // and level 5 reached, the entries are for levels 4 and 5.
        var rewards = work.Tables.Get<ConfigLevelReward>().Records
            .Where(row => row.LevelId > claimed && row.LevelId <= player.Level)
            .GroupBy(row => row.LevelId)
            .Select(level => new UserLevelClaimInfo
            {
                level = level.Key,
                items = [.. level.Select(row => new ApiItem { id = row.ItemId, quantity = row.ItemQuantity })],
            })
            .ToArray();
        foreach (var reward in rewards) Items.Give(work, player.Id, reward.items!);
        // The mark moves to the current level even when no row matched, so a second claim finds
        // nothing until the level rises again.
        work.Db.Run($"update player set claimedLevel = {player.Level} where id = {player.Id}");
        return new UserLevelClaimResponse { lastClaimedLevel = player.Level, rewards = rewards };
    }

    /// <returns>What it brought, to be shown.</returns>
    public static PlayerReward PlayedTienLen(Work work, string player, int rank)
    {
        // Ranks start at 1 and must not exceed 4; anything else is outside the array and throws.
        AddExp(work, player, tienLen[rank - 1]);
        return new PlayerReward { playerId = player, itemId = ItemIds.Exp, quantity = tienLen[rank - 1] };
    }

    /// <summary>Rounds of Xi Dach are short.</summary>
    public static void PlayedXiDach(Work work, string player, bool hasWon) => AddExp(work, player, hasWon ? XiDachWon : XiDachPlayed);

    public static void AddExp(Work work, string id, long exp)
    {
        var player = Player.Find(work, id);
        var total = player.Exp + exp;
        // This takes the last row whose threshold is within the total, so the records must be in
        // ascending order of Exp. With thresholds 0, 100 and 250, a total of 180 picks the second
        // row. If none fits, the level stays as it was.
        var level = work.Tables.Get<ConfigLevel>().Records.LastOrDefault(record => record.Exp <= total)?.Id ?? player.Level;
        work.Db.Run($"update player set exp = {total}, level = {level} where id = {id}");
        // The player was read before the update, so this compares with the old level. Several
        // levels gained at once make one notification, with the highest.
        if (level > player.Level) work.Notify(id, SocketNotificationType.UserLevel, new NotificationUserLevelPayload { level = level });
    }

    static int ClaimedLevel(Work work) => (int)work.Db.Value<long>($"select claimedLevel from player where id = {work.User}");
}
