using static Tolvix.Protocol.TLMN2Modals;

namespace Tolvix.Server;

/// <summary>What players do that quests and events count.</summary>
enum Deed { Visit, Play, Win, XiDach, Chop, Talk, Befriend, Buy, Spin, Tournament, TournamentWin }

/// <summary>Everything that players do is told here once, and reaches whatever counts it.</summary>
static class Deeds
{
    const int PointsForMatch = 10;
    const int PointsForVictory = 20;

    /// <summary>The server's own players do nothing for rewards.</summary>
    public static void Count(Work work, string player, Deed deed, int times = 1)
    {
        if (Player.FindOrNone(work, player) != null && !OwnPlayers.Has(work, player)) Quests.Count(work, player, deed, times);
    }

    /// <inheritdoc cref="Played"/>
    public static IEnumerable<PlayerReward> PlayedTienLen(Work work, string player, bool hasWon)
    {
        if (hasWon) Count(work, player, Deed.Win);
        return Played(work, player, hasWon).Select(item => new PlayerReward { playerId = player, itemId = item.id, quantity = item.quantity });
    }

    /// <summary>A match of any game has ended for the player.</summary>
    /// <returns>The points that it brought, to be shown.</returns>
    public static ApiItem[] Played(Work work, string player, bool hasWon)
    {
        if (Player.FindOrNone(work, player) == null || OwnPlayers.Has(work, player)) return [];
        Quests.Count(work, player, Deed.Play, 1);
        if (hasWon) Events.Won(work, player);
        var points = new ApiItem { id = ItemIds.BattlePassPoint, quantity = hasWon ? PointsForVictory : PointsForMatch };
        Items.Give(work, player, [points]);
        return [points];
    }
}
