/*
 * Draws two gallery pages from the game's configs: characters in whole outfits, and the pictures
 * of items with their descriptions. Both open the sample app first, since the configs are resolved
 * from it. Both then place their entries with PlaceOf, which centres a grid on the stage.
 */
namespace Vostrel.Game;

/// <summary>The authored outfits, worn, and the pictures of all other items.</summary>
static class OutfitsEntry
{
    const int Columns = 8;
    static readonly Vector2 Cell = new(280, 500);

    [GalleryEntry("outfits", "bots", "legends")]
    static void ShowOutfits(SceneObject stage, string state)
    {
        SampleApp.Open();
        var config = GlobalApp.Resolve<IConfigAll>();
        // A legend without a full set becomes an empty outfit, so it still takes its place in the
        // grid.
        int[][] outfits = state == "legends"
            ? [.. config.ConfigLegendSet.Records.Select(set => config.ConfigLegendSet.GetLegendSets(set.Id, out _, out var full) ? full! : [])]
            : [.. config.ConfigBotClothes.Records.Select(static bot => bot.SkinSet.SplitNumbers<int>())];
        foreach (var (index, outfit) in outfits.Index())
        {
            var figure = new SceneObject("Figure", stage) { Rect = { AnchoredPosition = PlaceOf(index, outfits.Length, Columns, Cell), SizeDelta = Cell * 0.95f } }.Add<SkeletonGraphic>();
            // An outfit that can't be applied is logged, and the others are still drawn.
            if (!config.ConfigSkin.ApplySkinToSkeleton(figure, SkeletonData.Get("character"), outfit, out var error)) Log.Error(error!);
        }
    }

    [GalleryEntry("items")]
    static void ShowItems(SceneObject stage)
    {
        SampleApp.Open();
        var items = GlobalApp.Resolve<IConfigAll>().ConfigItem.Records.Where(static item => item.Thumb != "").ToArray();
        var cell = new Vector2(150, 165);
        foreach (var (index, item) in items.Index())
        {
            // Moved up by 16 to leave room for the name below the picture.
            var place = PlaceOf(index, items.Length, 15, cell) + new Vector2(0, 16);
            var picture = new SceneObject(item.Name, stage) { Rect = { AnchoredPosition = place, SizeDelta = new(108) } }.Add<Image>();
            (picture.Sprite, picture.KeepsAspect) = (Sprites.Get(item.Thumb), true);
            var name = new SceneObject("Name", picture.Host) { Rect = { AnchoredPosition = new(0, -68), SizeDelta = new(148, 30) } }.Add<Label>();
            (name.Text, name.FontSize, name.SmallestFontSize) = (item.Description, 20, 12);
        }
    }

    /// <summary>In rows about the middle.</summary>
    static Vector2 PlaceOf(int index, int count, int columns, Vector2 cell)
    {
        // Holds the last column and row, both from 0. The divisions by columns are whole-number
        // ones. Ten entries in 8 columns give (7, 1), so index 9 lands at (1 - 3.5, 0.5 - 1) =
        // (-2.5, -0.5) cells, and a short last row starts at the left.
        var last = new Vector2(Math.Min(count, columns) - 1, (count - 1) / columns);
        return new Vector2(index % columns - last.X / 2, last.Y / 2 - index / columns) * cell;
    }
}
