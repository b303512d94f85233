using Newtonsoft.Json;

namespace Tolvix.Protocol;

/// <summary>Why a socket server said no.</summary>
public sealed class ResponseStatus
{
    public string? code, message;

    /// <summary>Null for no text. A text that is no such record becomes the message.</summary>
    public static ResponseStatus? DeserializeError(string? error)
    {
        if (string.IsNullOrEmpty(error)) return null;
        try
        {
            return WireJson.Read<ResponseStatus>(error);
        }
        catch (JsonException)
        {
            return new ResponseStatus { code = "code_unknown", message = error };
        }
    }
}
