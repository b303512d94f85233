using System.Runtime.InteropServices;
using Vector2 = Microsoft.Xna.Framework.Vector2;

namespace Tolvix.Engine;

/// <summary>What happens to text that has no room.</summary>
public enum TextOverflow { Show, Ellipsis }

/// <summary>
/// A text. Its letters are drawn at the size they have on the screen, so they are sharp in every window. Tags are
/// read only when asked for, because players' own words are shown too.
/// </summary>
public class Label : Graphic, IPreferredSize
{
    const int SettlingFrames = 4;

    /// <summary>For texts that are only measured.</summary>
    static readonly TextLayout measuring = new();

    readonly TextLayout layout = new();
    readonly List<DrawnGlyph> drawn = [];
    bool isChanged = true;
    bool isMeasured;
    Vector2 unlimitedSize;
    float measuredWidth;
    Vector2 measuredSize;
    Vector2 laidOutIn;
    float fittingSize;
    float drawnScale;
    float lastScale;
    int settled;
    int drawnFrom;
    Vector2 lastOrigin = new(float.NaN);

    /// <summary>The pictures that tags like &lt;sprite=3&gt; stand for.</summary>
    public static Func<int, Sprite?>? InlineSprites { get; set; }

    public string Text { get; set => Change(ref field, value ?? ""); } = "";

    /// <summary>In canvas units, from line to line about 1.17 times this.</summary>
    public float FontSize { get; set => Change(ref field, value); } = 32;

    public TextFace Face { get; set => Change(ref field, value); } = TextFace.Bold;

    public Alignment Align { get; set => Change(ref field, value); } = Alignment.Center;

    /// <summary>Breaks lines that are wider than the rectangle.</summary>
    public bool Wraps { get; set => Change(ref field, value); }

    public TextOverflow Overflow { get; set => Change(ref field, value); }

    /// <summary>Smaller than <see cref="FontSize"/>: the text shrinks down to it rather than leave the rectangle. 0: never.</summary>
    public float SmallestFontSize { get; set => Change(ref field, value); }

    public float LineSpacing { get; set => Change(ref field, value); } = 1;

    /// <summary>Reads the tags &lt;color=#F00&gt;, &lt;b&gt;, &lt;size=40&gt; and &lt;sprite=3&gt;.</summary>
    public bool IsRich { get; set => Change(ref field, value); }

    /// <summary>How far the rim reaches beyond the letters; 0 for none.</summary>
    public float OutlineWidth { get; set => Change(ref field, value); }

    public Color OutlineColor { get; set; } = new(0x2A, 0x12, 0x30);

    /// <summary>Where the shadow falls, from the text; zero for none.</summary>
    public Vector2 ShadowOffset { get; set => Change(ref field, value); }

    public Color ShadowColor { get; set; } = new(0x1C, 0x0C, 0x33, 160);

    /// <summary>The space the text would take without any limit.</summary>
    public Vector2 PreferredSize => GetPreferredSize(float.PositiveInfinity);

    /// <summary>The size of the text as it stands, in the object's rectangle.</summary>
    public Vector2 TextSize
    {
        get
        {
            LayOut();
            return layout.Size;
        }
    }

    /// <summary>Whether a part of the text had to give way to an ellipsis.</summary>
    public bool IsCut
    {
        get
        {
            LayOut();
            return layout.IsCut;
        }
    }

    /// <summary>The space the text takes when there is a width for it. May be asked before the text is ever shown.</summary>
    public Vector2 GetPreferredSize(float width)
    {
        if (!isMeasured) (isMeasured, measuredWidth, unlimitedSize) = (true, float.PositiveInfinity, measuredSize = Measure(float.PositiveInfinity));
        if (unlimitedSize.X <= width) return unlimitedSize;
        if (!Wraps) return new Vector2(width, unlimitedSize.Y);
        // Lines that fitted a wider limit break at the same places as long as they still fit.
        if (measuredSize.X <= width + 0.1f && width <= measuredWidth) return measuredSize;
        (measuredWidth, measuredSize) = (width, Measure(width));
        return measuredSize;
    }

    Vector2 Measure(float width)
    {
        measuring.Build(Text, IsRich, new TextStyle(Face, FontSize), LineSpacing, new Vector2(width, float.PositiveInfinity), true, false);
        return measuring.Size;
    }

    /// <summary>The lower end of the caret before a character, from the rectangle's pivot, and its height.</summary>
    public (Vector2 Position, float Height) GetCaret(int index)
    {
        LayOut();
        index = Math.Clamp(index, 0, layout.Carets.Count - 1);
        var number = layout.Lines.FindLastIndex(line => line.Start <= index);
        var line = layout.Lines[Math.Max(number, 0)];
        var at = LineOrigin(line) + new Vector2(layout.Carets[index], -line.Top - line.Height);
        return (at, line.Height);
    }

