using System.Globalization;
using Newtonsoft.Json;

namespace Tolvix.Engine;

/// <summary>
/// Small texts by key that outlive the program. They are written all at once, so that a crash leaves either the old
/// or the new state, and once more at a normal end.
/// </summary>
public static class Preferences
{
    static Dictionary<string, string> values = [];
    static string? path;

    /// <summary>The open profile's folder, where everything belongs that this device keeps for it. Without one, a folder
    /// for this process alone.</summary>
    public static string Folder { get; private set; } = Path.Combine(Path.GetTempPath(), $"tolvix-{Environment.ProcessId}");

    /// <summary>The file could not be read when it was opened, so the defaults count.</summary>
    public static bool WasDamaged { get; private set; }

    /// <summary>
    /// Reads the preferences of a profile's folder. A damaged file is put aside and the defaults count. Where no folder can
    /// be made, the values live as long as the process.
    /// </summary>
    public static void Open(string folder)
    {
        WasDamaged = false;
        path = null;
        values = [];
        try
        {
            Directory.CreateDirectory(folder);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Error($"{folder} can't be made: {exception.Message}");
            return;
        }
        Folder = folder;
        path = Path.Combine(folder, "preferences.json");
        if (!File.Exists(path)) return;
        try
        {
            values = JsonConvert.DeserializeObject<Dictionary<string, string>>(File.ReadAllText(path)) ?? [];
        }
        catch (Exception exception) when (exception is JsonException or IOException or UnauthorizedAccessException)
        {
            WasDamaged = true;
            Log.Warn($"{path} can't be read, so the defaults count: {exception.Message}");
            try { File.Copy(path, path + ".damaged", true); } catch (IOException) { }
        }
    }

    /// <summary>A missing key reads as the empty text.</summary>
    public static string GetString(string key, string fallback = "") => values.GetValueOrDefault(key, fallback);

    public static void SetString(string key, string value) => values[key] = value;

    public static int GetInt(string key, int fallback = 0) =>
        int.TryParse(GetString(key), NumberStyles.Integer, CultureInfo.InvariantCulture, out var value) ? value : fallback;

    public static void SetInt(string key, int value) => SetString(key, value.ToString(CultureInfo.InvariantCulture));

    public static bool HasKey(string key) => values.ContainsKey(key);

    public static void DeleteKey(string key) => values.Remove(key);

    public static void DeleteAll() => values.Clear();

    /// <summary>Writes everything now and says whether it is on the disk.</summary>
    public static bool Save()
    {
        if (path == null) return false;
        try
        {
            AtomicFile.WriteAllText(path, JsonConvert.SerializeObject(values, Formatting.Indented));
            return true;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Error($"The preferences can't be saved: {exception.Message}");
            return false;
        }
    }
}
