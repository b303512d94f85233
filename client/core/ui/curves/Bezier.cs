namespace Tolvix.Core;

/// <summary>Quadratic (three points) and cubic (four points) curves. A ratio runs from 0 at the first point to 1 at the last.</summary>
public static class Bezier
{
    public static Vector2 GetPoint(Vector2 p0, Vector2 p1, Vector2 p2, float t)
    {
        t = Math.Clamp(t, 0, 1);
        var rest = 1 - t;
        return rest * rest * p0 + 2 * rest * t * p1 + t * t * p2;
    }

    /// <summary>Goes on beyond the ends.</summary>
    public static Vector2 GetFirstDerivative(Vector2 p0, Vector2 p1, Vector2 p2, float t) => 2 * (1 - t) * (p1 - p0) + 2 * t * (p2 - p1);

    public static Vector2 GetPoint(Vector2 p0, Vector2 p1, Vector2 p2, Vector2 p3, float t)
    {
        t = Math.Clamp(t, 0, 1);
        var rest = 1 - t;
        return rest * rest * rest * p0 + 3 * rest * rest * t * p1 + 3 * rest * t * t * p2 + t * t * t * p3;
    }

    public static Vector2 GetFirstDerivative(Vector2 p0, Vector2 p1, Vector2 p2, Vector2 p3, float t)
    {
        t = Math.Clamp(t, 0, 1);
        var rest = 1 - t;
        return 3 * rest * rest * (p1 - p0) + 6 * rest * t * (p2 - p1) + 3 * t * t * (p3 - p2);
    }

    internal static Vector2 DirectionOf(Vector2 velocity) => velocity.Length() > 0.00001f ? Vector2.Normalize(velocity) : Vector2.Zero;
}
