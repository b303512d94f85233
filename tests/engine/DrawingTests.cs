/*
 * Renders small scenes without a window and compares single pixels, and also checks the memory
 * kept for pictures and the measuring of text. The constructor points the assets at a temporary
 * folder and collects log entries; Dispose takes both back, since they are shared by the whole
 * process. Area, Image and Text build a scene, SvgFile writes a drawing for it, and Draw steps the
 * world and returns a lookup by x and y. The atlas tests use no scene and pass in the time
 * themselves, so that minutes go by at once.
 */
using Microsoft.Xna.Framework;
using Tolvix.Engine;

namespace Tolvix.Tests;

/// <summary>Draws for real, without a screen, and looks at single pixels.</summary>
public sealed class DrawingTests : IDisposable
{
    /// <summary>
    /// Canvas and picture have the same size, so one unit is one pixel.
    /// </summary>
    const int Width = 200, Height = 100;

    readonly World world = World.ForTests();
    /// <summary>
    /// Taken before the constructor changes the root, so that Dispose can restore it.
    /// </summary>
    readonly string assets = Assets.Root;
    readonly string folder = Directory.CreateTempSubdirectory("tolvix-art").FullName;
    readonly List<string> errors = [];

    public DrawingTests()
    {
        // Skipping throws, so the shared root and log are not touched where drawing is impossible.
        if (Headless.Missing != null) Assert.Skip(Headless.Missing);
        world.CanvasSize = new Vector2(Width, Height);
        Directory.CreateDirectory(Path.Combine(folder, "art"));
        Assets.Root = folder;
        Log.Written += Remember;
    }

    public void Dispose()
    {
        Log.Written -= Remember;
        Assets.Root = assets;
        Directory.Delete(folder, true);
        world.Dispose();
    }

    /// <summary>
    /// A named method, because the same handler has to be removed again in Dispose.
    /// </summary>
    void Remember(LogEntry entry) => errors.Add(entry.Text);

    [Fact]
    public void Children_lie_on_top_faded_and_cut_by_what_is_above()
    {
        var back = Area(null, 0, 0, Width, Height, Color.Red);
        var group = Area(back, 0, 0, 100, 100, Color.Lime);
        group.Add<CanvasGroup>().Opacity = 0.5f;
        var window = Area(back, 100, 0, 50, 50, Color.Black);
        window.Add<ClipArea>();
        // Starts at 125, 25 and is larger than its window, which ends at 150, 50. So 140, 40 is
        // blue, while 160, 60 shows the red behind.
        Area(window, 25, 25, 100, 100, Color.Blue);
        Area(back, 180, 0, 20, 20, Color.White).SetActive(false);

        var pixel = Draw();
        // Lime at half opacity over red leaves half of each.
        Near(new Color(127, 127, 0), pixel(50, 50));
        Near(Color.Black, pixel(110, 10));
        Near(Color.Blue, pixel(140, 40));
        Near(Color.Red, pixel(160, 60));
        Near(Color.Red, pixel(190, 10));
    }

    [Fact]
    public void A_drawing_takes_colours_and_keeps_its_borders()
    {
        // A square of 20 with an edge of 5 around a white middle. Its main colour is blue unless
        // the name brings another, as "?main=" does below.
        var frame = SvgFile("""width="20" height="20" data-border="5,5,5,5" """, """<rect width="20" height="20" fill="var(--main, #0000FF)"/><rect x="5" y="5" width="10" height="10" fill="#FFFFFF"/>""");
        Image(frame + "?main=#FF0000", 0, 0, 200, 100);

        var pixel = Draw();
        Near(Color.Red, pixel(3, 50));
        // The edge stays 5 wide although the picture is ten times as wide as the drawing.
        // Stretched as a whole, the edge would be 50 wide and this pixel red.
        Near(Color.White, pixel(8, 50));
        Near(Color.White, pixel(191, 91));
        Near(Color.Red, pixel(197, 97));
        // What was given back to save memory returns when it is seen again.
        Headless.Renderer.Renew();
        Near(Color.Red, Draw()(3, 50));
        Assert.Empty(errors);
    }

