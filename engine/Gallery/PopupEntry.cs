/*
 * Builds the GalleryControls template, then GalleryPopup on the same stage.
 */
namespace Tolvix.Engine;

static class PopupEntry
{
    [GalleryEntry("popup")]
    static void Show(SceneObject stage)
    {
        Templates.Instantiate("GalleryControls", stage);
        Templates.Instantiate("GalleryPopup", stage);
    }
}
