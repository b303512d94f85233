using System.Runtime.InteropServices;
using Microsoft.Xna.Framework.Graphics;
using SkiaSharp;

namespace Tolvix.Engine;

/// <summary>Pictures that come from or go to files, and objects drawn to a picture instead of the window.</summary>
public static class Pictures
{
    /// <summary>
    /// Draws an object and all below it, as large as its rectangle, on nothing. Waits for the drawings it needs. The
    /// texture belongs to the caller.
    /// </summary>
    public static RenderTarget2D Draw(SceneObject sceneObject, int width, int height) =>
        (Renderer.Current ?? throw new InvalidOperationException("Nothing can be drawn without a window")).Draw(sceneObject, width, height, true)!;

    /// <summary>Like <see cref="Draw"/>, but holds up no frame: null while drawings are still on their way, and without a window.</summary>
    public static RenderTarget2D? TryDraw(SceneObject sceneObject, int width, int height) => Renderer.Current?.Draw(sceneObject, width, height, false);

    /// <summary>All that the window shows at this moment, as it is; null without a window. The texture belongs to the caller.</summary>
    public static RenderTarget2D? TryDrawWindow() => Renderer.Current?.DrawWindow(World.Current);

    public static byte[] ToPng(Texture2D texture) => ToPng(ReadPixels(texture), texture.Width, texture.Height);

    /// <summary>Writes the picture while the frames go on.</summary>
    public static Task<byte[]> ToPngAsync(Texture2D texture)
    {
        var (pixels, width, height) = (ReadPixels(texture), texture.Width, texture.Height);
        return Task.Run(() => ToPng(pixels, width, height));
    }

    static byte[] ReadPixels(Texture2D texture)
    {
        var pixels = new byte[texture.Width * texture.Height * 4];
        texture.GetData(pixels);
        return pixels;
    }

    static byte[] ToPng(byte[] pixels, int width, int height)
    {
        var pinned = GCHandle.Alloc(pixels, GCHandleType.Pinned);
        try
        {
            using var image = new SKPixmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul), pinned.AddrOfPinnedObject());
            using var data = image.Encode(new SKPngEncoderOptions(SKPngEncoderFilterFlags.Sub, 3));
            return data?.ToArray() ?? throw new InvalidOperationException("The picture can't be encoded");
        }
        finally
        {
            pinned.Free();
        }
    }

    /// <summary>A sprite from the content of a PNG, JPEG or WebP file; null if it is none. Disposing of its texture is up to the caller.</summary>
    public static Sprite? Read(byte[] file) => ReadTexture(file) is { } texture ? new Sprite(texture) : null;

    /// <inheritdoc cref="Read"/>
    public static Texture2D? ReadTexture(byte[] file)
    {
        if (Renderer.Current is not { } renderer) return null;
        using var bitmap = ReadPicture.Decode(file);
        if (bitmap == null) return null;
        var texture = new Texture2D(renderer.Device, bitmap.Width, bitmap.Height);
        texture.SetData(bitmap.Bytes);
        return texture;
    }
}
