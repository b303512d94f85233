namespace Tolvix.Engine;

/// <summary>How large the canvas is in a window of some proportions.</summary>
public static class CanvasScaler
{
    public static readonly Vector2 DesignSize = new(2368, 1080);

    /// <summary>0: the canvas always has the design's width; 1: always its height; between them, some of both.</summary>
    public static float Match { get; set; } = 1;

    public static Vector2 CanvasFor(int width, int height)
    {
        var scale = MathF.Exp(MathHelper.Lerp(MathF.Log(width / DesignSize.X), MathF.Log(height / DesignSize.Y), Math.Clamp(Match, 0, 1)));
        return new Vector2(width, height) / scale;
    }
}
