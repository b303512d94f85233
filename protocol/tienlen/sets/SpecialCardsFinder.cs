namespace Tolvix.Protocol;

/// <summary>What is costly to hold when the match ends.</summary>
public enum LastFinishedPunishment : sbyte { None, Heo_Black, Heo_Red, ThreePairs, FourSame, FourPairs }

/// <summary>Finds twos and the sets that chop.</summary>
public static class SpecialCardsFinder
{
    const int Lowest = (int)CardValue.Ba;
    const int Highest = (int)CardValue.A;

    /// <summary>
    /// Each two on its own, one chain of four pairs, the fours of a kind outside it, and without four pairs a chain of three.
    /// </summary>
    public static Result getHeoAndSpecialCards(Card[] cards)
    {
        var byValue = GroupByValue(cards);
        var sets = byValue[(int)CardValue.Heo]
            .Select(static two => new SpecialInfo(two.Kind < CardKind.Ro ? LastFinishedPunishment.Heo_Black : LastFinishedPunishment.Heo_Red, [two]))
            .ToList();

        var fourPairs = FindPairs(byValue, 4);
        if (fourPairs != null) sets.Add(new(LastFinishedPunishment.FourPairs, fourPairs));
        var fours = Enumerable.Range(Lowest, Highest - Lowest + 1).Where(value => byValue[value].Length == 4 && fourPairs?.Any(card => card.Index == value) != true).ToArray();
        sets.AddRange(fours.Select(value => new SpecialInfo(LastFinishedPunishment.FourSame, [.. byValue[value]])));
        // Pairs above a four of a kind don't count.
        if (fourPairs == null && FindPairs(byValue, 3, fours is [var first, ..] ? first : Highest + 1) is { } threePairs)
            sets.Add(new(LastFinishedPunishment.ThreePairs, threePairs));

        return new Result([.. sets], [.. cards.Except(sets.SelectMany(static set => set.cards)).Order(CardComparer.I)]);
    }

    /// <summary>
    /// The sets that a card can be played in: alone, with its like, in the longest chain, in pairs. Null for a card that is not there.
    /// Beside a two stands also the chain that ends at the ace below it.
    /// </summary>
    public static List<ICardSet>? GetAllPossibleSets(Card[]? source, int cardId)
    {
        if (source?.FirstOrDefault(card => card.Identify == cardId) is not { } chosen) return null;
        var byValue = GroupByValue(source);
        var sets = new List<ICardSet> { new SetSingle(chosen) };

        Card[] same = [.. byValue[chosen.Index]];
        if (same.Length > 1) sets.Add(same.Length switch { 4 => new SetFourSame(same), 3 => new SetThreeSame(same), _ => new SetPair(same) });

        Card[] chain = [.. Run(0, 1, 1), .. Run(-1, -1, 1)];
        if (chain.Length > 2) sets.Add(new SetChain(chain));

        if (same.Length < 2) return sets;
        Card[] pairs = [.. Run(0, 1, 2).Take(2), .. Run(-1, -1, 2), .. Run(1, 1, 2)];
        if (pairs.Length >= 8) sets.Add(new SetFourPairs(pairs[..8]));
        else if (pairs.Length == 6) sets.Add(new SetThreePairs(pairs));
        return sets;

        IEnumerable<Card> Run(int start, int step, int each)
        {
            for (var value = chosen.Index + start; value is >= Lowest and <= Highest && byValue[value].Length >= each; value += step)
                foreach (var card in byValue[value].Take(each)) yield return card;
        }
    }

    /// <summary>By value from 0 to 15, the lowest suit first.</summary>
    internal static Card[][] GroupByValue(IEnumerable<Card> cards)
    {
        var groups = cards.Order(CardComparer.I).ToLookup(static card => card.Index);
        return [.. Enumerable.Range(0, (int)CardValue.Heo + 1).Select(value => groups[value].ToArray())];
    }

    /// <summary>The lowest pairs in a row, so many of them, all below a value.</summary>
    static Card[]? FindPairs(Card[][] byValue, int count, int end = Highest + 1)
    {
        for (var start = Lowest; start + count <= end; start++)
        {
            var values = byValue[start..(start + count)];
            if (values.All(static cards => cards.Length >= 2)) return [.. values.SelectMany(static cards => cards.Take(2))];
        }
        return null;
    }

    public sealed record SpecialInfo(LastFinishedPunishment kind, Card[] cards);

    /// <param name="sets">Twos, four pairs, fours of a kind, three pairs.</param>
    /// <param name="remaingCards">The others, sorted.</param>
    public sealed record Result(SpecialInfo[] sets, Card[] remaingCards)
    {
        /// <summary>The cards' ids, set by set.</summary>
        public int[][] GetHighlight() => [.. sets.Select(static set => set.cards.Select(static card => card.Identify).ToArray())];
    }
}
