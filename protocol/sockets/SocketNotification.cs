/*
 * Carries a kind and a map of loosely typed values, filled by the JSON reader through the private
 * fields or by a constructor. Readers either turn the whole map into a record with TryDeserialize
 * or pick single values with the typed getters, which all go through Get.
 */
using Newtonsoft.Json;

namespace Tolvix.Protocol;

/// <summary>Something that the server tells by itself; the kinds are in <see cref="SocketNotificationType"/>.</summary>
[JsonObject(MemberSerialization.OptIn)]
public sealed class SocketNotification
{
    [JsonProperty] string? type;
    [JsonProperty] Dictionary<string, object?>? payload;

    public SocketNotification() { }

    public SocketNotification(string type, Dictionary<string, object?>? payload) => (this.type, this.payload) = (type, payload);

    /// <param name="payload">A record or a map.</param>
    public static SocketNotification Of(string type, object payload) =>
        new(type, WireJson.Read<Dictionary<string, object?>>(WireJson.Write(payload)));

    public string? Type => type;
    public Dictionary<string, object?>? Payload => payload;

    public bool TryDeserialize<T>(out T? result)
    {
        result = default;
        if (payload == null) return false;
        try
        {
            // The map goes back to JSON text and is read again as T, so values meet the converters
            // that the typed getters skip. A missing payload gives false without a log entry, a
            // misfit gives false with one.
            result = WireJson.Read<T>(WireJson.Write(payload));
            return true;
        }
        catch (JsonException exception)
        {
            Log.Exception(exception, $"The notification {type}");
            return false;
        }
    }

    public object? GetObject(string key, object? defaultValue = null) => Get(key, defaultValue);
    public bool GetBool(string key, bool defaultValue = false) => Get(key, defaultValue);
    public string? GetString(string key, string? defaultValue = null) => Get(key, defaultValue);

    /// <summary>Never finds a number that was received: those are 64 bits wide.</summary>
    public int GetInt(string key, int defaultValue = 0) => Get(key, defaultValue);

    /// <inheritdoc cref="GetInt"/>
    public float GetFloat(string key, float defaultValue = 0) => Get(key, defaultValue);

    public long GetLong(string key, long defaultValue = 0) => Get(key, defaultValue);

    /// <summary>
    /// The stored value must be exactly a T, as nothing is converted: a received 5 is a long, so
    /// GetLong finds it, while GetString gives its default. A null value also gives the default.
    /// </summary>
    T Get<T>(string key, T defaultValue) => payload != null && payload.TryGetValue(key, out var value) && value is T found ? found : defaultValue;
}
