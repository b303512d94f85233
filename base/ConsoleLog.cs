namespace Tolvix.Base;

/// <summary>Writes to the engine's log. Exceptions always get there; the switch is for the rest.</summary>
public sealed class ConsoleLog(bool enable) : ILog
{
    public bool Enable { get; set; } = enable;

    public void Log(object? message)
    {
        if (Enable) Base.Log.Info($"{message}");
    }

    public void LogError(object? message)
    {
        if (Enable) Base.Log.Error($"{message}");
    }

    public void LogWarning(object? message)
    {
        if (Enable) Base.Log.Warn($"{message}");
    }

    public void LogException(Exception? exception)
    {
        if (exception != null) Base.Log.Exception(exception);
    }
}
