namespace Tolvix.Engine;

/// <summary>
/// How large the canvas is in a window of some proportions. At the design's own, exactly the design. A narrower window
/// keeps nearly the design's width and gets higher, a wider one keeps nearly its height and gets wider, so screens need
/// no other layout.
/// </summary>
public static class CanvasScaler
{
    public static readonly Vector2 DesignSize = new(2368, 1080);

    /// <summary>Width to height of the narrowest and the widest window that screens fill.</summary>
    public const float NarrowestAspect = 1, WidestAspect = 2560f / 920;

    public static Vector2 CanvasFor(int width, int height)
    {
        // 0 would keep the design's width, 1 its height.
        var match = Between(width / (float)height, 0, 0.5f, 1);
        var scale = MathF.Exp(MathHelper.Lerp(MathF.Log(width / DesignSize.X), MathF.Log(height / DesignSize.Y), match));
        return new Vector2(width, height) / scale;
    }

    /// <summary>A value that changes evenly from the narrowest window over the design's proportions to the widest.</summary>
    public static float Between(float aspect, float narrowest, float design, float widest)
    {
        var designAspect = DesignSize.X / DesignSize.Y;
        return aspect <= designAspect
            ? MathHelper.Lerp(narrowest, design, Math.Clamp((aspect - NarrowestAspect) / (designAspect - NarrowestAspect), 0, 1))
            : MathHelper.Lerp(design, widest, Math.Clamp((aspect - designAspect) / (WidestAspect - designAspect), 0, 1));
    }
}
