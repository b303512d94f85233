/*
 * Opens the wardrobe in the gallery, either with the sample inventory or with one entry per
 * configured skin.
 */
namespace Tolvix.Game;

static class WardrobeEntries
{
    /// <summary>A few things, and nearly everything there is.</summary>
    [GalleryEntry("wardrobe", "few", "full")]
    static void Show(SceneObject stage, string state)
    {
        SampleServer.SignIn();
        if (state == "full")
        {
            // Read before the inventory is replaced, so that the same clothes stay on in the full
            // one.
            var worn = InventoryData.I.GetUserEquipedSkins(false);
            SampleServer.Serve("api/me/inventories", GlobalApp.Resolve<IConfigAll>().ConfigSkin.Records.Select(skin => new UserInventoryItem { id = $"{skin.Id}", itemId = skin.Id, itemQuantity = 1, isUsing = worn.Contains(skin.Id) }).ToArray());
            InventoryData.I.Load(true);
        }
        SampleApp.Show<ClothesDetail>(stage);
    }
}
