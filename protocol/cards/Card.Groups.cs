using System.Diagnostics.CodeAnalysis;

namespace Tolvix.Protocol;

public sealed partial class Card
{
    /// <summary>Whether Tien Len is played with it; what is wrong is logged.</summary>
    public static bool IsValidForTLMN([NotNullWhen(true)] Card? card)
    {
        var problem = card switch
        {
            null => "the card can not be null.",
            { Index: < (int)CardValue.Ba } => $"the card({card.Index}) can not be None(0), Anonymous(1), Joker(2).",
            { Index: > (int)CardValue.Heo } => $"the card({card.Index}) can not be greater than HEO(15)",
            { KindIndex: < (int)CardKind.Bich or > (int)CardKind.Co } => $"the card kind({card.KindIndex}) must be Bich(1), Chuon(2), Ro(3), Co(4).",
            _ => null,
        };
        if (problem != null) GameLogger.I.LogError($"[Card][IsValidForTLMN] {problem}");
        return problem == null;
    }

    /// <summary>By value, then by suit.</summary>
    public static void SortCards(Card[] cards) => Array.Sort(cards, CardComparer.I);

    /// <inheritdoc cref="SortCards"/>
    public static void SortCardIds(int[] ids) => Array.Sort(ids, static (x, y) => (x % 100, x / 100).CompareTo((y % 100, y / 100)));

    /// <summary>Whether all have one value.</summary>
    public static bool IsSameCards(Card[]? cards) => cards is { Length: > 0 } && cards.All(card => card.Index == cards[0].Index);

    /// <summary>Three or more values in a row, without a two. Sorts the cards.</summary>
    public static bool IsChainCards(Card[]? cards) => cards is { Length: > 2 } && IsRun(cards, 1);

    /// <summary>Three or more pairs in a row, without twos. Sorts the cards.</summary>
    public static bool IsChainPairs(Card[]? cards) => cards is { Length: >= 6 } && cards.Length % 2 == 0 && IsRun(cards, 2);

    static bool IsRun(Card[] cards, int each)
    {
        SortCards(cards);
        if (cards[^1].Value == CardValue.Heo) return false;
        for (var i = 1; i < cards.Length; i++)
            if (cards[i].Index != cards[0].Index + i / each) return false;
        return true;
    }
}
