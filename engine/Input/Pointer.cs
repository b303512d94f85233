/*
 * Compares the left button and position of this frame with the last one and calls the press, drag,
 * hover and wheel targets found from the object under the pointer upwards. Update runs once a
 * frame and picks at most one of Press, Move, Release and Cancel; hover and wheel follow. The
 * fields carry one press from its start to its end: what was hit, who was told, and who is being
 * dragged. Most handlers run through Guard, so an exception in one is logged and the rest of the
 * frame goes on.
 */
namespace Tolvix.Engine;

/// <summary>
/// Turns what the mouse does into presses, drags and clicks on objects. In each frame the order is: the touch changes
/// and <see cref="Touched"/> is raised; the objects get their down, drag or up; last comes the click.
/// </summary>
public sealed class Pointer
{
    /// <summary>A hand is never quite still; a press that moves less than this is no drag.</summary>
    const float DragDistance = 12;

    /// <summary>Many people click everything twice. The second click comes within so many seconds.</summary>
    const double DoubleClickTime = 0.3;

    readonly World world;
    readonly List<Touch> touches = [];
    readonly List<SceneObject> hovered = [];
    readonly List<SceneObject> hoveredBefore = [];
    SceneObject? pressed;
    /// <summary>
    /// Where the search for a drag target starts. It can lie below the pressed object, so a child
    /// may take the drag.
    /// </summary>
    SceneObject? pressedHit;
    (SceneObject? Target, Vector2 Place, double Time) clicked;
    IDragTarget? dragged;
    bool isDown;
    /// <summary>
    /// Set once a press has looked for a drag target, found or not, so each press asks only once.
    /// </summary>
    bool hasDragFailed;
    Vector2 start;

    internal Pointer(World world) => this.world = world;

    public Vector2 Position { get; private set; }

    /// <summary>The touches of this frame, those that ended in it included.</summary>
    public IReadOnlyList<Touch> Touches => touches;

    /// <summary>Raised when a touch begins, moves or ends, before any object hears of it.</summary>
    public event Action<Touch>? Touched;

    /// <summary>Whether this press is the second half of a double click.</summary>
    public bool IsDoubleClick { get; private set; }

    /// <summary>What lies under the pointer.</summary>
    public SceneObject? Hit { get; private set; }

    internal void Update()
    {
        var input = world.Input;
        var delta = input.Pointer - Position;
        Position = input.Pointer;
        var wasDown = isDown;
        isDown = input.HasFocus && (input.Buttons & PointerButtons.Left) != 0;
        // Comes before the hit test, so what a touch handler changes in the scene already counts
        // for Hit.
        UpdateTouches(wasDown, delta, input.HasFocus);

        Hit = input.HasFocus ? HitTest.Find(Position) : null;
        var move = new PointerMove(Position, delta, start);
        // A press restarts the way: the field and the struct both get the new start, since the
        // struct was built with the old one.
        if (isDown && !wasDown) Press(move with { Start = start = Position });
        else if (isDown && delta != Vector2.Zero) Move(move);
        else if (!isDown && wasDown && input.HasFocus) Release(move);
        else if (!isDown && wasDown) Cancel(move);
        UpdateHover();
        if (input.Wheel != Vector2.Zero) Turn(input.Wheel);
    }

    void UpdateTouches(bool wasDown, Vector2 delta, bool hasFocus)
    {
        touches.Clear();
        if (!isDown && !wasDown) return;
        // Both false has returned above, so the last arm means that the button stays down.
        var phase = (isDown, wasDown) switch
        {
            (true, false) => TouchPhase.Began,
            (false, true) => hasFocus ? TouchPhase.Ended : TouchPhase.Cancelled,
            _ => delta == Vector2.Zero ? TouchPhase.Held : TouchPhase.Moved,
        };
        var touch = new Touch(0, phase, Position, phase == TouchPhase.Began ? Vector2.Zero : delta);
        touches.Add(touch);
        // A touch that is held still is in the list but raises nothing.
        if (phase != TouchPhase.Held) Raise(touch);
    }

    void Raise(Touch touch) => Guard(() => Touched?.Invoke(touch), "A touch");

    void Press(PointerMove move)
    {
        hasDragFailed = false;
        pressedHit = Hit;
        pressed = FindAbove<IPressTarget>(Hit);
        // Time runs from the release of the last click to this press: 0.2 seconds later and 5
        // units away is quick, 12 units away is not.
        var isQuick = clicked.Target != null && world.Time.Real - clicked.Time < DoubleClickTime && Vector2.Distance(Position, clicked.Place) < DragDistance;
        IsDoubleClick = isQuick && clicked.Target == pressed;
        if (isQuick && !IsDoubleClick)
        {
            // The first half has taken away what was clicked, and nobody means what lay behind it.
            pressed = pressedHit = null;
            // With both fields null this press can become neither a click nor a drag, and the
            // focus stays where it is.
            return;
        }
        world.Keyboard.FocusPressed(Hit);
        Tell(pressed, static (target, move) => target.OnPointerDown(move), move);
    }

