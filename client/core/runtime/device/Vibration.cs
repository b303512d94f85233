namespace Tolvix.Core;

/// <summary>Lets the device shake, if people like that. A desktop has no motor of its own.</summary>
public static class Vibration
{
    /// <summary>The players' switch; on until there is one.</summary>
    public static Func<bool>? IsVibrationOn { get; set; }

    /// <summary>What shakes, given the milliseconds.</summary>
    public static Action<long>? Motor { get; set; }

    public static void Vibrate(long milliseconds)
    {
        if (IsVibrationOn?.Invoke() ?? true) Motor?.Invoke(milliseconds);
    }
}
