namespace Tolvix.Server;

/// <summary>All that a table needs from outside.</summary>
interface ITableHouse
{
    long Now { get; }

    /// <summary>
    /// Says the same to several people, after everything that was said to them before. Who isn't there misses it.
    /// </summary>
    void Tell(GameTable table, IEnumerable<string> players, string name, object envelope);

    /// <summary>Finds one of the house's own players who can afford the table and has time; null when nobody comes.</summary>
    /// <param name="item">The table's money, an item id.</param>
    OwnPlayer? Invite(GameTable table, int item, long purse);

    /// <summary>The player, a person or one of the house's own, is free for another table.</summary>
    void Left(GameTable table, string player);
}
