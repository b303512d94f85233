namespace Tolvix.Server;

/// <summary>What profiles count.</summary>
enum Feat { Win, Loss, Chop, Jail }

/// <summary>What players have done at the tables, for their profiles.</summary>
static class Achievements
{
    const string Feature = "achievements";

    public static ProfileAchievementInfo Of(Work work, string player, int skins)
    {
        var done = work.Load<ProfileAchievementInfo>(player, Feature);
        done.SKIN_COUNT = skins;
        return done;
    }

    /// <summary>Worded like the index that finds them.</summary>
    public static List<(string Id, long Wins)> MostWins(Work work, int count) => work.Db.List($"""
        select player, json_extract(data, '$.WIN_ALL') from feature where name = 'achievements' and json_extract(data, '$.WIN_ALL') > 0
        order by json_extract(data, '$.WIN_ALL') desc limit {count}
        """, static row => (row.Text(0)!, row.Long(1)));

    public static void Count(Work work, string player, Feat feat, int times = 1)
    {
        if (Player.FindOrNone(work, player) == null) return;
        var done = work.Load<ProfileAchievementInfo>(player, Feature);
        switch (feat)
        {
            case Feat.Win: done.WIN_ALL += times; break;
            case Feat.Loss: done.LOSE_ALL += times; break;
            case Feat.Chop: done.CHAT_HEO += times; break;
            case Feat.Jail: done.NHOT_HEO += times; break;
        }
        work.Save(player, Feature, done);
    }

    /// <summary>For whom the server has made up with a level: the matches that would have led there, unless there are real ones.</summary>
    public static void Invent(Work work, string player)
    {
        var done = work.Load<ProfileAchievementInfo>(player, Feature);
        var matches = Player.Find(work, player).Exp / Levels.UsualExp;
        if (done.WIN_ALL + done.LOSE_ALL > 0 || matches == 0) return;
        done.WIN_ALL = matches * work.Random.Next(22, 36) / 100;
        done.LOSE_ALL = matches - done.WIN_ALL;
        done.CHAT_HEO += matches / work.Random.Next(7, 15);
        done.NHOT_HEO += matches / work.Random.Next(9, 20);
        work.Save(player, Feature, done);
    }
}
