using System.Numerics;
using Vector2 = Microsoft.Xna.Framework.Vector2;

namespace Tolvix.Engine;

/// <summary>Collects what a frame shows, in few calls to the graphics card.</summary>
public sealed class DrawBatch
{
    /// <summary>A sprite over the rectangle that begins at <paramref name="min"/> in the space of <paramref name="matrix"/>.</summary>
    public void Draw(Sprite sprite, in Matrix3x2 matrix, Vector2 min, Vector2 size, Color color) => throw new NotImplementedException();

    /// <summary>A sprite between four free corners in the world: bottom left, top left, top right, bottom right.</summary>
    public void Draw(Sprite sprite, ReadOnlySpan<Vector2> corners, Color color) => throw new NotImplementedException();
}
