/*
 * Reads one player's row and holds it as it was at that moment. Code that changes the row must
 * look the player up again to see the result.
 */
namespace Tolvix.Server;

/// <summary>A player as the file has it.</summary>
sealed record Player(
    string Id, string ShortId, string Name, long Created, string Avatar, string Frame, string Emoji,
    long Gold, long Vora, long Silver, int Level, long Exp, int Vip, long VipUntil, int Reactions, int Renames, bool Staff)
{
    public UserWallet Wallet => new() { gold = Gold, vora = Vora, silver = Silver, exp = Exp };

    public static Player Find(Work work, string? id) =>
        FindOrNone(work, id) ?? throw new Refusal(ApiCode.GameUserNotFound, "There is no such player.");

    /// <summary>
    /// Null for an unknown id. The columns are read by position, so the select list, the indexes
    /// and the constructor's order must change together.
    /// </summary>
    public static Player? FindOrNone(Work work, string? id) =>
        work.Db.First($"""
            select id, shortId, name, created, avatar, frame, emoji, gold, vora, silver, level, exp, vip, vipUntil, reactions, renames, staff
            from player where id = {id}
            """, row => new Player(
                row.Text(0)!, row.Text(1)!, row.Text(2)!, row.Long(3), row.Text(4)!, row.Text(5)!, row.Text(6)!,
                row.Long(7), row.Long(8), row.Long(9), row.Int(10), row.Long(11), row.Int(12), row.Long(13), row.Int(14), row.Int(15), row.Bool(16)));
}
