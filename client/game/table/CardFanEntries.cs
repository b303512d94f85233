/*
 * Lays out thirteen cards in a bent fan over a table, for the gallery. Show builds the backdrop
 * and calls AddCard for each card, which flies in and then listens to clicks and drags. Each card
 * keeps its own place, turn and raised state in the closures of AddCard, and Settle brings it back
 * to them after every gesture.
 */
namespace Vostrel.Game;

/// <summary>A hand of cards to play with: a click lifts a card, and one that is dragged away comes back.</summary>
static class CardFanEntries
{
    const float Spacing = 108;
    const float Bend = 0.9f;

    static readonly string[] hand = ["3 spade", "3 diamond", "4 club", "6 heart", "7 spade", "8 spade", "9 diamond", "10 heart", "J club", "Q diamond", "K heart", "A spade", "2 heart"];

    [GalleryEntry("card-fan")]
    static void Show(SceneObject stage)
    {
        Add(stage, "scene/night").Rect.Stretch(-60);
        var table = Add(stage, "scene/table");
        // One factor for both sides makes the table 2050 wide and keeps its proportions.
        table.Rect.SizeDelta *= 2050 / table.Rect.SizeDelta.X;
        table.Rect.AnchoredPosition = new Vector2(0, 30);
        for (var i = 0; i < hand.Length; i++) AddCard(stage, i);
    }

    static void AddCard(SceneObject stage, int index)
    {
        var parts = hand[index].Split(' ');
        var ink = parts[1] is "heart" or "diamond" ? "&ink=#D92B3F" : "";
        var card = Add(stage, $"cards/face?value={parts[0]}&suit={parts[1]}{ink}").Host;
        // Runs from -6 to 6 for thirteen cards, with 0 for the middle one.
        var fromMiddle = index - (hand.Length - 1) / 2f;
        var turn = -fromMiddle * Bend;
        // The square drops the outer cards on both sides alike: at -6 the place is x -648 and y
        // -368 - 36 * 0.81 = -397.16.
        var place = new Vector2(fromMiddle * Spacing, -368 - fromMiddle * fromMiddle * Bend * 0.9f);
        var isUp = index is 8 or 9 or 10;
        var glow = Add(card, "cards/glow");
        // Otherwise the glow, a child over the card, could take the pointer.
        glow.CatchesPointer = false;
        card.Rect.AnchoredPosition = new Vector2(0, 900);

        void Settle(float seconds, Ease ease)
        {
            glow.Host.SetActive(isUp);
            card.TweenAnchoredPosition(place + new Vector2(0, isUp ? 52 : 0), seconds).SetEase(ease);
            card.TweenRotation(new Vector3(0, 0, turn), seconds).SetEase(ease);
        }

        // Each card starts 0.04 seconds after the one before, the last at 0.48. Settle adds turn,
        // lift and glow only after the landing.
        card.TweenAnchoredPosition(place, 0.35f).SetDelay(0.04f * index).SetEase(Ease.OutCubic).OnComplete(() => Settle(0.2f, Ease.OutBack));
        card.Add<PointerEvents>().Clicked += _ =>
        {
            isUp = !isUp;
            Settle(0.16f, Ease.OutBack);
        };
        var drag = card.Add<DragEvents>();
        drag.Began += _ => card.TweenRotation(Vector3.Zero, 0.1f);
        drag.Moved += pointer => card.Rect.Position += pointer.Delta;
        drag.Ended += _ => Settle(0.35f, Ease.OutCubic);
    }

    static Image Add(SceneObject parent, string sprite)
    {
        var image = new SceneObject(sprite, parent).Add<Image>();
        image.Sprite = Sprites.Get(sprite);
        image.Rect.SizeDelta = new Vector2(150);
        return image;
    }
}
