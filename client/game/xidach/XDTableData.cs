/*
 * Builds the client's table from the server's answer to a join: the constructor puts ids, stakes
 * and players into the base class, and keeps the answer with the moment of construction, from
 * which Age counts.
 */
using static Tolvix.Protocol.XDServerModals;

namespace Tolvix.Game;

/// <summary>The table as the server gave it to a joiner.</summary>
public sealed class XDTableData : XDTableDataBase
{
    readonly JoinTable_Response source;
    readonly double joinedAt = World.Current.Time.Real;

    public XDTableData(JoinTable_Response joinR, bool isFriendMode, string mainPlayerId)
    {
        source = joinR;
        GameId = TableId = joinR.table?.id ?? "";
        IsFriendMode = isFriendMode;
        SetBetAmounts(joinR.table?.betAmounts);
        // The server's seats count from 1 and ours from 0, so position 1 becomes 0. Without a
        // table or players nobody is added.
        foreach (var player in joinR.table?.players?.Values ?? Enumerable.Empty<PlayerData>())
            OnPlayerJoined(new XDPlayerData(player, player.position - 1, player.id == mainPlayerId, player.id == joinR.table!.dealerId));
    }

    public override object Source => source;

    /// <summary>Milliseconds since the server described it.</summary>
    public long Age => (long)((World.Current.Time.Real - joinedAt) * 1000);
}
