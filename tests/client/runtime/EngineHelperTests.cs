/*
 * Tries the client's helpers on a scene without a player: touches, toggles, list positions, saved
 * games, the pictures a figure wears, asset packs and saved images. Input is set by hand on
 * World.Input and takes effect with World.Step. Files go into the test's own Folder or the folder
 * for saved games. Only the last part of the picture test needs a graphics device, and it ends
 * early without one.
 */
using Microsoft.Xna.Framework.Graphics;

namespace Tolvix.Tests;

/// <summary>What the client adds to the engine's controls, figures and files.</summary>
public sealed class EngineHelperTests : ClientTest
{
    [Fact]
    public void A_touch_is_told_as_down_and_up_even_when_the_window_loses_the_focus()
    {
        var calls = new List<string>();
        void Note(MouseUpDownArgs touch) => calls.Add($"{touch.IsDown} {touch.Position.X}");
        // The event is static and outlives the test, so the handler is taken off again below.
        MouseUpDownDetector.onMouseUpDown += Note;
        var detector = new SceneObject("detector").Add<MouseUpDownDetector>();
        var input = World.Input;
        input.Pointer = new Vector2(100, 50);
        input.Buttons = PointerButtons.Left;
        World.Step();
        World.Step();
        // Two frames with the button held and the pointer still give a single "down" and no move.
        Assert.Null(detector.GetTouchMove());
        input.Pointer = new Vector2(300, 50);
        World.Step();
        // A move is only there to be asked for; it isn't raised as an event, which is why the list
        // below has no "True 300".
        Assert.Equal(new MouseUpDownArgs(true, new Vector2(300, 50)), detector.GetTouchMove());
        // The button is still down at this point. Losing the focus alone ends the touch, at the
        // last position of the pointer.
        input.HasFocus = false;
        World.Step();
        MouseUpDownDetector.onMouseUpDown -= Note;
        Assert.Equal(["True 100", "False 300"], calls);
    }

    [Fact]
    public void Views_follow_their_toggle()
    {
        var host = new SceneObject("tab");
        var toggle = host.Add<Toggle>();
        var (shown, hidden) = (new SceneObject("shown", host), new SceneObject("hidden", host));
        var label = new SceneObject("label", host).Add<Image>();
        host.Add(new SelectableToggle
        {
            EnableWhenSelect = [shown],
            EnableWhenUnSelect = [hidden],
            ColorChanges = [new ChangeColorOnSelect { GraphicTarget = label, ColorSelected = Color.Gold, ColorUnSelected = Color.Gray }],
        });
        // The views are already set right when the component is added, before the toggle has
        // changed for the first time.
        Assert.Equal((false, true, Color.Gray), (shown.ActiveSelf, hidden.ActiveSelf, label.Color));
        toggle.IsOn = true;
        Assert.Equal((true, false, Color.Gold), (shown.ActiveSelf, hidden.ActiveSelf, label.Color));
    }

    [Fact]
    public void A_list_jumps_to_a_cell_unless_all_of_it_shows()
    {
        var area = new SceneObject("list") { Rect = { SizeDelta = new Vector2(400, 100) } }.Add<ScrollArea>();
        area.Content = new SceneObject("content", area.Host) { Rect = { SizeDelta = new Vector2(1400, 100) } };
        // The content is 1400 - 400 = 1000 wider than the area, so 0.32 stands for a scroll offset
        // of 320.
        Assert.Equal(0.32f, Utils.FindJumpToManual(area, 90, 20, 10, 3), 0.001f);
        // Content of 300 fits into 400, which leaves nothing to scroll; the result is 0 whatever
        // ratio is asked for.
        area.Content.Rect.SizeDelta = new Vector2(300, 100);
        Assert.Equal(0, Utils.FindJumpToByRaito(area, 0.5f));
    }

    [Fact]
    public void A_full_folder_of_saved_games_loses_its_oldest()
    {
        var folder = Utils.GetLocalSaveGamePath();
        for (var i = 0; i <= 100; i++)
        {
            // 101 is prime, so i × 37 modulo 101 gives each name once, out of step with the age: i
            // = 3 writes 10.dat. The oldest file, from i = 0, is 0.dat.
            var path = Path.Combine(folder, $"{(i * 37) % 101}.dat");
            File.WriteAllText(path, "");
            // The dates are set by hand, since files written this quickly could share the same
            // time.
            File.SetLastWriteTimeUtc(path, DateTime.UnixEpoch.AddDays(i));
        }
        // Asking for the path is what clears the folder. The second call finds 100 files and must
        // leave them alone.
        Utils.GetLocalSaveGamePath();
        Utils.GetLocalSaveGamePath();
        Assert.Equal(100, Directory.GetFiles(folder).Length);
        Assert.False(File.Exists(Path.Combine(folder, "0.dat")));
    }

