/*
 * Runs the card rules over hands written as text: what a set is, which set beats which, how a hand
 * is sorted and what a player is advised to play. Cards turns the text into Card objects and the
 * results back into text, so an expected string fixes the order of the cards as well as the cards
 * themselves. SetBase.CreateSet with AllKinds recognises the sets, both here and inside Cards.Set.
 * The tests of leads and of four pairs go through a PlayerData that got its hand the way a game
 * start delivers it.
 */
using static Tolvix.Protocol.CompareResult;

namespace Tolvix.Tests;

public sealed class CardSetTests
{
    /// <summary>
    /// CreateSet may give null for cards that form no set, which is read as Invalid here. A two
    /// never joins a run: 3 to A is a chain of twelve cards, but Q K A 2 is nothing, and K K A A 2
    /// 2 are no three pairs. Runs of pairs stop at four, so five pairs are Invalid.
    /// </summary>
    [Theory]
    // What cards are together, in whatever order they lie.
    [InlineData("2♥", SetKind.Single)]
    [InlineData("5 5", SetKind.Pair)]
    [InlineData("5 7", SetKind.Invalid)]
    [InlineData("5 5 5", SetKind.ThreeSame)]
    [InlineData("2 2 2 2", SetKind.FourSame)]
    [InlineData("7 5 6", SetKind.Chain)]
    [InlineData("3 4 5 6 7 8 9 10 J Q K A", SetKind.Chain)]
    [InlineData("Q K A 2", SetKind.Invalid)]
    [InlineData("Q 2 K A", SetKind.Invalid)]
    [InlineData("3 4 6", SetKind.Invalid)]
    [InlineData("3 3 4 4", SetKind.Invalid)]
    [InlineData("5 3 4 3 5 4", SetKind.ThreePairs)]
    [InlineData("3 3 4 4 6 6", SetKind.Invalid)]
    [InlineData("Q Q K K A A", SetKind.ThreePairs)]
    [InlineData("K K A A 2 2", SetKind.Invalid)]
    [InlineData("J J Q Q K K A A", SetKind.FourPairs)]
    [InlineData("3 3 4 4 5 5 6 6 7 7", SetKind.Invalid)]
    [InlineData("", SetKind.Invalid)]
    public void Cards_are_recognised(string cards, SetKind kind) =>
        Assert.Equal(kind, SetBase.CreateSet(Cards.Of(cards), SetBase.AllKinds)?.Kind ?? SetKind.Invalid);

    /// <summary>
    /// Each side is dealt on its own, so the same card may lie on both. Suits rise in the order ♠ ♣
    /// ♦ ♥, which makes 4♠ Smaller than 4♣. Invalid means that the two sets can't be compared, not
    /// that the played one is lower.
    /// </summary>
    [Theory]
    // A higher set of the same kind and size wins; the highest card counts, then its suit.
    [InlineData("4♠", "3♥", Bigger)]
    [InlineData("4♠", "4♣", Smaller)]
    [InlineData("2♠", "A♥", Bigger)]
    [InlineData("5♠ 5♥", "5♣ 5♦", Bigger)]
    [InlineData("5 6 7♥", "5 6 7♣", Bigger)]
    [InlineData("5 6 7", "3 4 5", Bigger)]
    [InlineData("5 6 7 8", "3 4 5", Invalid)]
    [InlineData("7 7 7", "6 6 6", Bigger)]
    [InlineData("2 2 2", "A A A", Bigger)]
    [InlineData("3 3 4 4 5 5 6 6", "4 4 5 5 6 6 7 7", Smaller)]
    // Different kinds don't meet ...
    [InlineData("5", "4 4", Invalid)]
    [InlineData("5 5 5", "4 4", Invalid)]
    [InlineData("4 4 4 4", "A", Invalid)]
    [InlineData("3 3 4 4 5 5", "A A", Invalid)]
    [InlineData("3 3 4 4 5 5 6 6", "3 4 5 6 7 8 9 10", Invalid)]
    // ... but for the sets that chop: a two,
    [InlineData("3 3 4 4 5 5", "2♥", Bigger)]
    [InlineData("3 3 3 3", "2♥", Bigger)]
    [InlineData("3 3 4 4 5 5 6 6", "2♥", Bigger)]
    // two twos,
    [InlineData("3 3 4 4 5 5", "2 2", Invalid)]
    [InlineData("3 3 3 3", "2 2", Bigger)]
    [InlineData("3 3 4 4 5 5 6 6", "2 2", Bigger)]
    // not three,
    [InlineData("3 3 3 3", "2 2 2", Invalid)]
    [InlineData("3 3 4 4 5 5 6 6", "2 2 2", Invalid)]
    // and each other.
    [InlineData("3 3 3 3", "J J Q Q K K", Bigger)]
    [InlineData("3 3 4 4 5 5 6 6", "J J Q Q K K", Bigger)]
    [InlineData("3 3 4 4 5 5 6 6", "2 2 2 2", Bigger)]
    [InlineData("J J Q Q K K", "3 3 3 3", Invalid)]
    [InlineData("2 2 2 2", "3 3 4 4 5 5 6 6", Invalid)]
    // The other way round nothing chops.
    [InlineData("2♥", "3 3 4 4 5 5", Invalid)]
    [InlineData("2 2", "3 3 3 3", Invalid)]
    public void A_set_beats_another(string played, string onTable, CompareResult result)
    {
        Assert.Equal(result, Cards.Set(played).CompareSet(Cards.Set(onTable)));
        // Only a win is checked in reverse. What comes back may be Smaller, as for two singles, or
        // Invalid, as for a two laid on three pairs.
        if (result == Bigger) Assert.NotEqual(Bigger, Cards.Set(onTable).CompareSet(Cards.Set(played)));
    }

