namespace Tolvix.Core;

/// <summary>Does something whenever its object comes into sight, and whenever the window gets another size.</summary>
public abstract class ScreenSizeAdaptor : Component
{
    protected abstract void Adapt();

    protected override void OnActivated()
    {
        World.Current.Scaler.WindowSizeChanged += Adapt;
        Adapt();
    }

    protected override void OnDeactivated() => World.Current.Scaler.WindowSizeChanged -= Adapt;
}

/// <summary>
/// Lets the canvas follow the window: a narrow one keeps nearly the design's width and gets higher, a wide one keeps
/// nearly its height and gets wider.
/// </summary>
public sealed class CanvasScalerAdaptor : ScreenSizeAdaptor
{
    protected override void Adapt() => World.Current.Scaler.Match = UIResponsiveConfig.Between(0, 0.5f, 1);
}

/// <summary>Enlarges a background that was drawn for the design's proportions until it fills any window.</summary>
public sealed class BackgroundScaleAdaptor : ScreenSizeAdaptor
{
    public float UltraThinScale { get; set; } = UIResponsiveConfig.NarrowestBackground;

    public float UltraWideMaxScale { get; set; } = UIResponsiveConfig.WidestBackground;

    protected override void Adapt() => Rect.Scale = new Vector2(UIResponsiveConfig.Between(UltraThinScale, 1, UltraWideMaxScale));
}

/// <summary>Fills the canvas with the screens' panel; in an extreme window it stays in the middle instead.</summary>
public sealed class UIRootPaddingAdapter : ScreenSizeAdaptor
{
    protected override void Adapt()
    {
        var canvas = World.Current.CanvasSize;
        var size = UIResponsiveConfig.Aspect switch
        {
            < UIResponsiveConfig.NarrowestAspect => canvas with { Y = canvas.X / UIResponsiveConfig.NarrowestAspect },
            > UIResponsiveConfig.WidestAspect => canvas with { X = canvas.Y * UIResponsiveConfig.WidestAspect },
            _ => canvas,
        };
        (Rect.AnchorMin, Rect.AnchorMax, Rect.Pivot) = (Vector2.Zero, Vector2.One, new Vector2(0.5f));
        (Rect.AnchoredPosition, Rect.SizeDelta) = (Vector2.Zero, size - canvas);
    }
}
