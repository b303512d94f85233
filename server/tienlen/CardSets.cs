using static Tolvix.Protocol.TLMN2Modals;

namespace Tolvix.Server;

/// <summary>The rules' sets, made of cards as they travel.</summary>
static class CardSets
{
    const int BlackestTwo = 151;

    /// <summary>Null when the cards form none.</summary>
    public static ICardSet? Of(IEnumerable<int> cards, string owner) =>
        SetBase.CreateSet(ToCards(cards, owner), SetBase.AllKinds);

    /// <summary>The cards as they travel.</summary>
    public static int[] Ids(IEnumerable<Card> cards) => [.. cards.Select(static card => TLMN2Utils.FromKV(card.Kind, card.Value))];

    public static bool IsTwo(int card) => card >= BlackestTwo;

    /// <summary>The strongest four pairs in a row of a hand.</summary>
    public static ICardSet? BestFourPairs(IReadOnlyList<int> cards, string owner)
    {
        if (cards.Count < 8) return null;
        var pairs = cards.GroupBy(static card => card / 10).Where(static group => group.Count() >= 2).ToDictionary(static group => group.Key, static group => group.TakeLast(2));
        for (var top = (int)CardValue.A; top >= (int)CardValue.Ba + 3; top--)
            if (Enumerable.Range(top - 3, 4).All(pairs.ContainsKey)) return Of(Enumerable.Range(top - 3, 4).SelectMany(value => pairs[value]), owner);
        return null;
    }

    /// <summary>How many cards somebody must hold at the very least to beat a set.</summary>
    public static int NeededToBeat(ICardSet set)
    {
        var top = set.GetLastCard();
        var highest = set.Kind is SetKind.Chain or SetKind.ThreePairs or SetKind.FourPairs ? CardValue.A : CardValue.Heo;
        var isBeatenByItsKind = top.Value < highest || (set.Kind is SetKind.Single or SetKind.Pair or SetKind.Chain or SetKind.ThreePairs or SetKind.FourPairs && top.Kind < CardKind.Co);
        var bomb = set.Kind switch
        {
            SetKind.Single or SetKind.Pair when set.IsHeo() => 4,
            SetKind.ThreePairs => 4,
            SetKind.FourSame => 8,
            _ => int.MaxValue,
        };
        return isBeatenByItsKind ? Math.Min(set.Count, bomb) : bomb;
    }
}
