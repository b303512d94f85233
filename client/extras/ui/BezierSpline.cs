namespace Tolvix.Extras;

/// <summary>How the curves on both sides of a joint hang together.</summary>
public enum BezierControlPointMode
{
    Free = 0,

    /// <summary>In one line.</summary>
    Aligned = 1,

    /// <summary>In one line and equally strong.</summary>
    Mirrored = 2,
}

/// <summary>A path of several cubic curves, seen from the object's pivot; neighbours share a point. It may end where it began.</summary>
public sealed class BezierSpline : Component
{
    [Authored] List<Vector2> points = [new(1, 0), new(2, 0), new(3, 0), new(4, 0)];
    [Authored] List<BezierControlPointMode> modes = [BezierControlPointMode.Free, BezierControlPointMode.Free];
    [Authored] bool loop;

    public int ControlPointCount => points.Count;

    public int CurveCount => (points.Count - 1) / 3;

    [NotAuthored]
    public bool Loop
    {
        get => loop;
        set
        {
            loop = value;
            if (!value) return;
            modes[^1] = modes[0];
            SetControlPoint(0, points[0]);
        }
    }

    public Vector2 GetControlPoint(int index) => points[index];

    public void SetControlPoint(int index, Vector2 point)
    {
        if (index % 3 == 0) MoveNeighbours(index, point - points[index]);
        points[index] = point;
        if (loop && index == 0) points[^1] = point;
        if (loop && index == points.Count - 1) points[0] = point;
        EnforceMode(index);
    }

    public BezierControlPointMode GetControlPointMode(int index) => modes[(index + 1) / 3];

    public void SetControlPointMode(int index, BezierControlPointMode mode)
    {
        var joint = (index + 1) / 3;
        modes[joint] = mode;
        if (loop && joint == 0) modes[^1] = mode;
        if (loop && joint == modes.Count - 1) modes[0] = mode;
        EnforceMode(index);
    }

    public void AddCurve()
    {
        for (var i = 0; i < 3; i++) points.Add(points[^1] + Vector2.UnitX);
        modes.Add(modes[^1]);
        EnforceMode(points.Count - 4);
        if (!loop) return;
        points[^1] = points[0];
        modes[^1] = modes[0];
        EnforceMode(0);
    }

    public Vector2 GetPoint(float t)
    {
        var (first, ratio) = Locate(t);
        return Rect.ToWorld(Bezier.GetPoint(points[first], points[first + 1], points[first + 2], points[first + 3], ratio));
    }

    public Vector2 GetVelocity(float t)
    {
        var (first, ratio) = Locate(t);
        return Rect.ToWorld(Bezier.GetFirstDerivative(points[first], points[first + 1], points[first + 2], points[first + 3], ratio)) - Rect.Position;
    }

    public Vector2 GetDirection(float t) => Bezier.DirectionOf(GetVelocity(t));

    (int First, float Ratio) Locate(float t)
    {
        if (t >= 1) return (points.Count - 4, 1);
        t = Math.Max(t, 0) * CurveCount;
        return ((int)t * 3, t - (int)t);
    }

    void MoveNeighbours(int index, Vector2 by)
    {
        if (index > 0) points[index - 1] += by;
        else if (loop) points[^2] += by;
        if (index + 1 < points.Count) points[index + 1] += by;
        else if (loop) points[1] += by;
    }

    /// <summary>Moves the point on the other side of the nearest joint to where the joint's mode wants it.</summary>
    void EnforceMode(int index)
    {
        var joint = (index + 1) / 3;
        var isEnd = joint == 0 || joint == modes.Count - 1;
        if (modes[joint] == BezierControlPointMode.Free || (isEnd && !loop)) return;
        var middle = joint * 3;
        // With a loop the first and the last point are one, so the walk around the ends leaves one of them out.
        var before = middle > 0 ? middle - 1 : points.Count - 2;
        var after = middle + 1 < points.Count ? middle + 1 : 1;
        var (fixedPoint, moved) = index <= middle ? (before, after) : (after, before);
        var direction = points[middle] - points[fixedPoint];
        if (modes[joint] == BezierControlPointMode.Aligned)
            direction = Bezier.DirectionOf(direction) * Vector2.Distance(points[middle], points[moved]);
        points[moved] = points[middle] + direction;
    }
}
