/*
 * Keeps the value read at the beginning and computes each step from it, so rounding never adds up
 * from frame to frame.
 */
namespace Tolvix.Engine;

/// <summary>Moves a value, of up to four numbers, to another.</summary>
sealed class ValueTween(EngineObject? target, Func<Vector4> read, Action<Vector4> write, Vector4 to, float duration, bool snap) : Tween(target)
{
    Vector4 from;

    public override float Duration => duration;

    private protected override void Begin() => from = read();

    private protected override void Show(float time)
    {
        // A duration of 0 takes the first branch, so nothing is divided by 0.
        var value = time >= duration ? to : from + (to - from) * Ease.At(time / duration);
        // The end value is rounded too: 7.6 ends at 8.
        if (snap) value = new Vector4(MathF.Round(value.X), MathF.Round(value.Y), MathF.Round(value.Z), MathF.Round(value.W));
        write(value);
    }
}
