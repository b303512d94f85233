namespace Tolvix.Core;

/// <summary>A number that runs to its new value where somebody can watch it.</summary>
public sealed class RunningNumber(Label label, Func<long, string> format)
{
    long? shown;
    Tween? running;

    /// <param name="runs">Otherwise it is another number than the last.</param>
    public void Show(long value, bool runs = true)
    {
        running?.Kill();
        if (!runs || shown is not { } from || !label.IsActiveAndEnabled) Write(value);
        else if (from != value) running = Tween.Float(label, static () => 0, share => Write(from + (long)((value - from) * (double)share)), 1, Pace.Arrive).SetEase(Ease.OutQuad).SetUnscaled();
    }

    void Write(long value)
    {
        shown = value;
        label.Text = format(value);
    }
}
