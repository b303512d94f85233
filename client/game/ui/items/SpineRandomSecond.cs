/*
 * Runs two countdowns in each update, one to the next play and one to the end of the current play.
 * Creation finds the skeleton and reads the length of the animation, or logs an error and disables
 * the component.
 */
namespace Tolvix.Game;

/// <summary>Plays an animation again and again, with pauses of chance length in between.</summary>
public sealed class SpineRandomSecond : Component
{
    const float ShortestPause = 0.1f;

    float duration;
    float untilNext;
    float untilEnd;

    [UIOutlet("Figure", true)] public SkeletonGraphic? Skeleton { get; set; }

    public float MinInterval { get; set; }

    public float MaxInterval { get; set; }

    /// <summary>Nothing of the last play stays.</summary>
    public bool HideAfterPlayed { get; set; }

    public string Skin { get; set; } = "";

    public string Animation { get; set; } = "";

    public void ResetAnim()
    {
        Skeleton!.Enabled = true;
        Skeleton.Play(Animation, toSetupPose: true);
    }

    protected override void OnCreated()
    {
        Skeleton ??= Get<SkeletonGraphic>();
        // Only a length of zero or more passes, and the countdowns below depend on it.
        if (Skeleton == null || Skeleton.DurationOf(Animation) is not (>= 0 and var length))
        {
            Log.Error($"{Host.Path} has no animation {Animation} to play");
            Enabled = false;
            return;
        }
        duration = untilEnd = length;
        if (Skin.Length == 0) return;
        Skeleton.InitialSkin = Skin;
        Skeleton.Initialize(true);
    }

    protected override void OnUpdate()
    {
        var delta = World.Current.Time.Delta;
        untilNext -= delta;
        untilEnd -= delta;
        if (untilNext <= 0)
        {
            // The length is part of the wait, so the pause begins when the animation ends. Adding
            // instead of assigning keeps the overshoot: from -0.02, a length of 2 and a pause of 3
            // give 4.98 seconds.
            untilNext += duration + MathF.Max(ShortestPause, float.Lerp(MinInterval, MaxInterval, Random.Shared.NextSingle()));
            untilEnd = duration;
            ResetAnim();
        }
        // This may be on the same object, and goes on.
        if (HideAfterPlayed && untilEnd <= 0) Skeleton!.Enabled = false;
    }
}
