using Newtonsoft.Json;

namespace Tolvix.Protocol;

public interface ISocketMessage
{
    SocketCommand Command { get; }
    string? Sender { get; }

    /// <summary>The payload as JSON text.</summary>
    string? Data { get; }

    /// <summary>Empty on success.</summary>
    string? Error { get; }

    string? ByteData { get; set; }

    /// <summary>The default of T when there is no payload, or when it does not fit, which is logged.</summary>
    T? Deserialize<T>();

    ResponseStatus? DeserializeError();
    string Serialize();
}

/// <summary>A numbered command on the lobby socket.</summary>
[JsonObject(MemberSerialization.OptIn)]
public sealed class SocketMessage : ISocketMessage
{
    /// <summary>The sender of messages that no user wrote.</summary>
    public const string SYS = "SYS";

    [JsonConstructor]
    SocketMessage() { }

    /// <param name="dataObj">A text travels as it is, anything else as its JSON text.</param>
    public SocketMessage(SocketCommand command, string? sender, object? dataObj)
    {
        Command = command;
        Sender = sender;
        Data = dataObj switch
        {
            null => "",
            string text => text,
            _ => ENABLE_JSON ? WireJson.Write(dataObj) : null,
        };
    }

    /// <summary>Whether records travel as JSON text.</summary>
    public static bool ENABLE_JSON { get; set; }

    /// <summary>Asks for a byte-encoded form beside it, which no peer speaks any more.</summary>
    public static bool ENABLE_BINARY { get; set; } = true;

    [JsonProperty("command")] public SocketCommand Command { get; private set; }
    [JsonProperty("sender")] public string? Sender { get; private set; }
    [JsonProperty("data")] public string? Data { get; private set; }
    [JsonProperty("error")] public string? Error { get; private set; }
    [JsonProperty("byteData")] public string? ByteData { get; set; }

    public string Serialize() => WireJson.Write(this);

    public T? Deserialize<T>()
    {
        if (string.IsNullOrEmpty(Data)) return default;
        try
        {
            return WireJson.Read<T>(Data);
        }
        catch (JsonException exception)
        {
            Log.Exception(exception, $"JsonParse: {Command} into : {typeof(T).FullName}, {Data}");
            return default;
        }
    }

    public ResponseStatus? DeserializeError() => ResponseStatus.DeserializeError(Error);
}
