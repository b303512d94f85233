/*
 * Tells whether a dealt hand wins outright: Find tests the hands in the order given and returns
 * the first that KindOf can name, or null. KindOf counts cards by value, and its earlier tests
 * take precedence.
 */
namespace Tolvix.Server;

/// <summary>A hand so good that it isn't played.</summary>
sealed record InstantWin(Hand Hand, string Kind)
{
    const int LowestValue = (int)CardValue.Ba;

    /// <param name="isFirst">Four threes win only before anybody has led.</param>
    public static InstantWin? Find(IEnumerable<Hand> hands, bool isFirst) =>
        hands.Select(hand => KindOf(hand.Cards, isFirst) is { } kind ? new InstantWin(hand, kind) : null).FirstOrDefault(static win => win != null);

    static string? KindOf(IReadOnlyList<int> cards, bool isFirst)
    {
        var counts = new int[(int)CardValue.Heo + 1];
        foreach (var card in cards) counts[card / 10]++;
        if (counts[LowestValue..^1].All(static count => count > 0)) return "DragonChain";
        if (cards.All(static card => card % 10 <= (int)CardKind.Chuon) || cards.All(static card => card % 10 > (int)CardKind.Chuon)) return "SameColor";
        if (counts[^1] == 4) return "FourHeo";
        // Low runs from 3 to 10, so the last five values tried are 10 to ace and twos never count.
        if (Enumerable.Range(LowestValue, counts.Length - 1 - LowestValue - 4).Any(low => counts[low..(low + 5)].All(static count => count >= 2))) return "FiveChainPairs";
        // Four of a kind counts as two pairs here, 4 / 2 = 2.
        if (counts.Sum(static count => count / 2) == 6) return "SixPairs";
        return isFirst && counts[LowestValue] == 4 ? "TolvixBomb" : null;
    }
}
