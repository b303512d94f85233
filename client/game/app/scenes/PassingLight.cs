namespace Tolvix.Game;

/// <summary>
/// Lets a light pass over a picture now and then. It is a strip that wanders over its parent's middle, and what lies in
/// it, the same picture lit, stays where it is.
/// </summary>
public sealed class PassingLight : Component
{
    /// <summary>To each side, until nothing is seen any more.</summary>
    public float Way { get; set; } = 700;

    public float Seconds { get; set; } = 1.4f;

    /// <summary>From one pass to the next.</summary>
    public float Every { get; set; } = 5;

    // By the clock, so that it goes on when a scene with the same picture follows.
    protected override void OnUpdate()
    {
        var passed = MathF.Min(1, (float)(World.Current.Time.Real % Every) / Seconds);
        var at = MathHelper.Lerp(-Way, Way, passed);
        Rect.AnchoredPosition = Rect.AnchoredPosition with { X = at };
        foreach (var lit in Host.Children) lit.Rect.AnchoredPosition = lit.Rect.AnchoredPosition with { X = -at };
    }
}
