/*
 * Runs a small web server on this machine whose two table paths both lead to this one object. A
 * test points the client at it with Offer, sets Answers and Losses, and reads in Heard what
 * arrived; Push sends a message of the server's own accord. Messages arrive on other threads than
 * the test's, hence the concurrent collections.
 */
using System.Collections.Concurrent;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.Extensions.Logging;
using Newtonsoft.Json.Linq;
using Tolvix.Server;

namespace Tolvix.Tests;

/// <summary>A table server that says what a test wants to hear.</summary>
sealed class TablePeer : SocketSpace, IDisposable
{
    readonly WebApplication app;
    readonly CancellationTokenSource stopping = new();
    /// <summary>
    /// Completed by the first session that joins. Later ones don't replace it, so Push keeps
    /// speaking to the first.
    /// </summary>
    readonly TaskCompletionSource<SocketSession> visitor = new();

    public TablePeer()
    {
        var builder = WebApplication.CreateSlimBuilder();
        builder.Logging.ClearProviders();
        // Port 0 lets the system choose a free port. The real address is known only after the
        // start, which is why Offer reads it from app.Urls.
        builder.WebHost.UseUrls("http://127.0.0.1:0");
        app = builder.Build();
        app.UseWebSockets();
        var sockets = new SocketServer(new Dictionary<string, SocketSpace> { ["/tienlen"] = this, ["/xidach"] = this }, new ServerClock(), new Limits(1), null);
        app.Map(SocketServer.Path, http => sockets.Accept(http, stopping.Token));
        app.StartAsync().GetAwaiter().GetResult();
    }

    /// <summary>Where the client's tables are from now on.</summary>
    public void Offer(NetworkApiConfig config)
    {
        config.defaultConfig.tlmnSocket.PRD.Url = $"{app.Urls.Single()}/tienlen";
        config.defaultConfig.xdSocket.PRD.Url = $"{app.Urls.Single()}/xidach";
    }

    /// <summary>What each question is answered with, as JSON text.</summary>
    public ConcurrentDictionary<string, string> Answers { get; } = [];

    /// <summary>Name and payload of all that arrived.</summary>
    public ConcurrentQueue<string> Heard { get; } = [];

    /// <summary>Questions at which the connection breaks once.</summary>
    public ConcurrentDictionary<string, bool> Losses { get; } = [];

    /// <summary>
    /// Blocks until a session has joined, so the socket must be opened for this to return.
    /// </summary>
    public void Push(string name, string json) => visitor.Task.Result.Emit(name, JToken.Parse(json));

    public override void Authenticate(SocketSession session, JToken? credentials) => session.SignIn((string)credentials!["token"]!, "");

    public override void Joined(SocketSession session)
    {
        base.Joined(session);
        visitor.TrySetResult(session);
    }

    public override object? Receive(SocketSession session, string name, JToken? data)
    {
        // TryRemove takes the entry away, so the same question gets through when it is asked
        // again. The lost one is still noted in Heard.
        if (Losses.TryRemove(name, out _)) session.Link.Drop();
        Heard.Enqueue($"{name} {data?.ToString(Newtonsoft.Json.Formatting.None)}");
        // A question without a prepared answer gets null.
        return Answers.TryGetValue(name, out var answer) ? JToken.Parse(answer) : null;
    }

    public override object Refuse(string name, Refusal refusal) => refusal.Code;

    public void Dispose()
    {
        stopping.Cancel();
        app.DisposeAsync().AsTask().GetAwaiter().GetResult();
        stopping.Dispose();
    }
}
