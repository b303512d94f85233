using Microsoft.Xna.Framework.Input;

namespace Tolvix.Engine;

/// <summary>A number between two others, dragged along a line; also a bar that only shows.</summary>
public sealed class Slider : Selectable, IDragTarget
{
    float value;

    public Slider() => ShowsState = false;

    public event Action<float>? Changed;

    public float Min { get; set { field = value; KeepInRange(); } }

    public float Max { get; set { field = value; KeepInRange(); } } = 1;

    public bool WholeNumbers { get; set; }

    /// <summary>From the bottom up rather than from left to right.</summary>
    public bool IsVertical { get; set; }

    /// <summary>Reaches from the begin to the value. Its parent is the whole way.</summary>
    public SceneObject? Fill { get; set; }

    /// <summary>Stands at the value. Its parent is the whole way.</summary>
    public SceneObject? Handle { get; set; }

    /// <summary>Always inside the range, also after the range has changed; that alone raises no event.</summary>
    public float Value
    {
        get => Fit(value);
        set => Set(value, true);
    }

    /// <summary>The value's place in the range, from 0 to 1; 0 in a range that has no length.</summary>
    [NotAuthored]
    public float Share
    {
        get => Max > Min ? (Value - Min) / (Max - Min) : 0;
        set => Value = Min + (Max - Min) * Math.Clamp(value, 0, 1);
    }

    public void SetWithoutNotify(float value) => Set(value, false);

    public void OnDragBegin(PointerMove pointer) => Follow(pointer);

    public void OnDrag(PointerMove pointer) => Follow(pointer);

    public override void OnPointerDown(PointerMove pointer)
    {
        base.OnPointerDown(pointer);
        Follow(pointer);
    }

    public override bool OnKey(KeyPress key)
    {
        var way = key.Key switch
        {
            Keys.Left when !IsVertical => -1,
            Keys.Right when !IsVertical => 1,
            Keys.Down when IsVertical => -1,
            Keys.Up when IsVertical => 1,
            _ => 0,
        };
        if (way == 0) return false;
        Value += way * (WholeNumbers ? 1 : (Max - Min) / 20);
        return true;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        KeepInRange();
    }

    void Set(float value, bool notify)
    {
        var before = Value;
        this.value = value;
        KeepInRange();
        if (Value != before && notify) Changed?.Invoke(Value);
    }

    /// <summary>Until the slider is created its range may still be on the way, so the value waits.</summary>
    void KeepInRange()
    {
        if (IsCreated) value = Fit(value);
        ShowValue();
    }

    float Fit(float value)
    {
        if (WholeNumbers) value = MathF.Round(value);
        return MathF.Max(Min, MathF.Min(Max, value));
    }

    void Follow(PointerMove pointer)
    {
        if (!IsUsable) return;
        var way = (Handle?.Parent ?? Fill?.Parent ?? Host).Rect;
        var at = (way.ToLocal(pointer.Position) - way.Min) / Vector2.Max(way.Size, Vector2.One);
        Share = IsVertical ? at.Y : at.X;
    }

    void ShowValue()
    {
        var share = Share;
        if (Fill.Exists())
        {
            Fill.Rect.AnchorMin = IsVertical ? Fill.Rect.AnchorMin with { Y = 0 } : Fill.Rect.AnchorMin with { X = 0 };
            Fill.Rect.AnchorMax = IsVertical ? Fill.Rect.AnchorMax with { Y = share } : Fill.Rect.AnchorMax with { X = share };
        }
        if (!Handle.Exists()) return;
        Handle.Rect.AnchorMin = IsVertical ? Handle.Rect.AnchorMin with { Y = share } : Handle.Rect.AnchorMin with { X = share };
        Handle.Rect.AnchorMax = IsVertical ? Handle.Rect.AnchorMax with { Y = share } : Handle.Rect.AnchorMax with { X = share };
    }
}
