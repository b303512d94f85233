/*
 * Runs one client's connection from the handshake to the cleanup. Run starts Write, which empties
 * the outbox into the socket, and Ping, which watches for silence, then stays in Read. Read
 * handles messages one by one: Understand sorts them by transport type, Take finds the session,
 * and Connect or Answer calls the space. The sessions belong to the reading task and have no lock;
 * Send, Drop and Dismiss keep away from them, working through the outbox, the token and a flag.
 * When Read ends, Run leaves all sessions and stops the other two tasks.
 */
using System.Buffers;
using System.Net.WebSockets;
using System.Text;
using System.Threading.Channels;

namespace Tolvix.Server;

/// <summary>
/// One web socket that speaks Socket.IO v4. A client may be at several addresses over the same one.
/// Sending never waits: what a slow client hasn't read yet queues up to a limit, after which it is cut off.
/// </summary>
/// <param name="from">As <see cref="Limits.NameOf"/> has it.</param>
sealed class SocketLink(WebSocket socket, SocketServer server, string from, Doors.Visitor? visitor)
{
    /// <summary>
    /// In bytes, and told to the client as maxPayload.
    /// </summary>
    const int LongestMessage = 100_000;
    /// <summary>
    /// Both the buffer's usual size and the longest message while nobody is signed in.
    /// </summary>
    const int UsualMessage = 4096;
    const int LongestPing = 100;

    /// <summary>Who has so much to read yet isn't listened to meanwhile: answers would only add to it.</summary>
    const int BusyQueue = 100_000;
    const int LargestQueue = 4_000_000;
    /// <summary>
    /// Added to the length of each message so that many tiny ones count as well: about 40,000 empty
    /// messages fill the queue just as 4 MB of text would.
    /// </summary>
    const int CostOfMessage = 100;

    /// <summary>So often may somebody fail to sign in.</summary>
    const int MostRefusals = 10;

    /// <summary>
    /// Being unbounded, it turns a message down only after it has been completed; its size is
    /// watched through queued. Write is the single reader.
    /// </summary>
    readonly Channel<ReadOnlyMemory<byte>> outbox = Channel.CreateUnbounded<ReadOnlyMemory<byte>>(new UnboundedChannelOptions { SingleReader = true });
    readonly Dictionary<string, SocketSession> sessions = [];
    readonly CancellationTokenSource ending = new();
    /// <summary>
    /// When the last complete message came. Read writes it and Ping checks it.
    /// </summary>
    long heardAt = Environment.TickCount64;
    /// <summary>
    /// Since when nobody has been signed in here, or long.MaxValue while somebody is.
    /// </summary>
    long strangerSince = Environment.TickCount64;
    /// <summary>
    /// What has been put in the outbox and not yet sent, in bytes plus the surcharge for each
    /// message.
    /// </summary>
    long queued;
    /// <summary>
    /// How many binary messages are still to come for events that have been announced already.
    /// </summary>
    int binaryToSkip;
    int refusals;
    /// <summary>
    /// Set by whoever calls Dismiss and read by the reading and the writing task, hence volatile.
    /// </summary>
    volatile bool isDismissed;

    public string From => from;

    public void Send(string message) => Send(Encoding.UTF8.GetBytes(message));

    public void Send(ReadOnlyMemory<byte> message)
    {
        // After the outbox is completed messages vanish without an error, so a sender needn't know
        // whether the link still lives.
        if (!outbox.Writer.TryWrite(message)) return;
        if (Interlocked.Add(ref queued, message.Length + CostOfMessage) > LargestQueue) Drop();
    }

    /// <summary>Cuts the connection as a lost network would.</summary>
    public void Drop()
    {
        try
        {
            ending.Cancel();
        }
        catch (ObjectDisposedException)
        {
            // It ended by itself meanwhile.
        }
    }

