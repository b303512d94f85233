/*
 * Shows the GalleryControls template at rest, with its dropdown open, or with its message focused
 * and keys pressed on it.
 */
using Microsoft.Xna.Framework.Input;

namespace Tolvix.Engine;

static class ControlsEntry
{
    [GalleryEntry("controls", "resting", "open", "writing")]
    static void Show(SceneObject stage, string state)
    {
        var all = Templates.Instantiate("GalleryControls", stage);
        if (state == "open") all.Find("Mode")!.Get<Dropdown>()!.Open();
        if (state != "writing") return;
        var message = all.Find("Message")!.Get<TextInput>()!;
        message.Text = "Tối nay tám giờ vào bàn 120 nhé, mang theo nhiều vàng vào!\nAi đến muộn phải xào bài cả buổi.";
        message.Focus();
        message.Caret = 12;
        // Shift has to come first, so that it is held during both Down presses, and ReleaseAll
        // must follow them to leave no key down.
        World.Current.Input.Press(Keys.LeftShift);
        World.Current.Input.Press(Keys.Down);
        World.Current.Input.Press(Keys.Down);
        World.Current.Input.ReleaseAll();
    }
}
