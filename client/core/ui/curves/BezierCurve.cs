namespace Tolvix.Core;

/// <summary>
/// A path for something that flies over the screen: one cubic curve, seen from the object's pivot. Points come out in
/// the world.
/// </summary>
public sealed class BezierCurve : Component
{
    float[]? distances;

    /// <summary>The four control points.</summary>
    public Vector2[] Points
    {
        get;
        set
        {
            field = value;
            distances = null;
        }
    } = [new(0, 0), new(100, 0), new(200, 0), new(300, 0)];

    /// <summary>In how many steps the path is measured.</summary>
    public int SCount { get; set; } = 200;

    public Vector2 GetPoint(float t) => Rect.ToWorld(Bezier.GetPoint(Points[0], Points[1], Points[2], Points[3], t));

    public Vector2 GetVelocity(float t) =>
        Rect.ToWorld(Bezier.GetFirstDerivative(Points[0], Points[1], Points[2], Points[3], t)) - Rect.Position;

    public Vector2 GetDirection(float t) => Bezier.DirectionOf(GetVelocity(t));

    /// <summary>Where on the curve something is that has come so far. The path is measured once, as it lies at the first question.</summary>
    public float GetRatioByDistance(float distance)
    {
        distances ??= Measure();
        if (distance <= 0) return 0;
        if (distance >= distances[^1]) return 1;
        return (float)Array.FindIndex(distances, reached => reached > distance) / SCount;
    }

    /// <summary>The same with the distance that is still to go.</summary>
    public float GetRatioByDistanceInvert(float distance)
    {
        distances ??= Measure();
        return GetRatioByDistance(distances[^1] - distance);
    }

    float[] Measure()
    {
        SCount = Math.Clamp(SCount, 2, 1000);
        var result = new float[SCount];
        var last = GetPoint(0);
        for (var i = 1; i < SCount; i++)
        {
            var point = GetPoint((float)i / SCount);
            result[i] = result[i - 1] + Vector2.Distance(last, point);
            last = point;
        }
        return result;
    }
}
