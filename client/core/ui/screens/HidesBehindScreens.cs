namespace Tolvix.Core;

/// <summary>On something large in the middle of a scene: a popup would cover half of it, so it goes until that has closed.</summary>
public sealed class HidesBehindScreens : Component
{
    Tween? fade;

    protected override void OnCreated()
    {
        UIManager.OnUIStackChanged += Follow;
        UIManager.OnHideAllControllers += ComeBack;
    }

    protected override void OnActivated()
    {
        fade?.Kill();
        Host.GetOrAdd<CanvasGroup>().Opacity = UIManager.I?.GetTopController() == null ? 1 : 0;
    }

    protected override void OnDestroyed()
    {
        UIManager.OnUIStackChanged -= Follow;
        UIManager.OnHideAllControllers -= ComeBack;
    }

    void ComeBack() => Follow(null);

    void Follow(UIController? top)
    {
        fade?.Kill();
        fade = Host.TweenOpacity(top == null ? 1 : 0, Pace.Leave);
    }
}
