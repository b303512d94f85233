/*
 * Wraps a NetResponse and turns its untyped payload into a T on demand. Object checks the verdict,
 * hands over a payload that already is a T, and otherwise passes it as text to the subclass's
 * Deserialize. ResponseJson parses that text as JSON, and logs a failure instead of throwing it.
 */
using System.Globalization;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Tolvix.Core;

/// <summary>A server's answer: its verdict, and the payload, which is decoded when first asked for.</summary>
public abstract class Response<T>(NetResponse envelope)
{
    bool isDeserialized;
    T? deserializedData;

    public string? Code => envelope.Code;
    public string? Message => envelope.Message;
    public bool IsSuccess => envelope.Code == ApiCode.Success;
    public object? ObjectRawData => envelope.Data;
    public double ServerTime => envelope.Time;

    /// <summary>The default of T when the call failed, or when the payload does not fit.</summary>
    public T? Object
    {
        get
        {
            if (isDeserialized) return deserializedData;
            // Set before decoding, so that a payload that failed is not decoded and logged again
            // at the next read.
            isDeserialized = true;
            if (!IsSuccess || ObjectRawData is null) return default;
            return deserializedData = ObjectRawData.GetType() == typeof(T) ? (T)ObjectRawData : Deserialize(Text(ObjectRawData));
        }
    }

    protected abstract T? Deserialize(string data);

    /// <summary>
    /// The result has to be JSON: Convert would write true as "True", and a local culture could
    /// write 1.5 as "1,5".
    /// </summary>
    static string Text(object value) => value switch
    {
        JToken token => token.ToString(Formatting.None),
        bool flag => flag ? "true" : "false",
        _ => Convert.ToString(value, CultureInfo.InvariantCulture)!,
    };
}

public sealed class ResponseJson<T>(NetResponse envelope) : Response<T>(envelope)
{
    protected override T? Deserialize(string data)
    {
        try
        {
            return WireJson.Read<T>(data);
        }
        catch (JsonException exception)
        {
            Log.Exception(exception);
            return default;
        }
    }
}