    /// <summary>The character whose caret is nearest to a point, given from the rectangle's pivot.</summary>
    public int GetIndexAt(Vector2 point)
    {
        LayOut();
        var number = layout.Lines.FindIndex(line => point.Y > LineOrigin(line).Y - line.Top - line.Height);
        var line = layout.Lines[number < 0 ? ^1 : number];
        var x = point.X - LineOrigin(line).X;
        var best = line.Start;
        for (var i = line.Start; i <= line.End; i++)
            if (MathF.Abs(layout.Carets[i] - x) < MathF.Abs(layout.Carets[best] - x)) best = i;
        return best;
    }

    protected internal override void Draw(DrawBatch batch)
    {
        if (Text.Length == 0) return;
        LayOut();
        var toScreen = batch.ToScreen(Rect.Matrix);
        var scale = DrawBatch.ScaleOf(toScreen);
        if (scale <= 0 || !float.IsFinite(scale)) return;
        if (IsDue(scale, batch)) Rasterise(batch, scale);
        lastScale = scale;

        // The letters' pixels fall on the screen's when the text stands still and upright.
        var min = Rect.Min;
        var origin = DrawBatch.Transform(toScreen, min.X, min.Y + Rect.Size.Y);
        Vector2 right = new Vector2(toScreen.M11, toScreen.M12) / drawnScale, down = -new Vector2(toScreen.M21, toScreen.M22) / drawnScale;
        var isUpright = MathF.Abs(right.X - 1) < 0.005f && MathF.Abs(down.Y - 1) < 0.005f && right.Y == 0 && down.X == 0;
        if (isUpright)
        {
            (right, down) = (Vector2.UnitX, Vector2.UnitY);
            if (float.IsNaN(lastOrigin.X) || Vector2.DistanceSquared(origin, lastOrigin) < 0.0001f)
            {
                lastOrigin = origin;
                origin = new Vector2(MathF.Round(origin.X), MathF.Round(origin.Y));
            }
            else lastOrigin = origin;
        }
        var tint = batch.Tint(Color);
        var faded = Color.A / 255f;
        Color shadow = batch.Tint(OutlineAlpha(ShadowColor, faded)), outline = batch.Tint(OutlineAlpha(OutlineColor, faded));
        foreach (ref readonly var glyph in CollectionsMarshal.AsSpan(drawn))
        {
            var color = glyph.Layer switch { Layer.Shadow => shadow, Layer.Outline => outline, _ => glyph.Color is { } own ? batch.Tint(OutlineAlpha(own, faded)) : tint };
            Vector2 low = glyph.Min, high = glyph.Max;
            var a = origin + right * low.X + down * high.Y;
            var b = origin + right * low.X + down * low.Y;
            var c = origin + right * high.X + down * low.Y;
            var d = origin + right * high.X + down * high.Y;
            batch.Quad(glyph.Texture, a, b, c, d, new Vector2(glyph.UvMin.X, glyph.UvMax.Y), new Vector2(glyph.UvMax.X, glyph.UvMin.Y), color);
        }
        if (layout.Sprites.Count > 0) DrawSprites(batch);
    }

    TextLine LineOf(float baseline)
    {
        foreach (var line in layout.Lines)
            if (line.Baseline == baseline) return line;
        return layout.Lines[^1];
    }

    static Color OutlineAlpha(Color color, float alpha) => new(color.R, color.G, color.B, (int)(color.A * alpha));

    void DrawSprites(DrawBatch batch)
    {
        foreach (var placed in layout.Sprites)
        {
            if (InlineSprites?.Invoke(placed.Number) is not { } sprite) continue;
            var line = LineOf(placed.Y);
            var size = placed.Size * 1.2f;
            batch.Draw(sprite, Rect.Matrix, LineOrigin(line) + new Vector2(placed.X, -placed.Y - size * 0.2f), new Vector2(size), new Color(255, 255, 255, (int)Color.A));
        }
    }

