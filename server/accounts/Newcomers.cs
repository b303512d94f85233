using System.Globalization;

namespace Tolvix.Server;

/// <summary>What a new player finds: a name, clothes on, money for the first tables and a letter.</summary>
static class Newcomers
{
    const long Gold = 200_000;
    const long Silver = 50_000;
    const long Vora = 50;
    const int PlainFrame = 11000;
    const int ForgottenAtOnce = 100;

    static readonly int[] Avatars = [9000, 9001, 9002, 9003];

    public static string Create(Work work)
    {
        var id = Guid.NewGuid().ToString("N");
        var shortId = NewShortId(work);
        var avatar = Avatars[work.Random.Next(Avatars.Length)];
        work.Db.Run($"""
            insert into player (id, shortId, name, created, avatar, frame, gold, silver, vora)
            values ({id}, {shortId}, {PlainName(shortId)}, {work.Now},
                    {avatar.ToString(CultureInfo.InvariantCulture)}, {PlainFrame.ToString(CultureInfo.InvariantCulture)},
                    {Gold}, {Silver}, {Vora})
            """);
        var outfit = DefaultSkins.GetDefaultSet();
        foreach (var item in (int[])[.. Avatars, PlainFrame, .. outfit, ItemIds.Hammer, ItemIds.Egg])
            Items.Give(work, id, item, 1);
        Outfits.Wear(work, id, outfit);
        Mailbox.Send(work, id, "MAIL_WELCOME_TITLE", "MAIL_WELCOME_CONTENT", [new UserMailItem { id = ItemIds.Gold, quantity = 50_000 }]);
        return id;
    }

    /// <summary>
    /// Lets some of those go who looked in once, did nothing and haven't come back for a month. Nothing but their device
    /// leads to them. False when there are no more.
    /// </summary>
    public static bool ForgetIdle(Work work) => work.Db.Run($"""
        delete from player where id in (
            select id from player where exp = 0 and renames = 0 and staff = 0 and seen < {work.Now - 30 * Times.Day} and created < {work.Now - 30 * Times.Day}
                and not exists (select 1 from ownPlayer where player = id) and not exists (select 1 from ownAccount where player = id)
                and not exists (select 1 from identity where player = id) and not exists (select 1 from feature where player = id)
                and not exists (select 1 from relation where player = id) and not exists (select 1 from purchase where player = id) and not exists (select 1 from ranked where player = id)
            limit {ForgottenAtOnce})
        """) == ForgottenAtOnce;

    /// <summary>What somebody is called who has chosen no name.</summary>
    public static string PlainName(string shortId) => "Player" + shortId[^5..];

    static string NewShortId(Work work)
    {
        while (true)
        {
            var id = work.Random.NextInt64(10_000_000, 100_000_000).ToString(CultureInfo.InvariantCulture);
            if (work.Db.Value<string>($"select id from player where shortId = {id}") == null) return id;
        }
    }
}
