/*
 * Puts one SocketIOConnection at a time behind ISocketAny and moves its traffic from the network
 * thread to the main one. Initialize makes the connection, On registers handlers, Connect opens
 * it, and they must be called in that order. Events and answers both pass through world.Post, then
 * go to the handler in hooks or to the callback of EmitAsync. Each connection's handlers compare
 * it with client, so that a replaced one is no longer heard.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Tolvix.Core;

public sealed class SocketIOWrapper : ISocketAny
{
    const double AckTimeout = 10;

    static readonly IReadOnlySet<string> none = new HashSet<string>();

    /// <summary>
    /// One handler per event name; a second On for the same name replaces the first.
    /// </summary>
    readonly Dictionary<string, Action<JToken?>> hooks = [];
    readonly World world = World.Current;
    SocketIOConnection? client;
    Uri? serverUri;
    IReadOnlySet<string> ignoreLogForCommands = none;

    public event Action? OnConnected;
    public event Action<DisconnectCode>? OnDisconnected;

    public bool IsConnected => client is { IsConnected: true };

    public bool IsAsking => client is { IsAsking: true };

    public long RoundTrip => client?.RoundTrip ?? 0;

    public void Initialize(string url, string? token, IReadOnlySet<string>? ignoreLogForCommands)
    {
        serverUri = new Uri(url);
        this.ignoreLogForCommands = ignoreLogForCommands ?? none;
        // This also clears hooks, so handlers registered before Initialize are lost when a
        // connection was there.
        Close();

        // User ids are public, so the server also wants to see who vouches for us.
        var bearer = GlobalApp.Resolve<IAuthentication>()?.AccessToken;
        var connection = client = new SocketIOConnection(serverUri, new SocketCredentials { token = token, bearer = bearer });
        connection.Connected += () =>
        {
            GameLogger.I.Log($"SocketIO_OnConnected: {serverUri}");
            if (client == connection) OnConnected?.Invoke();
        };
        connection.Lost += reason =>
        {
            GameLogger.I.LogError($"Nodejs: Socket_Closed, err: {reason}");
            if (client == connection) OnDisconnected?.Invoke(DisconnectCode.Error);
        };
        connection.Received += (name, arguments) => world.Post(() =>
        {
            // Checked when the posted action runs, not when the event arrives, because a Close may
            // come in between.
            if (client == connection) Deliver(name, arguments);
        });
    }

    /// <summary>
    /// Nothing to pump: world.Post brings in what arrives.
    /// </summary>
    public void Tick() { }

    public void Connect()
    {
        if (!IsConnected) client!.Connect();
    }

    public void Close(DisconnectCode? overridedCode = null)
    {
        if (client == null) return;
        client.Close();
        // Cleared before the event is raised, so that a handler sees no connection and a second
        // Close returns at once, without another event.
        client = null;
        hooks.Clear();
        OnDisconnected?.Invoke(overridedCode ?? DisconnectCode.Manual);
    }

    public void Emit(string eventName, object? data)
    {
        if (!CanSend(eventName, data)) return;
        client!.Emit(eventName, data);
    }

    public async Task EmitAsync(string eventName, object? data, Action<JToken?, string?> callback)
    {
        if (!CanSend(eventName, data)) return;
        var isAnswered = false;
        // Kept apart from client, which a Close or Initialize may change during the wait.
        var connection = client!;
        // On the same way as the events, so that it keeps its place among them.
        var id = connection.Emit(eventName, data, text => world.Post(() =>
        {
            if (isAnswered) return;
            // Set by whichever comes first, the answer or the time limit, so the callback runs
            // once.
            isAnswered = true;
            LogTraffic("GET_CB", eventName, text);
            // The text "" gives "empty", [5] gives 5, [null] gives null without an error, and []
            // gives "exception" with the raw text.
            var (result, error) = text == "" ? (null, "empty") : FirstArgument(text);
            callback(result, error);
        }));
        var deadline = world.Time.Real + AckTimeout;
        while (!isAnswered && connection.IsConnected && world.Time.Real < deadline) await world.NextFrame();
        // The answer may have come just before the connection was lost.
        if (!isAnswered) await world.NextFrame();
        // After this a late answer finds no entry; one already posted is stopped by isAnswered. A
        // connection lost while waiting ends as "timeout" too.
        connection.Forget(id);
        if (isAnswered) return;
        isAnswered = true;
        callback(null, "timeout");
    }

    public void On(string eventName, Action<JToken?> handler) => hooks[eventName] = handler;

    public void Off(string eventName) => hooks.Remove(eventName);

    static (JToken? Result, string? Error) FirstArgument(string answer)
    {
        try
        {
            if (WireJson.Read<JArray>(answer) is { Count: > 0 } arguments) return (OrNull(arguments[0]), null);
        }
        catch (JsonException)
        {
            // Told to the caller below.
        }
        return (answer, "exception");
    }

    /// <summary>
    /// A JSON null arrives as a token object; as a plain null, callers can test for it.
    /// </summary>
    static JToken? OrNull(JToken token) => token.Type == JTokenType.Null ? null : token;

    void Deliver(string name, JArray arguments)
    {
        if (!hooks.TryGetValue(name, out var handler)) return;
        LogTraffic("GET_ON", name, arguments);
        if (arguments.Count == 0) Log.Error($"The event {name} carries nothing");
        else handler(OrNull(arguments[0]));
    }

    bool CanSend(string eventName, object? data)
    {
        if (!IsConnected)
        {
            GameLogger.I.LogError("SocketIO, socket is not connected!");
            return false;
        }
        LogTraffic("SEND", eventName, data);
        return true;
    }

    void LogTraffic(string direction, string eventName, object? data)
    {
        // Comes first, so that data isn't turned into JSON for a log line that nobody writes.
        if (!GameLogger.I.IsEnabled() || ignoreLogForCommands.Contains(eventName)) return;
        GameLogger.I.Log($"{direction}: {$"{serverUri}".TrimEnd('/')}/{eventName}, data: {ApiLogText.Body(data as string ?? WireJson.Write(data))}");
    }
}