    public async Task Run(CancellationToken serverStops)
    {
        // The server's stop and Drop both reach all three loops through this one token.
        using var stop = CancellationTokenSource.CreateLinkedTokenSource(serverStops, ending.Token);
        // The open packet of Engine.IO, type 0 in front of its JSON. It is queued before Write
        // starts, so it goes out first.
        Send(Json.Write(new
        {
            sid = Guid.NewGuid().ToString("N"),
            upgrades = Array.Empty<string>(),
            pingInterval = (int)server.PingInterval.TotalMilliseconds,
            pingTimeout = (int)server.PingTimeout.TotalMilliseconds,
            maxPayload = LongestMessage,
        }).Insert(0, "0"));

        var writing = Write(stop.Token);
        var pinging = Ping(stop.Token);
        try
        {
            await Read(stop.Token);
        }
        catch (Exception error) when (error is OperationCanceledException or WebSocketException or IOException)
        {
            // The client is gone, or we cut it off.
        }
        finally
        {
            // Leave removes from the dictionary, so the loop needs a copy.
            foreach (var session in sessions.Values.ToArray()) Leave(session);
            outbox.Writer.TryComplete();
            // Gives Write up to a second to send what is queued and to close in good order. After
            // a cancellation there is nothing left to wait for.
            if (!stop.IsCancellationRequested)
                await Task.WhenAny(writing, Task.Delay(1000, stop.Token));
            Drop();
            // Both tasks use the socket and the token, so they have to be over before these are
            // aborted and disposed.
            await Task.WhenAll(writing, pinging);
            socket.Abort();
            ending.Dispose();
        }
    }

    async Task Read(CancellationToken stop)
    {
        var buffer = ArrayPool<byte>.Shared.Rent(UsualMessage);
        try
        {
            while (true)
            {
                var length = 0;
                ValueWebSocketReceiveResult part;
                do
                {
                    // The message is longer than the buffer, so the buffer at least doubles, from
                    // 4096 to 8192 and so on. What has been read is copied before the old one goes
                    // back to the pool.
                    if (length == buffer.Length)
                    {
                        var larger = ArrayPool<byte>.Shared.Rent(length * 2);
                        buffer.AsSpan(0, length).CopyTo(larger);
                        ArrayPool<byte>.Shared.Return(buffer);
                        buffer = larger;
                    }
                    // Each part lands behind the one before. The limit below applies to the sum,
                    // so a message in many small frames is held to it as well.
                    part = await socket.ReceiveAsync(buffer.AsMemory(length), stop);
                    length += part.Count;
                    // Signing in takes few words.
                    if (length > (sessions.Count == 0 ? UsualMessage : LongestMessage))
                    {
                        await Close(WebSocketCloseStatus.MessageTooBig, "message too big", stop);
                        return;
                    }
                }
                while (!part.EndOfMessage);

                // Any complete message is a sign of life, not only the answer to a ping.
                Volatile.Write(ref heardAt, Environment.TickCount64);
                if (part.MessageType == WebSocketMessageType.Close)
                {
                    await Close(WebSocketCloseStatus.NormalClosure, "", stop);
                    return;
                }
                // Once dismissed, a client may go on talking but nothing more is carried out.
                if (isDismissed) return;
                if (part.MessageType == WebSocketMessageType.Binary)
                {
                    // The parts that belong to a refused event; on its own, binary data means nothing here.
                    if (binaryToSkip-- > 0) continue;
                    await Close(WebSocketCloseStatus.InvalidMessageType, "no binary data", stop);
                    return;
                }
                // A message is finished before the next one is read, so a client's events are
                // handled in the order they came.
                if (!await Understand(Encoding.UTF8.GetString(buffer, 0, length), stop)) return;
                while (Interlocked.Read(ref queued) > BusyQueue) await Task.Delay(50, stop);
                if (length <= UsualMessage) continue;
                // A buffer that had to grow is given back at once, so that a quiet connection
                // doesn't hold on to it.
                ArrayPool<byte>.Shared.Return(buffer);
                buffer = ArrayPool<byte>.Shared.Rent(UsualMessage);
            }
        }
        finally
        {
            ArrayPool<byte>.Shared.Return(buffer);
        }
    }

