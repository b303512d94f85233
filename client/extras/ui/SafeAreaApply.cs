namespace Tolvix.Extras;

/// <summary>Keeps what it lists away from the parts of the screen that the device covers.</summary>
public sealed class SafeAreaApply : Component
{
    public List<SceneObject> SafeAreas { get; set; } = [];

    /// <param name="safeArea">Left, bottom, right, top on the canvas.</param>
    public void ApplySafeArea(Vector4 safeArea)
    {
        var canvas = World.Current.CanvasSize;
        foreach (var area in SafeAreas)
        {
            area.Rect.AnchorMin = new Vector2(safeArea.X, safeArea.Y) / canvas;
            area.Rect.AnchorMax = new Vector2(safeArea.Z, safeArea.W) / canvas;
        }
    }

    protected override void OnStarted() => ApplySafeArea(Device.SafeArea);
}
