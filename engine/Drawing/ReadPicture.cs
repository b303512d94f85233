using Microsoft.Xna.Framework.Graphics;
using SkiaSharp;

namespace Tolvix.Engine;

/// <summary>A picture out of a file, before the graphics card has it: reading takes its time and can be done on any thread.</summary>
public sealed class ReadPicture
{
    const int LargestSide = 4096;

    readonly byte[] pixels;

    ReadPicture(SKBitmap bitmap) => (pixels, Width, Height) = (bitmap.Bytes, bitmap.Width, bitmap.Height);

    public int Width { get; }

    public int Height { get; }

    /// <summary>Null if it is no PNG, JPEG, GIF or WebP file, or a huge one.</summary>
    /// <param name="side">A larger picture is made smaller until neither side is longer.</param>
    /// <param name="isRound">Keeps the largest circle in its middle.</param>
    public static ReadPicture? From(byte[] file, int side, bool isRound = false)
    {
        using var picture = Decode(file);
        if (picture == null) return null;
        float width = picture.Width, height = picture.Height;
        var part = isRound ? SKRect.Create((width - Math.Min(width, height)) / 2, (height - Math.Min(width, height)) / 2, Math.Min(width, height), Math.Min(width, height)) : SKRect.Create(width, height);
        var scale = Math.Min(1, side / Math.Max(part.Width, part.Height));
        using var shown = new SKBitmap(new SKImageInfo(Math.Max(1, (int)(part.Width * scale)), Math.Max(1, (int)(part.Height * scale)), SKColorType.Rgba8888, SKAlphaType.Premul));
        var place = SKRect.Create(shown.Width, shown.Height);
        using (var canvas = new SKCanvas(shown))
        using (var circle = new SKRoundRect(place, place.Width / 2, place.Height / 2))
        using (var image = SKImage.FromBitmap(picture))
        {
            canvas.Clear();
            if (isRound) canvas.ClipRoundRect(circle, antialias: true);
            canvas.DrawImage(image, part, place, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        }
        return new ReadPicture(shown);
    }

    /// <summary>Null without a window. The texture belongs to the caller.</summary>
    public Texture2D? ToTexture()
    {
        if (Renderer.Current is not { } renderer) return null;
        var texture = new Texture2D(renderer.Device, Width, Height);
        texture.SetData(pixels);
        return texture;
    }

    /// <summary>In its own size; null if it is no picture, or a huge one.</summary>
    internal static SKBitmap? Decode(byte[] file)
    {
        using var codec = SKCodec.Create(new MemoryStream(file));
        if (codec == null || codec.Info.Width > LargestSide || codec.Info.Height > LargestSide) return null;
        return SKBitmap.Decode(codec, new SKImageInfo(codec.Info.Width, codec.Info.Height, SKColorType.Rgba8888, SKAlphaType.Premul));
    }
}
