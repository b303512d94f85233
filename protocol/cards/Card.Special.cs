using static Tolvix.Protocol.LastFinishedPunishment;

namespace Tolvix.Protocol;

public sealed partial class Card
{
    /// <summary>Sorts a hand to play from: what chops in front, twos at the end.</summary>
    public static SpecialCardsFinder.Result SortCardsSpecial(Card[] cards) =>
        SortSpecial(cards, static (special, rest, twos) => [.. special, .. rest, .. twos]);

    /// <summary>Sorts what a loser still holds: the costliest in front.</summary>
    public static SpecialCardsFinder.Result SortCardsSpecialForEndGame(Card[] cards) =>
        SortSpecial(cards, static (special, rest, twos) => [.. twos, .. special, .. rest]);

    static SpecialCardsFinder.Result SortSpecial(Card[] cards, Func<IEnumerable<Card>, IEnumerable<Card>, IEnumerable<Card>, Card[]> arrange)
    {
        var result = SpecialCardsFinder.getHeoAndSpecialCards(cards);
        var sorted = arrange(CardsOf(FourPairs, FourSame, ThreePairs), result.remaingCards, CardsOf(Heo_Black, Heo_Red));
        if (sorted.Length == cards.Length) sorted.CopyTo(cards, 0);
        else SortCards(cards);
        return result;

        IEnumerable<Card> CardsOf(params LastFinishedPunishment[] kinds) => result.sets.Where(set => kinds.Contains(set.kind)).SelectMany(static set => set.cards);
    }
}
