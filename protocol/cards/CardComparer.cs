/*
 * Ranks two cards by Index and uses KindIndex only on a tie, so 103 loses to 203 and both lose to
 * 104.
 */
namespace Tolvix.Protocol;

/// <summary>Orders cards by value, then by suit.</summary>
public sealed class CardComparer : IComparer<Card>
{
    public static readonly CardComparer I = new();

    public int Compare(Card? x, Card? y)
    {
        if (x == null || y == null) throw new InvalidOperationException("Can not compare using null Card");
        return x.Index != y.Index ? x.Index.CompareTo(y.Index) : x.KindIndex.CompareTo(y.KindIndex);
    }

    /// <summary>
    /// The cast relies on int.CompareTo giving -1, 0 or 1, the numbers of Smaller, Equally and
    /// Bigger.
    /// </summary>
    public static CompareResult TryCompareCard(Card? x, Card? y) => x == null || y == null ? CompareResult.Invalid : (CompareResult)I.Compare(x, y);
}
