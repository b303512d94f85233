/*
 * Shows the GalleryLayout template as the entry "layout".
 */
namespace Tolvix.Engine;

static class LayoutEntry
{
    [GalleryEntry("layout")]
    static void Show(SceneObject stage) => Templates.Instantiate("GalleryLayout", stage);
}