    [Fact]
    public void A_drawing_becomes_sharp_in_every_size_that_is_seen_at_once()
    {
        var name = SvgFile("width=\"20\" height=\"20\"", "<circle cx=\"10\" cy=\"10\" r=\"10\"/>");
        var sprite = Sprites.Get(name);
        Image(name, 0, 0, 20, 20);
        ShowUntil(1);
        Image(name, 20, 0, 40, 40);
        Image(name, 60, 0, 80, 80);
        // The drawing is 20 wide and is shown 20, 40 and 80 wide at once, so all three scales have
        // to stay side by side.
        ShowUntil(1, 2, 4);

        void ShowUntil(params float[] scales)
        {
            // Textures become ready over several frames, hence the waiting. After 1000 rounds the
            // loop just ends, and the comparison below reports what is missing.
            for (var i = 0; i < 1000 && !scales.All(scale => sprite.Textures.Exists(texture => texture.IsLoaded && texture.Scale == scale)); i++)
            {
                world.Step();
                Headless.Renderer.Draw(world, Width, Height);
                Thread.Sleep(1);
            }
            Assert.Equal(scales, sprite.Textures.Select(static texture => texture.Scale).Order());
        }
    }

    /// <summary>
    /// At one half the left, the lower and the right half are shown, in this order. The second
    /// point of each row lies in the empty half, which stays black.
    /// </summary>
    [Theory]
    [InlineData(ImageFill.Horizontal, 40, 50, 160, 50)]
    [InlineData(ImageFill.Vertical, 100, 20, 100, 80)]
    [InlineData(ImageFill.Radial, 160, 50, 40, 50)]
    public void A_filled_image_shows_its_share(ImageFill fill, int x, int y, int emptyX, int emptyY)
    {
        var image = Area(null, 0, 0, Width, Height, Color.White).Get<Image>()!;
        (image.Fill, image.FillAmount) = (fill, 0.5f);
        var pixel = Draw();
        Near(Color.White, pixel(x, y));
        Near(Color.Black, pixel(emptyX, emptyY));
    }

    [Fact]
    public void What_is_missing_or_broken_is_named_once_and_shows()
    {
        // The text breaks off inside a tag, so the file exists but cannot be read.
        File.WriteAllText(Path.Combine(folder, "art", "broken.svg"), $"""<svg xmlns="http://www.w3.org/2000/svg" width="10" height="10"><rect id="{Guid.NewGuid()}""");
        Image("nowhere", 0, 0, 100, 100);
        // The same missing file with another colour must not be named a second time.
        Image("nowhere?main=#000000", 0, 0, 100, 100);
        Image("broken", 100, 0, 100, 100);
        var pixel = Draw();
        // One more frame, which must not repeat the messages.
        world.Step();
        Assert.Equal(2, errors.Count);
        Assert.Contains(errors, error => error.Contains("nowhere.svg"));
        Assert.Contains(errors, error => error.Contains("broken.svg"));
        Assert.NotEqual(Color.Black, pixel(50, 50));
        Assert.NotEqual(Color.Black, pixel(150, 50));
    }

