using Newtonsoft.Json.Linq;

namespace Tolvix.Core;

/// <summary>The lobby's socket. Its events come on the main thread, in the order in which the server sent them.</summary>
public interface ISocketManager
{
    event Action<ISocketMessage>? OnMessage;
    event Action<SocketNotification>? OnNotification;
    event Action<JToken?>? OnChatJoin;
    event Action<JToken?>? OnChatLeave;
    event Action<JToken?>? OnChatSend;

    /// <summary>Waits for the server's next message of the same command; it answers all who wait for one.</summary>
    /// <param name="timeoutMiliseconds">None at 0 or less.</param>
    AsyncAction<ISocketMessage> SendTwoWays(SocketCommand key, object? message, float timeoutMiliseconds);

    void Send(SocketCommand key, object? message);

    /// <summary>
    /// Asks and waits for the answer, at most 10 s. The error is null, "exception", "empty", "timeout" or, at once,
    /// "SOCKET_IS_NOT_READY".
    /// </summary>
    Task EmitAsync<T>(string command, Action<T?, string?> callback, object? data, bool log);

    void Emit(string command, object? data, bool log);
}
