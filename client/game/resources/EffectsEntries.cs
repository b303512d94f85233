/*
 * Draws a gallery sheet of looping skeleton animations. The state chooses between the skins of
 * "words", each playing "idle", and the animations of the listed skeletons. Both become one list
 * of skeleton, animation and skin, which the loop spreads over a grid with a name in each cell.
 */
namespace Tolvix.Game;

static class EffectsEntries
{
    static readonly string[] names =
    [
        "bag", "bottle", "burst", "card-effects", "card-effects-below", "clock", "collected", "deck", "egg", "gift", "hammer", "level-up", "pack",
        "stamp", "throws", "versus", "vip", "wheel", "wheel-back", "wheel-front",
    ];

    /// <summary>Every movement of what is no character, or everything that can be said over a seat.</summary>
    [GalleryEntry("effects", "movements", "words")]
    static void Show(SceneObject stage, string state)
    {
        GallerySheet.Fill(stage, "#4A2A72");
        var words = SkeletonData.Get("words")!;
        (SkeletonData Data, string Animation, string Skin)[] all = state == "words"
            ? [.. words.Skins.Select(skin => (words, "idle", skin.Name))]
            : [.. names.Select(SkeletonData.Get).OfType<SkeletonData>().SelectMany(static data => data.Animations.Select((animation, index) => (data, animation.Name, SkinOf(data, index))))];
        var columns = state == "words" ? 9 : 14;
        // The row count is rounded up: 20 entries in 9 columns give (20 + 8) / 9 = 3 rows, each
        // about 357 high.
        var cell = new Vector2(2350f / columns, 1070f / ((all.Length + columns - 1) / columns));
        for (var i = 0; i < all.Length; i++)
        {
            // The cell's centre, counted from the middle of a 2350 by 1070 area.
            var place = new Vector2((i % columns + 0.5f) * cell.X - 1175, 535 - (i / columns + 0.5f) * cell.Y);
            var graphic = new SceneObject(all[i].Data.Name, stage) { Rect = { AnchoredPosition = place + new Vector2(0, 8), SizeDelta = cell - new Vector2(40, 44) } }.Add<SkeletonGraphic>();
            graphic.Data = all[i].Data;
            graphic.InitialSkin = all[i].Skin;
            graphic.Play(all[i].Animation, true);
            GallerySheet.AddName(stage, place, cell, state == "words" ? all[i].Skin : $"{all[i].Data.Name}: {all[i].Animation}");
        }
    }

    /// <summary>Each movement in another skin.</summary>
    static string SkinOf(SkeletonData data, int index)
    {
        // The index wraps round: with three skins besides "default", animation 4 gets skin 1. With
        // none, the name is empty.
        var skins = data.Skins.Where(static skin => skin.Name != "default").ToArray();
        return skins.Length == 0 ? "" : skins[index % skins.Length].Name;
    }
}
