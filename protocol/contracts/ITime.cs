namespace Tolvix.Protocol;

/// <summary>The clock that the game's rules follow: the server's, as far as it is known.</summary>
public interface ITime
{
    /// <summary>Whether the server's time is known; until then the device's clock counts.</summary>
    bool IsTrusted { get; }

    DateTime Now { get; }

    /// <summary>Milliseconds since 1970.</summary>
    long Timestamp { get; }

    /// <summary>The wall clock of UTC+8, as milliseconds since 1970.</summary>
    long TimestampGM8 { get; }

    /// <summary>The wall clock of UTC+8.</summary>
    DateTime GMT8 { get; }

    /// <summary>The wall clock of UTC+7.</summary>
    DateTime GMT7 { get; }

    /// <summary>Seconds since 1970, with their fraction.</summary>
    double Time { get; }

    /// <param name="serverTime">The server's present time in seconds since 1970.</param>
    void Synchonize(double serverTime);
}
