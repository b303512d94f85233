/*
 * Builds the sets of cards that a player can put down, checks them and compares them. TryCreateSet
 * runs FindProblem on count, cards and owner, then makes the class for the kind and lets its
 * IsValidFormat decide; CreateSet does this kind by kind until one fits. The constructor runs
 * FindProblem too, so a set holds at least one card, and it sorts, so the ends of Cards are the
 * lowest and the highest. Subclasses supply IsValidFormat and may widen what they can be played on
 * through IsSpecialCompatible.
 */
using System.Diagnostics.CodeAnalysis;

namespace Tolvix.Protocol;

/// <summary>What all sets share. A set may be made of cards that don't form its kind: <see cref="IsValidFormat"/> tells.</summary>
public abstract class SetBase : ICardSet
{
    /// <summary>Every kind, in the order in which cards are recognised.</summary>
    public static readonly SetKind[] AllKinds =
        [SetKind.FourPairs, SetKind.FourSame, SetKind.ThreePairs, SetKind.ThreeSame, SetKind.Chain, SetKind.Pair, SetKind.Single];

    /// <param name="cards">Are sorted.</param>
    protected SetBase(SetKind kind, Card[] cards)
    {
        if (FindProblem(kind, cards) is { } problem) throw new InvalidOperationException(problem);
        (Kind, Cards) = (kind, cards);
        // Cards keeps the caller's own array, not a copy, so changing that array later changes the
        // set.
        Card.SortCards(cards);
    }

    public Card[] Cards { get; }

    public SetKind Kind { get; }

    public string? Owner => Cards[0].Owner;

    public int Count => Cards.Length;

    /// <summary>The first kind in the list that the cards form; null when they form none. Sorts the cards.</summary>
    public static ICardSet? CreateSet(Card[] cards, SetKind[] priorities)
    {
        // The order decides when cards fit several kinds. Wrong counts are expected while trying,
        // hence no log entries.
        foreach (var kind in priorities)
            if (TryCreateSet(kind, cards, out var set, true)) return set;
        return null;
    }

    /// <param name="suppressedError">Whether cards that can't be a set of this kind at all go without a log entry.</param>
    public static bool TryCreateSet(SetKind kind, Card[]? cards, [NotNullWhen(true)] out ICardSet? set, bool suppressedError)
    {
        set = null;
        // Invalid and Any are defined names but negative, so the second test is needed. An
        // undefined number would otherwise end in the default arms as four pairs.
        if (cards == null || !Enum.IsDefined(kind) || kind < SetKind.Single) return false;
        // Checked before building because the constructor throws on the same problems.
        if (FindProblem(kind, cards) is { } problem)
        {
            if (!suppressedError) GameLogger.I.LogError(problem);
            return false;
        }
        ICardSet made = kind switch
        {
            SetKind.Single => new SetSingle(cards),
            SetKind.Pair => new SetPair(cards),
            SetKind.Chain => new SetChain(cards),
            SetKind.ThreeSame => new SetThreeSame(cards),
            SetKind.FourSame => new SetFourSame(cards),
            SetKind.ThreePairs => new SetThreePairs(cards),
            _ => new SetFourPairs(cards),
        };
        // Cards with a fitting count but the wrong pattern fail here, without a log entry whatever
        // suppressedError says.
        if (made.IsValidFormat()) set = made;
        return set != null;
    }

    public bool IsValidForPlay() => Cards.All(static card => !card.IsUsed) && IsValidFormat();

    public abstract bool IsValidFormat();

    /// <summary>
    /// The or-pattern binds before &amp;&amp;, so the card test applies to all four kinds. One card
    /// is enough, as these kinds hold a single value.
    /// </summary>
    public bool IsHeo() => Kind is SetKind.Single or SetKind.Pair or SetKind.ThreeSame or SetKind.FourSame && Cards[0].Value == CardValue.Heo;

    public bool IsSpecialSet() => Kind is SetKind.FourSame or SetKind.ThreePairs or SetKind.FourPairs;

    /// <summary>
    /// Here &amp;&amp; binds before ||: a special set passes by itself, a single or pair only when
    /// it is of twos. Three twos don't pass.
    /// </summary>
    public bool CanChoppedByFourPairs() => IsSpecialSet() || Kind is SetKind.Single or SetKind.Pair && IsHeo();

    /// <summary>
    /// Compatible sets of different kinds mean a chop, which wins without looking at cards.
    /// Otherwise the highest cards decide.
    /// </summary>
    public CompareResult CompareSet(ICardSet other) =>
        !IsCompatible(other) ? CompareResult.Invalid
        : other.Kind != Kind ? CompareResult.Bigger
        : CardComparer.TryCompareCard(GetLastCard(), other.GetLastCard());

    public bool IsCompatible(ICardSet other) => other.Kind == Kind && other.Count == Count || IsSpecialCompatible(other);

    /// <summary>
    /// The whole set is checked before the first card is marked.
    /// </summary>
    public bool PlaySet() => IsValidForPlay() && Cards.All(static card => card.MarkAsUsed());

    public Card GetFirstCard() => Cards[0];

    public Card GetLastCard() => Cards[^1];

    public int[] GetCardIds() => [.. Cards.Select(static card => card.Identify)];

    /// <summary>Whether this chops that.</summary>
    protected virtual bool IsSpecialCompatible(ICardSet other) => false;

    static (int Min, int Max) CountsOf(SetKind kind) => kind switch
    {
        SetKind.Single => (1, 1),
        SetKind.Pair => (2, 2),
        SetKind.Chain => (3, 12),
        SetKind.ThreeSame => (3, 3),
        SetKind.FourSame => (4, 4),
        SetKind.ThreePairs => (6, 6),
        _ => (8, 8),
    };

    static string? FindProblem(SetKind kind, Card[] cards)
    {
        // Both bounds are inclusive. Null means no problem; whether the cards form the pattern is
        // not examined here.
        var (min, max) = CountsOf(kind);
        if (cards.Length < min || cards.Length > max)
            return $"[SetBase] the number of cards({cards.Length}) is invalid for set {kind}, accepted range: [{min}..{max}";
        if (!cards.All(Card.IsValidForTLMN)) return "[SetBase] one of card on sets is not valid for TLMN.";
        return cards.All(card => card.Owner == cards[0].Owner) ? null : "[SetBase] cards a not the same owner.";
    }
}
