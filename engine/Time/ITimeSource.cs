using System.Diagnostics;

namespace Tolvix.Engine;

/// <summary>Where the engine reads the time from.</summary>
public interface ITimeSource
{
    /// <summary>Monotonic seconds since the start.</summary>
    double Seconds { get; }

    /// <summary>The device's clock, which its user can move.</summary>
    DateTime UtcNow { get; }
}

public sealed class SystemTimeSource : ITimeSource
{
    readonly long start = Stopwatch.GetTimestamp();

    public double Seconds => Stopwatch.GetElapsedTime(start).TotalSeconds;

    public DateTime UtcNow => DateTime.UtcNow;
}

/// <summary>Time that stands still until it is moved, for tests.</summary>
public sealed class ManualTimeSource : ITimeSource
{
    public double Seconds { get; set; }

    public DateTime UtcNow { get; set; } = new(2026, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    public void Advance(double seconds)
    {
        Seconds += seconds;
        UtcNow = UtcNow.AddSeconds(seconds);
    }
}
