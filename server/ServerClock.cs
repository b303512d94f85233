namespace Tolvix.Server;

/// <summary>
/// The server's time. When somebody sets this machine's clock back, it goes on from where it was: what waits for its time
/// would stand still, and a gift could be had again. Tests move it instead of waiting.
/// </summary>
public sealed class ServerClock(TimeProvider? system = null)
{
    readonly TimeProvider system = system ?? TimeProvider.System;
    readonly Lock gate = new();
    DateTimeOffset latest;
    long latestAt;
    long moved;
    bool isStopped;

    /// <summary>Raised when a test has moved it.</summary>
    public event Action? Moved;

    public DateTimeOffset UtcNow
    {
        get
        {
            lock (gate)
            {
                if (isStopped) return latest.AddTicks(moved);
                var (now, at) = (system.GetUtcNow(), system.GetTimestamp());
                var goingOn = latest + system.GetElapsedTime(latestAt, at);
                (latest, latestAt) = (latestAt != 0 && goingOn > now ? goingOn : now, at);
                return latest.AddTicks(moved);
            }
        }
    }

    /// <summary>Milliseconds since 1970, the form that nearly every record carries.</summary>
    public long Now => UtcNow.ToUnixTimeMilliseconds();

    /// <summary>From now on only <see cref="Move"/> lets time pass.</summary>
    internal void Stop()
    {
        _ = UtcNow;
        lock (gate) isStopped = true;
    }

    internal void Move(TimeSpan by)
    {
        lock (gate) moved += by.Ticks;
        Moved?.Invoke();
    }
}
