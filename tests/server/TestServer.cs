using System.Net;
using System.Net.Http.Headers;
using System.Net.Sockets;
using System.Text;
using Newtonsoft.Json.Linq;
using Tolvix.Server;

namespace Tolvix.Tests;

/// <summary>A real server on a port of its own, with its file in a folder that goes away with it.</summary>
sealed class TestServer : IAsyncDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("tolvix-server-").FullName;

    public LocalServer Local { get; private set; } = null!;

    /// <summary>Asset packs that it serves from its next start on.</summary>
    public string? Packs { get; set; }

    public TestControls Tests => Local.Tests!;

    /// <summary>Player IDs of staff from its next start on.</summary>
    public string[] Staff { get; set; } = [];

    public (TimeSpan, TimeSpan)? Ping { get; init; }

    /// <summary>How many may play from one address; all that a test needs, unless it says otherwise.</summary>
    public int People { get; init; }

    public string Folder => folder;

    public static Task<TestServer> Start() => Start(null);

    public static async Task<TestServer> Start((TimeSpan, TimeSpan)? ping, int people = 5000)
    {
        var server = new TestServer { Ping = ping, People = people };
        await server.Restart();
        return server;
    }

    /// <summary>Starts again on the same file and port.</summary>
    public async Task Restart()
    {
        var port = Local == null ? 0 : new Uri(Local.Address).Port;
        if (Local != null) await Local.DisposeAsync();
        await Open(port);
    }

    /// <summary>What was written down by now is all that the next start finds, as when somebody kills the server.</summary>
    public async Task Crash()
    {
        var left = Directory.CreateTempSubdirectory("tolvix-killed-").FullName;
        Tests.Ledger.Do(_ =>
        {
            foreach (var file in Directory.GetFiles(folder, "server.db*")) File.Copy(file, Path.Combine(left, Path.GetFileName(file)));
        });
        var port = new Uri(Local.Address).Port;
        await Local.DisposeAsync();
        foreach (var file in Directory.GetFiles(folder, "server.db*")) File.Delete(file);
        foreach (var file in Directory.GetFiles(left)) File.Move(file, Path.Combine(folder, Path.GetFileName(file)));
        Directory.Delete(left);
        await Open(port);
    }

    async Task Open(int port)
    {
        Local = await LocalServer.Start(Options(port));
        // No day ends in the middle of a test, neither in Vietnam nor, for ranked matches, in Greenwich.
        if (((int[])[0, 7]).Any(zone => (Tests.Now + TimeSpan.FromHours(zone)).TimeOfDay > TimeSpan.FromHours(23.5))) Tests.MoveClock(TimeSpan.FromHours(1));
    }

    ServerOptions Options(int port)
    {
        var options = new ServerOptions { Data = folder, Port = port, Packs = Packs, Staff = Staff, People = People, ForTests = true, Seed = 1 };
        return Ping is { } ping ? options with { Ping = ping } : options;
    }

    /// <summary>Moves on to noon in Vietnam on the first day of the next season. Guests who did nothing until then may be forgotten.</summary>
    public void BeginSeason() => Tests.MoveClock(TimeSpan.FromMilliseconds(Times.MonthOf(Tests.Now.ToUnixTimeMilliseconds()).End) + TimeSpan.FromHours(12) - (Tests.Now - DateTimeOffset.UnixEpoch));

    /// <summary>Gold of those who have only played that is in no purse and no pot, and that the house didn't take; or, below 0, that came from nowhere.</summary>
    public long MissingGold => Tests.Ledger.Do(static work => work.Db.Value<long>($"""
        select (select count(*) from player) * 200000 + (select coalesce(sum(best * (best + 1) / 2), 0) from ranked) * 10000
            - (select sum(gold) from player) - (select coalesce(sum(gold), 0) from stake) - (select coalesce(sum(gold), 0) from till)
        """));

    public TestPlayer Visitor() => new(() => Local.Address);

    /// <summary>Somebody at another address than all others.</summary>
    public async Task<TestPlayer> GuestFromElsewhere()
    {
        var player = new TestPlayer(() => Local.Address) { Http = Elsewhere };
        await player.SignIn(new LoginDeviceRequest { deviceId = player.Device });
        return player;
    }

    static readonly HttpClient Elsewhere = new(new SocketsHttpHandler
    {
        ConnectCallback = static async (context, stop) =>
        {
            var socket = new Socket(SocketType.Stream, ProtocolType.Tcp);
            socket.Bind(new IPEndPoint(IPAddress.Parse("127.0.0.2"), 0));
            await socket.ConnectAsync(context.DnsEndPoint, stop);
            return new NetworkStream(socket, true);
        },
    });

    public Task<TestPlayer> Guest() => TestPlayer.Guest(() => Local.Address);

    public async ValueTask DisposeAsync()
    {
        await Local.DisposeAsync();
        Directory.Delete(folder, true);
    }
}

