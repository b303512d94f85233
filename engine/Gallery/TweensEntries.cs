/*
 * Shows two groups of endless tweens: a star on a track for each ease, and gifts that each move in
 * another way. The four-argument Show places a titled gift in a grid and hands it to the given
 * action, which starts the tween. Add and AddText make the pictures and captions for both groups.
 */
namespace Tolvix.Engine;

/// <summary>Every ease on its way to and fro, and the things that can be moved.</summary>
static class TweensEntries
{
    const float Way = 760;

    [GalleryEntry("tweens")]
    static void Show(SceneObject stage)
    {
        GallerySheet.Fill(stage, "#3A1650");
        // Taken from the enum, so a new ease gets its row by itself.
        var eases = Enum.GetValues<Ease>();
        for (var i = 0; i < eases.Length; i++)
        {
            var y = 490 - i * 54;
            AddText(stage, eases[i].ToString(), -1040, y);
            var track = Add(stage, "ui/track", -480, y, Way + 50);
            // Replaces the height that Add derived from the sprite. The track is 50 longer than
            // the way, which leaves room for half a star, 23, at each end.
            track.Rect.SizeDelta = new Vector2(Way + 50, 30);
            // Runs from -860 to -100 and back.
            Add(stage, "icons/star", -480 - Way / 2, y, 46).Host.TweenAnchoredX(-480 + Way / 2, 1.6f).SetEase(eases[i]).SetLoops(-1, yoyo: true);
        }

        Show(stage, "Tỉ lệ", 0, gift => gift.TweenScale(1.4f, 0.8f).SetLoops(-1, yoyo: true));
        // Needs no yoyo: after 360 degrees the gift looks as it did at the start, so the restart
        // does not jump.
        Show(stage, "Xoay", 1, gift => gift.TweenRotation(new Vector3(0, 0, 360), 2).SetEase(Ease.InOutCubic).SetLoops(-1));
        Show(stage, "Lật", 2, gift => gift.TweenRotation(new Vector3(20, 180, 0), 1.2f).SetLoops(-1, yoyo: true));
        Show(stage, "Mờ dần", 3, gift => gift.TweenOpacity(0.1f, 0.8f).SetLoops(-1, yoyo: true));
        Show(stage, "Màu", 4, gift => gift.Get<Image>()!.TweenColor(Colors.Parse("#FF6B62"), 0.8f).SetLoops(-1, yoyo: true));
        Show(stage, "Kích thước", 5, gift => gift.TweenSize(new Vector2(210, 120), 0.8f).SetLoops(-1, yoyo: true));
        // All targets are worked out here, before anything moves, so they count from the starting
        // position: right, up, then home. The turn is inserted at 0.8, when the first two moves
        // are over, and ends with the third at 1.4.
        Show(stage, "Chuỗi", 6, gift => new Sequence(gift)
            .Append(gift.TweenLocalPosition(gift.Rect.LocalPosition + new Vector2(60, 0), 0.4f))
            .Append(gift.TweenLocalPosition(gift.Rect.LocalPosition + new Vector2(60, 60), 0.4f))
            .Append(gift.TweenLocalPosition(gift.Rect.LocalPosition, 0.6f).SetEase(Ease.OutBack))
            .Insert(0.8f, gift.TweenRotation(new Vector3(0, 0, 90), 0.6f))
            .SetLoops(-1, yoyo: true));
    }

    static void Show(SceneObject stage, string title, int index, Action<SceneObject> move)
    {
        // Four to a row: index 5 is in the second column of the second row, at 450, -120.
        var at = new Vector2(160 + index % 4 * 290, 300 - index / 4 * 420);
        AddText(stage, title, at.X, at.Y - 190);
        // The gift is placed and sized before the action runs, as the sequence reads its position.
        move(Add(stage, "icons/gift", at.X, at.Y, 150).Host);
    }

    static Image Add(SceneObject stage, string sprite, float x, float y, float width)
    {
        var image = new SceneObject(sprite, stage) { Rect = { AnchoredPosition = new Vector2(x, y) } }.Add<Image>();
        image.Sprite = Sprites.Get(sprite);
        // Keeps the sprite's proportions: one of 100 by 200 shown 150 wide becomes 300 high.
        image.Rect.SizeDelta = image.Sprite.Size * (width / image.Sprite.Size.X);
        return image;
    }

    static void AddText(SceneObject stage, string text, float x, float y)
    {
        var label = new SceneObject("text", stage) { Rect = { AnchoredPosition = new Vector2(x, y) } }.Add<Label>();
        (label.Text, label.FontSize, label.Color) = (text, 28, Colors.Parse("#FFF4DC"));
    }
}
