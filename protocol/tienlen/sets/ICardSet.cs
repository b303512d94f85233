namespace Tolvix.Protocol;

public enum SetKind : sbyte
{
    Invalid = -99,

    /// <summary>Whatever the next player likes.</summary>
    Any = -98,

    Single = 0, Pair, Chain, ThreeSame, FourSame, ThreePairs, FourPairs,
}

/// <summary>Cards that one player puts down in one move.</summary>
public interface ICardSet
{
    /// <summary>Lowest first.</summary>
    Card[] Cards { get; }

    string? Owner { get; }
    int Count { get; }
    SetKind Kind { get; }

    /// <summary>Whether the cards make what they say and none has been played.</summary>
    bool IsValidForPlay();

    bool IsValidFormat();

    /// <summary>Whether it is a two, or several.</summary>
    bool IsHeo();

    /// <summary>Whether it is one of the sets that chop.</summary>
    bool IsSpecialSet();

    bool CanChoppedByFourPairs();

    /// <summary>How this set does when it is played on the other; only <see cref="CompareResult.Bigger"/> may be.</summary>
    CompareResult CompareSet(ICardSet other);

    bool IsCompatible(ICardSet other);

    /// <summary>Marks the cards as played. False, and nothing marked, when they can't be.</summary>
    bool PlaySet();

    Card GetFirstCard();
    Card GetLastCard();
    int[] GetCardIds();
}
