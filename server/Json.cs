/*
 * Turns wire text into values and back with the settings of WireJson. Reading goes through Guard,
 * where parser and conversion exceptions become a BadInput refusal, so callers handle one kind of
 * failure.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Tolvix.Server;

/// <summary>Wire JSON that came from outside: what doesn't fit is refused.</summary>
static class Json
{
    static readonly JsonSerializer Serializer = JsonSerializer.Create(WireJson.Settings);

    public static string Write(object? value) => WireJson.Write(value);

    public static JToken Parse(string text) => Guard("JSON", () => WireJson.Read<JToken>(text) ?? JValue.CreateNull());

    public static T Read<T>(JToken? token) where T : class => (T)Read(token, typeof(T));

    /// <summary>
    /// An absent token and a JSON null that converts to null both fall through to the ?? and are
    /// refused as missing.
    /// </summary>
    public static object Read(JToken? token, Type type) =>
        Guard(type.Name, () => token?.ToObject(type, Serializer)) ?? throw Refusal.BadInput($"A {type.Name} is missing.");

    static T Guard<T>(string what, Func<T> read)
    {
        try
        {
            return read();
        }
        catch (Exception error) when (error is JsonException or OverflowException or FormatException or ArgumentException or InvalidCastException)
        {
            throw Refusal.BadInput($"This isn't a readable {what}.");
        }
    }
}