    /// <summary>False ends the connection.</summary>
    async Task<bool> Understand(string message, CancellationToken stop)
    {
        // The first character is the Engine.IO type: 1 closes, 2 is a ping, 3 a pong, 4 a message
        // and 6 does nothing. An empty message becomes '\0' and falls to the default.
        switch (message.Length == 0 ? '\0' : message[0])
        {
            case '1':
                await Close(WebSocketCloseStatus.NormalClosure, "", stop);
                return false;
            // The text after the 2 is sent back whole, so 2probe gets 3probe. A ping of more than
            // 100 characters matches no case and closes the link.
            case '2' when message.Length <= LongestPing:
                Send("3" + message[1..]);
                return true;
            case '3' or '6':
                return true;
            // A packet that can't be parsed and one that Take turns down both fall to the default
            // and end the connection.
            case '4' when SocketPacket.TryParse(message.AsSpan(1), out var packet) && await Take(packet, stop):
                return true;
            default:
                await Close(WebSocketCloseStatus.InvalidPayloadData, "not understood", stop);
                return false;
        }
    }

    /// <summary>False when the packet belongs to no session.</summary>
    async Task<bool> Take(SocketPacket packet, CancellationToken stop)
    {
        if (packet.Kind == SocketPacketKind.Connect)
        {
            Connect(packet);
            // The tenth failure ends the link. Failures add up over its whole life, and a success
            // in between doesn't reset them.
            return refusals < MostRefusals;
        }
        // Has to happen before the event is refused, so that Read knows what to pass over: an
        // event with 2 attachments makes it skip the next 2 binary messages.
        if (packet.Kind is SocketPacketKind.BinaryEvent or SocketPacketKind.BinaryAck) binaryToSkip += packet.Attachments;
        if (!sessions.TryGetValue(packet.Space, out var session)) return false;
        await server.Listen(session.UserId, from, stop);
        switch (packet.Kind)
        {
            case SocketPacketKind.Disconnect:
                Leave(session);
                break;
            case SocketPacketKind.Event or SocketPacketKind.BinaryEvent:
                await Answer(session, packet, stop);
                break;
        }
        return true;
    }

    void Connect(SocketPacket packet)
    {
        var session = new SocketSession(this, packet.Space);
        SocketSpace? space;
        try
        {
            if (!server.Spaces.TryGetValue(packet.Space, out space)) throw new Refusal("Invalid namespace");
            // A second connect to the same address is ignored. The first session stays, and it
            // doesn't count as a failure.
            if (sessions.ContainsKey(packet.Space)) return;
            var credentials = packet.Body.Length == 0 ? null : Json.Parse(packet.Body);
            space.Authenticate(session, credentials);
        }
        catch (Exception error)
        {
            // An unknown address, credentials that can't be read and a failure in Authenticate
            // count alike.
            refusals++;
            var refusal = Refusal.From(error, packet.Space);
            var reason = Json.Write(new { message = refusal.Code, data = new { code = refusal.Code, message = refusal.Message } });
            Send(new SocketPacket(SocketPacketKind.ConnectError, packet.Space, null, reason).Encode());
            return;
        }
        // Only after Authenticate has succeeded does the session count. Joined comes last, when
        // packets can already find the session by its address.
        sessions.Add(packet.Space, session);
        // Ping's threshold can't exceed this value, so the time allowed to strangers stands still.
        Volatile.Write(ref strangerSince, long.MaxValue);
        visitor?.SignIn();
        space.Joined(session);
    }