    void Move(PointerMove move)
    {
        // Measured from the start of the press and not from the last frame, so slow movement adds
        // up: three frames of 4 units begin a drag.
        if (dragged == null && !hasDragFailed && Vector2.Distance(move.Position, start) >= DragDistance) BeginDrag(move);
        if (dragged is Component component && !component.Exists()) dragged = null;
        if (dragged is { } target) Guard(() => target.OnDrag(move), "A drag");
    }

    void BeginDrag(PointerMove move)
    {
        hasDragFailed = true;
        for (var at = pressedHit; at.Exists(); at = at.Parent)
            foreach (var component in at.Components)
            {
                if (component is not IDragTarget target || !component.IsActiveAndEnabled || !target.WantsDrag(move.Position - start)) continue;
                dragged = target;
                // A drag taken by another object ends the press, so no "up" follows. If the
                // pressed object drags itself, it still gets its "up", but no click.
                if (at != pressed) CancelPress();
                Guard(() => target.OnDragBegin(move), "A drag");
                return;
            }
    }

    void Release(PointerMove move)
    {
        var target = pressed;
        // Decided before the drag is cleared below, or the end of a drag would pass for a click.
        // Letting go over a child of the pressed object counts too.
        var isClick = dragged == null && target.Exists() && target.IsAtOrAbove(Hit);
        if (dragged is { } ended)
        {
            dragged = null;
            if (((Component)ended).Exists()) Guard(() => ended.OnDragEnd(move), "A drag");
        }
        pressed = null;
        // Noted for every click, so a third quick one on the same object is a double click again.
        if (isClick) clicked = (target, Position, world.Time.Real);
        Tell(target, static (component, move) => component.OnPointerUp(move), move);
        if (isClick) Tell(target, static (component, move) => component.OnPointerClick(move), move);
    }

    /// <summary>
    /// The window lost focus during the press. A drag still gets its end, but a press gets "cancel"
    /// in place of "up" and click.
    /// </summary>
    void Cancel(PointerMove move)
    {
        if (dragged is Component component && component.Exists()) Guard(() => ((IDragTarget)component).OnDragEnd(move), "A drag");
        dragged = null;
        CancelPress();
    }

    void CancelPress()
    {
        Tell(pressed, static (target, _) => target.OnPointerCancel(), default);
        pressed = null;
    }

    void UpdateHover()
    {
        hoveredBefore.Clear();
        hoveredBefore.AddRange(hovered);
        hovered.Clear();
        // The hit and all its parents count as hovered, so going from one child to its sibling
        // tells only those two and not their common parent.
        for (var at = Hit; at.Exists(); at = at.Parent) hovered.Add(at);
        foreach (var left in hoveredBefore)
            if (!hovered.Contains(left)) Hover(left, false);
        foreach (var entered in hovered)
            if (!hoveredBefore.Contains(entered)) Hover(entered, true);
    }

    static void Hover(SceneObject target, bool isOver)
    {
        if (target.IsDestroyed) return;
        foreach (var component in target.Components)
            if (component is IHoverTarget hover) Guard(() => hover.OnHover(isOver), "A hover");
    }

    void Turn(Vector2 notches)
    {
        // Asks from the hit upwards and stops at the first component that had a use for the
        // notches.
        for (var at = Hit; at.Exists(); at = at.Parent)
            foreach (var component in at.Components)
                if (component is IWheelTarget target && component.IsActiveAndEnabled && target.OnWheel(notches)) return;
    }

    static SceneObject? FindAbove<T>(SceneObject? at)
    {
        for (; at.Exists(); at = at.Parent)
            foreach (var component in at.Components)
                if (component is T && component.IsActiveAndEnabled) return at;
        return null;
    }

    static void Tell(SceneObject? target, Action<IPressTarget, PointerMove> call, PointerMove move)
    {
        if (!target.Exists()) return;
        // The first one may add or destroy others.
        foreach (var component in target.Components.ToArray())
            if (component is IPressTarget pressable && component.IsActiveAndEnabled) Guard(() => call(pressable, move), component.GetType().Name);
    }

    static void Guard(Action call, string what)
    {
        try
        {
            call();
        }
        catch (Exception exception)
        {
            Log.Exception(exception, $"{what} failed");
        }
    }
}
