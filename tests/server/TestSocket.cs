/*
 * Speaks the Socket.IO text protocol over a raw WebSocket. Connect opens the socket, starts the
 * Read loop and then sends the credentials. From there Read hands each whole message to
 * Understand, which answers pings, settles the welcome, completes waiting questions by number or
 * passes events on. Ask and the reading side share the table of open questions under its own lock,
 * and whatever is still open fails when reading ends.
 */
using System.Net.WebSockets;
using System.Text;
using System.Threading.Channels;
using Newtonsoft.Json.Linq;

namespace Tolvix.Tests;

/// <summary>The client's end of the protocol, bare enough to open a thousand of them or to send nonsense.</summary>
sealed class TestSocket : IAsyncDisposable
{
    static readonly TimeSpan Patience = TimeSpan.FromMinutes(2);

    readonly ClientWebSocket socket = new();
    /// <summary>
    /// Empty for the root namespace, otherwise the namespace with the comma that ends it in a
    /// packet: "/xidach" is kept as "/xidach,".
    /// </summary>
    readonly string address;
    /// <summary>
    /// Open questions by packet number. It is also the lock for lastId and ended.
    /// </summary>
    readonly Dictionary<int, TaskCompletionSource<JToken>> asked = [];
    readonly Channel<(string Name, JToken Data)> events = Channel.CreateUnbounded<(string, JToken)>();
    /// <summary>
    /// Gets "" when the server accepts the credentials, or the text of its refusal, which Connect
    /// throws.
    /// </summary>
    readonly TaskCompletionSource<string> welcome = new();
    /// <summary>
    /// A ClientWebSocket allows one send at a time, yet a pong from the read loop can coincide with
    /// a question from the test.
    /// </summary>
    readonly SemaphoreSlim sending = new(1);
    int lastId;
    bool ended;

    TestSocket(string address) => this.address = address;

    /// <summary>Ends when the connection does.</summary>
    public Task Closed { get; private set; } = Task.CompletedTask;

    /// <summary>Called for each event in place of keeping it for <see cref="Next"/>.</summary>
    public Action<string, JToken>? Received { get; set; }

    public static async Task<TestSocket> Connect(Uri root, string address, string credentials, HttpMessageInvoker? http = null)
    {
        var client = new TestSocket(address.Length == 0 ? "" : address + ",");
        await client.socket.ConnectAsync(new UriBuilder(root) { Scheme = "ws", Path = "/socket.io/", Query = "EIO=4&transport=websocket" }.Uri, http, default);
        // Reading has to run before the credentials go out, because the welcome awaited below
        // arrives through it.
        client.Closed = Task.Run(client.Read);
        await client.SendRaw("40" + client.address + credentials);
        var answer = await client.welcome.Task.WaitAsync(Patience);
        if (answer != "") throw new InvalidOperationException(answer);
        return client;
    }

    public async Task<JToken> Ask(string name, object data)
    {
        // The result is set by the read loop while it holds the lock; without this option the
        // asker's next steps could run right there and hold up reading.
        var answer = new TaskCompletionSource<JToken>(TaskCreationOptions.RunContinuationsAsynchronously);
        int id;
        // The entry exists before the question is sent, so a quick answer finds it. Checking ended
        // under the same lock leaves no gap: a question is either refused here or failed by Read's
        // last step.
        lock (asked)
        {
            if (ended) throw new IOException("The connection ended.");
            asked.Add(id = ++lastId, answer);
        }
        // Question 7 at "/xidach" goes out as 42/xidach,7["name",data].
        await SendRaw($"42{address}{id}{WireJson.Write(new[] { name, data })}");
        return await answer.Task.WaitAsync(Patience);
    }

    public async Task SendRaw(string text, WebSocketMessageType type = WebSocketMessageType.Text)
    {
        await sending.WaitAsync();
        try
        {
            await socket.SendAsync(Encoding.UTF8.GetBytes(text), type, true, default);
        }
        finally
        {
            sending.Release();
        }
    }

    /// <summary>The next event of that name; others before it are skipped.</summary>
    public async Task<JToken> Next(string name)
    {
        // One limit for the whole wait, however many other events are skipped meanwhile.
        using var limit = new CancellationTokenSource(Patience);
        while (true)
        {
            var (received, data) = await events.Reader.ReadAsync(limit.Token);
            if (received == name) return data;
        }
    }

    public async ValueTask DisposeAsync()
    {
        // Aborting makes the pending receive fail, which ends Read; only then is the socket
        // disposed of.
        socket.Abort();
        await Closed;
        socket.Dispose();
    }

    async Task Read()
    {
        var buffer = new byte[200_000];
        try
        {
            while (true)
            {
                var length = 0;
                WebSocketReceiveResult part;
                do
                {
                    part = await socket.ReceiveAsync(new ArraySegment<byte>(buffer, length, Math.Min(4096, buffer.Length - length)), default);
                    length += part.Count;
                }
                while (!part.EndOfMessage);
                if (part.MessageType == WebSocketMessageType.Close) return;
                // Decoded only when the message is whole, since a character of several bytes may
                // be split between two parts.
                await Understand(Encoding.UTF8.GetString(buffer, 0, length));
            }
        }
        catch (Exception error) when (error is WebSocketException or OperationCanceledException or ObjectDisposedException)
        {
            // The end of the connection.
        }
        finally
        {
            events.Writer.TryComplete();
            lock (asked)
            {
                ended = true;
                foreach (var waiting in asked.Values) waiting.TrySetException(new IOException("The connection ended."));
            }
        }
    }

    async Task Understand(string message)
    {
        if (message == "2") await SendRaw("3");
        if (message.Length < 2 || message[0] != '4') return;
        var body = message[2..];
        if (address.Length > 0 && body.StartsWith(address)) body = body[address.Length..];
        switch (message[1])
        {
            case '0':
                welcome.TrySetResult("");
                break;
            case '4':
                welcome.TrySetResult(body);
                break;
            case '2':
                var parts = WireJson.Read<JArray>(body)!;
                // The callback runs on the read loop, so the next message isn't read until it
                // returns.
                if (Received != null) Received((string)parts[0]!, parts[1]);
                else events.Writer.TryWrite(((string)parts[0]!, parts[1]));
                break;
            case '3':
                // The number stands before the bracket: 7[{"code":1}] completes question 7 with
                // {"code":1}. An answer to an unknown number is dropped.
                var digits = body.IndexOf('[');
                lock (asked)
                    if (asked.Remove(int.Parse(body[..digits]), out var waiting)) waiting.TrySetResult(WireJson.Read<JArray>(body[digits..])![0]);
                break;
        }
    }
}
