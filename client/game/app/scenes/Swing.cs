namespace Tolvix.Game;

/// <summary>Sways from its pivot, as lanterns do in the evening wind.</summary>
public sealed class Swing : Component
{
    /// <summary>To each side.</summary>
    public float Degrees { get; set; } = 4;

    /// <summary>There and back.</summary>
    public float Seconds { get; set; } = 5;

    // The place in the swing comes from the clock, so that it goes on when a scene with the same lanterns follows.
    protected override void OnUpdate() =>
        Rect.Rotation = Rect.Rotation with { Z = Degrees * MathF.Sin((float)(World.Current.Time.Real / Seconds % 1) * MathF.Tau + Rect.AnchoredPosition.X) };
}
