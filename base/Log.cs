/*
 * Wraps each message in a LogEntry and hands it synchronously to the listeners of Written, or to
 * Print while there are none.
 */
namespace Tolvix.Base;

public enum LogLevel { Info, Warning, Error }

public readonly record struct LogEntry(LogLevel Level, string Text, Exception? Exception);

/// <summary>The engine's own log. Listeners decide where entries go; without one they go to standard error.</summary>
public static class Log
{
    public static event Action<LogEntry>? Written;

    public static void Info(string text) => Write(new LogEntry(LogLevel.Info, text, null));

    public static void Warn(string text) => Write(new LogEntry(LogLevel.Warning, text, null));

    public static void Error(string text) => Write(new LogEntry(LogLevel.Error, text, null));

    /// <summary>
    /// With where "A task failed" and the message "x" the text becomes "A task failed: x"; the
    /// exception itself travels along for its stack trace.
    /// </summary>
    public static void Exception(Exception exception, string? where = null) =>
        Write(new LogEntry(LogLevel.Error, where == null ? exception.Message : $"{where}: {exception.Message}", exception));

    static void Write(LogEntry entry)
    {
        // The local copy keeps the check and the call on one delegate, even if the last listener
        // leaves in between.
        var listeners = Written;
        if (listeners != null) listeners(entry);
        else Print(entry);
    }

    /// <summary>What happens to entries without a listener.</summary>
    public static void Print(LogEntry entry)
    {
        if (entry.Level != LogLevel.Info) Console.Error.WriteLine(entry.Exception == null ? entry.Text : $"{entry.Text}\n{entry.Exception}");
    }
}
