/*
 * Plays Tiến lên hands straight on TienLenMatch, without server or clock, and compares turns,
 * places, chops and debts with what is written beside them. The large theory reads a stake mode,
 * the hands and the moves from strings, replays the moves through Pass and Play, and presses the
 * match into one line of text or takes the code of a Refusal. Other tests hold what a chop costs,
 * how long a turn id stays good, and which hands win at the deal. Each match depends on the moves
 * before it, so a changed move shifts whose turn the next one finds.
 */
using Tolvix.Server;

namespace Tolvix.Tests;

public sealed class TienLenMatchTests
{
    /// <summary>Hands and moves by player, "-" for a pass; then who may act, or how it ended.</summary>
    [Theory]
    [InlineData("1234", "3♠ 9 | 4 10 | 5 J", "a9", "error.first_turn_play_smallest_card")]
    [InlineData("1234", "3♠ 9 9 | 4 10 J | 5 J 2", "a3", "b")]
    [InlineData("1234", "3♠ 9 9 | 4 10 J | 5 J 2", "a3 b4 c5 a- b10 c-", "b leads")]
    [InlineData("1234", "3♠ 9 9 | 4 10 J | 5 J 2", "a3 b- c5 a9", "c")]
    [InlineData("1234", "3♠ 9 9 | 4 10 J | 5 J 2", "a3 b4 c- c5", "error.not_your_turn")]
    [InlineData("1234", "3♠ 9 9 | 4 10 J | 5 J 2", "a3 b4 c- a9 b-", "a leads")]
    [InlineData("1234", "3♠ 9 9 | 4 10 J | 5 J 2", "a-", "error.leader_can_not_pass")]
    [InlineData("1234", "3♠ 9 9 | 4 10 J | 5 J 2", "a3 b3", "error.cards_not_in_hand")]
    [InlineData("1234", "3♠ 9 9 | 4 10 J | 5 J 2", "a3 b4,10", "code_set_is_incompatible")]
    [InlineData("1234", "3♠ 9 9 | 4 10 J | 5 J 2", "a3 b10 c5", "code_set_is_smaller")]
    // Who has fewer cards than any answer needs is passed over.
    [InlineData("1234", "3♠ 4 5 6 7 9 | 5 6 7 8 9 J | 10 10 J", "a3,4,5,6,7", "b")]
    [InlineData("1234", "3♠ 4 5 6 7 9 | 10 J | 10 J Q", "a3,4,5,6,7", "a leads")]
    // Four pairs in a row chop a two even after a pass, at any moment, or when all others have passed.
    [InlineData("1234", "3♠ 2♠ K | 5 5 6 6 7 7 8 8 9 | 4 J J J J", "a3 b- c4 a2♠", "c, b chops")]
    [InlineData("1234", "3♠ 2♠ K | 5 5 6 6 7 7 8 8 9 | 4 J J J J", "a3 b- c4 a2♠ b-", "c")]
    [InlineData("1234", "3♠ 2♠ K | 5 5 6 6 7 7 8 8 9 | 4 J J J J", "a3 b- c4 a2♠ b5,5,6,6,7,7,8,8", "b leads")]
    [InlineData("1234", "3♠ 2♠ K | 5 5 6 6 7 7 8 8 9 | 4 J J J J", "a3 b- c4 a2♠ c-", "b chops")]
    [InlineData("1234", "3♠ 2♠ K | 5 5 6 6 7 7 8 8 9 | 4 J J J J", "a3 b- c4 a2♠ c- b-", "a leads")]
    [InlineData("1234", "3♠ 2♠ K | 5 5 6 6 7 7 8 8 9 | 4 J J J J", "a3 b- c4 a2♠ c- b9", "code_set_is_incompatible")]
    [InlineData("1234", "3♠ 2♠ K | 5 5 6 6 7 7 8 8 9 | 4 J J J J", "a3 b- c4 a2♠ c- b5,5,6,6,7,7,8,8", "b leads")]
    // The last cards of a finisher pass the lead on, unless they are beaten.
    [InlineData("1234", "3♠ 9 | 4 10 J | 5 J Q", "a3 b4 c5 a9 b- c-", "b leads")]
    [InlineData("1234", "3♠ 9 | 4 10 J | 5 J Q", "a3 b4 c5 a9 b- cJ", "c leads")]
    // Places; who hasn't played at all is caught.
    [InlineData("nhatantat", "3♠ 9 | 4 10 J | 5 J Q", "a3 b4 c- a9", "a1 b4 c4!: b>a100 c>a200")]
    [InlineData("demla", "3♠ 9 | 4 10 J | 5 J Q", "a3 b4 c- a9", "a1 b4 c4!: b>a200 c>a2600")]
    [InlineData("nhatantat", "3♠ 9 | 4 2♥ 2♠ | 5 J Q", "a3 b4 c5 a9", "a1 b4 c4: b>a250 c>a100")]
    [InlineData("1234", "3♠ 9 | 4 10 | 5 J | 6 Q 2♠", "a3 b4 c5 d6 a9 b10 cJ", "a1 b2 c3 d4: c>b50 d>a100 d>c50")]
    [InlineData("1234", "3♠ 9 | 4 10 | 5 J Q | 6 K", "a3 b4 c- d- a9", "a1 b2 c4! d4!: c>a200 d>a200")]
    public void Turns_places_and_debts_follow_the_rules(string mode, string hands, string moves, string outcome)
    {
        // The amounts in the rows belong to a stake of 100. The mode also decides through
        // EndsWithFirst how long the match runs: after "a9" empties the hand of a, the rows for
        // nhatantat and demla are over and settled, while in a row for 1234 the others play on
        // until "b leads".
        var stakes = new Stakes(mode, 100);
        var names = "abcd";
        // Names go by position, so the first hand is a, the second b, and a fifth would run past
        // the end of names.
        var match = new TienLenMatch([.. hands.Split('|').Select((cards, index) => new Hand(names[index].ToString(), Cards.Wire(cards)))], null, stakes.EndsWithFirst);
        var result = "";
        // A refusal stops the replay at the move that caused it and becomes the result, so a row
        // expects either a state or an error code in the same string.
        try
        {
            foreach (var move in moves.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            {
                // The first letter is the player and the rest his cards, so "b4,10" lets b play a
                // four and a ten together.
                var hand = match.Find(move[..1])!;
                if (move[1..] == "-") match.Pass(hand);
                else match.Play(hand, Held(hand, move[1..]));
            }
            // A finished match reads as player and rank, "!" for a frozen hand, then the debts
            // sorted as text so that their order can't matter: "a1 b4 c4!: b>a100 c>a200". A
            // running one names the actor, with " leads" when there is no Target to beat, and then
            // the choppers: "c, b chops". When nobody is the actor, the choppers stand alone, as
            // in "b chops".
            result = match.IsOver
                ? string.Join(" ", match.Hands.Select(static hand => $"{hand.Player}{hand.Rank}{(hand.IsFrozen ? "!" : "")}")) + ": "
                    + string.Join(" ", stakes.Of(match).Select(static debt => $"{debt.From}>{debt.To}{debt.Amount}").Order())
                : string.Join(", ", match.Hands.Where(hand => hand == match.Actor).Select(hand => hand.Player + (match.Target == null ? " leads" : "")).Concat(match.Choppers.Select(static hand => $"{hand.Player} chops")));
        }
        catch (Refusal refusal)
        {
            result = refusal.Code;
        }
        Assert.Equal(outcome, result);
    }

    [Fact]
    public void Bombs_are_paid_for_and_the_last_one_chopped_pays_for_all()
    {
        // The hands are built for two chops in a row: the three pairs 5 to 7 of b beat the two of
        // a, and the four jacks of c beat those pairs. Nobody passes, so each Play below must keep
        // the order a, b, c.
        Hand[] hands = [new("a", Cards.Wire("3♠ 2♦ K")), new("b", Cards.Wire("4 5 5 6 6 7 7 9")), new("c", Cards.Wire("8 J J J J Q"))];
        var match = new TienLenMatch(hands, null, false);
        match.Play(hands[0], Cards.Wire("3♠"));
        match.Play(hands[1], Cards.Wire("4"));
        match.Play(hands[2], Cards.Wire("8"));
        match.Play(hands[0], Cards.Wire("2♦"));
        var stakes = new Stakes("1234", 100);
        Assert.Equal(new Debt("a", "b", 100), stakes.Of(match.Play(hands[1], Cards.Wire("5 5 6 6 7 7")).Chop!));
        // The second debt runs from b, whose pairs were beaten, to c. It is 250 where the first
        // was 100, and a has no part in it.
        Assert.Equal(new Debt("b", "c", 250), stakes.Of(match.Play(hands[2], Cards.Wire("J J J J")).Chop!));
    }

    [Fact]
    public void A_move_counts_although_somebody_has_declined_to_chop_meanwhile_but_not_for_other_cards()
    {
        Hand[] hands = [new("a", Cards.Wire("3♠ 2♠ K")), new("b", Cards.Wire("5 5 6 6 7 7 8 8 9")), new("c", Cards.Wire("4 2♥ J"))];
        var match = new TienLenMatch(hands, null, false);
        match.Play(hands[0], Cards.Wire("3♠"));
        match.Pass(hands[1]);
        match.Play(hands[2], Cards.Wire("4"));
        match.Play(hands[0], Cards.Wire("2♠"));
        // Taken while c is to act and b, who has passed, may still chop the two. The pass of b
        // below leaves c the actor and this id current, so a move that c sent before he heard of
        // it still counts. Once c has played 2♥ there are other cards to beat, and the id is
        // refused.
        var turn = match.TurnId;
        match.Pass(hands[1]);
        Assert.Equal((hands[2], true, false), (match.Actor, match.IsCurrent(turn), match.IsCurrent(turn - 1)));
        match.Play(hands[2], Cards.Wire("2♥"));
        Assert.False(match.IsCurrent(turn));
    }

    /// <summary>
    /// Each row gives thirteen cards and the kind of win they make, or null. The last one has a
    /// triple and four pairs in a row, 3 to 6, one pair short of FiveChainPairs.
    /// </summary>
    [Theory]
    [InlineData("3 4 5 6 7 8 9 10 J Q K A 2", "DragonChain")]
    [InlineData("3♠ 3♣ 5♠ 5♣ 6♠ 8♠ 8♣ 9♠ J♠ J♣ K♠ A♠ 2♠", "SameColor")]
    [InlineData("3♠ 4♥ 5♠ 6♦ 7♠ 9♥ 10♠ J♦ K♠ 2 2 2 2", "FourHeo")]
    [InlineData("3 3 4 4 5 5 6 6 7 7 9♥ J♦ K♥", "FiveChainPairs")]
    [InlineData("3 3 5 5 7 7 9 9 J J K K 2♥", "SixPairs")]
    [InlineData("3 3 3 3 5♠ 7♥ 8♠ 9♦ J♠ Q♥ K♠ A♦ 2♠", "TolvixBomb")]
    [InlineData("3 3 3 4 4 5 5 6 6 7♥ 9♥ J♦ 2♥", null)]
    public void Some_hands_win_at_the_deal(string cards, string? kind)
    {
        var hand = new Hand("a", Cards.Wire(cards));
        Assert.Equal(kind, InstantWin.Find([hand], isFirst: true)?.Kind);
        // Among these kinds the same cards are tried again for TolvixBomb with isFirst false,
        // where they win nothing.
        if (kind == "TolvixBomb") Assert.Null(InstantWin.Find([hand], isFirst: false));
    }

    /// <summary>Cards of the hand by their values.</summary>
    static int[] Held(Hand hand, string words)
    {
        // A copy from which every card found is taken away, so that "5,5,6,6" gives two different
        // fives and not the same one twice.
        var free = hand.Cards.ToList();
        return [.. words.Split(',').Select(word =>
        {
            var card = Cards.Wire(word)[0];
            // A word with a suit means exactly that card, held or not. Without one, the first free
            // card with the same value is taken, as dividing by 10 drops the suit. If there is
            // none, Find gives 0, which is how "b3" reaches Play as a card b doesn't have and ends
            // in error.cards_not_in_hand.
            var held = word[^1] is '♠' or '♣' or '♦' or '♥' ? card : free.Find(other => other / 10 == card / 10);
            free.Remove(held);
            return held;
        })];
    }
}
