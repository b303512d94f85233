/*
 * Plays the own hand of thirteen cards by finger, mouse and keys against a sample match, and
 * checks what is selected, where cards lie and what is left. Each test begins with Deal, which
 * signs in, opens the table and waits until the hand can be used. Cards are then named by their
 * place from left to right, which shifts as soon as one is played. The match confirms no move by
 * itself: a test sends the confirmation, or another player's move, through match.Play. Waiting
 * times matter, because cards fly and close up over several frames.
 */
using Microsoft.Xna.Framework.Input;

namespace Tolvix.Tests;

/// <summary>The own hand under a finger: 3 4 5 6 7 8 9 10 J Q K A 2.</summary>
public sealed class OwnHandTests : UITest
{
    readonly SampleMatch match = new();

    /// <summary>
    /// Exists only once the table scene is there, so nothing that uses it may be called before
    /// Deal.
    /// </summary>
    static TLMN2MyPlayerView Me => TLMN2GameSceneComponents.I!.MyPlayerView;

    /// <summary>Those in the hand, from left to right.</summary>
    static MyCardView[] Cards =>
        [.. Me.CardContainer.GetAllInChildren<MyCardView>().Where(static card => card.Host.ActiveInTree).OrderBy(static card => card.Host.Parent!.SiblingIndex)];

    /// <summary>Their places in the hand.</summary>
    static int[] Selected => [.. Cards.Index().Where(static card => card.Item.Data!.Card!.IsSelected).Select(static card => card.Index)];

    [Fact]
    public void A_tap_takes_a_card_or_puts_it_back()
    {
        Deal(0);
        Tap(2);
        Assert.Equal([2], Selected);
        Tap(4);
        Assert.Equal([2, 4], Selected);
        Tap(2);
        Assert.Equal([4], Selected);
        // Where the raised card stands above its neighbour.
        Touch(PlaceOf(4, 0.8f, 1.15f), PlaceOf(4, 0.8f, 1.15f));
        Assert.Empty(Selected);
    }

    [Fact]
    public void The_first_tap_takes_what_beats_the_table()
    {
        // Seat 3 leads, so there is something on the table to beat when the turn comes to the own
        // player.
        Deal(3);
        match.Play(3, 0, SetKind.Chain, 44, 52, 63);
        PlayUntil(() => Sees("@[Button] Play"));
        Play(1);
        Tap(5);
        Assert.Equal(3, Selected.Length);
        Assert.Contains(5, Selected);
        // The next tap was on its way when they rose; the one after it is meant as it is.
        var other = Selected.First(static card => card != 5);
        Tap(other);
        Assert.Equal(3, Selected.Length);
        Tap(other);
        Assert.Equal(2, Selected.Length);
    }

    [Fact]
    public void A_swipe_takes_exactly_what_it_went_over()
    {
        Deal(0);
        // Chosen only to show that a swipe replaces the selection: card 12 is gone afterwards.
        Tap(12);
        Touch(PlaceOf(1), PlaceOf(4));
        Assert.Equal([1, 2, 3, 4], Selected);
        // From right to left works the same way, and the cards from the last swipe are dropped.
        Touch(PlaceOf(7), PlaceOf(6));
        Assert.Equal([6, 7], Selected);
        // The finger comes back before it is lifted.
        Touch(PlaceOf(1), PlaceOf(5), PlaceOf(2));
        Assert.Equal([1, 2], Selected);
        // Beside the cards.
        Touch(new Vector2(0, 100), new Vector2(0, 100));
        Assert.Empty(Selected);
    }

    [Fact]
    public void A_card_under_the_mouse_rises_a_little_and_can_be_taken_there()
    {
        Deal(0);
        World.Input.Pointer = PlaceOf(3);
        Play(0.3);
        // Hovering lifts the card without selecting it, so the lift and the selection have to be
        // told apart.
        Assert.Equal([3], Cards.Index().Where(static card => card.Item.Lift > 0).Select(static card => card.Index));
        Assert.Empty(Selected);
        // Just above the top edge of the card at rest, a place that belongs to it only while it is
        // raised.
        World.Input.Pointer = PlaceOf(3, 0.2f, 1.03f);
        Play(0.3);
        Touch(PlaceOf(3, 0.2f, 1.03f));
        Assert.Equal([3], Selected);
        World.Input.Pointer = new Vector2(0, 100);
        Play(0.3);
        // With the pointer away only the selected card stays up, at its full selected height and
        // not with a hover lift added.
        Assert.Equal(Cards[3].SelectedY, Assert.Single(Cards, static card => card.Lift > 0).Lift);
    }

