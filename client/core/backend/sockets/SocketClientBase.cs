/*
 * Lets a caller send a command and wait for the next message that carries the same one.
 * SendTwoWays puts a request on the command's list and sends; Answer, hooked to OnMessage from
 * start to destruction, completes the requests on that list, and GiveUp fails one whose time is
 * up. Subclasses do the sending and raise OnMessage.
 */
using System.Collections;
using Newtonsoft.Json.Linq;

namespace Tolvix.Core;

/// <summary>Matches the messages of a socket with the requests that wait for them.</summary>
public abstract class SocketClientBase : ReconnectableSocket, ISocketManager
{
    readonly Dictionary<SocketCommand, List<AsyncAction<ISocketMessage>>> twoWaysHolders = [];

    public abstract event Action<ISocketMessage>? OnMessage;
    public abstract event Action<SocketNotification>? OnNotification;
    public event Action<JToken?>? OnChatJoin;
    public event Action<JToken?>? OnChatLeave;
    public event Action<JToken?>? OnChatSend;

    public abstract void Send(ISocketMessage message);
    public abstract Task EmitAsync<T>(string command, Action<T?, string?> callback, object? data, bool log);
    public abstract void Emit(string command, object? data, bool log);

    public void Send(SocketCommand key, object? message) => Send(new SocketMessage(key, UserId, message));

    public AsyncAction<ISocketMessage> SendTwoWays(SocketCommand key, object? message, float timeoutMiliseconds)
    {
        var request = new AsyncAction<ISocketMessage>();
        // One list per command, made once and then only emptied, never replaced: GiveUp keeps a
        // reference to it and must remove its request from the list that Answer reads.
        if (!twoWaysHolders.TryGetValue(key, out var waiting)) twoWaysHolders[key] = waiting = [];
        waiting.Add(request);
        Send(key, message);
        if (timeoutMiliseconds > 0) StartRoutine(GiveUp());
        return request;

        IEnumerator GiveUp()
        {
            // Milliseconds in, seconds out: 1500 waits 1.5 s.
            yield return Wait.RealSeconds(timeoutMiliseconds * 0.001);
            if (request.IsDone) yield break;
            waiting.Remove(request);
            request.WithCodeStr(CoroutineExtension.TimeoutCode).Invoke(false, CoroutineExtension.TimeoutMessage);
        }
    }

    protected override void OnStarted() => OnMessage += Answer;

    protected override void OnDestroyed()
    {
        OnMessage -= Answer;
        base.OnDestroyed();
    }

    /// <summary>
    /// An override has to call this one too, or the chat events stay silent. They are raised
    /// straight from the connection's handlers.
    /// </summary>
    protected override void Listen(ISocketAny connection)
    {
        connection.On(LobbyEvents.ChatJoin, value => OnChatJoin?.Invoke(value));
        connection.On(LobbyEvents.ChatLeave, value => OnChatLeave?.Invoke(value));
        connection.On(LobbyEvents.ChatSend, value => OnChatSend?.Invoke(value));
    }

    void Answer(ISocketMessage message)
    {
        if (!twoWaysHolders.TryGetValue(message.Command, out var waiting) || waiting.Count == 0) return;
        // The server reports a failure by a text in Error, which becomes both the code and the
        // message of the result.
        var isSuccess = string.IsNullOrEmpty(message.Error);
        foreach (var request in waiting.ToArray())
            request.WithCodeStr(isSuccess ? null : message.Error).Invoke(isSuccess, isSuccess ? "OK" : message.Error, message);
        waiting.Clear();
    }
}
