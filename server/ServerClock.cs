namespace Tolvix.Server;

/// <summary>The server's time. Tests move it instead of waiting.</summary>
public sealed class ServerClock
{
    long moved;

    /// <summary>Raised when a test has moved it.</summary>
    public event Action? Moved;

    public DateTimeOffset UtcNow => DateTimeOffset.UtcNow.AddTicks(Interlocked.Read(ref moved));

    /// <summary>Milliseconds since 1970, the form that nearly every record carries.</summary>
    public long Now => UtcNow.ToUnixTimeMilliseconds();

    internal void Move(TimeSpan by)
    {
        Interlocked.Add(ref moved, by.Ticks);
        Moved?.Invoke();
    }
}
