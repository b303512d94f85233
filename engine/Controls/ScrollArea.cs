namespace Tolvix.Engine;

/// <summary>What happens at the ends of a scroll area's content.</summary>
public enum ScrollEnd { Elastic, Clamped }

/// <summary>
/// A window on content that is larger. The object clips; the content moves by dragging, the wheel, and its own swing.
/// </summary>
public sealed class ScrollArea : Component, IDragTarget, IWheelTarget
{
    const float Deceleration = 0.135f;
    const float Elasticity = 0.1f;
    const float WheelStep = 160;
    const float SlowestSpeed = 2;

    /// <summary>Canvas units a second.</summary>
    Vector2 velocity;

    Vector2 wheel;
    Vector2 dragStart;
    Vector2 contentStart;
    Vector2 shownPosition;
    Vector2 frameStart;
    bool isDragged;

    public SceneObject? Content { get; set; }

    public bool Horizontal { get; set; }

    public bool Vertical { get; set; } = true;

    public ScrollEnd End { get; set; }

    public bool Inertia { get; set; } = true;

    /// <summary>Raised in every frame in which the content moved, whatever moved it, with the position.</summary>
    public event Action<Vector2>? Changed;

    /// <summary>From (0, 0), all the way left and down, to (1, 1). Content that fits lies at the top left.</summary>
    [NotAuthored]
    public Vector2 Position
    {
        get
        {
            var hidden = Hidden;
            var before = ViewMin - ContentMin;
            return new Vector2(hidden.X > 0.01f ? before.X / hidden.X : 0, hidden.Y > 0.01f ? before.Y / hidden.Y : 1);
        }
        set
        {
            if (!Content.Exists()) return;
            var hidden = Vector2.Max(Hidden, Vector2.Zero);
            var wanted = ViewMin - hidden * value;
            // What fits is held at its upper edge.
            if (hidden.Y <= 0) wanted.Y = ViewMin.Y + Rect.Size.Y - Content.Rect.Size.Y;
            var shift = wanted - ContentMin;
            Move(Allowed(shift));
            velocity = wheel = Vector2.Zero;
        }
    }

    /// <summary>Moves the content without the event of the next frame.</summary>
    public void SetPositionWithoutNotify(Vector2 position)
    {
        Position = position;
        if (Content.Exists()) shownPosition = Content.Rect.LocalPosition;
    }

    /// <summary>Moves the content just so far that an object in it can be seen.</summary>
    public void Reveal(SceneObject target)
    {
        if (!Content.Exists()) return;
        Span<Vector2> corners = stackalloc Vector2[4];
        target.Rect.GetWorldCorners(corners);
        Vector2 low = Rect.ToLocal(corners[0]) - ViewMin, high = Rect.ToLocal(corners[2]) - ViewMin - Rect.Size;
        var shift = new Vector2(low.X < 0 ? -low.X : MathF.Min(0, -high.X), high.Y > 0 ? -high.Y : MathF.Max(0, -low.Y));
        Move(Allowed(shift));
        Move(-Overshoot());
        velocity = wheel = Vector2.Zero;
    }

    Vector2 ViewMin => Rect.Min;

    Vector2 ContentMin => Content!.Rect.LocalPosition + Content.Rect.Min * Content.Rect.Scale;

    Vector2 Hidden => Content.Exists() ? Content.Rect.Size * Content.Rect.Scale - Rect.Size : Vector2.Zero;

    bool IDragTarget.WantsDrag(Vector2 direction)
    {
        if (!Content.Exists()) return false;
        return (Horizontal && Vertical) || (Horizontal && MathF.Abs(direction.X) >= MathF.Abs(direction.Y)) || (Vertical && MathF.Abs(direction.Y) >= MathF.Abs(direction.X));
    }

    void IDragTarget.OnDragBegin(PointerMove pointer)
    {
        isDragged = true;
        velocity = wheel = Vector2.Zero;
        dragStart = Rect.ToLocal(pointer.Start);
        contentStart = frameStart = Content!.Rect.LocalPosition;
    }

    void IDragTarget.OnDrag(PointerMove pointer)
    {
        if (!Content.Exists()) return;
        var way = Rect.ToLocal(pointer.Position) - dragStart;
        var target = contentStart + Allowed(way);
        Move(target - Content.Rect.LocalPosition);
        var over = Overshoot();
        if (over == Vector2.Zero) return;
        // Beyond the end the content follows ever less, or not at all.
        Move(End == ScrollEnd.Clamped ? -over : new Vector2(Rubber(over.X, Rect.Size.X), Rubber(over.Y, Rect.Size.Y)) - over);
    }

