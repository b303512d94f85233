/*
 * Speaks the Socket.IO protocol over a ClientWebSocket. Connect starts Run on the thread pool; it
 * opens the web socket and stays in Read until the connection ends. After the handshake WriteAll
 * runs beside it and sends what Emit, Close and the ping answers put into the outbox. Read passes
 * packets to Take, which raises Connected and Received or completes a waiting question. Subscribe
 * to the events before calling Connect, since they may come at once on another thread.
 */
using System.Collections.Concurrent;
using System.Diagnostics;
using System.Net.WebSockets;
using System.Text;
using System.Threading.Channels;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Tolvix.Core;

/// <summary>
/// One Socket.IO v4 connection over a web socket, for one use: connected once, then lost or closed for good.
/// Its events come on a network thread, one after the other.
/// </summary>
/// <param name="address">The server; a path such as "/tienlen" names the namespace.</param>
/// <param name="credentials">What the server learns about us when we connect.</param>
sealed class SocketIOConnection(Uri address, object credentials)
{
    static readonly TimeSpan connectTimeout = TimeSpan.FromSeconds(20);

    /// <summary>
    /// "/tienlen/" gives "/tienlen"; a bare "/" trims to nothing and gives the default space.
    /// </summary>
    readonly string space = address.AbsolutePath.TrimEnd('/') is { Length: > 0 } path ? path : SocketPacket.DefaultSpace;
    /// <summary>
    /// WriteAll is the single reader. Writing never blocks, and after completion TryWrite just
    /// returns false, so late messages vanish quietly.
    /// </summary>
    readonly Channel<string> outbox = Channel.CreateUnbounded<string>(new UnboundedChannelOptions { SingleReader = true });
    /// <summary>
    /// Questions without an answer yet, by packet id. The caller's thread adds and forgets, the
    /// network thread removes, hence the concurrent type.
    /// </summary>
    readonly ConcurrentDictionary<long, (Action<string> Tell, long SentAt)> acks = [];
    readonly CancellationTokenSource closing = new();
    /// <summary>
    /// The limit for the wait for the handshake, which then replaces it with the server's own
    /// figures.
    /// </summary>
    TimeSpan longestSilence = connectTimeout;
    long lastId;
    /// <summary>
    /// Both flags are written and read on different threads without a lock, so they have to be
    /// volatile.
    /// </summary>
    volatile bool isConnected;
    volatile bool isClosed;

    public event Action? Connected;

    /// <summary>With the reason. Never raised after <see cref="Close"/>.</summary>
    public event Action<string>? Lost;

    /// <summary>An event's name and its arguments.</summary>
    public event Action<string, JArray>? Received;

    /// <summary>Milliseconds from the last question to its answer; 0 before the first one.</summary>
    public long RoundTrip { get; private set; }

    public bool IsAsking => IsConnected && !acks.IsEmpty;

    public bool IsConnected { get => isConnected; private set => isConnected = value; }

    public void Connect() => Task.Run(Run);

    public void Close()
    {
        // Set before anything else, so that Run, however it ends, sees a wanted close and doesn't
        // raise Lost.
        isClosed = true;
        IsConnected = false;
        outbox.Writer.TryWrite(new SocketPacket(SocketPacketKind.Disconnect, space, null, "").Encode());
        outbox.Writer.TryComplete();
        // WriteAll gets a second to send the goodbye packet and the close frame; then reading and
        // writing are cancelled.
        closing.CancelAfter(TimeSpan.FromSeconds(1));
    }

    public void Emit(string name, object? data) => Send(name, data, null);

    /// <summary>Returns the number to <see cref="Forget"/> the answer by. The answer is the JSON text of its arguments.</summary>
    public long Emit(string name, object? data, Action<string> onAck)
    {
        var id = Interlocked.Increment(ref lastId);
        // Stored before the packet is queued, because the answer can arrive on the network thread
        // before Send returns.
        acks[id] = (onAck, Stopwatch.GetTimestamp());
        Send(name, data, id);
        return id;
    }

    public void Forget(long id) => acks.TryRemove(id, out _);

    void Send(string name, object? data, long? id)
    {
        // The name is the first element: ["7", data], or ["7"] alone when there is no data.
        object?[] body = data == null ? [name] : [name, data];
        outbox.Writer.TryWrite(new SocketPacket(SocketPacketKind.Event, space, id, WireJson.Write(body)).Encode());
    }

    async Task Run()
    {
        var reason = "transport close";
        try
        {
            using var socket = new ClientWebSocket();
            // Zero turns off the web socket's own keep-alive; the server's pings and the silence
            // limit in Read do that work.
            socket.Options.KeepAliveInterval = TimeSpan.Zero;
            using var opening = CancellationTokenSource.CreateLinkedTokenSource(closing.Token);
            opening.CancelAfter(connectTimeout);
            await socket.ConnectAsync(Endpoint(), opening.Token);
            reason = await Read(socket);
        }
        catch (OperationCanceledException)
        {
            // Connecting took too long, the server fell silent, or Close cancelled. In the last
            // case isClosed keeps the reason from being told.
            reason = "ping timeout";
        }
        catch (Exception exception) when (exception is WebSocketException or IOException)
        {
            reason = $"transport error: {exception.Message}";
        }
        catch (Exception exception)
        {
            Log.Exception(exception, $"The connection to {address} broke");
        }
        outbox.Writer.TryComplete();
        if (isClosed) return;
        // A connection that never came up is only logged. Whoever opened it has to watch
        // IsConnected with a time limit.
        if (!IsConnected)
        {
            Log.Warn($"No connection to {address}: {reason}");
            return;
        }
        // Cleared before the event, so that a handler of Lost already sees the connection as down.
        IsConnected = false;
        Lost?.Invoke(reason);
    }

