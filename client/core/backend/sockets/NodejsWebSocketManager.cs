/*
 * Turns the JSON events of one connection into typed messages and hands them on once per update.
 * Listen registers a handler for each SocketCommand value and one for notifications; these convert
 * the JSON and fill two inboxes, which OnUpdate empties into OnMessage and OnNotification. What is
 * sent goes straight to the connection, without a queue here.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Tolvix.Core;

/// <summary>The lobby's socket: commands, notifications, chat, and questions with an answer.</summary>
public sealed class NodejsWebSocketManager : SocketClientBase
{
    static readonly HashSet<string> ignoreLogCommands = [nameof(SocketCommand.TrustedTime), nameof(SocketCommand.ServerPing)];

    readonly SocketInbox<ISocketMessage> messages = new();
    readonly SocketInbox<SocketNotification> notifications = new();

    public override event Action<ISocketMessage>? OnMessage;
    public override event Action<SocketNotification>? OnNotification;

    public override bool MainSocket => true;

    protected override string ServerAddress => Config.JsServer;

    protected override IReadOnlySet<string> QuietEvents => ignoreLogCommands;

    public override void Send(ISocketMessage message)
    {
        // Stricter than Emit and EmitAsync below, which need only a live connection: IsValid also
        // wants the opening routine to have finished.
        if (IsValid) Connection!.Emit(EventName(message.Command), message);
        else GameLogger.I.LogError("Socket client is not ready.");
    }

    public override void Emit(string command, object? data, bool log)
    {
        if (Connection is { IsConnected: true }) Connection.Emit(command, data);
        else Log.Error($"Failed to send {command}, SOCKET_IS_NOT_READY");
    }

    public override Task EmitAsync<T>(string command, Action<T?, string?> callback, object? data, bool log) where T : default
    {
        if (Connection is { IsConnected: true })
            return Connection.EmitAsync(command, data, (result, error) => callback(WireJson.Convert<T>(result), error));
        callback(default, "SOCKET_IS_NOT_READY");
        return Task.CompletedTask;
    }

    protected override void Listen(ISocketAny connection)
    {
        foreach (var command in Enum.GetValues<SocketCommand>()) connection.On(EventName(command), value => Take<SocketMessage>(value, Queue));
        connection.On(LobbyEvents.Notification, value => Take<SocketNotification>(value, notifications.Add));
        base.Listen(connection);
    }

    protected override void OnUpdate()
    {
        if (Connection == null) return;
        Connection.Tick();
        messages.Dispatch(OnMessage);
        notifications.Dispatch(OnNotification);
    }

    /// <summary>
    /// The command's number is its event name: the value 7 is sent and heard as "7".
    /// </summary>
    static string EventName(SocketCommand command) => command.ToString("D");

    static void Take<T>(JToken? value, Action<T> take) where T : class
    {
        // JSON that doesn't convert is logged and dropped, so the exception stays out of the
        // caller; a null result is dropped silently.
        try
        {
            if (WireJson.Convert<T>(value) is { } message) take(message);
        }
        catch (JsonException exception)
        {
            GameLogger.I.LogException(exception);
        }
    }

    /// <summary>
    /// The command in the body decides, not the event that brought it. BulkMessage is listened for
    /// like the rest but ends here.
    /// </summary>
    void Queue(SocketMessage message)
    {
        if (message.Command != SocketCommand.BulkMessage) messages.Add(message);
    }
}
