namespace Tolvix.Core;

/// <summary>On something large in the middle of a scene: a popup would cover half of it, so it goes until that has closed.</summary>
public sealed class HidesBehindScreens : Component
{
    CanvasGroup group = null!;

    protected override void OnCreated()
    {
        group = Host.GetOrAdd<CanvasGroup>();
        UIManager.OnUIStackChanged += Follow;
        Follow(UIManager.I?.GetTopController());
    }

    protected override void OnDestroyed() => UIManager.OnUIStackChanged -= Follow;

    void Follow(UIController? top) => group.Opacity = top == null ? 1 : 0;
}
