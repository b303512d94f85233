/*
 * Draws three kinds of gallery sheet: a template of the whole look, the playing cards, and the
 * drawings found under the art folder. The string parameter of a method takes one of the values
 * listed after the name in its attribute and picks the layout or the folder. Positions are
 * computed from the middle of the stage, so x and y run to both sides of zero.
 */
namespace Tolvix.Game;

/// <summary>The look as a whole, to be held against the picture that it was drawn after.</summary>
static class LookEntries
{
    /// <summary>
    /// ShowDeck indexes this by row, so the order here is the order of the rows from the top.
    /// </summary>
    static readonly string[] suits = ["spade", "club", "diamond", "heart"];

    [GalleryEntry("look")]
    static void Show(SceneObject stage) => Templates.Instantiate("SampleLook", stage);

    /// <summary>All cards, those with pictures enlarged, and hands as small as the program shows them.</summary>
    [GalleryEntry("deck", "all", "pictures", "hands")]
    static void ShowDeck(SceneObject stage, string part)
    {
        GallerySheet.Fill(stage, "#157A5E");
        string[] values = part == "pictures" ? ["J", "Q", "K", "A", "2"] : ["3", "4", "5", "6", "7", "8", "9", "10", "J", "Q", "K", "A", "2"];
        float[] widths = [184, 130, 92, 62];
        for (var row = 0; row < 4; row++)
            for (var i = 0; i < values.Length; i++)
            {
                // Thirteen values are centred by i - 6, so "all" runs from x = -1080 to 1080.
                // "pictures" puts two suits on one line: row 0 takes the places -4.5 to -0.5 and
                // row 1 takes 0.5 to 4.5, each times 234. Hands advance by 0.54 of a card's width,
                // so neighbours overlap.
                var (width, x, y) = part switch
                {
                    "all" => (174f, (i - 6) * 180f, 393f - row * 262),
                    "pictures" => (226f, (i + row % 2 * 5 - 4.5f) * 234, row < 2 ? 170f : -170f),
                    _ => (widths[row], (i - 6) * widths[row] * 0.54f, 380f - row * 230),
                };
                // Hands change suit with each card: row 1 begins with club, diamond, heart, spade.
                var suit = suits[part == "hands" ? (row + i) % 4 : row];
                var image = new SceneObject(values[i], stage) { Rect = { AnchoredPosition = new Vector2(x, y), SizeDelta = new Vector2(width, width * 1.39f) } }.Add<Image>();
                image.Sprite = Sprites.Get($"cards/face?value={values[i]}&suit={suit}{(suit is "diamond" or "heart" ? "&ink=#D92B3F" : "")}");
            }
    }

    [GalleryEntry("drawings", "icons", "hero", "ui", "cards", "scene", "throw", "emoji", "character")]
    static void ShowDrawings(SceneObject stage, string folder)
    {
        GallerySheet.Fill(stage, "#4A2A72");
        var root = Assets.PathOf("art");
        // Paths become sprite names: relative to the art root, without extension, with forward
        // slashes on every system. Sorting keeps the sheet the same from run to run, as the file
        // system promises no order.
        var names = Directory.EnumerateFiles(Path.Combine(root, folder), "*.svg", SearchOption.AllDirectories)
            .Select(file => Path.ChangeExtension(Path.GetRelativePath(root, file), null).Replace('\\', '/')).Order().ToArray();
        // 2.2 is about 2340 / 1060, so cells come out nearly square. With 40 drawings: the root of
        // 88 is 9.4, hence 10 columns, 4 rows and cells of 234 by 265.
        var columns = (int)MathF.Ceiling(MathF.Sqrt(names.Length * 2.2f));
        var cell = new Vector2(2340f / columns, 1060f / ((names.Length + columns - 1) / columns));
        for (var i = 0; i < names.Length; i++)
        {
            var place = new Vector2((i % columns + 0.5f) * cell.X - 1170, 530 - (i / columns + 0.5f) * cell.Y);
            var image = new SceneObject(names[i], stage) { Rect = { AnchoredPosition = place + new Vector2(0, 10) } }.Add<Image>();
            image.Sprite = Sprites.Get(names[i]);
            image.KeepsAspect = true;
            // Needs the sprite set above. Taking the smaller size keeps small drawings from being
            // enlarged, and the 40 left free in height make room for the name.
            image.Rect.SizeDelta = Vector2.Min(cell - new Vector2(10, 40), image.Sprite.Size);
            GallerySheet.AddName(stage, place, cell, names[i][(folder.Length + 1)..]);
        }
    }
}