    [Fact]
    public void A_set_is_played_once_and_by_one_player()
    {
        var cards = Cards.Of("5 5");
        var pair = SetBase.CreateSet(cards, SetBase.AllKinds)!;
        Assert.True(pair.PlaySet());
        Assert.False(pair.PlaySet());
        // A new set made of the two played fives and a fresh 5♥ is refused as well, so it is the
        // cards that remember being played, not just the set object.
        Assert.False(new SetThreeSame([.. cards, .. Cards.Of("5♥")]).PlaySet());
        // 5♠ and 5♣ would be a pair, but they belong to different owners.
        Assert.Null(SetBase.CreateSet([.. Cards.Of("5♠", "linh"), .. Cards.Of("5♣", "an")], SetBase.AllKinds));
    }

    /// <summary>
    /// The set found must contain the chosen card and beat the table. With 5 6 7♠ 7♥ against 5 6
    /// 7♦, choosing the 5 leads to the 7♥, while choosing the 7♠ leads to nothing, since 5 6 7♠ is
    /// lower. Against 2♥ the four sixes are preferred to three pairs from 5 to 7, and with eights
    /// to jacks in hand all four pairs are used, though three would be enough.
    /// </summary>
    [Theory]
    // The way to beat what lies there with a certain card of the hand.
    [InlineData("5♠ 5♥ 6♣ 6♦ 7♠ 7♥", "6♣", "2♥", "5♠ 5♥ 6♣ 6♦ 7♠ 7♥")]
    [InlineData("5 5 6 6 6 6 7 7", "6♣", "2♥", "6♠ 6♣ 6♦ 6♥")]
    [InlineData("3 2♦", "2♦", "A", "2♦")]
    [InlineData("3 K", "K", "A", null)]
    [InlineData("7♠ 7♦", "7♦", "7♣ 7♥", null)]
    [InlineData("3 4 5 6 7 8", "5", "4 5 6", "5♠ 6♠ 7♠")]
    [InlineData("3 4 2", "2", "3 4 5", null)]
    [InlineData("8 8 9 9 10 10 J J", "9♠", "3 3 4 4 5 5", "8♠ 8♣ 9♠ 9♣ 10♠ 10♣ J♠ J♣")]
    [InlineData("8 8 9 9 10 10", "9♠", "3 3 4 4 5 5", "8♠ 8♣ 9♠ 9♣ 10♠ 10♣")]
    // Also when only the last suit of the highest value does it.
    [InlineData("5 6 7♠ 7♥", "5", "5 6 7♦", "5♠ 6♠ 7♥")]
    [InlineData("5 6 7♠ 7♥", "7♠", "5 6 7♦", null)]
    public void A_bigger_set_is_found(string hand, string chosen, string onTable, string? found)
    {
        var cards = Cards.Of(hand);
        // Cards.Of makes new Card objects, so the chosen card is looked up in the hand by its id.
        // Single throws if the hand doesn't hold it. A choice without a suit means ♠: "5" is 5♠.
        var card = cards.Single(card => card.Identify == Cards.Of(chosen)[0].Identify);
        Assert.Equal(found ?? "nothing", Cards.Text(new BiggerCardSetFinder(cards, card, Cards.Set(onTable)).FindSuitableSet()?.Cards));
    }