    async Task Answer(SocketSession session, SocketPacket packet, CancellationToken stop)
    {
        var space = server.Spaces[session.Address];
        var name = "";
        object? answer;
        Fault? fault = null;
        try
        {
            if (packet.Kind == SocketPacketKind.BinaryEvent) throw Refusal.BadInput("Binary data isn't understood here.");
            (name, var data) = packet.ReadEvent();
            // A fault spoils this one event. Drop and Silence return before the space sees it,
            // while LoseAnswer lets the work be done and then cuts the link instead of answering.
            fault = server.Faults?.Take(name);
            if (fault != null) await fault.Apply(stop);
            if (fault?.Kind == FaultKind.Drop) Drop();
            if (fault?.Kind is FaultKind.Drop or FaultKind.Silence) return;
            answer = server.Serve(from, () => space.Receive(session, name, data));
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            answer = space.Refuse(name, Refusal.From(error, name));
            // A refusal normally travels as the acknowledgement. Without an id there is none, so
            // it goes out as an event of its own.
            if (packet.Id == null) session.Emit("refused", answer);
        }
        if (fault?.Kind == FaultKind.LoseAnswer) Drop();
        else if (packet.Id != null)
            Send(new SocketPacket(SocketPacketKind.Ack, session.Address, packet.Id, $"[{Json.Write(answer)}]").Encode());
        // Reached after the acknowledgement is queued, and after refusals too, but not when a
        // fault has returned early.
        session.Release();
    }

    /// <summary>Tells the client that it is in.</summary>
    public void Welcome(SocketSession session) =>
        Send(new SocketPacket(SocketPacketKind.Connect, session.Address, null, Json.Write(new { sid = session.Id })).Encode());

    /// <summary>Tells the client to go. Sessions belong to the reading task, so the whole link ends.</summary>
    public void Dismiss(SocketSession session)
    {
        Send(new SocketPacket(SocketPacketKind.Disconnect, session.Address, null, "").Encode());
        // Lets Write send what is queued, the farewell included, and then close. Whatever is sent
        // later is dropped.
        outbox.Writer.TryComplete();
        isDismissed = true;
    }

    void Leave(SocketSession session)
    {
        // Both a client's disconnect and the end of Run come here; removing first makes sure that
        // Left is called once for a session.
        if (!sessions.Remove(session.Address)) return;
        // With the last session gone, the client has to sign in again in time or Ping cuts it off.
        if (sessions.Count == 0) Volatile.Write(ref strangerSince, Environment.TickCount64);
        server.Spaces[session.Address].Left(session);
    }

    async Task Write(CancellationToken stop)
    {
        try
        {
            await foreach (var message in outbox.Reader.ReadAllAsync(stop))
            {
                await socket.SendAsync(message, WebSocketMessageType.Text, true, stop);
                // Takes off exactly what Send added, and only after the socket has accepted the
                // message, so one that is stuck still counts.
                Interlocked.Add(ref queued, -message.Length - CostOfMessage);
            }
            // Reached only when the outbox has been completed and emptied.
            await Close(WebSocketCloseStatus.NormalClosure, "", stop);
            // A client that doesn't close its end either is cut off.
            if (isDismissed) ending.CancelAfter(1000);
        }
        catch (Exception error) when (error is OperationCanceledException or WebSocketException or IOException or InvalidOperationException)
        {
            Drop();
        }
    }

    async Task Ping(CancellationToken stop)
    {
        try
        {
            while (true)
            {
                await Task.Delay(server.PingInterval, stop);
                var now = Environment.TickCount64;
                // With an interval of 25 s and a timeout of 20 s, for example, 45 s are the limit.
                // It is tested once per interval, so the cut may come somewhat later.
                var oldest = now - (long)(server.PingInterval + server.PingTimeout).TotalMilliseconds;
                // Drop cancels the token, so the next delay throws and ends this loop.
                if (Volatile.Read(ref heardAt) < oldest || Volatile.Read(ref strangerSince) < oldest) Drop();
                else Send("2");
            }
        }
        catch (OperationCanceledException)
        {
            // The connection ended.
        }
    }

    async Task Close(WebSocketCloseStatus status, string reason, CancellationToken stop)
    {
        // Only in these two states can a close frame still be sent. CloseOutputAsync doesn't wait
        // for the client's own close.
        if (socket.State is WebSocketState.Open or WebSocketState.CloseReceived)
            await socket.CloseOutputAsync(status, reason, stop);
    }
}
