/*
 * Translates hands written as card faces into card numbers and checks what the rules make of them:
 * points and kind for player and dealer, the outcome between two hands, and the moves a hand
 * allows. Cards does the translation for the tests of whole hands, while the test of single cards
 * starts from raw numbers. Nothing is shared, so each row stands alone.
 */
using static Tolvix.Protocol.XDServerModals;

namespace Tolvix.Tests;

public sealed class HandTests
{
    // Cards are written as on their faces; "?" lies face down. Players need 16 and dealers 15 to stop.
    [Theory]
    [InlineData("A K", "21 Blackjack", "21 Blackjack")]
    [InlineData("10 A", "21 Blackjack", "21 Blackjack")]
    [InlineData("A A", "21 DoubleAces", "21 DoubleAces")]
    [InlineData("A 9", "20 Generic", "20 Generic")]
    [InlineData("A 5", "16 Generic", "16 Generic")]
    [InlineData("A 3", "14 Bust", "14 Bust")]
    [InlineData("8 7", "15 Bust", "15 Generic")]
    [InlineData("A A 9", "21 Generic", "21 Generic")]
    [InlineData("A A A", "13 Bust", "13 Bust")]
    [InlineData("A 5 9", "15 Bust", "15 Generic")]
    [InlineData("A J Q", "21 Generic", "21 Generic")]
    [InlineData("K Q J", "30 Bust", "30 Bust")]
    [InlineData("2 3 4 A", "10 Bust", "10 Bust")]
    [InlineData("5 5 5 A", "16 Generic", "16 Generic")]
    [InlineData("2 2 3 3 4", "14 Charlie", "14 Charlie")]
    [InlineData("2 2 3 4 10", "21 Charlie", "21 Charlie")]
    [InlineData("2 2 3 5 10", "22 Bust", "22 Bust")]
    [InlineData("A ?", "1000 Bust", "1000 Bust")]
    [InlineData("", "0 None", "0 None")]
    public void Hands_count(string hand, string player, string dealer)
    {
        Assert.Equal((player, dealer), (Count(false), Count(true)));

        string Count(bool isDealer)
        {
            var (points, kind) = XDUtils.GetPoints(isDealer, Cards(hand));
            // Judge has to agree with GetPoints for the same role. The empty hand is left out
            // here, so its row rests on GetPoints alone.
            if (hand != "") Assert.Equal(new XDPointInfo(points, kind), CardsResult.Judge(isDealer, Cards(hand)).GetPontInfo());
            return $"{points} {kind}";
        }
    }

    /// <summary>
    /// The outcome is seen from the dealer's side. Two hands of 15 give "Bigger", as 15 is enough
    /// for a dealer but not for a player; 14 against 25 is equal, as both are bust. Between two
    /// hands of five cards the lower sum wins, 18 against 20.
    /// </summary>
    [Theory]
    [InlineData("A A", "A K", "Bigger")]
    [InlineData("A K", "2 2 3 4 10", "Bigger")]
    [InlineData("2 2 3 4 4", "A J Q", "Bigger")]
    [InlineData("10 8", "10 10", "Smaller")]
    [InlineData("2 3 4 4 5", "2 3 4 4 7", "Bigger")]
    [InlineData("10 8", "9 9", "Equally")]
    [InlineData("8 7", "8 7", "Bigger")]
    [InlineData("10 4", "K Q 5", "Equally")]
    [InlineData("A K", "A 10", "Equally")]
    public void The_dealer_is_compared_with_each_player(string dealer, string player, string outcome) =>
        Assert.Equal(outcome, $"{XDUtils.XDCompare(Cards(dealer), true, Cards(player), false)}");

    [Theory]
    [InlineData("10 4", true, false)]
    [InlineData("10 6", true, true)]
    [InlineData("A J Q", false, true)]
    [InlineData("A K", false, true)]
    [InlineData("K Q 5", false, false)]
    [InlineData("2 2 3 3 4", false, true)]
    public void A_hand_says_what_its_player_may_do(string hand, bool canHit, bool canStand)
    {
        var verdict = CardsResult.Judge(false, Cards(hand));
        Assert.Equal((canHit, canStand), (verdict.canHit, verdict.canStand));
    }

    /// <summary>
    /// On the wire 14 becomes 1 and 15 becomes 2, while 13 stays. The way back must restore the
    /// whole number, hundreds included.
    /// </summary>
    [Theory]
    [InlineData(114, 1)]
    [InlineData(415, 2)]
    [InlineData(213, 13)]
    public void Cards_keep_their_face_on_the_way(int card, int onTheWire)
    {
        var sent = CardData.FromTlmnCard(card);
        Assert.Equal((onTheWire, card), (sent.value, sent.ToTlmnCard().Identify));
        Assert.True(new CardData().ToTlmnCard("linh").IsAnonymoust);
    }

    /// <summary>
    /// The position gives the first argument, running from 1 to 4, so "A A" becomes two different
    /// aces. An empty string gives an empty array, and a face that is neither listed nor a number
    /// throws.
    /// </summary>
    static int[] Cards(string hand) =>
    [
        .. hand.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(static (face, index) => Card.GetCardId(index % 4 + 1, face switch
        {
            "A" => 14,
            "K" => 13,
            "Q" => 12,
            "J" => 11,
            "2" => 15,
            "?" => 1,
            _ => int.Parse(face),
        })),
    ];
}
