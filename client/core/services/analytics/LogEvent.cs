/*
 * Carries an event's name, time and parameters, which chained AddData calls fill in; a repeated
 * key replaces the earlier value.
 */
namespace Tolvix.Core;

/// <summary>Something worth counting, with its circumstances.</summary>
public sealed class LogEvent(string name, long timestamp = 0)
{
    public string Name => name;

    public long Timestamp => timestamp;

    public Dictionary<string, object?> Data { get; } = [];

    public LogEvent AddData(string key, object? data)
    {
        Data[key] = data;
        return this;
    }

    /// <summary>
    /// The invariant culture keeps the text alike on every machine, so 1.5 is never written "1,5";
    /// null becomes an empty text.
    /// </summary>
    public Dictionary<string, string> GetDataAsStringMap() =>
        Data.ToDictionary(static entry => entry.Key, static entry => Convert.ToString(entry.Value, System.Globalization.CultureInfo.InvariantCulture) ?? "");

    public override string ToString() =>
        Data.Count == 0 ? name : $"{name}. Params:\n{string.Concat(GetDataAsStringMap().Select(static entry => $"-{entry.Key}: {entry.Value}\n"))}";
}
