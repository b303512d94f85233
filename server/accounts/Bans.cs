/*
 * Stores one ban per player and type, tells other code whether one is running, and lets staff set
 * and look at them. A ban counts until its end time passes; nothing here deletes its row, and a
 * new one of the same type overwrites it. Requests from staff pass a check of the caller, then end
 * in Describe, which reads the stored state back. A ban on the display name also replaces the name
 * and remembers the old one, so that it can be refused later.
 */
namespace Tolvix.Server;

static class Bans
{
    const string Lost = "lostName";

    /// <param name="withPast">Also those that have run out. Those that staff ended are gone.</param>
    public static Dictionary<string, UserBan> Of(Work work, string player, bool withPast = false) =>
        work.Db.List($"select type, reason, until, hidden from ban where player = {player} and until >= {(withPast ? 1 : work.Now)}", row => new UserBan
        {
            type = row.Text(0),
            reason = row.Text(1),
            toTime = row.Long(2),
            hiddenToTime = row.Bool(3),
        }).ToDictionary(ban => ban.type!);

    /// <summary>Refuses who is banned from any of these, or from everything.</summary>
    public static void Check(Work work, string player, params ReadOnlySpan<string> types)
    {
        var bans = Of(work, player);
        // The total ban is tried first, so somebody with several bans reads its reason. Without
        // types, only the total ban refuses.
        foreach (var type in (ReadOnlySpan<string>)[UserBanCode.BAN_ALL, .. types])
            if (bans.TryGetValue(type, out var ban)) throw new Refusal("api.user.banned", ban.reason);
    }

    public static InternalUserResponse Look(Work work, InternalUserRequest request)
    {
        StaffOnly.Check(work, work.User);
        return Describe(work, request.id);
    }

    public static InternalUserResponse Set(Work work, InternalUserBanRequest request)
    {
        StaffOnly.Check(work, work.User);
        var player = Player.Find(work, request.id);
        if (request.type is not { Length: > 0 and <= 50 }) throw Refusal.BadInput("Banned from what?");
        // An end time of 0 lifts a ban: even the list with past ones asks for an end of at least
        // 1, so such a row no longer shows.
        Set(work, player.Id, new UserBan
        {
            type = request.type, reason = request.reason ?? "", toTime = request.expireTime, hiddenToTime = request.hiddenExpireTime,
        });
        // Only a ban that still runs is made public, so lifting one stays quiet.
        if (request.shouldPublicAnnounce && request.expireTime > work.Now) work.Rooms.Announce(work, $"{player.Name} – {request.reason}");
        return Describe(work, player.Id);
    }

    public static void Set(Work work, string player, UserBan ban)
    {
        work.Db.Run($"""
            insert into ban (player, type, reason, until, hidden) values ({player}, {ban.type}, {ban.reason}, {ban.toTime}, {(ban.hiddenToTime ? 1 : 0)})
            on conflict (player, type) do update set reason = excluded.reason, until = excluded.until, hidden = excluded.hidden
            """);
        // Lifting the ban doesn't bring the name back; it only stops HasLostName from finding a
        // running ban.
        if (ban.type == UserBanCode.BAN_DISPLAY_NAME && ban.toTime > work.Now) TakeName(work, Player.Find(work, player));
        work.Notify(player, SocketNotificationType.UserBan, new Dictionary<string, UserBan> { [ban.type!] = ban });
    }

    /// <summary>Whether the player was banned from that name and may not have it back yet.</summary>
    public static bool HasLostName(Work work, string player, string name) =>
        Of(work, player).ContainsKey(UserBanCode.BAN_DISPLAY_NAME) && work.Load<LostName>(player, Lost).Name.Equals(name, StringComparison.OrdinalIgnoreCase);

    /// <summary>The next name is free, as the first one was.</summary>
    static void TakeName(Work work, Player player)
    {
        // Made from the last five digits: short ID 12345678 gives Player45678.
        var plain = Newcomers.PlainName(player.ShortId);
        // Without this, a second ban would save the plain name over the one that was lost.
        if (player.Name == plain) return;
        work.Save(player.Id, Lost, new LostName { Name = player.Name });
        work.Db.Run($"update player set name = {plain}, renames = 0 where id = {player.Id}");
    }

    sealed class LostName
    {
        public string Name = "";
    }

    /// <summary>
    /// The update time is the moment of the answer, not of a change. The login time goes out as the
    /// stored number, the creation time as text.
    /// </summary>
    static InternalUserResponse Describe(Work work, string? id)
    {
        var player = Player.Find(work, id);
        return new InternalUserResponse
        {
            id = player.Id,
            shortId = player.ShortId,
            displayName = player.Name,
            metadata = new InternalUserMetadata { banInfo = Of(work, player.Id, withPast: true) },
            createTime = Times.Text(player.Created),
            updateTime = Times.Text(work.Now),
            loginTime = work.Db.Value<long>($"select seen from player where id = {player.Id}"),
        };
    }
}
