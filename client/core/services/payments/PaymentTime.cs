namespace Tolvix.Core;

/// <summary>Purchases wait by the real clock, also while the game stands still.</summary>
static class PaymentTime
{
    public static double Now => World.Current.Time.Real;

    public static async Task Wait(double seconds)
    {
        for (var end = Now + seconds; Now < end;) await World.Current.NextFrame();
    }

    /// <summary>Waits for the condition, testing it twice a second. Says whether it came true.</summary>
    public static async Task<bool> WaitUntil(Func<bool> condition, double longest)
    {
        for (var end = Now + longest; !condition() && Now < end;) await Wait(0.5);
        return condition();
    }
}
