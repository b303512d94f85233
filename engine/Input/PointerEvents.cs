namespace Tolvix.Engine;

/// <summary>Tells code about presses on any object that can be seen, without making it a control.</summary>
public sealed class PointerEvents : Component, IPressTarget
{
    public event Action<PointerMove>? Down;
    public event Action<PointerMove>? Up;
    public event Action? Cancelled;
    public event Action<PointerMove>? Clicked;

    void IPressTarget.OnPointerDown(PointerMove pointer) => Down?.Invoke(pointer);

    void IPressTarget.OnPointerUp(PointerMove pointer) => Up?.Invoke(pointer);

    void IPressTarget.OnPointerCancel() => Cancelled?.Invoke();

    void IPressTarget.OnPointerClick(PointerMove pointer) => Clicked?.Invoke(pointer);
}
