/*
 * Lets Socket.IO clients in and shares the server's time out among them. Accept checks the
 * protocol version, the transport and the caller's allowance of requests, then upgrades the
 * connection and stays with its SocketLink until Run ends. Serve charges the ledger time that a
 * call took to the name it came from, and Listen makes that name wait while its attention is used
 * up.
 */
using Microsoft.AspNetCore.Http;

namespace Tolvix.Server;

/// <summary>Socket.IO v4 over web sockets for any number of addresses ("/", "/tienlen") on one port.</summary>
sealed class SocketServer(IReadOnlyDictionary<string, SocketSpace> spaces, ServerClock clock, Limits limits, Faults? faults)
{
    public const string Path = "/socket.io";

    public IReadOnlyDictionary<string, SocketSpace> Spaces { get; } = spaces;

    public Faults? Faults { get; } = faults;

    public TimeSpan PingInterval { get; init; } = TimeSpan.FromSeconds(25);

    public TimeSpan PingTimeout { get; init; } = TimeSpan.FromSeconds(20);

    public async Task Accept(HttpContext http, CancellationToken serverStops)
    {
        var query = http.Request.Query;
        if (query["EIO"] != "4")
        {
            await Refuse(http, 5, "Unsupported protocol version");
            return;
        }
        if (query["transport"] != "websocket" || !http.WebSockets.IsWebSocketRequest)
        {
            await Refuse(http, 0, "Transport unknown");
            return;
        }
        var from = Limits.NameOf(http.Connection.RemoteIpAddress);
        if (!limits.StrangersRequests.Take(from, clock.Now))
        {
            await Refuse(http, 3, "Not so fast");
            return;
        }
        // The infinite interval turns off the framework's own keep-alive frames. The socket is
        // disposed when Run ends, however it ends.
        using var socket = await http.WebSockets.AcceptWebSocketAsync(new WebSocketAcceptContext { KeepAliveInterval = Timeout.InfiniteTimeSpan });
        await new SocketLink(socket, this, from, http.Features.Get<Doors.Visitor>()).Run(serverStops);
    }

    /// <summary>Whoever sends without end is listened to more slowly.</summary>
    public async Task Listen(string player, string from, CancellationToken stop)
    {
        while (!limits.Attention.IsLeft(from, clock.Now) || !limits.Messages.Take(player, clock.Now)) await Task.Delay(50, stop);
    }

    /// <summary>Does what a client asks for, and counts how long everybody else has waited meanwhile.</summary>
    public T Serve<T>(string from, Func<T> act)
    {
        // Busy counts for the current thread only, so act has to finish on this one. If it stood
        // at 120 ms and stands at 150 afterwards, 30 are charged.
        var before = Ledger.Busy;
        try
        {
            return act();
        }
        finally
        {
            // Work that ends in an exception has kept others waiting too, so it is charged as
            // well.
            limits.SpendAttention(from, clock.Now, Ledger.Busy - before);
        }
    }

    static Task Refuse(HttpContext http, int code, string message)
    {
        http.Response.StatusCode = StatusCodes.Status400BadRequest;
        http.Response.ContentType = "application/json";
        return http.Response.WriteAsync(Json.Write(new { code, message }));
    }
}
