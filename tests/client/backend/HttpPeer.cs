/*
 * Runs a real web server on the loopback address and answers from a queue that the test fills.
 * Then and its siblings add one answer and return the peer, so that a chain reads in the order of
 * the requests. Answer records a request first and replies afterwards, so a client that has its
 * reply also finds its request in the list. The server works on threads of its own while the test
 * reads, hence the concurrent queues.
 */
using System.Collections.Concurrent;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Http;
using Microsoft.Extensions.Logging;

namespace Tolvix.Tests;

/// <summary>A web server whose answers a test puts in line. Without any it answers a plain success.</summary>
public sealed class HttpPeer : IDisposable
{
    readonly WebApplication app;
    readonly ConcurrentQueue<Func<HttpContext, Task>> answers = new();

    public HttpPeer()
    {
        var builder = WebApplication.CreateSlimBuilder();
        builder.Logging.ClearProviders();
        // Port 0 lets the system choose a free one; Url gives the chosen address once the server
        // has started.
        builder.WebHost.UseUrls("http://127.0.0.1:0");
        app = builder.Build();
        app.Run(Answer);
        // Blocks until the server listens, so that Url can be used as soon as the constructor
        // returns.
        app.StartAsync().GetAwaiter().GetResult();
    }

    public string Url => app.Urls.Single();

    /// <summary>Method, address and body of each request, in order of arrival.</summary>
    public ConcurrentQueue<string> Requests { get; } = new();

    public Dictionary<string, string> LastHeaders { get; private set; } = [];

    /// <param name="after">What the answer waits for.</param>
    public HttpPeer Then(string body, int status = 200, Task? after = null)
    {
        answers.Enqueue(async http =>
        {
            if (after != null) await after;
            http.Response.StatusCode = status;
            await http.Response.WriteAsync(body);
        });
        return this;
    }

    /// <summary>Sends only half of it, and then breaks off or falls silent.</summary>
    public HttpPeer ThenHalf(string body, bool breaksOff)
    {
        answers.Enqueue(async http =>
        {
            // The full length is promised, so that the client can tell that something is missing:
            // for "a pack" it is 6, and 3 are sent. Characters are counted as bytes, so the body
            // has to be ASCII.
            http.Response.ContentLength = body.Length;
            await http.Response.WriteAsync(body[..(body.Length / 2)]);
            // Pushes the half out before the connection ends or goes quiet.
            await http.Response.Body.FlushAsync();
            if (!breaksOff) await Task.Delay(Timeout.Infinite, http.RequestAborted);
        });
        return this;
    }

    public HttpPeer ThenSilence()
    {
        // The wait ends when the client hangs up.
        answers.Enqueue(static http => Task.Delay(Timeout.Infinite, http.RequestAborted));
        return this;
    }

    public HttpPeer ThenDrop()
    {
        answers.Enqueue(static http =>
        {
            // Cuts the connection without a reply. The request is in the list by then, so dropped
            // attempts count as well.
            http.Abort();
            return Task.CompletedTask;
        });
        return this;
    }

    public void Dispose() => app.DisposeAsync().AsTask().GetAwaiter().GetResult();

    async Task Answer(HttpContext http)
    {
        using var reader = new StreamReader(http.Request.Body);
        var body = await reader.ReadToEndAsync();
        LastHeaders = http.Request.Headers.ToDictionary(header => header.Key, header => header.Value.ToString());
        // TrimEnd removes the space that an empty body leaves at the end.
        Requests.Enqueue($"{http.Request.Method} {RawTarget(http)} {body}".TrimEnd());
        await (answers.TryDequeue(out var answer) ? answer(http) : http.Response.WriteAsync("""{"code":"api.success"}"""));
    }

    /// <summary>
    /// The target exactly as it was sent; Request.Path is already decoded and would hide how the
    /// client escapes.
    /// </summary>
    static string RawTarget(HttpContext http) => http.Features.Get<Microsoft.AspNetCore.Http.Features.IHttpRequestFeature>()!.RawTarget;
}