    [Fact]
    public void Played_cards_leave_at_once_from_where_they_lie()
    {
        Deal(0);
        Tap(0);
        // Read before the click, because the card is no longer among Cards afterwards.
        var place = Cards[0].GetCardObject().Rect.Position;
        Click("@[Button] Play");
        // Checked before the match has said anything, so the hand does not wait for the server to
        // let a card go.
        Assert.Equal(12, Cards.Length);
        var air = TLMN2GameSceneComponents.I!.TableView.PlayCardVFX.AboveHand!;
        var flying = Assert.Single(air.GetAllInChildren<CardView>());
        Assert.InRange(Vector2.Distance(place, flying.Rect.Position), 0, 60);
        Play(1);
        Assert.Empty(air.GetAllInChildren<CardView>());
    }

    [Fact]
    public void Cards_that_the_server_refuses_come_back()
    {
        Deal(0);
        Touch(PlaceOf(0), PlaceOf(2));
        match.IsRefusing = true;
        Click("@[Button] Play");
        Play(2);
        Assert.Equal(13, Cards.Length);
        match.IsRefusing = false;
        // After the refusal the hand must be usable again: a hint and a second play have to go
        // through.
        Click("@[Button] Suggest");
        Click("@[Button] Play");
        Play(1);
        Assert.True(Cards.Length < 13);
    }

    [Fact]
    public void Cards_come_back_when_somebody_else_was_faster()
    {
        Deal(0);
        Tap(0);
        Click("@[Button] Play");
        Play(1);
        Assert.Equal(12, Cards.Length);
        // Seat 1 has played in the meantime and the own move was never confirmed, so the card
        // returns to the hand and only the other player's lies on the table.
        match.Play(1, 2, SetKind.Single, 43);
        Play(2);
        Assert.Equal(13, Cards.Length);
        Assert.Single(OnTable());
    }

    [Fact]
    public void A_page_over_the_table_hides_nothing_that_happens_meanwhile()
    {
        Deal(0);
        Tap(0);
        // Has to be read before Play is clicked, while the card is still selected; the ids are
        // turned into the form that the match takes.
        var card = TLMN2Data.I.Data!.MainPlayer!.GetCurrentSet()!.GetCardIds().Select(TLMN2Utils.FromLegacy_CardId).ToArray();
        Click("@[Button] Play");
        Play(0.1);
        UI.Show<ShopController>(UIMode.FullScreen);
        Play(1);
        UI.Hide<ShopController>();
        Play(1);
        // The confirmation for a card that left the hand before the page opened. It must end up on
        // the table once, neither doubled nor back in the hand.
        match.Play(0, 1, SetKind.Single, card);
        Play(2);
        Assert.Equal(12, Cards.Length);
        Assert.Single(OnTable());
    }

    [Fact]
    public void Keys_take_the_hint_or_choose_cards_and_play_them()
    {
        Deal(0);
        // Space takes the card in focus, Right goes to its neighbour and Up takes that one as
        // well; below, Down puts each of them back.
        Press(Keys.Space, Keys.Right, Keys.Up);
        Assert.Equal(2, Selected.Length);
        Press(Keys.Down, Keys.Left, Keys.Down);
        Assert.Empty(Selected);
        Press(Keys.H);
        Assert.NotEmpty(Selected);
        Press(Keys.Enter);
        Play(1);
        Assert.True(Cards.Length < 13);
    }

    [Fact]
    public void What_is_left_closes_up_after_every_move()
    {
        Deal(0);
        for (var i = 0; i < 4; i++)
        {
            // Takes the second card each time, so the gap opens inside the hand and not at its
            // edge.
            Tap(1);
            var card = TLMN2Data.I.Data!.MainPlayer!.GetCurrentSet()!.GetCardIds().Select(TLMN2Utils.FromLegacy_CardId).ToArray();
            Click("@[Button] Play");
            // Much shorter than the flight, so the confirmation arrives while the card is still in
            // the air.
            Play(0.05);
            match.Play(0, 1, SetKind.Single, card);
            Play(1.5);
            Assert.Equal(12 - i, Cards.Length);
            Assert.Single(Steps());
            // The other three pass in turn, 1 to 2, 2 to 3 and 3 to 0, which brings the move back
            // to the own player.
            for (var seat = 1; seat < 4; seat++)
            {
                match.Pass(seat, (seat + 1) % 4);
                Play(1);
            }
        }
    }

