/*
 * Shows the SampleControls template at rest, with its dropdown open, or with two lines of text
 * being selected by simulated keys.
 */
using Microsoft.Xna.Framework.Input;

namespace Tolvix.Engine;

static class ControlsEntries
{
    [GalleryEntry("controls", "resting", "open", "writing")]
    static void Show(SceneObject stage, string state)
    {
        var all = Templates.Instantiate("SampleControls", stage);
        if (state == "open") all.Find("Mode")!.Get<Dropdown>()!.Open();
        if (state != "writing") return;
        var message = all.Find("Message")!.Get<TextInput>()!;
        message.Text = "Tối nay tám giờ gặp nhau ở chợ đêm nhé, mang theo đèn lồng!\nAi đến muộn phải mời cả bọn ăn chè.";
        message.Focus();
        message.Caret = 12;
        // Shift stays down through both Down presses; ReleaseAll then keeps it from staying held
        // for whatever uses this input next.
        World.Current.Input.Press(Keys.LeftShift);
        World.Current.Input.Press(Keys.Down);
        World.Current.Input.Press(Keys.Down);
        World.Current.Input.ReleaseAll();
    }
}
