using SkiaSharp;

namespace Tolvix.Engine;

/// <summary>A letter as pixels; its offset leads from the pen to the upper left corner.</summary>
readonly record struct GlyphImage(TextureRegion Region, Vector2 Offset);

/// <summary>Letters in the atlas, each at the sizes it is shown in.</summary>
sealed class GlyphCache(Atlas atlas)
{
    /// <summary>Letters may begin at any quarter of a pixel, so that small text keeps its rhythm.</summary>
    public const int Phases = 4;

    static int versions;

    readonly Dictionary<(FontFace, ushort Id, float Size, float Outline, int Phase), GlyphImage> images = [];

    /// <summary>Another one whenever letters were lost, by which those who show texts notice it.</summary>
    public int Version { get; private set; } = ++versions;

    /// <summary>Forgets the letters whose textures are gone or will go.</summary>
    public void ForgetLost()
    {
        foreach (var (key, image) in images)
            if (!Atlas.Keeps(image.Region.Texture)) images.Remove(key);
        Version = ++versions;
    }

    /// <param name="outline">How far the outline reaches beyond the letter, in pixels; 0 for the letter itself.</param>
    public GlyphImage Get(FontFace face, ushort id, float pixels, float outline, int phase)
    {
        var key = (face, id, pixels, outline, phase);
        if (images.TryGetValue(key, out var known)) return known;
        return images[key] = Draw(face, id, pixels, outline, phase / (float)Phases);
    }

    GlyphImage Draw(FontFace face, ushort id, float pixels, float outline, float shift)
    {
        using var font = new SKFont(face.Typeface, pixels) { Subpixel = true, Hinting = SKFontHinting.None, Edging = SKFontEdging.Antialias, LinearMetrics = true };
        using var path = font.GetGlyphPath(id);
        using var paint = new SKPaint { IsAntialias = true, Color = SKColors.White };
        SKRect bounds;
        if (path is { IsEmpty: false }) bounds = path.Bounds;
        else
        {
            // Pictures such as emoji have no outline.
            font.GetGlyphWidths([id], out var boxes, paint);
            if (outline > 0 || boxes[0].IsEmpty) return default;
            bounds = boxes[0];
        }
        int left = (int)MathF.Floor(bounds.Left + shift - outline) - 1, top = (int)MathF.Floor(bounds.Top - outline) - 1;
        int width = (int)MathF.Ceiling(bounds.Right + shift + outline) + 1 - left, height = (int)MathF.Ceiling(bounds.Bottom + outline) + 1 - top;
        using var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        using (var canvas = new SKCanvas(bitmap))
        {
            canvas.Clear(SKColors.Transparent);
            canvas.Translate(shift - left, -top);
            if (outline > 0)
            {
                paint.Style = SKPaintStyle.StrokeAndFill;
                paint.StrokeWidth = outline * 2;
                paint.StrokeJoin = SKStrokeJoin.Round;
            }
            if (path is { IsEmpty: false }) canvas.DrawPath(path, paint);
            else
            {
                using var builder = new SKTextBlobBuilder();
                builder.AddRun([id], font, SKPoint.Empty);
                using var blob = builder.Build();
                canvas.DrawText(blob, 0, 0, paint);
            }
        }
        return new GlyphImage(atlas.Add(bitmap.GetPixelSpan(), width, height), new Vector2(left, top));
    }
}
