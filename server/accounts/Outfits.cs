namespace Tolvix.Server;

static class Outfits
{
    /// <summary>Refuses what isn't a complete outfit.</summary>
    public static void Check(Work work, int[] skins)
    {
        if (!work.Tables.Get<ConfigSkin>().IsSkinSetValid(skins, out _, out var error, out var code)) throw new Refusal(code!, error);
    }

    public static List<int> Worn(Work work, string player) =>
        work.Db.List($"select item from item where player = {player} and worn = 1 order by item", static row => row.Int(0));

    /// <summary>Puts on these clothes, which the player must own, and nothing else.</summary>
    public static void Wear(Work work, string player, IEnumerable<int> skins)
    {
        work.Db.Run($"update item set worn = 0 where player = {player}");
        foreach (var skin in skins) work.Db.Run($"update item set worn = 1 where player = {player} and item = {skin}");
    }
}
