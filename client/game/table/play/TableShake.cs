/*
 * Swings its object about a remembered place with a reach that shrinks to zero; Shake starts this,
 * OnUpdate moves the object and OnDeactivated puts it back.
 */
namespace Tolvix.Game;

/// <summary>Shakes its object when something heavy lands.</summary>
public sealed class TableShake : Component
{
    float strength;
    float left;
    Vector2 place;

    /// <summary>Seconds.</summary>
    public float Duration { get; set; } = 0.4f;

    /// <summary>Swings in a second.</summary>
    public float Frequency { get; set; } = 14;

    /// <param name="distance">Of the first swing.</param>
    public void Shake(float distance)
    {
        // During a running shake the object is displaced, so the place remembered earlier is kept.
        if (left <= 0) place = Rect.AnchoredPosition;
        (strength, left) = (distance, Duration);
    }

    protected override void OnUpdate()
    {
        if (left <= 0) return;
        left -= World.Current.Time.Delta;
        var swing = (Duration - left) * Frequency * MathF.Tau;
        // With a strength of 14 and half the time left, the reach is 7. At the end it is 0, which
        // puts the object exactly on its place.
        var reach = left > 0 ? strength * left / Duration : 0;
        Rect.AnchoredPosition = place + new Vector2(MathF.Sin(swing * 0.63f), MathF.Cos(swing)) * reach;
    }

    protected override void OnDeactivated()
    {
        if (left > 0) Rect.AnchoredPosition = place;
        left = 0;
    }
}