    /// <summary>
    /// The table holds one card or two, and the hand 4 5 6 7 has runs of that length through the 5.
    /// FindByPriority is asked for a chain directly, and it must not pass off such a short run as
    /// one.
    /// </summary>
    [Theory]
    [InlineData("3", "5")]
    [InlineData("3 3", "5")]
    public void No_chain_is_as_short_as_a_card_or_two(string onTable, string chosen)
    {
        var cards = Cards.Of("4 5 6 7");
        var finder = new BiggerCardSetFinder(cards, cards.Single(card => card.Identify == Cards.Of(chosen)[0].Identify), Cards.Set(onTable));
        Assert.Null(finder.FindByPriority(SetKind.Chain));
    }

    /// <summary>
    /// In the first hand the chain 3♠ 4♣ 5♦ 6♠ comes first, then the three nines, and the cards
    /// left over follow from low to high: 3♥ 5♥ 2♠. In the second the four pairs from 3 to 6 go
    /// before the four kings, and the lone 7 ends the row although it is lower than they are.
    /// </summary>
    [Theory]
    [InlineData("3♠ 3♥ 4♣ 5♦ 5♥ 6♠ 9♣ 9♦ 9♥ 2♠", "3♠ 4♣ 5♦ 6♠ 9♣ 9♦ 9♥ 3♥ 5♥ 2♠")]
    [InlineData("7 6 6 5 5 4 4 3 3 K K K K", "3♠ 3♣ 4♠ 4♣ 5♠ 5♣ 6♠ 6♣ K♠ K♣ K♦ K♥ 7♠")]
    public void A_hand_is_sorted_by_what_belongs_together(string hand, string sorted)
    {
        var cards = Cards.Of(hand);
        CardSorter.SortCardsInGameplay(ref cards, SortMethod.SinglesLast);
        Assert.Equal(sorted, Cards.Text(cards));
        // The first card is 3♠ in both rows, the lowest of the hand. Once marked as used it drops
        // out at the next sort, which is why the expected text skips one card and why the array is
        // passed by ref: it gets shorter.
        cards[0].MarkAsUsed();
        CardSorter.SortCardsInGameplay(ref cards, SortMethod.LowToHigh);
        Assert.Equal(Cards.Text(Cards.Of(hand).Order(CardComparer.I).Skip(1)), Cards.Text(cards));
    }

