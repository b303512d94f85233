namespace Tolvix.Core;

/// <summary>What lies on it is an ornament for high windows; a lower one has no room for it.</summary>
public sealed class NeedsHeight : ScreenSizeAdaptor
{
    /// <summary>How high the canvas has to be.</summary>
    public float CanvasHeight { get; set; } = 1450;

    protected override void Adapt()
    {
        var fits = World.Current.CanvasSize.Y >= CanvasHeight;
        foreach (var ornament in Host.Children) ornament.SetActive(fits);
        Get<LayoutItem>()?.Ignore = !fits;
    }
}
