/*
 * Sends letters to players, lists them and pays out the gifts in them. A letter starts unread and
 * becomes read or claimed; claiming works from either state and happens once. Whatever changes the
 * number of unread letters is followed by TellNew, which sends the client a fresh count. Expired
 * letters are hidden by each query and deleted when the same player gets the next one.
 */
namespace Tolvix.Server;

static class Mailbox
{
    const string System = "SYS";
    const string Unread = "unread";
    const string Read = "read";
    const string Claimed = "claimed";
    const int LargestPage = 200;
    const long Kept = 30 * Times.Day;

    /// <summary>Letters go after some time, but no gift goes with them before it was taken.</summary>
    public static void Send(Work work, string player, string title, string content, UserMailItem[] items, string source = "system")
    {
        work.Db.Run($"delete from mail where player = {player} and expires < {work.Now}");
        work.Db.Run($"""
            insert into mail (id, player, sender, title, content, items, status, source, created, updated, expires)
            values ({Guid.NewGuid().ToString("N")}, {player}, {System}, {title}, {content}, {Json.Write(items)}, {Unread}, {source},
                    {work.Now}, {work.Now}, {(items.Length > 0 ? Times.Never : work.Now + Kept)})
            """);
        // After the insert, so that the new letter is in the count.
        TellNew(work, player);
    }

    /// <summary>Lets the client say how many letters are unread.</summary>
    public static void TellNew(Work work, string player)
    {
        var unread = work.Db.Value<long>($"select count(*) from mail where player = {player} and status = {Unread} and expires > {work.Now}");
        work.Notify(player, SocketNotificationType.RedDot, new Dictionary<string, long> { ["mail"] = unread });
    }

    public static UserMailResponse List(Work work, MailsGetRequest request)
    {
        // Before the query, so that rewards which are due now are already in this list.
        Ranked.SendRewards(work);
        // Newest first unless a sort is given that doesn't end in ":desc"; without any sort it is
        // still newest first, unlike in the inventory.
        var order = request.sort?.EndsWith(":desc", StringComparison.Ordinal) == false ? 1 : -1;
        return new UserMailResponse
        {
            items = [.. work.Db.List($"""
                select id, sender, title, content, created, updated, expires, items, status, source from mail
                where player = {work.User} and expires > {work.Now}
                order by created * {order} limit {Math.Clamp(request.limit, 0, LargestPage)} offset {Math.Max(request.offset, 0)}
                """, row => From(work, row))],
            metadata = new UserMailMetadata { sendCurrency = "Gold" },
        };
    }

    public static UserMail MarkAsRead(Work work, MailMarkAsReadRequest request)
    {
        // Only an unread letter changes. If a claimed one fell back to read, its gift could be
        // claimed a second time.
        work.Db.Run($"update mail set status = {Read}, updated = {work.Now} where id = {request.id} and player = {work.User} and status = {Unread}");
        TellNew(work, work.User);
        return Find(work, request.id);
    }

    public static UserMail Claim(Work work, MailClaimRequest request)
    {
        // Finds only the caller's own letters that haven't expired, and throws otherwise, so
        // nothing is paid for somebody else's.
        var mail = Find(work, request.id);
        // Asked again, the same answer; the gift was paid the first time.
        if (mail.status == Claimed) return mail;
        // A letter with a gift had no real end until now; once claimed it goes after 30 days like
        // the others.
        work.Db.Run($"update mail set status = {Claimed}, updated = {work.Now}, expires = {work.Now + Kept} where id = {request.id} and player = {work.User}");
        Items.Give(work, work.User, mail.items ?? []);
        TellNew(work, work.User);
        return Find(work, request.id);
    }

    /// <summary>
    /// A missing letter, an expired one and one of another player all get the same refusal.
    /// </summary>
    static UserMail Find(Work work, string? id) =>
        work.Db.First($"""
            select id, sender, title, content, created, updated, expires, items, status, source from mail
            where id = {id} and player = {work.User} and expires > {work.Now}
            """, row => From(work, row)) ?? throw new Refusal("api.mail.not_found", "That mail is gone.");

    /// <summary>
    /// Reads columns by position, so both queries that use it must select the same columns in the
    /// same order.
    /// </summary>
    static UserMail From(Work work, Row row) => new()
    {
        id = row.Text(0),
        senderId = row.Text(1),
        userId = work.User,
        title = row.Text(2),
        content = row.Text(3),
        createTime = Times.Text(row.Long(4)),
        updateTime = Times.Text(row.Long(5)),
        expireTime = row.Long(6),
        items = Json.Read<UserMailItem[]>(Json.Parse(row.Text(7)!)),
        status = row.Text(8),
        source = row.Text(9),
    };
}
