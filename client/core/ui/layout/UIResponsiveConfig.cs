namespace Tolvix.Core;

/// <summary>
/// How screens follow the window's proportions. Values change evenly from the narrowest window over the design's
/// proportions to the widest, and stay beyond.
/// </summary>
static class UIResponsiveConfig
{
    /// <summary>Width to height of the narrowest and the widest window that screens fill.</summary>
    public const float NarrowestAspect = 1, WidestAspect = 2560f / 920;

    public const float NarrowestBackground = 2.2f, WidestBackground = 1.27f;

    static readonly float designAspect = CanvasScaler.DesignSize.X / CanvasScaler.DesignSize.Y;

    public static float Aspect => World.Current.Scaler.WindowSize.X / World.Current.Scaler.WindowSize.Y;

    public static float Between(float narrowest, float design, float widest) => Aspect <= designAspect
        ? MathHelper.Lerp(narrowest, design, Math.Clamp((Aspect - NarrowestAspect) / (designAspect - NarrowestAspect), 0, 1))
        : MathHelper.Lerp(design, widest, Math.Clamp((Aspect - designAspect) / (WidestAspect - designAspect), 0, 1));
}