    void IDragTarget.OnDragEnd(PointerMove pointer) => isDragged = false;

    bool IWheelTarget.OnWheel(Vector2 notches)
    {
        var hidden = Hidden;
        // A plain wheel also moves what scrolls sideways only.
        if (Horizontal && !Vertical && notches.X == 0) notches = new Vector2(-notches.Y, 0);
        var way = new Vector2(Horizontal && hidden.X > 0 ? -notches.X : 0, Vertical && hidden.Y > 0 ? -notches.Y : 0) * WheelStep;
        if (way == Vector2.Zero) return false;
        velocity = Vector2.Zero;
        wheel += way;
        return true;
    }

    protected override void OnActivated()
    {
        if (Content.Exists()) shownPosition = Content.Rect.LocalPosition;
    }

    protected override void OnDeactivated()
    {
        isDragged = false;
        velocity = wheel = Vector2.Zero;
    }

    protected override void OnLateUpdate()
    {
        if (!Content.Exists()) return;
        var seconds = World.Current.Time.UnscaledDelta;
        if (seconds > 0) Swing(seconds);
        var position = Content.Rect.LocalPosition;
        if (position == shownPosition) return;
        shownPosition = position;
        Changed?.Invoke(Position);
    }

    void Swing(float seconds)
    {
        if (isDragged)
        {
            var speed = (Content!.Rect.LocalPosition - frameStart) / seconds;
            velocity = Vector2.Lerp(velocity, speed, MathF.Min(1, seconds * 12));
            frameStart = Content.Rect.LocalPosition;
            return;
        }
        if (wheel != Vector2.Zero)
        {
            var step = wheel.LengthSquared() < 1 ? wheel : wheel * (1 - MathF.Exp(-seconds * 16));
            wheel -= step;
            Move(step);
            var beyond = Overshoot();
            Move(-beyond);
            if (beyond != Vector2.Zero) wheel = Vector2.Zero;
        }
        if (!Inertia) velocity = Vector2.Zero;
        var over = Overshoot();
        if (velocity == Vector2.Zero && over == Vector2.Zero) return;
        Move(new Vector2(SwingAxis(ref velocity.X, over.X, seconds), SwingAxis(ref velocity.Y, over.Y, seconds)));
        if (End == ScrollEnd.Clamped) Move(-Overshoot());
    }

    /// <summary>Back from beyond the end, or on with less and less speed.</summary>
    float SwingAxis(ref float speed, float over, float seconds)
    {
        if (over != 0 && End == ScrollEnd.Elastic)
        {
            // A critically damped spring comes back without swinging over.
            var stiffness = 2 / Elasticity;
            var decay = MathF.Exp(-stiffness * seconds);
            var push = (speed + stiffness * over) * seconds;
            var left = (over + push) * decay;
            speed = (speed - stiffness * push) * decay;
            if (MathF.Abs(left) < 0.5f && MathF.Abs(speed) < 20) (left, speed) = (0, 0);
            return left - over;
        }
        speed *= MathF.Pow(Deceleration, seconds);
        if (MathF.Abs(speed) < SlowestSpeed) speed = 0;
        return speed * seconds;
    }

    /// <summary>How far the content is from where it may rest.</summary>
    Vector2 Overshoot()
    {
        var low = ContentMin - ViewMin;
        var hidden = Hidden;
        var high = low + hidden;
        return new Vector2(
            !Horizontal ? 0 : hidden.X <= 0 ? low.X : low.X > 0 ? low.X : MathF.Min(high.X, 0),
            !Vertical ? 0 : hidden.Y <= 0 ? high.Y : low.Y > 0 ? low.Y : MathF.Min(high.Y, 0));
    }

    /// <summary>The part of a way in the directions in which the area scrolls.</summary>
    Vector2 Allowed(Vector2 way) => new(Horizontal ? way.X : 0, Vertical ? way.Y : 0);

    void Move(Vector2 way)
    {
        if (way != Vector2.Zero) Content!.Rect.LocalPosition += way;
    }

    static float Rubber(float over, float size) => size <= 0 ? 0 : MathF.Sign(over) * (1 - 1 / (MathF.Abs(over) * 0.55f / size + 1)) * size;
}
