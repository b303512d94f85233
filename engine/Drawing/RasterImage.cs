using System.Runtime.InteropServices;
using SkiaSharp;

namespace Tolvix.Engine;

/// <summary>
/// Premultiplied pixels, four bytes each, of the visible part of a drawing. They lie outside the managed heap, which would
/// grow by every large picture that passes through.
/// </summary>
sealed class RasterImage(int width, int height) : IDisposable
{
    readonly SKBitmap bitmap = new(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));

    public Span<byte> Pixels => bitmap.GetPixelSpan();

    /// <summary>Where the part lies in the whole drawing, in pixels from its upper left corner.</summary>
    public required int X { get; init; }

    public required int Y { get; init; }

    public int Width => width;

    public int Height => height;

    public required int FullHeight { get; init; }

    /// <summary>
    /// One transparent pixel is kept around what is drawn, so that its edges stay smooth when it is turned or lies
    /// between pixels.
    /// </summary>
    public static RasterImage? Draw(Vector2 size, float scale, Action<SKCanvas> draw)
    {
        var width = Math.Clamp((int)MathF.Ceiling(size.X * scale), 1, 4096);
        var height = Math.Clamp((int)MathF.Ceiling(size.Y * scale), 1, 4096);
        using var bitmap = new SKBitmap(new SKImageInfo(width + 2, height + 2, SKColorType.Rgba8888, SKAlphaType.Premul));
        using (var canvas = new SKCanvas(bitmap))
        {
            canvas.Clear(SKColors.Transparent);
            canvas.Translate(1, 1 + height - size.Y * scale);
            canvas.Scale(scale);
            canvas.ClipRect(new SKRect(0, 0, size.X, size.Y), SKClipOperation.Intersect, true);
            draw(canvas);
        }
        return Cut(MemoryMarshal.Cast<byte, uint>(bitmap.GetPixelSpan()), bitmap.RowBytes / 4, width + 2, height + 2, height);
    }

    static RasterImage? Cut(ReadOnlySpan<uint> pixels, int stride, int width, int height, int fullHeight)
    {
        int top = 0, bottom = height, left = width, right = 0;
        while (top < bottom && IsEmpty(pixels.Slice(top * stride, width))) top++;
        if (top == bottom) return null;
        while (IsEmpty(pixels.Slice((bottom - 1) * stride, width))) bottom--;
        for (var y = top; y < bottom; y++)
        {
            var row = pixels.Slice(y * stride, width);
            left = Math.Min(left, row.IndexOfAnyExcept(0u) is var first and >= 0 ? first : width);
            right = Math.Max(right, row.LastIndexOfAnyExcept(0u) + 1);
        }
        (left, top, right, bottom) = (Math.Max(left - 1, 0), Math.Max(top - 1, 0), Math.Min(right + 1, width), Math.Min(bottom + 1, height));
        var cut = new RasterImage(right - left, bottom - top) { X = left - 1, Y = top - 1, FullHeight = fullHeight };
        for (var y = top; y < bottom; y++)
            MemoryMarshal.AsBytes(pixels.Slice(y * stride + left, right - left)).CopyTo(cut.Pixels[((y - top) * (right - left) * 4)..]);
        return cut;
    }

    public void Dispose() => bitmap.Dispose();

    static bool IsEmpty(ReadOnlySpan<uint> row) => row.IndexOfAnyExcept(0u) < 0;
}
