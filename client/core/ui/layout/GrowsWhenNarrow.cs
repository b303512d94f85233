namespace Tolvix.Core;

/// <summary>Enlarges what fills its parent while the window is narrow. There is height to spare then, and everything else gets small.</summary>
public sealed class GrowsWhenNarrow : ScreenSizeAdaptor
{
    /// <summary>Width to height where it begins to grow, and where it is largest.</summary>
    const float Begin = 16 / 9f, End = 4 / 3f;
    const float Most = 1.15f;

    protected override void Adapt()
    {
        var scale = MathHelper.Lerp(Most, 1, Math.Clamp((UIResponsiveConfig.Aspect - End) / (Begin - End), 0, 1));
        (Rect.AnchorMin, Rect.AnchorMax) = (new Vector2(0.5f - 0.5f / scale), new Vector2(0.5f + 0.5f / scale));
        Rect.Scale = new Vector2(scale);
    }
}
