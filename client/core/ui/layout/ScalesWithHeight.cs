namespace Tolvix.Core;

/// <summary>Enlarges a scene with the canvas, so that it reaches as high in a narrow window as in a wide one.</summary>
public sealed class ScalesWithHeight : ScreenSizeAdaptor
{
    /// <summary>Where it has its own size.</summary>
    public float CanvasHeight { get; set; } = CanvasScaler.DesignSize.Y;

    /// <summary>The smallest and the largest scale, for what has less room.</summary>
    public float Least { get; set; }

    public float Most { get; set; } = float.MaxValue;

    protected override void Adapt() => Rect.Scale = new Vector2(Math.Clamp(World.Current.CanvasSize.Y / CanvasHeight, Least, Most));
}
