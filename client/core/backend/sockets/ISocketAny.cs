using Newtonsoft.Json.Linq;

namespace Tolvix.Core;

/// <summary>Why a connection ended.</summary>
public enum DisconnectCode
{
    /// <summary>This client closed it.</summary>
    Manual,

    /// <summary>It was lost.</summary>
    Error,
}

/// <summary>One connection to a socket server. Handlers and answers come on the main thread, in the order of arrival.</summary>
public interface ISocketAny
{
    /// <summary>Raised on a network thread.</summary>
    event Action? OnConnected;

    /// <summary>A loss is raised on a network thread, a close within the call that closes.</summary>
    event Action<DisconnectCode>? OnDisconnected;

    bool IsConnected { get; }

    /// <summary>Whether an answer is still to come.</summary>
    bool IsAsking { get; }

    /// <summary>Milliseconds that the last answer took; 0 before the first one.</summary>
    long RoundTrip { get; }

    /// <summary>Prepares a new connection; one that is open is closed first.</summary>
    /// <param name="token">The id of the signed-in user.</param>
    void Initialize(string url, string? token, IReadOnlySet<string>? ignoreLogForCommands);

    /// <summary>To be called once a frame.</summary>
    void Tick();

    /// <summary>Returns at once; <see cref="IsConnected"/> tells when the connection is up.</summary>
    void Connect();

    void Close(DisconnectCode? overridedCode = null);

    void Emit(string eventName, object? data);

    /// <summary>
    /// Waits at most 10 s for the server's answer. The error is null, "exception" (with the raw text), "empty" or
    /// "timeout". Without a connection the callback is never called.
    /// </summary>
    Task EmitAsync(string eventName, object? data, Action<JToken?, string?> callback);

    void On(string eventName, Action<JToken?> handler);

    void Off(string eventName);
}

public static class SocketAnyProvider
{
    public static ISocketAny Provide() => new SocketIOWrapper();
}