    [Fact]
    public void An_object_can_be_drawn_to_a_picture_of_its_own()
    {
        // The card is 20 by 40, so the picture of 40 by 80 shows it at double size. The place of
        // its parent and its own rotation must not matter.
        var card = Area(Area(null, 10, 10, 150, 80, Color.Red), 40, 20, 20, 40, Color.Lime);
        card.Rect.Rotation = new Vector3(0, 0, 30);
        Area(card, 0, 0, 10, 10, Color.Blue);
        // The value is thrown away; the read is there for what it sets up before Pictures draws.
        _ = Headless.Renderer;
        using var picture = Pictures.Draw(card, 40, 80);
        var pixels = new Color[40 * 80];
        picture.GetData(pixels);
        // Rows count from the top, so row 70 lies near the bottom. The blue area of 10 by 10 fills
        // columns 0 to 19 of the last 20 rows.
        Near(Color.Blue, pixels[70 * 40 + 10]);
        Near(Color.Lime, pixels[10 * 40 + 30]);

        var copy = Pictures.Read(Pictures.ToPng(picture));
        Assert.Equal(new Vector2(40, 80), copy!.Size);
        Assert.Null(Pictures.Read([1, 2, 3]));
    }

    [Fact]
    public void A_quiet_frame_allocates_nothing()
    {
        var back = Area(null, 0, 0, Width, Height, Color.Red);
        for (var i = 0; i < 20; i++) Text(back, $"Bàn {i}").OutlineWidth = 2;
        // These frames fill whatever is kept from frame to frame, so that the measured ones find
        // it ready.
        for (var i = 0; i < 20; i++) Frame();
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 20; i++) Frame();
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());

        // Draw is not used here, since its picture and pixel array would count as allocations.
        void Frame()
        {
            world.Step();
            Headless.Renderer.Draw(world, Width, Height);
        }
    }

    [Fact]
    public void Below_a_picture_that_hides_everything_nothing_is_drawn()
    {
        Area(null, 0, 0, Width, Height, Color.Red);
        using var texture = new Microsoft.Xna.Framework.Graphics.Texture2D(Headless.Device, 1, 1);
        texture.SetData([Color.Blue]);
        var cover = Area(null, 0, 0, Width, Height, Color.White).Get<Image>()!;
        cover.Sprite = new Sprite(texture) { IsOpaque = true };
        Area(null, 0, 0, 50, 50, Color.Lime);
        var pixel = Draw();
        // The cover and the lime square make two; the red area below is left out.
        Assert.Equal(2, Headless.Renderer.Batch.GetQuads().Count());
        Near(Color.Lime, pixel(10, 10));
        Near(Color.Blue, pixel(100, 50));

        // Once the cover lets light through, the red below has to be drawn again, about half and
        // half.
        cover.Color = new Color(255, 255, 255, 128);
        Near(new Color(127, 0, 128), Draw()(100, 50));
        cover.Color = Color.White;
        // The pivot is the lower left corner, so at half size the cover ends at 100, 50 and the
        // red shows beyond it.
        cover.Rect.Scale = new Vector2(0.5f);
        Near(Color.Red, Draw()(195, 95));
    }

    [Fact]
    public void What_nobody_sees_any_more_gives_its_memory_back()
    {
        var atlas = new Atlas(Headless.Device);
        var first = atlas.Add(new byte[16], 2, 2).Texture;
        var large = atlas.Add(new byte[600 * 600 * 4], 600, 600).Texture;
        var seen = atlas.Add(new byte[600 * 600 * 4], 600, 600).Texture;
        // Everything has just been added, so nothing may go yet.
        Assert.False(atlas.LetGo(0, Environment.TickCount64));
        var later = Environment.TickCount64 + 60_000;
        // A minute later one large texture is marked as seen and the other is not. The unseen one
        // is disposed, while the page of the small part stays.
        Atlas.See(seen, later);
        Assert.True(atlas.LetGo(0, later));
        Assert.True(large.IsDisposed);
        Assert.False(first.IsDisposed || seen.IsDisposed);
        atlas.Dispose();
    }

    [Fact]
    public void What_is_seen_moves_together_when_it_lies_scattered()
    {
        var atlas = new Atlas(Headless.Device);
        var (part, now) = (new byte[500 * 500 * 4], Environment.TickCount64);
        // Sixteen fill a page, of which one is still seen.
        var textures = Enumerable.Range(0, 96).Select(_ => atlas.Add(part, 500, 500).Texture).Distinct().ToList();
        // 96 parts at 16 to a page make 6 pages, and one more is accepted.
        Assert.InRange(textures.Count, 6, 7);
        Assert.True(atlas.LetGo(0, now));
        Assert.True(Atlas.Keeps(textures[0]));
        // Pages that are given up are not disposed yet, as what was drawn from them may still be
        // in use. They just no longer count as kept.
        Assert.All(textures.Skip(1), static texture => Assert.False(Atlas.Keeps(texture) || texture.IsDisposed));

        // A new part must go to a fresh page and not to one that is on its way out.
        var moved = atlas.Add(part, 500, 500).Texture;
        Assert.DoesNotContain(moved, textures);
        // A minute on, just the new page is seen, so the abandoned ones can be disposed. The
        // second call then finds nothing left to do.
        Atlas.See(moved, now + 60_000);
        Assert.True(atlas.LetGo(0, now + 60_000));
        Assert.All(textures.Skip(1), static texture => Assert.True(texture.IsDisposed));
        Assert.True(Atlas.Keeps(moved));
        Assert.False(atlas.LetGo(0, now + 60_000));
        atlas.Dispose();
    }

    [Fact]
    public void What_a_busy_screen_needed_keeps_no_room_for_a_quiet_one()
    {
        var atlas = new Atlas(Headless.Device);
        var (part, now) = (new byte[500 * 500 * 4], Environment.TickCount64);
        Fill();
        Assert.True(atlas.LetGo(0, now));
        var busy = Fill();
        // The clock moves on inside the argument, so LetGo below gets the same time as the marks.
        Show(busy, now += 60_000);
        Assert.True(atlas.LetGo(0, now));
        // All pages were seen just now, so a busy screen keeps them all.
        Assert.All(busy, static texture => Assert.True(Atlas.Keeps(texture)));

        var quiet = busy.Take(3).ToList();
        Show(quiet, now += 60_000);
        Assert.True(atlas.LetGo(0, now));
        // Three seen pages out of so many are given up although they are in view. They are not
        // disposed, since they are still being shown.
        Assert.All(quiet, static texture => Assert.False(Atlas.Keeps(texture) || texture.IsDisposed));
        atlas.Dispose();

        // Distinct turns the 96 parts into the list of pages that hold them.
        List<Microsoft.Xna.Framework.Graphics.Texture2D> Fill() => [.. Enumerable.Range(0, 96).Select(_ => atlas.Add(part, 500, 500).Texture).Distinct()];

        static void Show(List<Microsoft.Xna.Framework.Graphics.Texture2D> textures, long now) => textures.ForEach(texture => Atlas.See(texture, now));
    }

    [Fact]
    public void A_text_is_measured_before_it_is_shown()
    {
        // The parent is inactive, so the label is measured without ever being drawn.
        var label = Text(new SceneObject("hidden", active: false), "Chơi một ván nhé? Chơi một ván nhé?");
        label.Wraps = true;
        var line = label.PreferredSize;
        Assert.InRange(line.X, 300, 700);
        var wrapped = label.GetPreferredSize(line.X * 0.6f);
        // The sentence stands there twice, so at 0.6 of the width it breaks in the middle into two
        // lines of about half the length.
        Assert.Equal(line.Y * 2, wrapped.Y, 0.01);
        Assert.InRange(wrapped.X, line.X * 0.4, line.X * 0.6);

        label.Rect.Size = new Vector2(line.X * 0.9f, 300);
        // At 0.9 of the width a first line filled to the brim would be far longer than 0.6. The
        // lines have to come out evenly long.
        Assert.InRange(label.TextSize.X, line.X * 0.4, line.X * 0.6);

        label.Text = "<b>Thắng</b>";
        var plain = label.PreferredSize.X;
        label.IsRich = true;
        // As plain text the tags are shown and measured as well; as rich text they vanish and the
        // word gets narrower.
        Assert.True(label.PreferredSize.X < plain * 0.7);
        // Nested percentages would multiply to 81 times the size, and the last one is infinite.
        // The height has to stay within bounds all the same.
        label.Text = "<size=900%><size=900%>T</size></size><size=Infinity>T";
        Assert.InRange(label.PreferredSize.Y, 300, 1000);

        (label.Text, label.Overflow) = ("Một tên người chơi dài quá", TextOverflow.Ellipsis);
        label.Rect.Size = new Vector2(100, 60);
        Assert.True(label.IsCut && label.TextSize.X <= 100.5f);
    }

    [Fact]
    public void A_caret_is_found_where_it_is_shown()
    {
        var label = Text(new SceneObject("field"), "Đường 12\n\nvề");
        label.Rect.Size = new Vector2(400, 300);
        // Includes the place behind the last letter, which is a valid one for the caret.
        for (var i = 0; i <= label.Text.Length; i++)
        {
            var (position, height) = label.GetCaret(i);
            // The position is the foot of the caret, so half its height is added to aim at the
            // middle of the line.
            Assert.Equal(i, label.GetIndexAt(position + new Vector2(0, height / 2)));
        }
        // Index 8 is the end of "Đường 12" and 9 the empty line below it. As y grows upwards, the
        // lower line has the smaller value.
        Assert.True(label.GetCaret(9).Position.Y < label.GetCaret(8).Position.Y);
    }

    /// <summary>
    /// The pixels are copied before the picture is disposed, so the lookup stays valid and keeps
    /// showing this frame. Rows are stored from the top while y counts from the bottom, so 0, 0 is
    /// read from row 99.
    /// </summary>
    Func<int, int, Color> Draw()
    {
        world.Step();
        using var picture = Headless.Draw(world, Width, Height);
        var pixels = new Color[Width * Height];
        picture.GetData(pixels);
        return (x, y) => pixels[(Height - 1 - y) * Width + x];
    }

    /// <summary>
    /// The name is new for each call, so no drawing is mistaken for an earlier one. It is returned
    /// without folder and ending, the way Sprites.Get takes it.
    /// </summary>
    string SvgFile(string attributes, string content)
    {
        var name = "test" + Guid.NewGuid().ToString("N");
        File.WriteAllText(Path.Combine(folder, "art", name + ".svg"), $"""<svg xmlns="http://www.w3.org/2000/svg" {attributes}>{content}</svg>""");
        return name;
    }

    /// <summary>
    /// With the pivot at zero, x and y give the lower left corner inside the parent. Later siblings
    /// lie above earlier ones.
    /// </summary>
    static SceneObject Area(SceneObject? parent, float x, float y, float width, float height, Color color)
    {
        var area = new SceneObject("area", parent) { Rect = { AnchorMin = Vector2.Zero, AnchorMax = Vector2.Zero, Pivot = Vector2.Zero, AnchoredPosition = new Vector2(x, y), SizeDelta = new Vector2(width, height) } };
        area.Add<Image>().Color = color;
        return area;
    }

    /// <summary>
    /// White as the colour leaves the drawing's own colours unchanged.
    /// </summary>
    static void Image(string sprite, float x, float y, float width, float height) =>
        Area(null, x, y, width, height, Color.White).Get<Image>()!.Sprite = Sprites.Get(sprite);

    static Label Text(SceneObject parent, string text)
    {
        var label = new SceneObject("text", parent).Add<Label>();
        label.Text = text;
        return label;
    }

    /// <summary>
    /// Blending and smoothing round a little, so each channel may be off by up to 5. Opacity is not
    /// compared.
    /// </summary>
    static void Near(Color expected, Color actual) =>
        Assert.True(Math.Abs(expected.R - actual.R) < 6 && Math.Abs(expected.G - actual.G) < 6 && Math.Abs(expected.B - actual.B) < 6, $"{actual} instead of {expected}");
}
