namespace Tolvix.Extras;

/// <summary>A bar that shows as much of its picture as there is progress.</summary>
public sealed class UIProgressMask : Component
{
    public bool Horizontal { get; set; } = true;

    /// <summary>The mask's length at full progress.</summary>
    public float MaxWidth { get; set; } = 100;

    public SceneObject? Mask { get; set; }

    /// <summary>From 0 to 1. Beyond, the bar is empty or full.</summary>
    public float Value
    {
        get;
        set
        {
            field = value;
            if (!Mask.Exists()) return;
            var length = Math.Clamp(value, 0, 1) * MaxWidth;
            Mask.Rect.Size = Horizontal ? Mask.Rect.Size with { X = length } : Mask.Rect.Size with { Y = length };
        }
    }
}
