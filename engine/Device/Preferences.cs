using System.Globalization;
using Newtonsoft.Json;

namespace Tolvix.Engine;

/// <summary>
/// Small texts by key that outlive the program. They are written all at once, so that a crash leaves either the old
/// or the new state: soon after a change, at a normal end, and whenever somebody asks.
/// </summary>
public static class Preferences
{
    const long DelayInMs = 1000;

    static readonly Lock writing = new();
    static Dictionary<string, string> values = [];
    static string? path;
    static long changedAt;
    static Task saving = Task.CompletedTask;

    /// <summary>The open profile's folder, where everything belongs that this device keeps for it. Without one, a folder
    /// for this process alone.</summary>
    public static string Folder { get; private set; } = Path.Combine(Path.GetTempPath(), $"{Device.ProgramName.ToLowerInvariant()}-{Environment.ProcessId}");

    /// <summary>The file could not be read when it was opened, so what stood there one start earlier counts.</summary>
    public static bool WasDamaged { get; private set; }

    /// <summary>
    /// Reads the preferences of a profile's folder. A damaged file is put aside. Where no folder can
    /// be made, the values live as long as the process.
    /// </summary>
    public static void Open(string folder)
    {
        WasDamaged = false;
        path = null;
        values = [];
        changedAt = 0;
        try
        {
            Directory.CreateDirectory(folder);
        }
        catch (Exception exception) when (IsFileError(exception))
        {
            Log.Error($"{folder} can't be made: {exception.Message}");
            return;
        }
        Folder = folder;
        path = Path.Combine(folder, "preferences.json");
        var before = path + ".before";
        if (Read(path) is { } read)
        {
            values = read;
            // What was good at the last start stands in for a file that gets damaged.
            try { File.Copy(path, before, true); } catch (Exception exception) when (IsFileError(exception)) { }
        }
        else if (File.Exists(path))
        {
            WasDamaged = true;
            try { File.Copy(path, path + ".damaged", true); } catch (Exception exception) when (IsFileError(exception)) { }
            values = Read(before) ?? [];
        }
    }

    /// <summary>A missing key reads as the empty text.</summary>
    public static string GetString(string key, string fallback = "") => values.GetValueOrDefault(key, fallback);

    public static void SetString(string key, string value)
    {
        if (values.TryGetValue(key, out var old) && old == value) return;
        values[key] = value;
        MarkChanged();
    }

    public static int GetInt(string key, int fallback = 0) =>
        int.TryParse(GetString(key), NumberStyles.Integer, CultureInfo.InvariantCulture, out var value) ? value : fallback;

    public static void SetInt(string key, int value) => SetString(key, value.ToString(CultureInfo.InvariantCulture));

    public static bool HasKey(string key) => values.ContainsKey(key);

    public static void DeleteKey(string key)
    {
        if (values.Remove(key)) MarkChanged();
    }

    public static void DeleteAll()
    {
        values.Clear();
        MarkChanged();
    }

    /// <summary>Writes everything now and says whether it is on the disk.</summary>
    public static bool Save()
    {
        if (path == null) return false;
        changedAt = 0;
        return Write(path, JsonConvert.SerializeObject(values, Formatting.Indented));
    }

    /// <summary>Called every frame: writes what was changed a moment ago, without holding the frame up.</summary>
    internal static void SaveSoon()
    {
        if (changedAt == 0 || path == null || !saving.IsCompleted || Environment.TickCount64 - changedAt < DelayInMs) return;
        changedAt = 0;
        var (file, text) = (path, JsonConvert.SerializeObject(values, Formatting.Indented));
        saving = Task.Run(() => Write(file, text));
    }

    static void MarkChanged()
    {
        if (changedAt == 0) changedAt = Environment.TickCount64;
    }

    static bool Write(string file, string text)
    {
        try
        {
            lock (writing) AtomicFile.WriteAllText(file, text);
            return true;
        }
        catch (Exception exception) when (IsFileError(exception))
        {
            Log.Error($"The preferences can't be saved: {exception.Message}");
            return false;
        }
    }

    /// <summary>Null for a file that is missing or damaged.</summary>
    static Dictionary<string, string>? Read(string file)
    {
        if (!File.Exists(file)) return null;
        try
        {
            return JsonConvert.DeserializeObject<Dictionary<string, string>>(File.ReadAllText(file));
        }
        catch (Exception exception) when (exception is JsonException || IsFileError(exception))
        {
            Log.Warn($"{file} can't be read: {exception.Message}");
            return null;
        }
    }

    static bool IsFileError(Exception exception) => exception is IOException or UnauthorizedAccessException;
}
