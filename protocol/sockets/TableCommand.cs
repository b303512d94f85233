using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Tolvix.Protocol;

/// <summary>What a table's server says, unasked or in answer, and what the client tells itself.</summary>
public interface ITableCommand
{
    /// <summary>The event's name, such as "tlmn.playCard".</summary>
    string? Command { get; }

    /// <summary>The payload as parsed JSON, or the record itself when this client made the command.</summary>
    object? Data { get; }

    /// <summary>The user who caused it; "SYS" when this client made it.</summary>
    string? Sender { get; }

    string? Code { get; }

    bool IsSuccess { get; }

    string Serialize();

    /// <summary>The record itself when it is one; the default of T when the payload does not fit, which is logged.</summary>
    T? Deserialize<T>();
}

[JsonObject(MemberSerialization.Fields)]
public abstract class TableCommand : ITableCommand
{
    protected const string Success = "success";

    public string? cmd, sender;
    public object? data;
    public string? code;

    public string? Command => cmd;
    public object? Data => data;
    public string? Sender => sender;
    public string? Code => code;
    public abstract bool IsSuccess { get; }

    public string Serialize() => WireJson.Write(this);

    public T? Deserialize<T>() => data switch
    {
        T record => record,
        JToken json => WireJson.ConvertOrDefault<T>(json),
        _ => WireJson.ReadOrDefault<T>(WireJson.Write(data)),
    };
}

/// <summary>The payload of what needs none.</summary>
public sealed class EmptyRpcData;