    /// <summary>
    /// The address's own path is replaced here; the namespace travels in the Connect packet
    /// instead.
    /// </summary>
    Uri Endpoint() => new UriBuilder(address)
    {
        Scheme = address.Scheme is "https" or "wss" ? "wss" : "ws",
        Path = "/socket.io/",
        Query = "EIO=4&transport=websocket",
    }.Uri;

    /// <summary>Until the end of the connection, whose reason it tells.</summary>
    async Task<string> Read(ClientWebSocket socket)
    {
        using var ending = CancellationTokenSource.CreateLinkedTokenSource(closing.Token);
        using var text = new MemoryStream();
        var buffer = new byte[16384];
        Task? writing = null;
        try
        {
            while (true)
            {
                text.SetLength(0);
                ValueWebSocketReceiveResult part;
                // The server pings, so silence means that nobody is there any more.
                using var silence = CancellationTokenSource.CreateLinkedTokenSource(closing.Token);
                // A new timer for each message, so any traffic extends the connection's life. With
                // 25000 and 20000 ms the limit is 45 s.
                silence.CancelAfter(longestSilence);
                do
                {
                    part = await socket.ReceiveAsync(buffer.AsMemory(), silence.Token);
                    text.Write(buffer, 0, part.Count);
                }
                while (!part.EndOfMessage);

                if (part.MessageType == WebSocketMessageType.Close) return "transport close";
                if (part.MessageType != WebSocketMessageType.Text || text.Length == 0) continue;
                // Decoded only when all parts are in, as a character of several bytes may be split
                // between two. GetBuffer may be longer than the text, hence the length.
                var message = Encoding.UTF8.GetString(text.GetBuffer(), 0, (int)text.Length);
                switch (message[0])
                {
                    case '0':
                        var open = WireJson.Read<Handshake>(message[1..])!;
                        longestSilence = TimeSpan.FromMilliseconds(open.pingInterval + open.pingTimeout);
                        // Written directly and awaited before WriteAll starts: it must precede all
                        // queued events, and a web socket allows one send at a time.
                        await Write(socket, new SocketPacket(SocketPacketKind.Connect, space, null, WireJson.Write(credentials)).Encode(), ending.Token);
                        writing = WriteAll(socket, ending.Token);
                        break;
                    case '1':
                        return "transport close";
                    case '2':
                        // A ping, answered with the same payload: "2abc" gives "3abc". It goes
                        // through the outbox, since WriteAll is the one sender by now.
                        outbox.Writer.TryWrite($"3{message[1..]}");
                        break;
                    case '4' when SocketPacket.TryParse(message.AsSpan(1), out var packet) && packet.Space == space:
                        if (packet.Kind == SocketPacketKind.ConnectError) return $"refused: {packet.Body}";
                        if (packet.Kind == SocketPacketKind.Disconnect) return "io server disconnect";
                        Take(packet);
                        break;
                }
            }
        }
        finally
        {
            // Stops the writer and waits for it, because Run disposes the socket as soon as this
            // method returns.
            ending.Cancel();
            if (writing != null) await writing;
        }
    }

    void Take(SocketPacket packet)
    {
        switch (packet.Kind)
        {
            case SocketPacketKind.Connect:
                IsConnected = true;
                Connected?.Invoke();
                break;
            case SocketPacketKind.Ack:
                // Removing the entry is what claims the answer: a second one, or one already
                // forgotten, finds nothing and is dropped.
                if (packet.Id is not { } id || !acks.TryRemove(id, out var asked)) break;
                // At least 1, because 0 stands for no answer so far.
                RoundTrip = Math.Max(1, (long)Stopwatch.GetElapsedTime(asked.SentAt).TotalMilliseconds);
                asked.Tell(packet.Body);
                break;
            case SocketPacketKind.Event:
                Announce(packet.Body);
                break;
        }
    }

    void Announce(string body)
    {
        try
        {
            // ["7", {"a":1}] becomes the name "7" and the arguments [{"a":1}].
            var arguments = WireJson.Read<JArray>(body)!;
            var name = (string)arguments[0]!;
            arguments.RemoveAt(0);
            Received?.Invoke(name, arguments);
        }
        catch (Exception exception) when (exception is JsonException or ArgumentException or InvalidCastException)
        {
            // An event without a readable name, such as an empty array, costs only itself; the
            // connection goes on.
            Log.Exception(exception, $"An event of {address} can't be read");
        }
    }

    async Task WriteAll(ClientWebSocket socket, CancellationToken end)
    {
        try
        {
            await foreach (var message in outbox.Reader.ReadAllAsync(end)) await Write(socket, message, end);
            // Reached once the outbox is completed and drained, as after Close. It sends the close
            // frame without waiting for the server's.
            await socket.CloseOutputAsync(WebSocketCloseStatus.NormalClosure, null, end);
        }
        catch (Exception exception) when (exception is OperationCanceledException or WebSocketException or IOException)
        {
            // The reading side notices and tells.
        }
    }

    static Task Write(ClientWebSocket socket, string message, CancellationToken end) =>
        socket.SendAsync(Encoding.UTF8.GetBytes(message), WebSocketMessageType.Text, true, end);

    sealed class Handshake
    {
        public int pingInterval = 25000;
        public int pingTimeout = 20000;
    }
}
