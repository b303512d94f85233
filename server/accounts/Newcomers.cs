using System.Globalization;

namespace Tolvix.Server;

/// <summary>What a new player finds: a name, clothes on, money for the first tables and a letter.</summary>
static class Newcomers
{
    const long Gold = 200_000;
    const long Silver = 50_000;
    const long Vora = 50;
    const int FirstAvatar = 9000;
    const int FirstFrame = 11000;

    /// <summary>Skin colour, hair, face, top, bottom, shoes and cards.</summary>
    public static readonly int[] Outfit = [1000000, 1020000, 1030000, 1040000, 1050000, 1070000, 1090000];

    public static string Create(Work work)
    {
        var id = Guid.NewGuid().ToString("N");
        var shortId = NewShortId(work);
        work.Db.Run($"""
            insert into player (id, shortId, name, created, avatar, frame, gold, silver, vora)
            values ({id}, {shortId}, {"Player" + shortId[^5..]}, {work.Now},
                    {FirstAvatar.ToString(CultureInfo.InvariantCulture)}, {FirstFrame.ToString(CultureInfo.InvariantCulture)},
                    {Gold}, {Silver}, {Vora})
            """);
        foreach (var item in (int[])[FirstAvatar, FirstFrame, .. Outfit, ItemIds.Hammer, ItemIds.Egg])
            Items.Give(work, id, item, 1);
        foreach (var skin in Outfit)
            work.Db.Run($"update item set worn = 1 where player = {id} and item = {skin}");
        Mailbox.Send(work, id, "MAIL_WELCOME_TITLE", "MAIL_WELCOME_CONTENT", [new UserMailItem { id = ItemIds.Gold, quantity = 50_000 }]);
        return id;
    }

    static string NewShortId(Work work)
    {
        while (true)
        {
            var id = work.Random.NextInt64(10_000_000, 100_000_000).ToString(CultureInfo.InvariantCulture);
            if (work.Db.Value<string>($"select id from player where shortId = {id}") == null) return id;
        }
    }
}
