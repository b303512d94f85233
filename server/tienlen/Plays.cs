/*
 * Lists the plays open to a seat, which Mind then chooses from. Find groups the hand by value,
 * then takes Leads when the table is free, or Answers filtered by the rules' own comparison. Cards
 * must come in ascending order, as the first of a value is used as its weakest and the last as its
 * strongest.
 */
namespace Tolvix.Server;

/// <summary>Finds every set that a hand could play. Of sets that differ only in cards that don't matter, one stands for all.</summary>
static class Plays
{
    const int Lowest = (int)CardValue.Ba, Ace = (int)CardValue.A;

    public static List<int[]> Find(SeatView view)
    {
        if (view.MayOnlyChop) return CardSets.BestFourPairs(view.Cards, view.Player) is { } bomb ? [CardSets.Ids(bomb.Cards)] : [];
        var values = new List<int>[(int)CardValue.Heo + 1];
        for (var value = 0; value < values.Length; value++) values[value] = [];
        foreach (var card in view.Cards) values[card / 10].Add(card);
        if (view.Target is not { } target)
        {
            var all = Leads(values).ToList();
            // Leads builds sets from the lowest card up, so one that contains the hand's lowest
            // card starts with it.
            return view.MustPlayLowest ? all.FindAll(set => set[0] == view.Cards[0]) : all;
        }
        // Answers offers candidates without comparing strength; those that form no set or don't
        // beat the target drop out here.
        return Answers(values, target).Where(set => CardSets.Of(set, view.Player)?.CompareSet(target) == CompareResult.Bigger).ToList();
    }

    static IEnumerable<int[]> Leads(List<int>[] values)
    {
        for (var value = Lowest; value < values.Length; value++)
        {
            var cards = values[value];
            foreach (var card in cards) yield return [card];
            for (var count = 2; count <= cards.Count; count++) yield return [.. cards.Take(count)];
            // With 3, 4, 5 and 6 this gives 3-4-5 and 3-4-5-6; the first gap ends it, as longer
            // runs would cross it too.
            for (var length = 3; HasRun(values, value, length, 1); length++) yield return Run(values, value, length, 1);
            for (var length = 3; length <= 4 && HasRun(values, value, length, 2); length++) yield return Run(values, value, length, 2);
        }
    }

    /// <summary>Sets of the same kind with every top card, and the bombs.</summary>
    static IEnumerable<int[]> Answers(List<int>[] values, ICardSet target)
    {
        for (var value = Lowest; value < values.Length; value++)
        {
            var cards = values[value];
            switch (target.Kind)
            {
                case SetKind.Single:
                    foreach (var card in cards) yield return [card];
                    break;
                case SetKind.Pair or SetKind.ThreeSame:
                    // Only the top card varies: three cards a, b, c answer a pair with a-b and
                    // a-c.
                    for (var top = target.Count - 1; top < cards.Count; top++) yield return [.. cards.Take(target.Count - 1), cards[top]];
                    break;
                case SetKind.Chain when HasRun(values, value, target.Count, 1):
                    foreach (var top in values[value + target.Count - 1]) yield return [.. Run(values, value, target.Count, 1)[..^1], top];
                    break;
            }
            if (cards.Count == 4) yield return [.. cards];
            for (var length = 3; length <= 4 && HasRun(values, value, length, 2); length++)
            {
                var run = Run(values, value, length, 2);
                // Run took the two weakest of the top value; its strongest replaces the second,
                // giving the bomb its best chance.
                run[^1] = values[value + length - 1][^1];
                yield return run;
            }
        }
    }

    static bool HasRun(List<int>[] values, int from, int length, int each)
    {
        // Keeps twos out of runs, and the index below within the array.
        if (from + length - 1 > Ace) return false;
        for (var value = from; value < from + length; value++)
            if (values[value].Count < each) return false;
        return true;
    }

    static int[] Run(List<int>[] values, int from, int length, int each) => [.. Enumerable.Range(from, length).SelectMany(value => values[value].Take(each))];
}
