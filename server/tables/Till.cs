namespace Tolvix.Server;

/// <summary>
/// The gold that the house has taken at its tables and for its tournaments, day by day, less prizes and the wages of its own
/// players. With it, all the gold in purses and pots adds up.
/// </summary>
static class Till
{
    public static void Add(Work work, long gold)
    {
        if (gold == 0) return;
        work.Db.Run($"""
            insert into till (day, gold) values ({Times.DayOf(work.Now)}, {gold}) on conflict (day) do update set gold = gold + excluded.gold
            """);
    }
}
