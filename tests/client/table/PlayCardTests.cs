/*
 * Checks how PlayCardVFX lays played sets on the table: their order, dimming and place, and how
 * they are cleared. PlaySet plays a set from a seat to its end and returns the topmost card, while
 * Set builds the set that goes with the card ids. OnTable reads the card views in the order of the
 * scene's children, so the latest set comes last.
 */
namespace Tolvix.Tests;

public sealed class PlayCardTests : TableTest
{
    PlayCardVFX Cards => Table.Find<PlayCardVFX>();

    /// <summary>From the lowest up.</summary>
    CardView[] OnTable => [.. Cards.Container.GetAllInChildren<CardView>()];

    [Fact]
    public void The_latest_set_lies_bright_on_three_darker_ones()
    {
        // Six pairs with the values 3 to 8. Only the last four stay, 5 to 8, and of their eight
        // cards the first six are dimmed.
        for (var value = 3; value < 9; value++) PlaySet(value % 4, SetKind.Pair, 100 + value, 300 + value);
        Play(3);
        Assert.Equal([105, 305, 106, 306, 107, 307, 108, 308], OnTable.Select(static card => card.Data!.Card!.Identify));
        Assert.Equal([true, true, true, true, true, true, false, false], OnTable.Select(static card => card.Data!.IsDimColor));
        Assert.All(OnTable, card => Assert.Equal(Cards.TableHole.Scale, card.Rect.Scale.X, 0.001));
        // The server's word on a set that is shown already.
        PlaySet(1, SetKind.Pair, 308, 108);
        Assert.Equal(8, OnTable.Length);

        var sweep = Table.StartRoutine(Cards.Cleanup(true));
        PlayUntil(() => !sweep.IsRunning, 2);
        Assert.Empty(OnTable);
    }

    [Fact]
    public void The_first_set_lies_in_the_middle_and_so_do_twos()
    {
        Assert.Equal(0, Aside(PlaySet(1, SetKind.Single, 109)));
        Assert.True(Aside(PlaySet(1, SetKind.Single, 110)) > 50);
        // 115 is a two and goes to the middle, though other cards lie there already.
        Assert.Equal(0, Aside(PlaySet(2, SetKind.Single, 115)));
        Play(3);
        // One two on another pushes it far away.
        PlaySet(3, SetKind.Single, 415);
        Play(3);
        Assert.InRange(Aside(OnTable[^2]), 49, 52);

        float Aside(CardView card) => Vector2.Distance(card.Rect.AnchoredPosition, Cards.TableHole.Rect.AnchoredPosition);
    }

    [Fact]
    public void A_table_that_is_cleared_at_once_stays_so()
    {
        // Four of a kind has a special animation, so both the flight and the animation are cut off
        // when the table is reset after 0.4 seconds.
        Table.StartRoutine(Cards.PlayCards(Seats[2], Set(SetKind.FourSame, 105, 205, 305, 405), SetKind.FourSame, Seats[2].GetPlayCardConfig([105, 205, 305, 405]), true));
        Play(0.4);
        Cards.ResetForHotResume();
        // A resumed table shows its last set without any movement.
        var shown = Table.StartRoutine(Cards.PlayCards(null, Set(SetKind.Single, 112), SetKind.Single, [new(112, new())], false));
        // Without animation the routine ends in its first step, before any frame is played.
        Assert.False(shown.IsRunning);
        var place = OnTable.Single().Rect.AnchoredPosition;
        // Time for the interrupted play to move the card or show its animation, if anything of it
        // had survived the reset.
        Play(3);
        Assert.Equal((place, false), (OnTable.Single().Rect.AnchoredPosition, Cards.AnimSpecial.Host.ActiveSelf));
    }

    [Fact]
    public void What_is_no_card_is_not_played()
    {
        // The set passed along is a proper one, so the refusal comes from the ids to fly. They
        // split into 5 and 2, and 1 and 2, while the cards played in the other tests have 1 to 4
        // in front and values from 3 to 15.
        foreach (var id in new[] { 502, 102 })
        {
            Table.StartRoutine(Cards.PlayCards(Seats[1], Set(SetKind.Single, 103), SetKind.Single, Seats[1].GetPlayCardConfig([id]), true));
            ExpectError("can not fly invalid card");
        }
        Assert.Empty(OnTable);
    }

    /// <summary>
    /// An id holds both parts of a card: 415 gives 415 % 100 = 15 and 415 / 100 = 4.
    /// </summary>
    static ICardSet Set(SetKind kind, params int[] cards) => SetBase.CreateSet([.. cards.Select(static id => new Card(id % 100, id / 100))], [kind])!;

    CardView PlaySet(int seat, SetKind kind, params int[] cards)
    {
        var play = Table.StartRoutine(Cards.PlayCards(Seats[seat], Set(kind, cards), kind, Seats[seat].GetPlayCardConfig(cards), true));
        PlayUntil(() => !play.IsRunning, 3);
        Play(0.1);
        return OnTable[^1];
    }
}
