/*
 * Lays out samples of what an Image can do: size, colour, rotation, stretching, filling and
 * clipping. Show calls Add for each sample with a centre, a sprite name and a change to make, and
 * Add returns the image for further work on it or its host.
 */
namespace Tolvix.Engine;

static class ImageEntries
{
    [GalleryEntry("images")]
    static void Show(SceneObject stage)
    {
        GallerySheet.Fill(stage, "#3A1650");

        Add(stage, "Own size", -1050, 380, "icons/star", image => image.SetNativeSize());
        // Here the colour is part of the sprite name, while the next sample leaves the sprite
        // alone and sets the image's colour.
        Add(stage, "Colours", -860, 380, "icons/star?main=#3FCB92", image => image.Rect.SizeDelta = new Vector2(150));
        Add(stage, "Tinted", -670, 380, "icons/star", image => { image.Rect.SizeDelta = new Vector2(150); image.Color = Colors.Parse("#9090FF"); });
        Add(stage, "Turned", -480, 380, "icons/star", image => { image.Rect.SizeDelta = new Vector2(150); image.Rect.Rotation = new Vector3(0, 0, 30); });
        Add(stage, "In 3 axes", -290, 380, "ui/panel", image => image.Rect.Rotation = new Vector3(30, 50, 10));
        Add(stage, "Proportions", 100, 380, "icons/star", image => (image.Rect.SizeDelta, image.KeepsAspect) = (new Vector2(180, 120), true));
        var faded = Add(stage, "Opacity", 300, 380, "icons/star", image => image.Rect.SizeDelta = new Vector2(150));
        // The title is a sibling of the image, so it stands outside this group.
        faded.Host.Add<CanvasGroup>().Opacity = 0.4f;

        Add(stage, "Nine parts", -950, 90, "ui/panel", image => image.Rect.SizeDelta = new Vector2(400, 220));
        Add(stage, "", -650, 90, "ui/panel?top=#FFE07A&bottom=#F7A21B&foot=#B9640C", image => image.Rect.SizeDelta = new Vector2(160, 220));
        Add(stage, "", -490, 90, "ui/panel?top=#FF6B62&bottom=#D02C43", image => image.Rect.SizeDelta = new Vector2(80, 80));
        Add(stage, "Free corners", -270, 90, "ui/panel", image =>
        {
            image.Rect.SizeDelta = new Vector2(220, 220);
            image.CornerOffsets = [new Vector2(-20, 0), new Vector2(50, 0), new Vector2(-50, 0), new Vector2(20, 0)];
        });

        for (var i = 0; i < 4; i++)
        {
            // Gives 0.2, 0.42, 0.64 and 0.86, each used for one vertical, one radial and one
            // horizontal fill.
            var amount = 0.2f + i * 0.22f;
            Add(stage, i == 0 ? "Filled" : "", -1050 + i * 130, -190, "icons/star", image => { image.Rect.SizeDelta = new Vector2(150); (image.Fill, image.FillAmount) = (ImageFill.Vertical, amount); });
            Add(stage, "", -500 + i * 170, -190, "ui/panel", image => (image.Fill, image.FillAmount) = (ImageFill.Radial, amount));
            Add(stage, "", 250, -100 - i * 70, "ui/panel?top=#3FCB92&bottom=#15906A", image => (image.Rect.SizeDelta, image.Fill, image.FillAmount) = (new Vector2(400, 60), ImageFill.Horizontal, amount));
        }

        var window = Add(stage, "Clipped", 850, 250, "ui/panel", image => image.Rect.SizeDelta = new Vector2(500, 400));
        var clip = new SceneObject("clip", window.Host);
        clip.Rect.Stretch(30);
        clip.Add<ClipArea>();
        // Four columns from -240 to 240 and three rows from 190 to -190. With 75 to each side the
        // outer stars reach past the 500 by 400 window, so there is something to cut off.
        for (var i = 0; i < 12; i++) Add(clip, "", -240 + i % 4 * 160, 190 - i / 4 * 190, "icons/star", image => image.Rect.SizeDelta = new Vector2(150));

        // Sizes go from 27 to 117 in steps of 18. The square of i widens the gaps as the stars
        // grow: 32, 96, 160 and so on.
        for (var i = 0; i < 6; i++)
            Add(stage, i == 0 ? "Any size" : "", 560 + i * i * 32, -300, "icons/star", image => image.Rect.SizeDelta = new Vector2(18) * (i + 1.5f));
    }

    static Image Add(SceneObject stage, string title, float x, float y, string sprite, Action<Image>? change = null)
    {
        var image = new SceneObject("image", stage) { Rect = { AnchoredPosition = new Vector2(x, y), SizeDelta = new Vector2(150) } }.Add<Image>();
        image.Sprite = Sprites.Get(sprite);
        // Runs after the sprite is set, which SetNativeSize relies on, and before the title, which
        // reads the final height.
        change?.Invoke(image);
        if (title == "") return image;
        // Heights below 200 count as 200, so small images in a row have their titles level: 122
        // above the centre for 150, 132 for 220.
        var label = new SceneObject("title", stage) { Rect = { AnchoredPosition = new Vector2(x, y + MathF.Max(image.Rect.Size.Y, 200) / 2 + 22) } }.Add<Label>();
        (label.Text, label.FontSize) = (title, 26);
        return image;
    }
}
