namespace Tolvix.Engine;

/// <summary>Something that a routine can yield to be resumed when it is done. Tested once a frame.</summary>
public interface IWaitable
{
    bool IsDone { get; }
}

/// <summary>The waits that a routine can yield, beside null (the next frame), a task, another iterator or a routine.</summary>
public static class Wait
{
    /// <summary>Game time: stands still while the time scale is 0. Lasts one frame at least.</summary>
    public static object Seconds(double seconds) => new SecondsWait(seconds, false);

    /// <summary>Real time, whatever the time scale. Lasts one frame at least.</summary>
    public static object RealSeconds(double seconds) => new SecondsWait(seconds, true);

    /// <summary>Goes on at once when the condition already holds, else tests it once a frame.</summary>
    public static IWaitable Until(Func<bool> condition) => new ConditionWait(condition);

    public static IWaitable While(Func<bool> condition) => new ConditionWait(() => !condition());

    internal sealed record SecondsWait(double Length, bool IsReal);

    sealed class ConditionWait(Func<bool> condition) : IWaitable
    {
        public bool IsDone => condition();
    }
}