    [Fact]
    public void Figures_wear_pictures_that_arrived_later()
    {
        var figure = new SceneObject("figure").Add<SkeletonGraphic>();
        figure.Data = SkeletonData.Parse("test", """
            {
              "drawings": "character/",
              "bones": [{ "name": "root", "at": [0, 0] }],
              "slots": [{ "name": "hat" }, { "name": "top" }, { "name": "prop", "attachment": "" }],
              "skins": [{ "name": "default", "attachments": { "hat": "hat/conical", "top": "top/aodai" } }]
            }
            """, problem => Assert.Fail(problem));
        figure.Initialize();
        figure.Skeleton!.SetSkin("default");
        var (conical, other) = (new Sprite("new hat", Vector2.One), new Sprite("new top", Vector2.One));
        var attacher = figure.Host.Add<AtlasRegionAttacher>();
        // The resource manager must be served before the skin provider is asked for in the next
        // line.
        App.Serve<IResourceManager>(new SceneObject("Resources").Add<BuildInResourceManager>());
        // An exclusive region keeps the picture from the figure's own data, so the new top is
        // ignored below.
        AssetSkinProvider.GetSkinProvider()!.ExclusiveRegions.Add("top");
        // The figure has no skin called "nobody's", yet the hat listed under it must still show up
        // in the default skin.
        attacher.SetInfo([
            new SetSkinInfo("default", new Dictionary<string, Sprite> { ["top"] = other }),
            new SetSkinInfo("nobody's", new Dictionary<string, Sprite> { ["hat"] = conical }),
        ]);
        // This builds the skeleton anew with the attached pictures, so the skin has to be set
        // again and the slots looked up afresh.
        figure.Initialize(true);
        figure.Skeleton!.SetSkin("default");
        Assert.Same(conical, figure.Skeleton.FindSlot("hat")!.Attachment!.Sprite);
        Assert.NotSame(other, figure.Skeleton.FindSlot("top")!.Attachment!.Sprite);

        figure.Host.Add<MultipleSpriteAttacher>().Attachers.Add(new SpriteAttacherAttrs { Slot = "prop", Sprite = other });
        // This attacher does its work in the frame, not when it is added, and it can fill a slot
        // whose attachment was empty.
        World.Step();
        Assert.Same(other, figure.Skeleton.FindSlot("prop")!.Attachment!.Sprite);
    }

    [Fact]
    public void A_pack_that_came_with_the_program_opens_by_its_path()
    {
        var entry = AssetPacker.Write("reporter", [("notes/first.txt", "hello"u8.ToArray())], Folder);
        // The path in the entry is relative to the folder the pack was written to.
        var loaded = Await(Utils.LoadStreamingAssetBundle(Path.Combine(Folder, entry.Path)));
        Assert.Equal("hello", loaded.Result!.ReadText("notes/first.txt"));
        loaded.Result.Close();
        var missing = Await(Utils.LoadStreamingAssetBundle("no such pack"));
        Assert.Equal((false, "FAILED"), (missing.IsSuccess, missing.Message));
        ExpectError("can't be read");
    }

    [Fact]
    public void Pictures_are_kept_under_plain_names_only()
    {
        // Comes before the check for graphics, as refusing a missing texture needs no device.
        Assert.False(SaveToGallery.SaveImage(null, "cards"));
        ExpectError("No texture found!");
        if (Headless.Missing != null) return;
        var home = Environment.GetEnvironmentVariable("HOME");
        // Pictures are saved below the home folder, so it points to the test's folder for a while
        // and is put back after saving.
        Environment.SetEnvironmentVariable("HOME", Folder);
        using var drawn = new Texture2D(Headless.Device, 2, 2);
        drawn.SetData([Color.Red, Color.Red, Color.Red, Color.Red]);
        using var texture = Utils.DeCompress(drawn);
        // Clearing the source after the copy was made shows that DeCompress returns pixels of its
        // own: the copy must still be red at the end.
        drawn.SetData(new Color[4]);
        Assert.True(SaveToGallery.SaveImage(texture, "cards"));
        // A name that leads out of the folder is refused with an error, and the search below finds
        // the one allowed file only.
        Assert.False(SaveToGallery.SaveImage(texture, "../cards"));
        ExpectError("../cards");
        Environment.SetEnvironmentVariable("HOME", home);
        var file = Assert.Single(Directory.GetFiles(Folder, "*.png", SearchOption.AllDirectories));
        Assert.EndsWith(Path.Combine("MyGame", "cards.png"), file);
        Assert.True(Utils.IsImage(File.ReadAllBytes(file)));
        var pixels = new Color[4];
        texture.GetData(pixels);
        Assert.All(pixels, static pixel => Assert.Equal(Color.Red, pixel));
    }
}
