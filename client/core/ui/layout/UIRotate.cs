namespace Tolvix.Core;

/// <summary>Turns for ever, in real time.</summary>
public sealed class UIRotate : Component
{
    /// <summary>Degrees a second.</summary>
    public Vector3 RotateVelocity { get; set; } = new(0, 0, 35);

    protected override void OnLateUpdate() => Rect.Rotation += RotateVelocity * World.Current.Time.UnscaledDelta;
}
