namespace Tolvix.Engine;

/// <summary>The pointer during a press: where it is, how far it came in this frame, and where it went down.</summary>
public readonly record struct PointerMove(Vector2 Position, Vector2 Delta, Vector2 Start);

/// <summary>
/// A component that can be pressed. Of what lies under the pointer, the nearest object above it that has such a
/// component is told, with all of them that it has.
/// </summary>
public interface IPressTarget
{
    void OnPointerDown(PointerMove pointer) { }

    void OnPointerUp(PointerMove pointer) { }

    /// <summary>The press came to nothing: something else is dragged, or the window lost focus.</summary>
    void OnPointerCancel() { }

    /// <summary>Let go, without a drag, over the object on which it went down; comes after "up".</summary>
    void OnPointerClick(PointerMove pointer) { }
}

public interface IHoverTarget
{
    void OnHover(bool isOver);
}

/// <summary>A component that can be dragged, or moves something by dragging.</summary>
public interface IDragTarget
{
    /// <summary>Whether a drag that begins in this direction is meant for it; otherwise those above are asked.</summary>
    bool WantsDrag(Vector2 direction) => true;

    void OnDragBegin(PointerMove pointer) { }

    void OnDrag(PointerMove pointer) { }

    void OnDragEnd(PointerMove pointer) { }
}

public interface IWheelTarget
{
    /// <summary>Notches, up and right positive. Says whether they were of use; otherwise those above are asked.</summary>
    bool OnWheel(Vector2 notches);
}
