namespace Tolvix.Protocol;

/// <summary>Finds the set with a chosen card that beats the one on the table.</summary>
/// <param name="sortedCards">What may be played. Among cards of one value, the earlier is taken.</param>
/// <param name="card">One of them.</param>
public sealed class BiggerCardSetFinder(IReadOnlyList<Card> sortedCards, Card card, ICardSet targetSet)
{
    const int ShortestChain = 3;

    bool IsHeo => card.Value == CardValue.Heo;

    public ICardSet? FindSuitableSet() => FindBySetKind(targetSet.Kind);

    public ICardSet? FindByPriority(params SetKind[] priorities) => priorities.Select(FindBySetKind).FirstOrDefault(static set => set != null);

    /// <summary>A set of that kind, or a stronger one that chops the target.</summary>
    public ICardSet? FindBySetKind(SetKind kind) => kind switch
    {
        SetKind.Single => FindSingleSet(),
        SetKind.Pair => FindPairSet(),
        SetKind.Chain => FindChainSet(),
        SetKind.ThreeSame => IfBigger(FindSame(3) is { } cards ? new SetThreeSame(cards) : null),
        SetKind.FourSame => FindFourSameSet(),
        SetKind.ThreePairs => FindThreePairSet(),
        SetKind.FourPairs => FindFourPairSet(),
        _ => null,
    };

    ICardSet? FindSingleSet() => (targetSet.IsHeo() ? FindThreePairSet() : null) ?? IfBigger(new SetSingle(card));

    ICardSet? FindPairSet() =>
        (targetSet.IsHeo() ? FindFourSameSet() : null) ?? IfBigger(FindSame(2) is { } cards ? new SetPair(cards) : null);

    /// <summary>The highest chain through the card; of its last value the first suit that beats the target.</summary>
    ICardSet? FindChainSet()
    {
        var length = targetSet.Count;
        if (IsHeo || length < ShortestChain) return null;
        Card[] chain = [.. FindRun(-1, length - 1, 1).Reverse(), card, .. FindRun(1, length - 1, 1)];
        if (chain.Length < length) return null;
        chain = chain[^length..];
        var last = chain[^1];
        Card[] endings = last == card ? [card] : [.. sortedCards.Where(other => other.Index == last.Index)];
        return endings.Select(ending => IfBigger(new SetChain([.. chain[..^1], ending]))).FirstOrDefault(static set => set != null);
    }

    ICardSet? FindThreePairSet() => FindFourSameSet() ?? IfBiggerThanItsKind(FindPairs(3) is { } cards ? new SetThreePairs(cards) : null);

    ICardSet? FindFourSameSet() => FindFourPairSet() ?? IfBiggerThanItsKind(FindSame(4) is { } cards ? new SetFourSame(cards) : null);

    ICardSet? FindFourPairSet() => IfBiggerThanItsKind(FindPairs(4) is { } cards ? new SetFourPairs(cards) : null);

    /// <summary>The card and others of its value, so many in all.</summary>
    Card[]? FindSame(int count)
    {
        Card[] cards = [card, .. OfValue(card.Index).Take(count - 1)];
        return cards.Length == count ? cards : null;
    }

    /// <summary>The highest pairs in a row through the card.</summary>
    Card[]? FindPairs(int count)
    {
        if (IsHeo || FindSame(2) is not { } pair) return null;
        Card[] cards = [.. FindRun(-1, count - 1, 2), .. pair, .. FindRun(1, count - 1, 2)];
        if (cards.Length < count * 2) return null;
        Card.SortCards(cards);
        return cards[^(count * 2)..];
    }

    /// <summary>Goes from value to value, away from the card, and takes so many of each, up to the first gap or a two.</summary>
    IEnumerable<Card> FindRun(int step, int length, int each)
    {
        for (var i = 1; i <= length && card.Index + i * step is >= (int)CardValue.Ba and < (int)CardValue.Heo and var value; i++)
        {
            Card[] found = [.. OfValue(value).Take(each)];
            if (found.Length < each) yield break;
            foreach (var next in found) yield return next;
        }
    }

    IEnumerable<Card> OfValue(int value) => sortedCards.Where(other => other.Index == value && other.Identify != card.Identify);

    ICardSet? IfBigger(ICardSet? set) => set?.CompareSet(targetSet) == CompareResult.Bigger ? set : null;

    /// <summary>A target of another kind has been found to be chopped already.</summary>
    ICardSet? IfBiggerThanItsKind(ICardSet? set) => set?.Kind == targetSet.Kind ? IfBigger(set) : set;
}
