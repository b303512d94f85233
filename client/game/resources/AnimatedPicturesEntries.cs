/*
 * Lays out a gallery sheet of animated pictures. The state picks the holders and the animation
 * that each one plays; their ids are flattened into one list, and each id gets a cell of a grid.
 * Show asks the holder for the skeleton, and Add turns the answer into a graphic in that cell.
 */
namespace Tolvix.Game;

static class AnimatedPicturesEntries
{
    /// <summary>Every id that a skeleton shows, and the effects around a character.</summary>
    [GalleryEntry("animated-items", "pictures", "effects")]
    static void Show(SceneObject stage, string state)
    {
        SampleApp.Open();
        var back = new SceneObject("Back", stage).Add<Image>();
        back.Rect.Stretch();
        back.Color = Colors.Parse("#4A2A72");
        (AssetSkinSkeletonBase? Holder, string Animation)[] kinds = state == "effects"
            ? [(AssetCharacterBackgrounds.I, "Idle"), (AssetCharacterForegrounds.I, "AppearFx")]
            : [(AssetAvatars.I, "Idle"), (AssetAvatarFrames.I, "animation"), (AssetMedals.I, "animation"), (AssetRankMedals.I, "animation")];
        var all = kinds.SelectMany(kind => kind.Holder!.Items.SelectMany(static item => item.Skins).Select(id => (kind.Holder, kind.Animation, Id: id))).ToArray();
        var cell = state == "effects" ? new Vector2(370, 640) : new Vector2(220, 250);
        var columns = state == "effects" ? 6 : 10;
        foreach (var (index, picture) in all.Index())
        {
            // Centres the grid on the stage: with 25 pictures in 10 columns the first lies at
            // (-4.5 * 220, 1 * 250) = (-990, 250).
            var place = new Vector2((index % columns - (columns - 1) / 2f) * cell.X, ((all.Length - 1) / columns / 2f - index / columns) * cell.Y);
            if (state == "effects") Add(stage, place, cell, SkeletonData.Get("character"), "festival", "Idle");
            // The answer may come after the loop has moved on, so the callback holds this round's
            // own place and picture.
            picture.Holder!.Get(picture.Id, skeleton => Add(stage, place, cell, skeleton, picture.Id, picture.Animation));
        }
    }

    static void Add(SceneObject stage, Vector2 place, Vector2 size, SkeletonData? skeleton, string skin, string animation)
    {
        var graphic = new SceneObject(skin, stage) { Rect = { AnchoredPosition = place, SizeDelta = size * 0.9f } }.Add<SkeletonGraphic>();
        (graphic.Data, graphic.InitialSkin, graphic.StartingAnimation) = (skeleton, skin, animation);
        graphic.Initialize(true);
    }
}
