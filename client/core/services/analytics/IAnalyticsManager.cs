namespace Tolvix.Core;

/// <summary>Hands events to everybody who counts them.</summary>
public interface IAnalyticsManager
{
    bool IsStarted { get; }

    ILogProvider[] Providers { get; }

    /// <summary>Always succeeds; a provider that is slow to start joins later.</summary>
    AsyncAction Start();

    /// <summary>Whether every provider took the event. Before the start nobody does.</summary>
    bool Log(LogEvent log);

    /// <summary>Later events belong to this user.</summary>
    void IdentifyUser(string userId);
}

public interface ILogProvider
{
    bool IsReady { get; }

    AsyncAction Start();

    void Log(LogEvent log);

    void IdentifyUser(string userId);
}
