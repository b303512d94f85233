using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Newtonsoft.Json.Serialization;

namespace Tolvix.Protocol;

/// <summary>JSON as all our peers write and read it: every member in declaration order, a base record's first; unset
/// ones as null; whole numbers as 64-bit integers; dates stay text.</summary>
public static class WireJson
{
    public static readonly JsonSerializerSettings Settings = new()
    {
        ContractResolver = new BaseFirst(),
        DateParseHandling = DateParseHandling.None,
        MetadataPropertyHandling = MetadataPropertyHandling.Ignore,
    };

    static readonly JsonSerializer serializer = JsonSerializer.Create(Settings);

    public static string Write(object? value) => JsonConvert.SerializeObject(value, Settings);

    /// <summary>Throws a <see cref="JsonException"/> when the text does not fit.</summary>
    public static T? Read<T>(string json) => JsonConvert.DeserializeObject<T>(json, Settings);

    /// <summary>The default of T when the text does not fit, which is logged.</summary>
    public static T? ReadOrDefault<T>(string json) => OrDefault(static json => Read<T>(json), json);

    /// <summary>Reads a value that is parsed already, with the same failures as <see cref="Read{T}"/>.</summary>
    public static T? Convert<T>(JToken? value) => value == null ? default : value.ToObject<T>(serializer);

    /// <inheritdoc cref="ReadOrDefault{T}"/>
    public static T? ConvertOrDefault<T>(JToken? value) => OrDefault(static value => Convert<T>(value), value);

    static T? OrDefault<TFrom, T>(Func<TFrom, T?> read, TFrom from)
    {
        try
        {
            return read(from);
        }
        catch (JsonException exception)
        {
            GameLogger.I.LogException(exception);
            return default;
        }
    }

    sealed class BaseFirst : DefaultContractResolver
    {
        protected override IList<JsonProperty> CreateProperties(Type type, MemberSerialization memberSerialization) =>
            [.. base.CreateProperties(type, memberSerialization).OrderBy(member => Depth(member.DeclaringType))];

        static int Depth(Type? type) => type is null ? 0 : 1 + Depth(type.BaseType);
    }
}
