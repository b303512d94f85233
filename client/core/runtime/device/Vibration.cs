namespace Tolvix.Core;

/// <summary>Lets the device shake, if people like that. On a desktop that is a game pad.</summary>
public static class Vibration
{
    /// <summary>The players' switch; on until there is one.</summary>
    public static Func<bool>? IsVibrationOn { get; set; }

    public static bool HasVibrator() => GamePadMotor.IsConnected;

    public static void Vibrate(long milliseconds)
    {
        if (IsVibrationOn?.Invoke() ?? true) GamePadMotor.Shake(milliseconds / 1000f);
    }
}
