using Newtonsoft.Json;

namespace Tolvix.Protocol;

/// <summary>A friend came, went, sat down at a table or left it.</summary>
public sealed class OnlineStatusArgs
{
    /// <summary>Told by the message that brings the record.</summary>
    [JsonIgnore] public string? UserId;

    public OnlineStatusType Type;
    public Dictionary<string, object?>? Parameters = [];

    public OnlineStatusArgs SetParam(string key, object? val)
    {
        (Parameters ??= [])[key] = val;
        return this;
    }

    /// <summary>The default also for a value of another type.</summary>
    public T? GetParam<T>(string key, T? defaultVal = default)
    {
        if (Parameters == null || !Parameters.TryGetValue(key, out var value)) return defaultVal;
        return value is null ? default : value is T found ? found : defaultVal;
    }
}
