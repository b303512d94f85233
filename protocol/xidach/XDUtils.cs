namespace Tolvix.Protocol;

/// <summary>What hands are worth and which of two wins. Cards are given by their ids, suit × 100 + value.</summary>
public static class XDUtils
{
    public const int MaxPoints = 21;

    /// <summary>With so many cards a hand ends, and wins unless it is over 21.</summary>
    public const int MaxCards = 5;

    /// <summary>A card that can't be seen makes the sum useless.</summary>
    const int Unknown = 999;

    // What all aces of a short hand may count together; the last that fits counts.
    static readonly int[] OneAces = [1, 10, 11];
    static readonly int[] TwoAces = [2, 11, 12, 20];
    static readonly int[] ThreeAces = [3, 12, 13];

    /// <summary>The ids of all 52 cards.</summary>
    public static IReadOnlyList<int> Pack { get; } =
    [
        .. from kind in Enumerable.Range((int)CardKind.Bich, 4)
           from value in Enumerable.Range((int)CardValue.Ba, 13)
           select Card.GetCardId(kind, value),
    ];

    /// <summary>With less a hand loses, so its holder must draw.</summary>
    public static int GetMinPoints(bool isLeader) => isLeader ? 15 : 16;

    /// <summary>Wins at the deal, without a turn.</summary>
    public static bool IsAutoWin(this XDSetKind kind) => kind is XDSetKind.Blackjack or XDSetKind.DoubleAces;

    public static void GetPoints(bool isLeader, ReadOnlySpan<int> cards, out int points, out XDSetKind xdKind)
    {
        points = 0;
        xdKind = XDSetKind.None;
        if (cards.IsEmpty) return;

        var aces = 0;
        var others = 0;
        foreach (var id in cards)
        {
            var value = ValueOf(id);
            if (value == CardValue.A) aces++;
            else others += Count(value);
        }
        if (cards.Length == 2 && aces == 2)
        {
            (points, xdKind) = (MaxPoints, XDSetKind.DoubleAces);
            return;
        }
        if (cards.Length == 2 && aces == 1 && others == 10)
        {
            (points, xdKind) = (MaxPoints, XDSetKind.Blackjack);
            return;
        }

        points = others + aces;
        if (cards.Length == MaxCards && points <= MaxPoints)
        {
            xdKind = XDSetKind.Charlie;
            return;
        }
        if (cards.Length <= 3) points = others + BestOf(aces, MaxPoints - others);
        xdKind = points > MaxPoints || points < GetMinPoints(isLeader) ? XDSetKind.Bust : XDSetKind.Generic;
    }

    /// <inheritdoc cref="GetPoints(bool, ReadOnlySpan{int}, out int, out XDSetKind)"/>
    public static XDPointInfo GetPoints(bool isLeader, ReadOnlySpan<int> cards)
    {
        GetPoints(isLeader, cards, out var points, out var kind);
        return new(points, kind);
    }

    /// <summary>How hand a does against hand b.</summary>
    public static CompareResult XDCompare(ReadOnlySpan<int> a_cards, bool a_isLeader, ReadOnlySpan<int> b_cards, bool b_isLeader) =>
        Compare(GetPoints(a_isLeader, a_cards), GetPoints(b_isLeader, b_cards));

    /// <inheritdoc cref="XDCompare"/>
    public static CompareResult Compare(XDPointInfo a, XDPointInfo b)
    {
        var difference = a.kind != b.kind ? a.kind - b.kind : a.kind switch
        {
            XDSetKind.Generic => a.points - b.points,
            XDSetKind.Charlie => b.points - a.points,
            _ => 0,
        };
        return (CompareResult)Math.Sign(difference);
    }

    static CardValue ValueOf(int id) => (CardValue)(id % 100);

    static int Count(CardValue value) => value switch
    {
        >= CardValue.Ba and <= CardValue.Muoi => (int)value,
        CardValue.J or CardValue.Q or CardValue.K => 10,
        CardValue.Heo => 2,
        _ => Unknown,
    };

    static int BestOf(int aces, int room)
    {
        int[] counts = aces switch { 1 => OneAces, 2 => TwoAces, 3 => ThreeAces, _ => [] };
        for (var i = counts.Length - 1; i >= 0; i--)
            if (counts[i] <= room) return counts[i];
        return aces;
    }
}
