namespace Tolvix.Core;

/// <summary>On the tabs of a screen: what belongs to one goes over into what belongs to the next, as whole pages do.</summary>
public sealed class TurnsPages : Component
{
    protected override void OnCreated() => Get<ToggleGroup>()!.Choosing += static () => UIManager.I?.Afterimage.Take();
}