/// <summary>Somebody with a device who sends the client's own request records.</summary>
sealed class TestPlayer(Func<string> server)
{
    static readonly HttpClient Shared = new();

    public HttpClient Http { private get; init; } = Shared;

    public string Device { get; init; } = Guid.NewGuid().ToString();

    public string? Token { get; private set; }

    public string Id { get; private set; } = "";

    /// <param name="device">Whose guest it is; a new device's when none is named.</param>
    public static async Task<TestPlayer> Guest(Func<string> server, string? device = null)
    {
        var guest = new TestPlayer(server) { Device = device ?? Guid.NewGuid().ToString() };
        await guest.SignIn(new LoginDeviceRequest { deviceId = guest.Device });
        return guest;
    }

    public async Task SignIn(IApiRequest<LoginResponse> request)
    {
        Token = (await Ask(request)).accessToken;
        Id = (await Ask(new MeRequest())).id!;
    }

    /// <summary>The answer's data; any other code than success fails the test.</summary>
    public async Task<T> Ask<T>(IApiRequest<T> request, string? requestId = null)
    {
        var envelope = await Send(request, requestId);
        Assert.Equal((ApiCode.Success, ""), ((string?)envelope["code"], (string?)envelope["message"]));
        return WireJson.Convert<T>(envelope["data"])!;
    }

    public async Task<string> Refused<T>(IApiRequest<T> request) => (string)(await Send(request))["code"]!;

    public async Task<JObject> Send(object request, string? requestId = null)
    {
        var endpoint = EndpointAttribute.Of(request.GetType());
        var members = JObject.Parse(WireJson.Write(request));
        var path = endpoint.Path.Replace(" ", "%20");
        foreach (var member in members.Properties().Where(member => path.Contains($"{{{member.Name}}}")).ToArray())
        {
            path = path.Replace($"{{{member.Name}}}", Uri.EscapeDataString((string)member.Value!));
            member.Remove();
        }
        if (endpoint.Method == ApiMethod.GET)
            path += "?" + string.Join("&", members.Properties().Select(member => $"{member.Name}={Uri.EscapeDataString(member.Value.ToString())}"));
        return await Send(endpoint.Method.ToString(), path, endpoint.Method is ApiMethod.POST or ApiMethod.PUT ? members.ToString() : null, requestId);
    }

    public async Task<JObject> Send(string method, string path, string? body, string? requestId = null)
    {
        using var message = new HttpRequestMessage(new HttpMethod(method), $"{server()}/{path}");
        if (Token != null) message.Headers.Authorization = new AuthenticationHeaderValue("Bearer", Token);
        if (requestId != null) message.Headers.Add("tolvix-request", requestId);
        if (body != null) message.Content = new StringContent(body, Encoding.UTF8, "application/json");
        using var answer = await Http.SendAsync(message);
        return JObject.Parse(await answer.Content.ReadAsStringAsync());
    }

    public Task<TestSocket> Connect(string address = "") =>
        TestSocket.Connect(new Uri(server()), address, WireJson.Write(new { token = Id, bearer = Token }), Http);
}
