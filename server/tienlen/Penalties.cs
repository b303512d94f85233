/*
 * Prices twos and bombs by passing cards to SpecialCardsFinder and translating its finds through
 * one table of names and multipliers. Worth sums them for a set on the table, which Mind also
 * weighs as a prize, while Left lists them for a hand.
 */
using static Tolvix.Protocol.TLMN2Modals;

namespace Tolvix.Server;

/// <summary>What twos and bombs cost, in stakes: whoever had them chopped, or is left with them in the end.</summary>
static class Penalties
{
    /// <summary>
    /// Find indexes this directly, so a kind that the finder returns without an entry here throws.
    /// </summary>
    static readonly Dictionary<LastFinishedPunishment, (string Name, float Worth)> kinds = new()
    {
        [LastFinishedPunishment.Heo_Black] = (TLMN2JailKind.BlackHeo, 0.5f),
        [LastFinishedPunishment.Heo_Red] = (TLMN2JailKind.RedHeo, 1),
        [LastFinishedPunishment.ThreePairs] = (TLMN2JailKind.ThreeChainPairs, 1.5f),
        [LastFinishedPunishment.FourSame] = (TLMN2JailKind.FourSame, 2),
        [LastFinishedPunishment.FourPairs] = (TLMN2JailKind.FourChainPairs, 3),
    };

    public static int CountTwos(JailCardData[]? left) =>
        left?.Count(static found => found.kind is TLMN2JailKind.BlackHeo or TLMN2JailKind.RedHeo) ?? 0;

    /// <summary>
    /// Finds worth 0.5 and 1 make 1.5; a set without finds is worth 0.
    /// </summary>
    public static float Worth(ICardSet set) => Find(set.Cards).Sum(static found => found.multiplier);

    public static JailCardData[] Left(Hand hand) => Find(ToCards(hand.Cards, hand.Player));

    static JailCardData[] Find(Card[] cards) =>
    [
        .. SpecialCardsFinder.getHeoAndSpecialCards(cards).sets.Select(static found => new JailCardData
        {
            kind = kinds[found.kind].Name,
            multiplier = kinds[found.kind].Worth,
            cardIds = CardSets.Ids(found.cards),
        }),
    ];
}
