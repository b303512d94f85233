/*
 * Lets a player's hand be selected from, and suggests sets to play from it. Selection lives in
 * each CardData.IsSelected; the methods work on Card objects made anew from the hand, so changing
 * those leaves the hand as it was. Suggestions only return a set and select nothing.
 */
namespace Tolvix.Protocol;

public static partial class TLMN2Modals
{
    public sealed partial class PlayerData
    {
        public List<Card> GetUnUsedCards() => [.. (cards ?? []).Select(static card => card.ToLegacy(null, false))];

        public List<Card> GetSelectedCards() => [.. (cards ?? []).Where(static card => card.IsSelected).Select(card => card.ToLegacy(id, false))];

        public List<Card> SelectCards(int[]? legacyIds)
        {
            // Sets the mark on each card, so cards that aren't listed lose it and null deselects
            // everything. For other players nothing changes.
            if (IsMainPlayer) foreach (var card in cards ?? []) card.IsSelected = legacyIds?.Contains(card.LegacyId) == true;
            else GameLogger.I.Log("[Player][SelectCards] Only player them self can perform the select action.");
            return GetSelectedCards();
        }

        public ICardSet? GetCurrentSet() => SetBase.CreateSet([.. GetSelectedCards()], SetBase.AllKinds);

        public ICardSet? SuggestedSet(ICardSet targetSet, int legacyId)
        {
            var hand = GetUnUsedCards();
            return hand.Find(card => card.Identify == legacyId) is { } chosen ? new BiggerCardSetFinder(hand, chosen, targetSet).FindSuitableSet() : null;
        }

        /// <summary>
        /// The query is lazy, so the search stops at the first card that yields a set.
        /// </summary>
        public ICardSet? SuggestedSet(ICardSet? targetSet) => targetSet == null
            ? null
            : GetUnUsedCards().Order(CardComparer.I).Select(card => SuggestedSet(targetSet, card.Identify)).FirstOrDefault(static set => set != null);

        public ICardSet? SuggestFirstTurn(bool refreshTable)
        {
            Card[] hand = [.. GetUnUsedCards().Order(CardComparer.I)];
            ICardSet? alone = null, combination = null, loneTwo = null, twos = null, bomb = null;
            // Math.Min keeps the range valid for an empty hand.
            foreach (var card in refreshTable ? hand[..Math.Min(1, hand.Length)] : hand)
            {
                var sets = SpecialCardsFinder.GetAllPossibleSets(hand, card.Identify)!;
                // A card with a single possible set fits no combination, so leading it breaks
                // nothing up.
                if (sets is [var single])
                {
                    if (single.IsHeo()) loneTwo ??= single;
                    else alone ??= single;
                }
                foreach (var set in sets.Skip(1))
                {
                    if (set.IsHeo()) twos ??= set;
                    else if (!set.IsSpecialSet()) combination ??= set;
                    // The first bomb stays, except that four of a kind replaces four pairs.
                    if (set.IsSpecialSet() && (bomb == null || bomb.Kind == SetKind.FourPairs && set.Kind == SetKind.FourSame)) bomb = set;
                }
            }
            return alone ?? combination ?? loneTwo ?? twos ?? bomb;
        }

        public ICardSet? TryGetFourPairsChain()
        {
            var byValue = SpecialCardsFinder.GroupByValue(GetUnUsedCards());
            // Starts at J, Q, K, A and moves down, so the first hit is the highest chain and twos
            // are never part of it.
            for (var start = (int)CardValue.J; start >= (int)CardValue.Ba; start--)
            {
                var values = byValue[start..(start + 4)];
                if (values.All(static cards => cards.Length >= 2)) return new SetFourPairs([.. values.SelectMany(static cards => cards[^2..])]);
            }
            return null;
        }

        /// <summary>
        /// Without a chain the comparison is null, which is not Bigger, so the answer is false.
        /// </summary>
        public bool CanForceTakenTurn(ICardSet? target) => target != null && (target.IsHeo() || target.IsSpecialSet())
            && TryGetFourPairsChain()?.CompareSet(target) == CompareResult.Bigger;
    }
}
