/*
 * Draws gallery pages from the game's configuration, after SampleApp.Open and with the resolved
 * IConfigAll. One page turns bots, legends or backgrounds into arrays of skin ids and puts each on
 * a figure; the other shows items as pictures with their descriptions. Both lay out their cells
 * with PlaceOf.
 */
namespace Tolvix.Game;

/// <summary>The authored outfits, worn, and the pictures of all other items.</summary>
static class OutfitsEntries
{
    const int Columns = 8;
    static readonly Vector2 Cell = new(280, 500);

    [GalleryEntry("outfits", "bots", "legends", "backgrounds")]
    static void ShowOutfits(SceneObject stage, string state)
    {
        SampleApp.Open();
        var config = GlobalApp.Resolve<IConfigAll>();
        // Any state but the two named ones shows the bots. A legend without a full set becomes an
        // empty outfit and so keeps its cell, and a background is added to the default set.
        int[][] outfits = state switch
        {
            "legends" => [.. config.ConfigLegendSet.Records.Select(set => config.ConfigLegendSet.GetLegendSets(set.Id, out _, out var full) ? full! : [])],
            "backgrounds" => [.. config.ConfigSkin.Records.Where(static skin => skin.Type == SkinType.Backgrounds).Select(static skin => (int[])[.. DefaultSkins.GetDefaultSet(), skin.Id])],
            _ => [.. config.ConfigBotClothes.Records.Select(static bot => bot.SkinSet.SplitNumbers<int>())],
        };
        foreach (var (index, outfit) in outfits.Index())
        {
            var figure = new SceneObject("Figure", stage) { Rect = { AnchoredPosition = PlaceOf(index, outfits.Length, Columns, Cell), SizeDelta = Cell * 0.95f } }.Add<SkeletonGraphic>();
            // An outfit that can't be put on is logged, and the page goes on with the next one.
            if (!config.ConfigSkin.ApplySkinToSkeleton(figure, SkeletonData.Get("character"), outfit, out var error)) Log.Error(error!);
        }
    }

    [GalleryEntry("items", "others", "skins")]
    static void ShowItems(SceneObject stage, string state)
    {
        SampleApp.Open();
        // "skins" keeps the items that are skins; any other state keeps those that are not.
        var items = GlobalApp.Resolve<IConfigAll>().ConfigItem.Records.Where(item => InventoryConst.IsSkin(item.Id) == (state == "skins")).ToArray();
        var cell = new Vector2(124, 118);
        foreach (var (index, item) in items.Index())
        {
            // The name reaches 66 below the picture's middle and the picture 42 above it, so 12
            // upwards centres the pair in its cell.
            var place = PlaceOf(index, items.Length, 18, cell) + new Vector2(0, 12);
            var picture = new SceneObject(item.Name, stage) { Rect = { AnchoredPosition = place, SizeDelta = new(84) } }.Add<Image>();
            (picture.Sprite, picture.KeepsAspect) = (AssetItems.GetAnyItemFromId(item.Id), true);
            var name = new SceneObject("Name", picture.Host) { Rect = { AnchoredPosition = new(0, -54), SizeDelta = new(120, 24) } }.Add<Label>();
            (name.Text, name.FontSize, name.SmallestFontSize) = (item.Description, 18, 10);
        }
    }

    /// <summary>In rows about the middle.</summary>
    static Vector2 PlaceOf(int index, int count, int columns, Vector2 cell)
    {
        // Holds the last column and row, counted from zero. Ten items in 8 columns give (7, 1), so
        // index 9 lies at (1 - 3.5, 0.5 - 1) cells, which is (-700, -250) for cells of 280 by 500.
        // A short last row still starts at the left.
        var last = new Vector2(Math.Min(count, columns) - 1, (count - 1) / columns);
        return new Vector2(index % columns - last.X / 2, last.Y / 2 - index / columns) * cell;
    }
}
