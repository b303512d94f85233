namespace Tolvix.Game;

/// <summary>How things fly along a path, one after the other.</summary>
[Authored]
public sealed class BezierMoveVFXConfig
{
    public int Count { get; set; }

    /// <summary>Seconds between two starts.</summary>
    public float DelayItem { get; set; }

    /// <summary>Share of the path in a second.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>Their size on the way.</summary>
    public float[] Scales { get; set; } = [1, 1];
}

/// <summary>Where something on its way is. The same record tells of its whole flight.</summary>
public sealed class OnBezierUpdate
{
    /// <summary>Share of the path.</summary>
    public float Ratio { get; internal set; }

    /// <summary>In the world, as are the ends.</summary>
    public Vector2 Point { get; internal set; }

    public Vector2 StartPoint { get; internal init; }

    public Vector2 EndPoint { get; internal init; }
}
