/*
 * Converts records between objects, bytes, JSON and maps. The byte form is found by reflection on
 * the record type, the others go through Newtonsoft.Json. ToDictionary first writes JSON and then
 * walks it beside the declared types, with ValueOf sending objects, tables and lists to MapOf,
 * TableOf and ListOf, which come back to ValueOf for nested values. FromDictionary goes the other
 * way through JSON alone.
 */
using System.Collections;
using System.Reflection;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Tolvix.Extras;

/// <summary>
/// Turns records into bytes, by the record type's own methods; into JSON; and into a map of plain values, in which all
/// whole numbers are 64-bit, all others doubles, and enumerations numbers.
/// </summary>
public static class DataConverter
{
    public static byte[]? ToBinary<T>(T? value)
    {
        if (value == null) throw new InvalidOperationException("Can not serialize from null data.");
        return (byte[]?)Method<T>("SerializeToBinary", BindingFlags.Instance, "byte[] SerializeToBinary()").Invoke(value, null);
    }

    public static T? FromBinary<T>(byte[]? bytes)
    {
        if (bytes == null) throw new InvalidOperationException("Can not deserialize from null byte array.");
        return (T?)Method<T>("DeserializeFromBinary", BindingFlags.Static, "static T DeserializeFromBinary(byte[] fbBuffer)").Invoke(null, [bytes]);
    }

    public static string ToJson<T>(T value) => JsonConvert.SerializeObject(value);

    public static T? FromJson<T>(string json) => JsonConvert.DeserializeObject<T>(json);

    /// <summary>
    /// Member types come from T as declared, so a member that just a derived class has is treated
    /// as untyped.
    /// </summary>
    public static Dictionary<string, object?> ToDictionary<T>(T value) => MapOf(WireJson.Read<JObject>(ToJson(value))!, typeof(T));

    public static T? FromDictionary<T>(Dictionary<string, object?> map) => FromJson<T>(ToJson(map));

    /// <summary>
    /// Found by name at run time, so renaming these methods on a record type breaks the call
    /// without a compile error.
    /// </summary>
    static MethodInfo Method<T>(string name, BindingFlags kind, string signature) =>
        typeof(T).GetMethod(name, BindingFlags.Public | kind)
        ?? throw new NotSupportedException($"Type is not supported missing function: {signature}.");

    static Dictionary<string, object?> MapOf(JObject node, Type type) =>
        node.Properties().ToDictionary(member => member.Name, member => ValueOf(member.Value, MemberType(type, member.Name)));

    /// <summary>
    /// Looks for the JSON name among the public properties and fields. A member that JSON gives
    /// another name isn't found, and ValueOf then gets no type.
    /// </summary>
    static Type? MemberType(Type type, string name) => type.GetProperty(name)?.PropertyType ?? type.GetField(name)?.FieldType;

    static object? ValueOf(JToken node, Type? type)
    {
        if (node.Type == JTokenType.Null) return null;
        // Without a type there is nothing to convert by: a simple value is unwrapped, while an
        // object or a list stays a JToken.
        if (type == null) return node is JValue plain ? plain.Value : node;
        if (type == typeof(string)) return node.ToString();
        return node switch
        {
            JObject record when type.IsGenericType && typeof(IDictionary).IsAssignableFrom(type) => TableOf(record, type),
            JObject record => MapOf(record, type),
            JArray { Count: 0 } => Array.Empty<object>(),
            JArray list => ListOf(list, type),
            _ => type.IsEnum ? node.ToObject<long>() : ((JValue)node).Value,
        };
    }

    static Dictionary<string, object?> TableOf(JObject table, Type type)
    {
        // Keys end up as their JSON names, so the key 5 of a Dictionary<int, T> becomes "5".
        if (type.GetGenericArguments() is not [var key, var value] || !(key.IsValueType || key == typeof(string)))
            throw new NotSupportedException($"Not support serialization type: {type.FullName}");
        return table.Properties().ToDictionary(entry => entry.Name, entry => ValueOf(entry.Value, value));
    }

    static Array ListOf(JArray list, Type type)
    {
        // The item type is the array's element type or the list's first generic argument; other
        // collections are refused unless they are empty, which ValueOf handles earlier.
        var item = type.IsArray ? type.GetElementType() : typeof(IList).IsAssignableFrom(type) ? type.GetGenericArguments().FirstOrDefault() : null;
        if (item == null) throw new NotSupportedException($"Not support array with type {type.FullName}");
        var plain = PlainType(item);
        var array = Array.CreateInstance(plain, list.Count);
        // Simple items convert directly, so a List<int> gives a long[]. Records go through
        // ValueOf, so a list of them gives an object[] of maps.
        for (var i = 0; i < list.Count; i++) array.SetValue(plain == typeof(object) ? ValueOf(list[i], item) : list[i].ToObject(plain), i);
        return array;
    }

    /// <summary>
    /// Enumerations are checked first because GetTypeCode reports their underlying type: one over
    /// uint would otherwise become ulong. Value types without a case, such as DateTime, Guid or
    /// int?, are refused.
    /// </summary>
    static Type PlainType(Type type) => type.IsEnum ? typeof(long) : Type.GetTypeCode(type) switch
    {
        TypeCode.String => typeof(string),
        TypeCode.Boolean => typeof(bool),
        TypeCode.Char => typeof(char),
        TypeCode.UInt16 or TypeCode.UInt32 or TypeCode.UInt64 => typeof(ulong),
        TypeCode.Single or TypeCode.Double or TypeCode.Decimal => typeof(double),
        TypeCode.SByte or TypeCode.Byte or TypeCode.Int16 or TypeCode.Int32 or TypeCode.Int64 => typeof(long),
        _ when type.IsValueType => throw new InvalidOperationException($"Unsupport type: {type.FullName}"),
        _ => typeof(object),
    };
}
