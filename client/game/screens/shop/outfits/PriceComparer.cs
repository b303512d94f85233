namespace Tolvix.Game;

/// <summary>
/// The order of the shops' lists. Without a wish of the player: what costs Vora first, then the cheapest. Cheapest or
/// dearest first also keeps apart what the player has already.
/// </summary>
public abstract class PriceComparer<T>(ShopSkinPanel.Sort mode) : IComparer<T> where T : ICellData
{
    public int Compare(T? x, T? y)
    {
        if (x == null || y == null) return 0;
        var (a, b) = (PriceOf(x), PriceOf(y));
        return mode switch
        {
            ShopSkinPanel.Sort.PriceInc => First(b.IsOwned.CompareTo(a.IsOwned), -VoraFirst(a, b), a.Amount.CompareTo(b.Amount)),
            ShopSkinPanel.Sort.PriceDes => First(a.IsOwned.CompareTo(b.IsOwned), VoraFirst(a, b), b.Amount.CompareTo(a.Amount)),
            _ => First(VoraFirst(a, b), a.Amount.CompareTo(b.Amount)),
        };
    }

    protected abstract Price PriceOf(T cell);

    /// <summary>Only gold and Vora are put in an order.</summary>
    static int VoraFirst(Price a, Price b) => (a.Currency, b.Currency) switch
    {
        (PriceType.Vora, PriceType.Gold) => -1,
        (PriceType.Gold, PriceType.Vora) => 1,
        _ => 0,
    };

    static int First(params ReadOnlySpan<int> comparisons)
    {
        foreach (var comparison in comparisons)
            if (comparison != 0) return comparison;
        return 0;
    }

    protected readonly record struct Price(PriceType Currency, long Amount, bool IsOwned);
}
