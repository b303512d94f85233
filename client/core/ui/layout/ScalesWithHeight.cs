namespace Tolvix.Core;

/// <summary>Enlarges a scene with the canvas, so that it reaches as high in a narrow window as in a wide one.</summary>
public sealed class ScalesWithHeight : ScreenSizeAdaptor
{
    protected override void Adapt() => Rect.Scale = new Vector2(World.Current.CanvasSize.Y / CanvasScaler.DesignSize.Y);
}
