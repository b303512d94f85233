namespace Tolvix.Engine;

/// <summary>Makes the canvas fit the window: one unit is one unit of the design, whatever the window's size.</summary>
public sealed class CanvasScaler(World world)
{
    public static readonly Vector2 DesignSize = new(2368, 1080);

    /// <summary>In pixels.</summary>
    public Vector2 WindowSize
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Apply();
            WindowSizeChanged?.Invoke();
        }
    } = DesignSize;

    /// <summary>
    /// 0: the canvas always has the design's width; 1: always its height; between them, some of both. Null: the whole
    /// design fits in, and there may be more of the canvas around it.
    /// </summary>
    public float? Match
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Apply();
        }
    }

    public event Action? WindowSizeChanged;

    void Apply()
    {
        var scales = WindowSize / DesignSize;
        var scale = Match is { } match
            ? MathF.Exp(MathHelper.Lerp(MathF.Log(scales.X), MathF.Log(scales.Y), Math.Clamp(match, 0, 1)))
            : MathF.Min(scales.X, scales.Y);
        world.CanvasSize = WindowSize / scale;
    }
}
