namespace Tolvix.Server;

/// <summary>How one of the server's own players plays: by what the seat can see, and by temper.</summary>
/// <param name="boldness">From 0 (bets low, rarely deals) to 1.</param>
sealed class XiDachMind(Random random, double boldness)
{
    /// <summary>A purse that can pay everybody several times makes the dealer's seat attractive.</summary>
    public bool WantsToDeal(long gold, long highestLoss) => gold > 3 * highestLoss && random.NextDouble() < 0.1 + 0.5 * boldness;

    public long ChooseBet(long gold, IReadOnlyList<long> stakes)
    {
        var reach = Math.Max(1, stakes.Count(stake => stake <= gold / 10));
        // The bold lean towards the highest that they can afford.
        return stakes[(int)(reach * Math.Pow(random.NextDouble(), 1.5 - boldness))];
    }

    public static bool WantsToHit(bool isDealer, ReadOnlySpan<int> hand)
    {
        var verdict = XDServerModals.CardsResult.Judge(isDealer, hand);
        return verdict.canHit && (!verdict.canStand || XiDachOdds.ShouldHit(isDealer, hand));
    }
}
