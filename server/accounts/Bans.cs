namespace Tolvix.Server;

static class Bans
{
    public static Dictionary<string, UserBan> Of(Work work, string player) =>
        work.Db.List($"select type, reason, until, hidden from ban where player = {player} and until >= {work.Now}", row => new UserBan
        {
            type = row.Text(0),
            reason = row.Text(1),
            toTime = row.Long(2),
            hiddenToTime = row.Bool(3),
        }).ToDictionary(ban => ban.type!);

    public static void Check(Work work, string player, string type)
    {
        if (Of(work, player).TryGetValue(type, out var ban)) throw new Refusal("api.user.banned", ban.reason);
    }

    public static InternalUserResponse Look(Work work, InternalUserRequest request)
    {
        RequireStaff(work);
        return Describe(work, request.id);
    }

    public static InternalUserResponse Set(Work work, InternalUserBanRequest request)
    {
        RequireStaff(work);
        var player = Player.Find(work, request.id);
        if (request.type is not { Length: > 0 and <= 50 }) throw Refusal.BadInput("Banned from what?");
        work.Db.Run($"""
            insert into ban (player, type, reason, until, hidden)
            values ({player.Id}, {request.type}, {request.reason ?? ""}, {request.expireTime}, {(request.hiddenExpireTime ? 1 : 0)})
            on conflict (player, type) do update set reason = excluded.reason, until = excluded.until, hidden = excluded.hidden
            """);
        var ban = new UserBan
        {
            type = request.type, reason = request.reason ?? "", toTime = request.expireTime, hiddenToTime = request.hiddenExpireTime,
        };
        work.Notify(player.Id, SocketNotificationType.UserBan, new Dictionary<string, UserBan> { [request.type] = ban });
        return Describe(work, player.Id);
    }

    static void RequireStaff(Work work)
    {
        if (!Player.Find(work, work.User).Staff) throw new Refusal("api.auth.forbidden", "Only staff may do that.");
    }

    static InternalUserResponse Describe(Work work, string? id)
    {
        var player = Player.Find(work, id);
        return new InternalUserResponse
        {
            id = player.Id,
            shortId = player.ShortId,
            displayName = player.Name,
            metadata = new InternalUserMetadata { banInfo = Of(work, player.Id) },
            createTime = Times.Text(player.Created),
            updateTime = Times.Text(work.Now),
            loginTime = work.Db.Value<long>($"select seen from player where id = {player.Id}"),
        };
    }
}
