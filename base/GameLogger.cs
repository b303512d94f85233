namespace Tolvix.Base;

public interface IGameLogger
{
    void Log(object? message);
    void LogError(object? message);
    void LogWarning(object? message);
    void LogException(Exception? exception);
    void Enable(bool enable);
    bool IsEnabled();
}

/// <summary>A place that log entries go to.</summary>
public interface ILog
{
    bool Enable { get; set; }
    void Log(object? message);
    void LogError(object? message);
    void LogWarning(object? message);
    void LogException(Exception? exception);
}

/// <summary>Hands entries to its sinks, each of which decides by its own switch. A failing sink disturbs nobody.</summary>
public sealed class GameLogger : IGameLogger
{
    readonly ILog[] allLogs;
    bool enableLog;

    public GameLogger(ILog?[]? logs)
    {
        I = this;
        allLogs = logs?.OfType<ILog>().ToArray() ?? [];
        enableLog = allLogs.Any(static log => log.Enable);
    }

    /// <summary>The logger built last. Until the app has built its own, everything is written.</summary>
    public static GameLogger I { get => field ??= new GameLogger([new ConsoleLog(true)]); private set; }

    public void Log(object? message) => Each(log => log.Log(message));

    public void LogError(object? message) => Each(log => log.LogError(message));

    public void LogWarning(object? message) => Each(log => log.LogWarning(message));

    public void LogException(Exception? exception) => Each(log => log.LogException(exception));

    public bool IsEnabled() => enableLog;

    public void Enable(bool enable)
    {
        if (allLogs.Length == 0) return;
        enableLog = enable;
        foreach (var log in allLogs) log.Enable = enable;
    }

    void Each(Action<ILog> call)
    {
        foreach (var log in allLogs)
        {
            try
            {
                call(log);
            }
            catch (Exception)
            {
                // A log that can't write has nowhere to say so.
            }
        }
    }
}
