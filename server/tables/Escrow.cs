namespace Tolvix.Server;

/// <summary>
/// Money that people play for. It can't be spent anywhere else meanwhile, and it pays what its owner loses at that table,
/// even when the account is gone. It is free again when the table says so, or when the server starts anew.
/// </summary>
static class Escrow
{
    /// <summary>Keeps so much in place of what was kept there before, or less when the player hasn't so much.</summary>
    /// <returns>What is kept.</returns>
    public static long Hold(Work work, string table, string player, int item, long amount)
    {
        work.Db.Run($"delete from held where place = {table} and player = {player}");
        amount = Math.Min(amount, Items.Spendable(work, player, item));
        if (amount <= 0) return 0;
        work.Db.Run($"insert into held (place, player, item, amount) values ({table}, {player}, {item}, {amount})");
        return amount;
    }

    public static void Free(Work work, string table) => work.Db.Run($"delete from held where place = {table}");

    public static long HeldAt(Work work, string table, string player) => work.Db.Value<long>($"select amount from held where place = {table} and player = {player}");

    /// <summary>What is kept of a player's money, at all tables together.</summary>
    public static long HeldOf(Work work, string player, int item) => work.Db.Value<long>($"select coalesce(sum(amount), 0) from held where player = {player} and item = {item}");

    /// <summary>Refuses who has the money, but plays for it at a table.</summary>
    public static void RequireFree(Work work, string player, int item, long amount)
    {
        var kept = HeldOf(work, player, item);
        if (kept > 0 && Items.Spendable(work, player, item) is var free && free < amount && free + kept >= amount)
            throw new Refusal(ApiCode.MoneyInPlay, "That is still played for at a table.");
    }

    /// <summary>The most that the player can pay at this table.</summary>
    public static long Reach(Work work, string table, string player, int item) => HeldAt(work, table, player) + Items.Spendable(work, player, item);

    /// <summary>Takes what was lost, first of what is kept there.</summary>
    /// <param name="amount">Within the player's reach.</param>
    public static void Take(Work work, string table, string player, int item, long amount)
    {
        work.Db.Run($"update held set amount = max(0, amount - {amount}) where place = {table} and player = {player}");
        if (Player.FindOrNone(work, player) != null) Items.Take(work, player, item, amount);
    }
}
