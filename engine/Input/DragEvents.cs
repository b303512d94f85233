namespace Tolvix.Engine;

/// <summary>Tells code that an object is dragged. Moving it is the listener's part.</summary>
public sealed class DragEvents : Component, IDragTarget
{
    public event Action<PointerMove>? Began;
    public event Action<PointerMove>? Moved;
    public event Action<PointerMove>? Ended;

    void IDragTarget.OnDragBegin(PointerMove pointer) => Began?.Invoke(pointer);

    void IDragTarget.OnDrag(PointerMove pointer) => Moved?.Invoke(pointer);

    void IDragTarget.OnDragEnd(PointerMove pointer) => Ended?.Invoke(pointer);
}
