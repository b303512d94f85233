using System.Numerics;
using Vector2 = Microsoft.Xna.Framework.Vector2;

namespace Tolvix.Engine;

/// <summary>Which part of an image shows, for bars and countdowns.</summary>
public enum ImageFill { Whole, Horizontal, Vertical, Radial }

/// <summary>A sprite in its object's rectangle; without a sprite, a plain coloured area.</summary>
public class Image : Graphic
{
    Matrix3x2 lastPlace;

    public Sprite? Sprite { get; set; }

    public ImageFill Fill { get; set; }

    /// <summary>The share that shows.</summary>
    public float FillAmount { get; set; } = 1;

    /// <summary>Begin at the right, the top, or go round against the clock.</summary>
    public bool FillReversed { get; set; }

    /// <summary>Keeps the sprite's proportions and centres it in the rectangle.</summary>
    public bool KeepsAspect { get; set; }

    /// <summary>
    /// Moves the corners away from those of the rectangle: bottom left, top left, top right, bottom right. Null for a
    /// plain rectangle.
    /// </summary>
    public Vector2[]? CornerOffsets { get; set; }

    /// <summary>Gives the object the sprite's own size.</summary>
    public void SetNativeSize()
    {
        if (Sprite != null) Rect.Size = Sprite.Size;
    }

    /// <summary>Begins to load the sprite as it will be drawn.</summary>
    internal void Preload(float pixelsPerUnit)
    {
        if (Sprite != null) DrawBatch.Find(Sprite, DrawBatch.ScaleOf(Rect.Matrix) * pixelsPerUnit, pixelsPerUnit, SizeOf(Sprite));
    }

    Vector2 SizeOf(Sprite sprite) =>
        KeepsAspect && Rect.Size is { X: > 0, Y: > 0 } size ? sprite.Size * MathF.Min(size.X / sprite.Size.X, size.Y / sprite.Size.Y) : Rect.Size;

    protected internal override void Draw(DrawBatch batch)
    {
        var sprite = Sprite ?? Sprites.White;
        var size = SizeOf(sprite);
        var min = Rect.Min + (Rect.Size - size) / 2;
        if (CornerOffsets is { Length: 4 } offsets)
        {
            ReadOnlySpan<Vector2> corners =
            [
                Rect.ToWorld(min + offsets[0]),
                Rect.ToWorld(new Vector2(min.X, min.Y + size.Y) + offsets[1]),
                Rect.ToWorld(min + size + offsets[2]),
                Rect.ToWorld(new Vector2(min.X + size.X, min.Y) + offsets[3]),
            ];
            batch.Draw(sprite, corners, Color);
            return;
        }
        var place = Rect.Matrix;
        var isStill = place == lastPlace || lastPlace == default;
        lastPlace = place;
        var amount = Math.Clamp(FillAmount, 0, 1);
        switch (Fill)
        {
            case ImageFill.Horizontal:
                batch.Draw(sprite, place, min, size, Color, new Vector2(FillReversed ? 1 - amount : 0, 0), new Vector2(FillReversed ? 1 : amount, 1), isStill);
                break;
            case ImageFill.Vertical:
                batch.Draw(sprite, place, min, size, Color, new Vector2(0, FillReversed ? 1 - amount : 0), new Vector2(1, FillReversed ? 1 : amount), isStill);
                break;
            case ImageFill.Radial when amount < 1:
                batch.DrawSector(sprite, Rect.Matrix, min, size, Color, amount, !FillReversed);
                break;
            default:
                batch.Draw(sprite, place, min, size, Color, Vector2.Zero, Vector2.One, isStill);
                break;
        }
    }
}