    [Theory]
    [InlineData(2368, 1776)]
    [InlineData(2368, 1332)]
    [InlineData(2520, 1080)]
    public void Thirteen_cards_fill_the_width_between_the_corners(int width, int height)
    {
        Deal(0);
        // The canvas changes after the deal, so a hand that is already laid out has to be spread
        // anew.
        World.CanvasSize = new Vector2(width, height);
        Play(0.5);
        Assert.Single(Steps());
        Assert.InRange(Steps()[0], 60, 130);
        foreach (var card in Cards)
        {
            // The middle of the area in which a card takes a touch must lead to that card and not
            // to a neighbour lying over it.
            var hit = HitTest.Find(card.IntersectRect!.ToWorld(card.IntersectRect.Min + card.IntersectRect.Size / 2));
            Assert.StartsWith(card.Host.Parent!.Path, hit!.Path);
        }
        var (left, right) = (Cards[0].Rect, Cards[^1].Rect);
        var (plate, button) = (See("Plate").Rect, See("@[Button] Pass").Rect);
        // The hand may neither overlap the plate nor leave more than a twelfth of the width free:
        // 210 at a width of 2520. The same holds for the button on the right.
        Assert.InRange(left.ToWorld(left.Min).X - plate.ToWorld(plate.Min + plate.Size).X, 0, width / 12f);
        Assert.InRange(button.ToWorld(button.Min).X - right.ToWorld(right.Min + right.Size).X, 0, width / 12f);
    }

    [Fact]
    public void While_the_player_thinks_a_frame_allocates_nothing()
    {
        Deal(0);
        Play(2);
        // Until all sounds are loaded.
        Await(() =>
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            // Ten frames make up one round, and one round without a single byte allocated on this
            // thread is enough. The tiny steps keep game time almost still, so little can happen
            // in between.
            for (var frame = 0; frame < 10; frame++) World.Step(0.001);
            return GC.GetAllocatedBytesForCurrentThread() == before;
        });
    }

    [Fact]
    public void Talking_does_not_touch_the_cards()
    {
        Deal(0);
        Tap(2);
        Click("@[Button] Chat");
        PlayUntil(() => Sees("QUICK_CHAT_1"));
        // A tap beside the cards clears the selection, but one on the chat must not count as such.
        Click("QUICK_CHAT_1");
        Assert.Equal([2], Selected);
        Tap(3);
        Assert.Equal([2, 3], Selected);
    }

    /// <summary>What lies in the middle.</summary>
    static CardView[] OnTable() => [.. TLMN2GameSceneComponents.I!.TableView.PlayCardVFX.Host.GetAllInChildren<CardView>().Where(static card => card.Host.ActiveInTree)];

    /// <summary>
    /// The distances between neighbouring places, rounded and without repeats. Places at 0, 90 and
    /// 180 give just 90, so a single value means that the hand is evenly spread.
    /// </summary>
    static float[] Steps()
    {
        var places = Cards.Select(static card => card.Host.Parent!.Rect.AnchoredPosition.X).ToArray();
        return [.. places.Zip(places.Skip(1), static (left, right) => MathF.Round(right - left)).Distinct()];
    }

    /// <summary>
    /// The default of 0.2 aims at the left part of a card, which the next one does not cover. Up
    /// counts from the bottom edge, and more than 1 is above the card.
    /// </summary>
    static Vector2 PlaceOf(int card, float across = 0.2f, float up = 0.5f)
    {
        var rect = Cards[card].Rect;
        return rect.ToWorld(rect.Min + rect.Size * new Vector2(across, up));
    }

    void Tap(int card) => Touch(PlaceOf(card), PlaceOf(card));

    /// <summary>A finger that goes down, moves on and is lifted.</summary>
    void Touch(params Vector2[] way)
    {
        World.Input.Pointer = way[0];
        World.Input.Buttons = PointerButtons.Left;
        World.Step();
        // Visits the first point again, so the finger rests there before it moves on; each stop
        // lasts long enough to be noticed.
        foreach (var point in way)
        {
            World.Input.Pointer = point;
            Play(0.06);
        }
        World.Input.Buttons = PointerButtons.None;
        Play(0.5);
    }

    /// <summary>
    /// Brings the table to a settled hand, with the given seat to lead. The match must be served
    /// and open before the spawner looks for a table, and the cards are dealt only once the scene
    /// exists to receive them.
    /// </summary>
    void Deal(int first)
    {
        SampleServer.SignIn();
        Services.Serve<ITLMN2Server>(match);
        match.Open(4);
        TLMN2GameSpawner.QuickPlay();
        PlayUntil(static () => TLMN2GameSceneComponents.I != null);
        match.Deal(first);
        // The play button shows only when the own player, seat 0, is to move; for another seat a
        // full hand is the sign.
        PlayUntil(() => first > 0 ? Cards.Length == 13 : Sees("@[Button] Play"));
        Play(1);
    }
}
