/*
 * Collects log entries in memory and appends them to a file, so that logging itself doesn't touch
 * the disk. Init has to succeed before the component starts, because OnStarted begins the regular
 * writing just when Enable is set. Append fills the buffer, and Flush empties it into the file, at
 * intervals and once more when the component is destroyed.
 */
using System.Collections;
using System.Text;

namespace Tolvix.Extras;

/// <summary>Appends entries to "game.log" every three seconds and keeps the log of the run before as "game-prev.log".</summary>
public sealed class FileLog : Component, ILog
{
    readonly StringBuilder buffer = new();
    string? path;

    public bool Enable { get; set; }

    public void Init(string? logDir, bool enable)
    {
        if (string.IsNullOrEmpty(logDir) || !enable) return;
        try
        {
            Directory.CreateDirectory(logDir);
            var file = Path.Combine(logDir, "game.log");
            var previous = Path.Combine(logDir, "game-prev.log");
            // File.Move fails if its target exists, so the older log has to go first.
            File.Delete(previous);
            if (File.Exists(file)) File.Move(file, previous);
            // Disposed at once, as the open handle could otherwise block the appending in Flush.
            File.Create(file).Dispose();
            // Set after the file steps have worked; if one throws, path stays null and Append
            // drops its entries.
            path = file;
            Enable = true;
            Base.Log.Info($"Log To File: {Path.GetFullPath(file)}");
        }
        catch (Exception exception)
        {
            Base.Log.Exception(exception);
        }
    }

    public void Log(object? message) => Append("Log", message);

    public void LogError(object? message) => Append("Error", message);

    public void LogWarning(object? message) => Append("Warning", message);

    /// <summary>
    /// Writes the stack trace alone. An exception that was not thrown has none and gives an empty
    /// entry, while a null one gives "Null".
    /// </summary>
    public void LogException(Exception? exception) => Append("Exception", exception == null ? null : exception.StackTrace ?? "");

    protected override void OnStarted()
    {
        if (Enable) StartRoutine(FlushRegularly());
    }

    protected override void OnDestroyed()
    {
        if (Enable) Flush();
    }

    void Append(string kind, object? message)
    {
        if (Enable && path != null) buffer.Append($"[{kind}]: {message ?? "Null"}\n");
    }

    IEnumerator FlushRegularly()
    {
        while (true)
        {
            yield return Wait.RealSeconds(3);
            Flush();
        }
    }

    void Flush()
    {
        if (buffer.Length == 0 || path == null) return;
        try
        {
            File.AppendAllText(path, buffer + "\n");
            // Cleared after the write, so a failed write loses nothing.
            buffer.Clear();
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            // The entries stay for the next time.
        }
    }
}
