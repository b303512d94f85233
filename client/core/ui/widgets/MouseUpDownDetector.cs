namespace Tolvix.Core;

/// <param name="Position">On the canvas.</param>
public sealed record MouseUpDownArgs(bool IsDown, Vector2 Position);

/// <summary>Tells when the player's finger or mouse button goes down and up, wherever that is.</summary>
public sealed class MouseUpDownDetector : Component
{
    public static event Action<MouseUpDownArgs>? onMouseUpDown;

    /// <summary>Where the finger moves, or the mouse while no button is held; null while a finger rests.</summary>
    public MouseUpDownArgs? GetTouchMove()
    {
        var pointer = World.Current.Pointer;
        if (pointer.Touches.Count == 0) return new MouseUpDownArgs(false, pointer.Position);
        return pointer.Touches[0] is { Phase: TouchPhase.Moved } touch ? new MouseUpDownArgs(true, touch.Position) : null;
    }

    protected override void OnActivated() => World.Current.Pointer.Touched += Tell;

    protected override void OnDeactivated() => World.Current.Pointer.Touched -= Tell;

    // A touch that is broken off has ended too, or what it holds would stay held.
    static void Tell(Touch touch)
    {
        if (touch.Phase != TouchPhase.Moved) onMouseUpDown?.Invoke(new MouseUpDownArgs(touch.Phase == TouchPhase.Began, touch.Position));
    }
}
