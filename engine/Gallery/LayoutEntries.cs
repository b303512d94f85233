/*
 * Shows the SampleLayout template as the entry "layout".
 */
namespace Tolvix.Engine;

static class LayoutEntries
{
    [GalleryEntry("layout")]
    static void Show(SceneObject stage) => Templates.Instantiate("SampleLayout", stage);
}
