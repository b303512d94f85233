using SkiaSharp;

namespace Tolvix.Engine;

/// <summary>What a sprite's textures are drawn from, at any size and on any thread.</summary>
abstract class DrawnArt
{
    public Vector2 Size { get; protected init; }

    public Vector4 Border { get; protected init; }

    /// <summary>The upper left corner in the drawing's own coordinates, which it may share with others.</summary>
    public Vector2 Origin { get; protected init; }

    /// <summary>Known once it has been drawn.</summary>
    public bool IsBroken { get; protected set; }

    /// <summary>All that goes into the drawing, so that two of them can be told apart.</summary>
    /// <param name="name">The sprite's, which may say more, such as colours.</param>
    public abstract string Describe(string name);

    /// <summary>With its upper left corner at 0, 0.</summary>
    public abstract void Draw(string name, SKCanvas canvas);

    /// <summary>Null when nothing of it can be seen.</summary>
    public RasterImage? Draw(string name, float scale) => RasterImage.Draw(Size, scale, canvas => Draw(name, canvas));
}
