/*
 * Shows the still pictures of the item table, or those of legendary sets followed by single skins,
 * in one grid. The state decides which list is gathered, and one loop then places it.
 */
namespace Vostrel.Game;

static class PicturesEntry
{
    [GalleryEntry("item-pictures", "items", "outfits")]
    static void Show(SceneObject stage, string state)
    {
        var back = new SceneObject("back", stage).Add<Image>();
        back.Rect.Stretch();
        back.Color = Colors.Parse("#4A2A72");
        var (config, pictures) = (GlobalApp.Resolve<IConfigAll>(), new List<Sprite?>());
        // Skins are left out here because the other state shows them.
        if (state == "items") pictures.AddRange(config.ConfigItem.Records.Where(static item => !InventoryConst.IsSkin(item.Id)).Select(static item => AssetItems.GetAnyItemFromId(item.Id)));
        else
        {
            pictures.AddRange(config.ConfigLegendSet.Records.Select(static set => AssetLegendSetThumbnails.I!.GetItem(set.Id)));
            pictures.AddRange(config.ConfigSkin.Records.Select(static skin => AssetItems.GetAnyItemFromId(skin.Id)));
        }
        for (var i = 0; i < pictures.Count; i++)
        {
            // Rows hold 18 pictures: number 19 lands at (-1110 + 130, 480 - 118) = (-980, 362).
            var image = new SceneObject("picture", stage) { Rect = { AnchoredPosition = new Vector2(-1110 + i % 18 * 130, 480 - i / 18 * 118), SizeDelta = new Vector2(104) } }.Add<Image>();
            (image.Sprite, image.KeepsAspect) = (pictures[i], true);
        }
    }
}
