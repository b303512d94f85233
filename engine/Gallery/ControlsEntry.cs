namespace Tolvix.Engine;

static class ControlsEntry
{
    [GalleryEntry("controls", "resting", "open", "writing")]
    static void Show(SceneObject stage, string state)
    {
        var all = Templates.Instantiate("GalleryControls", stage);
        if (state == "open") all.Find("Mode")!.Get<Dropdown>()!.Open();
        if (state != "writing") return;
        var name = all.Find("Name")!.Get<TextInput>()!;
        name.Focus();
        World.Current.Input.Type("Nguyễn Văn Ổn");
    }
}
