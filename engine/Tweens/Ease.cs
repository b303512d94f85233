/*
 * Maps a share of time to a share of movement by keeping only the In curves as formulas and having
 * At mirror them for Out and join two halves for InOut.
 */
namespace Tolvix.Engine;

/// <summary>How a movement gathers and loses speed. The numbers may be stored.</summary>
public enum Ease
{
    /// <summary>
    /// New ones belong at the end, as one put in between would shift the numbers after it.
    /// </summary>
    Linear, InSine, OutSine, InOutSine, InQuad, OutQuad, InOutQuad, InCubic, OutCubic, InOutCubic,
    InQuint, OutQuint, InOutQuint, InExpo, OutExpo, InOutExpo, InBack, OutBack, InOutBack,
}

public static class EaseExtensions
{
    const float Overshoot = 1.70158f;

    /// <summary>The share of the way covered at a share of the time; "back" goes beyond 0 and 1.</summary>
    public static float At(this Ease ease, float time) => ease switch
    {
        Ease.Linear => time,
        Ease.InSine or Ease.InQuad or Ease.InCubic or Ease.InQuint or Ease.InExpo or Ease.InBack => In(ease, time),
        Ease.OutSine => 1 - In(Ease.InSine, 1 - time),
        Ease.OutQuad => 1 - In(Ease.InQuad, 1 - time),
        Ease.OutCubic => 1 - In(Ease.InCubic, 1 - time),
        Ease.OutQuint => 1 - In(Ease.InQuint, 1 - time),
        Ease.OutExpo => 1 - In(Ease.InExpo, 1 - time),
        Ease.OutBack => 1 - In(Ease.InBack, 1 - time),
        Ease.InOutSine => Both(Ease.InSine, time),
        Ease.InOutQuad => Both(Ease.InQuad, time),
        Ease.InOutCubic => Both(Ease.InCubic, time),
        Ease.InOutQuint => Both(Ease.InQuint, time),
        Ease.InOutExpo => Both(Ease.InExpo, time),
        _ => Both(Ease.InBack, time),
    };

    /// <summary>
    /// Each half runs the whole curve at half height, the second one mirrored: InQuad at 0.75 gives
    /// 1 - 0.25 / 2 = 0.875.
    /// </summary>
    static float Both(Ease ease, float time) => time < 0.5f ? In(ease, time * 2) / 2 : 1 - In(ease, 2 - time * 2) / 2;

    /// <summary>
    /// InExpo needs its case for 0, where the power alone would give 2^-10. InBack dips below 0
    /// first, to about -0.088 at 0.5.
    /// </summary>
    static float In(Ease ease, float t) => ease switch
    {
        Ease.InSine => 1 - MathF.Cos(t * MathF.PI / 2),
        Ease.InQuad => t * t,
        Ease.InCubic => t * t * t,
        Ease.InQuint => t * t * t * t * t,
        Ease.InExpo => t == 0 ? 0 : MathF.Pow(2, 10 * t - 10),
        _ => t * t * ((Overshoot + 1) * t - Overshoot),
    };
}