    /// <summary>
    /// Four pairs are looked for before fours of a kind. From 3 3 3 3 4 4 5 5 6 6 two threes go
    /// into the pairs, and 3♦ 3♥ are left over. When the threes don't touch the other pairs, as in
    /// 3 3 3 3 5 5 6 6 7 7, they stay together as four. Each two is a group of its own; twos lie
    /// last when sorted for play and first when sorted for the end.
    /// </summary>
    [Theory]
    // Twos, four pairs, fours of a kind, three pairs | to play from | to count what a loser holds.
    [InlineData("2♠ 2♥ 5 5 5 5 7 8 9", "2♠, 2♥, 5♠ 5♣ 5♦ 5♥", "5♠ 5♣ 5♦ 5♥ 7♠ 8♠ 9♠ 2♠ 2♥", "2♠ 2♥ 5♠ 5♣ 5♦ 5♥ 7♠ 8♠ 9♠")]
    [InlineData("3 3 3 3 4 4 5 5 6 6", "3♠ 3♣ 4♠ 4♣ 5♠ 5♣ 6♠ 6♣", "3♠ 3♣ 4♠ 4♣ 5♠ 5♣ 6♠ 6♣ 3♦ 3♥", "3♠ 3♣ 4♠ 4♣ 5♠ 5♣ 6♠ 6♣ 3♦ 3♥")]
    [InlineData("3 3 3 3 5 5 6 6 7 7", "3♠ 3♣ 3♦ 3♥", "3♠ 3♣ 3♦ 3♥ 5♠ 5♣ 6♠ 6♣ 7♠ 7♣", "3♠ 3♣ 3♦ 3♥ 5♠ 5♣ 6♠ 6♣ 7♠ 7♣")]
    [InlineData("2♥ 3 3 4 4 5 5 9", "2♥, 3♠ 3♣ 4♠ 4♣ 5♠ 5♣", "3♠ 3♣ 4♠ 4♣ 5♠ 5♣ 9♠ 2♥", "2♥ 3♠ 3♣ 4♠ 4♣ 5♠ 5♣ 9♠")]
    public void What_chops_is_kept_apart(string hand, string special, string toPlay, string atTheEnd)
    {
        var cards = Cards.Of(hand);
        // The call returns the groups and also reorders the given array in place, which the next
        // line checks. The sort for the end of the game then starts from that order.
        Assert.Equal(special, string.Join(", ", Card.SortCardsSpecial(cards).sets.Select(static set => Cards.Text(set.cards))));
        Assert.Equal(toPlay, Cards.Text(cards));
        Card.SortCardsSpecialForEndGame(cards);
        Assert.Equal(atTheEnd, Cards.Text(cards));
    }

    /// <summary>
    /// At a new table the lead holds the lowest card of the hand: 3 3 4 5 K opens with the pair of
    /// threes, where the K♠ would be suggested later on. A hand without a three follows the same
    /// rule, as the four fives show.
    /// </summary>
    [Theory]
    // The hand | what to lead with | at a new table.
    [InlineData("3 7 7 8", "3♠", "3♠")]
    [InlineData("3 3 4 5 K", "K♠", "3♠ 3♣")]
    [InlineData("3 3 4 5", "3♠ 3♣", "3♠ 3♣")]
    [InlineData("5 5 5 5 9 9 9 9 2", "2♠", "5♠ 5♣ 5♦ 5♥")]
    public void A_lead_is_suggested(string hand, string lead, string firstEver)
    {
        var me = Player(hand);
        Assert.Equal(lead, Cards.Text(me.SuggestFirstTurn(false)?.Cards));
        Assert.Equal(firstEver, Cards.Text(me.SuggestFirstTurn(true)?.Cards));
    }

    /// <summary>
    /// In the row with twos and aces the pairs run from J to A, because twos can't be part of them.
    /// In the last row the gap between 7 and 9 leaves three pairs in a row, which is too few.
    /// </summary>
    [Theory]
    [InlineData("5 5 6 6 7 7 8 8", "2♥", "5♠ 5♣ 6♠ 6♣ 7♠ 7♣ 8♠ 8♣")]
    [InlineData("5 5 6 6 7 7 8 8", "A♥", "5♠ 5♣ 6♠ 6♣ 7♠ 7♣ 8♠ 8♣")]
    [InlineData("2 2 A A K K Q Q J J", "2♥", "J♠ J♣ Q♠ Q♣ K♠ K♣ A♠ A♣")]
    [InlineData("5 5 6 6 7 7 9 9", "2♥", null)]
    public void Four_pairs_chop_out_of_turn(string hand, string onTable, string? pairs)
    {
        var me = Player(hand);
        Assert.Equal(pairs ?? "nothing", Cards.Text(me.TryGetFourPairsChain()?.Cards));
        // Having the pairs is not enough: the same hand that may cut in on 2♥ may not do so on A♥.
        Assert.Equal(pairs != null && onTable == "2♥", me.CanForceTakenTurn(Cards.Set(onTable)));
    }

    /// <summary>
    /// The hand is handed over as wire ids in the game start message, so the player's own
    /// conversion from ids to cards is part of what these tests cover.
    /// </summary>
    static TLMN2Modals.PlayerData Player(string hand)
    {
        var me = new TLMN2Modals.PlayerData { id = "linh", IsMainPlayer = true };
        me.OnStartGame(new() { cards = Cards.Wire(hand) });
        return me;
    }
}