    void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        isChanged = true;
        isMeasured = false;
    }

    void LayOut()
    {
        var size = Rect.Size;
        if (!isChanged && laidOutIn == size) return;
        isChanged = false;
        laidOutIn = size;
        drawnFrom = 0;
        fittingSize = FontSize;
        Build(size);
        if (SmallestFontSize > 0) Shrink(size);
        if (layout is { IsCut: false, IsWordBroken: false, Lines.Count: > 1 } && Wraps && (int)Align % 3 == 1) Balance(size);
    }

    void Shrink(Vector2 size)
    {
        // Halving the range finds the largest size that fits within half a unit.
        float low = SmallestFontSize, high = FontSize;
        if (Fits(size)) return;
        while (high - low > 0.5f)
        {
            fittingSize = (low + high) / 2;
            Build(size);
            if (Fits(size)) low = fittingSize;
            else high = fittingSize;
        }
        fittingSize = low;
        Build(size);
    }

    /// <summary>Centred lines get about the same length, so that no word stays alone in the last one.</summary>
    void Balance(Vector2 size)
    {
        var lines = layout.Lines.Count;
        float low = layout.Size.X / 2, high = layout.Size.X;
        while (high - low > 4)
        {
            var width = (low + high) / 2;
            Build(new Vector2(width, size.Y));
            if (layout is { IsCut: false, IsWordBroken: false } && layout.Lines.Count == lines) high = width;
            else low = width;
        }
        Build(new Vector2(high + 0.5f, size.Y));
    }

    bool Fits(Vector2 size) => !layout.IsCut && layout.Size.X <= size.X + 0.5f && layout.Size.Y <= size.Y + 0.5f;

    void Build(Vector2 size) =>
        layout.Build(Text, IsRich, new TextStyle(Face, fittingSize), LineSpacing, size, Wraps, Overflow == TextOverflow.Ellipsis);

    /// <summary>The upper left corner that a line's lengths count from: the text's top at the line's own left end.</summary>
    Vector2 LineOrigin(TextLine line)
    {
        Vector2 size = Rect.Size, min = Rect.Min;
        var x = ((int)Align % 3) switch { 0 => 0, 1 => (size.X - line.Width) / 2, _ => size.X - line.Width };
        var y = ((int)Align / 3) switch { 0 => 0, 1 => (size.Y - layout.Size.Y) / 2, _ => size.Y - layout.Size.Y };
        return min + new Vector2(x, size.Y - y);
    }

    /// <summary>While a text grows or shrinks its letters are only stretched.</summary>
    bool IsDue(float scale, DrawBatch batch)
    {
        if (drawnFrom != batch.Glyphs.Version) return true;
        if (MathF.Abs(scale - drawnScale) <= drawnScale * 0.003f) return false;
        if (Engine.Sprites.IsExact) return true;
        settled = MathF.Abs(scale - lastScale) <= scale * 0.001f ? settled + 1 : 0;
        return settled >= SettlingFrames;
    }

    void Rasterise(DrawBatch batch, float scale)
    {
        if (!Engine.Sprites.IsExact && settled < SettlingFrames)
        {
            // A text that appears growing gets its usual size at once, and one that changes meanwhile keeps it.
            if (drawnScale == 0) scale = scale < batch.PixelsPerUnit * 0.5f ? batch.PixelsPerUnit : scale;
            else if (scale != lastScale) scale = drawnScale;
        }
        drawnFrom = batch.Glyphs.Version;
        drawnScale = scale;
        settled = 0;
        drawn.Clear();
        if (ShadowOffset != Vector2.Zero) Add(batch.Glyphs, Layer.Shadow, OutlineWidth, ShadowOffset);
        if (OutlineWidth > 0) Add(batch.Glyphs, Layer.Outline, OutlineWidth, Vector2.Zero);
        Add(batch.Glyphs, Layer.Letters, 0, Vector2.Zero);
    }

    void Add(GlyphCache glyphs, Layer layer, float outline, Vector2 offset)
    {
        var corner = Rect.Min + new Vector2(0, Rect.Size.Y);
        var shift = new Vector2(offset.X, -offset.Y) * drawnScale;
        var lineNumber = -1;
        var start = Vector2.Zero;
        foreach (var glyph in layout.Glyphs)
        {
            if (glyph.Line != lineNumber)
            {
                lineNumber = glyph.Line;
                var line = LineOrigin(layout.Lines[lineNumber]) - corner;
                start = new Vector2(MathF.Round(line.X * drawnScale), -line.Y * drawnScale);
            }
            var x = start.X + glyph.X * drawnScale;
            var quarter = (int)MathF.Floor(x * GlyphCache.Phases + 0.5f);
            var phase = quarter & (GlyphCache.Phases - 1);
            var pen = new Vector2((quarter - phase) / (float)GlyphCache.Phases, MathF.Round(start.Y + glyph.Y * drawnScale));
            var image = glyphs.Get(glyph.Face, glyph.Id, MathF.Round(glyph.Size * drawnScale * 8) / 8, MathF.Round(outline * drawnScale * 4) / 4, phase);
            if (image.Region.Texture == null) continue;
            var min = pen + image.Offset + shift;
            drawn.Add(new DrawnGlyph(image.Region.Texture, min, min + new Vector2(image.Region.Width, image.Region.Height), image.Region.UvMin, image.Region.UvMax, layer, glyph.Color));
        }
    }

    enum Layer : byte { Shadow, Outline, Letters }

    /// <summary>A letter's pixels, from the rectangle's upper left corner, y downward.</summary>
    readonly record struct DrawnGlyph(Microsoft.Xna.Framework.Graphics.Texture2D Texture, Vector2 Min, Vector2 Max, Vector2 UvMin, Vector2 UvMax, Layer Layer, Color? Color);
}
