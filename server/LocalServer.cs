/*
 * Builds and runs the server: one ledger over one database, with REST, socket spaces and plain web
 * pages in front of it on a single port. Start goes through Open, which takes the folder lock
 * before the constructor opens the database and wires the pieces together; only then does the app
 * begin to listen and leave word in the folder. Requests pass the doors, path trimming and routing
 * before they reach the sockets, pages or REST. DisposeAsync takes it all down in an order that
 * keeps the ledger open for those that use it.
 */
using System.Net.Sockets;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Server.Kestrel.Core;
using Microsoft.Data.Sqlite;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.Hosting;

namespace Tolvix.Server;

/// <summary>The whole service on one port of this machine, for one program or for friends on a network.</summary>
public sealed class LocalServer : IAsyncDisposable
{
    readonly WebApplication app;
    readonly Ledger ledger;
    readonly Checkpoints checkpoints;
    readonly TableAlarm alarm;
    /// <summary>
    /// Its token goes to the accepted sockets, and its cancelled state also marks the server as
    /// disposed.
    /// </summary>
    readonly CancellationTokenSource stopping = new();
    readonly FolderLock folder;
    readonly string data;
    /// <summary>
    /// Drawn anew for each server, so a key left over from an earlier run opens nothing.
    /// </summary>
    readonly string outboxKey = Tokens.NewSecret();

    LocalServer(ServerOptions options, FolderLock folder)
    {
        (this.folder, data) = (folder, options.Data);
        var file = Path.Combine(options.Data, "server.db");
        var database = Database.Open(file);

        var clock = new ServerClock();
        var random = Chance.From(options.Seed);
        // Staff writes to the database directly, since the tables need its result and the ledger
        // needs the tables.
        var tables = new ConfigTables(options.Assets, options.Packs, Staff(database, options.Staff));
        var limits = new Limits(options.People);
        ledger = new Ledger(database, new Surroundings(clock, random, tables, new PlayerLines(), new ChatRooms(tables.Constants), Outbox, new NoticeFile(options.Data), limits));

        // Outside tests this stays null, and so do Tests and what the sockets and REST receive as
        // faults.
        var faults = options.ForTests ? new Faults() : null;
        if (faults != null) Tests = new TestControls(clock, ledger, faults);
        alarm = new TableAlarm(clock);
        var services = new TableServices(clock, tables, alarm, new OwnPlayers(ledger), limits, options.Seed);
        // Has to come before the spaces are built and the port opens, while no table of this run
        // can hold a stake.
        ledger.Do(static work => TienLenBooks.ReturnStakes(work));
        var tienLen = new TienLenSpace(ledger, services);
        var xiDach = new XiDachSpace(ledger, services);
        _ = new Neighbours(ledger, services, tienLen);
        _ = new Tourneys(ledger, services, tienLen, xiDach);
        var spaces = new Dictionary<string, SocketSpace>
        {
            [SocketPacket.DefaultSpace] = new LobbySpace(ledger),
            ["/tienlen"] = tienLen,
            ["/xidach"] = xiDach,
        };
        var sockets = new SocketServer(spaces, clock, limits, faults) { PingInterval = options.Ping.Interval, PingTimeout = options.Ping.Timeout };

        // With People at 8, one address may hold 80 connections. The doors derive the limit for
        // all addresses together themselves.
        app = Build(options, new Doors(limits.ConnectionsFromAddress));
        app.UseWebSockets();
        app.Use((http, next) =>
        {
            // Some paths of the catalogue end with a space.
            http.Request.Path = http.Request.Path.Value?.TrimEnd();
            return next(http);
        });
        // Called explicitly because WebApplication would otherwise put routing at the head of the
        // pipeline, where paths would be matched before the trimming above.
        app.UseRouting();
        app.Map(SocketServer.Path, http => sockets.Accept(http, stopping.Token));
        app.MapGet(Bootstrap.TablesPath + "{name}", (string name) =>
            tables.Find(name) is { } table ? Results.Bytes(table.Bytes, "text/plain; charset=utf-8") : Results.NotFound());
        app.MapGet(AboutPages.Path + "{name}", (string name) => AboutPages.Show(options.Assets, name));
        // Only names that the bundle lists are served, and without a pack folder there are none.
        // Two packs with the same path would make ToDictionary throw and the start fail. The path
        // below is made full because Results.File looks up a relative one under the web root.
        var packs = options.Packs == null ? [] : tables.Get<ConfigBundle>().Data?.Prefabs?.ToDictionary(static pack => pack.Path!) ?? [];
        app.MapGet(Bootstrap.PacksPath + "{name}", (string name) =>
            packs.ContainsKey(name) ? Results.File(Path.GetFullPath(Path.Combine(options.Packs!, name)), "application/octet-stream") : Results.NotFound());
        app.MapGet(Invitations.Path + "{shortId}", (HttpContext http, string shortId) => Show(http, work => Invitations.Page(work, shortId)));
        app.MapGet(WebAccount.Path + "{token}", (HttpContext http, string token) => Show(http, work => WebAccount.Page(work, token)));
        app.MapGet(RunningServer.OutboxPath + "{key}", (string key) =>
            key == outboxKey ? Results.Text(Json.Write(Outbox.Mails), "application/json") : Results.NotFound());
        new RestApi(ledger, clock, limits, faults).Map(app);
        checkpoints = new Checkpoints(file, ledger);
        Tidy();

        // Spends from the allowance before the ledger is touched, so a refused request costs no
        // ledger work. With People at 1, an address gets 60 requests at once and then one more
        // each 200 ms. A null page becomes 404.
        IResult Show(HttpContext http, Func<Work, string?> write) =>
            !limits.StrangersRequests.Take(Limits.NameOf(http.Connection.RemoteIpAddress), clock.Now) ? Results.StatusCode(StatusCodes.Status429TooManyRequests)
            : ledger.Do(write) is { } page ? Results.Content(page, "text/html; charset=utf-8") : Results.NotFound();

        // Sets itself again after each run, so the hour counts from the end of the work.
        // ForgetIdle repeats while it returns true, each time in a ledger call of its own, which
        // lets other work in between.
        void Tidy() => alarm.Set(clock.Now + Times.Hour, () =>
        {
            try
            {
                while (ledger.Do(Newcomers.ForgetIdle)) Thread.Yield();
            }
            catch (ObjectDisposedException)
            {
                // The ledger was closed in the meantime; returning without a new alarm ends the
                // chain.
                return;
            }
            Tidy();
        });
    }

    /// <summary>Where clients find it, "http://127.0.0.1:5080" for example. Known once it has started.</summary>
    public string Address { get; private set; } = "";

    /// <summary>
    /// Initialized before the constructor's body runs, which already hands it to the ledger's
    /// surroundings.
    /// </summary>
    public Outbox Outbox { get; } = new();

    /// <summary>Only there when the server was started for tests.</summary>
    public TestControls? Tests { get; }

    public static async Task<LocalServer> Start(ServerOptions options)
    {
        // Reading tables and opening the file is nothing that a window should wait for.
        var server = await Task.Run(() => Open(options));
        try
        {
            await server.app.StartAsync();
            // One that listens everywhere is found here too, but nobody can call "everywhere"; Windows refuses to try.
            server.Address = server.app.Urls.First().TrimEnd('/').Replace("//0.0.0.0:", "//127.0.0.1:").Replace("//[::]:", "//[::1]:");
            // Announced only once the port listens and the address is known, so whoever reads the
            // file finds something to connect to.
            new RunningServer(server.Address, server.outboxKey).Announce(server.data);
            return server;
        }
        catch (Exception exception)
        {
            // Releases the folder lock and the database before the error goes on, so that another
            // start can use the folder.
            await server.DisposeAsync();
            // Windows keeps some ports back, other ones on each machine.
            if (exception is SocketException) throw new IOException($"Port {options.Port} can't be used: {exception.Message}", exception);
            throw;
        }
    }

    /// <summary>
    /// The ledger closes after the app, the alarm and the checkpoints, which all work with it. The
    /// announcement is withdrawn while the folder is still locked; later, it could delete that of a
    /// successor. A second call returns at once.
    /// </summary>
    public async ValueTask DisposeAsync()
    {
        if (stopping.IsCancellationRequested) return;
        await stopping.CancelAsync();
        await app.DisposeAsync();
        alarm.Dispose();
        checkpoints.Dispose();
        ledger.Dispose();
        RunningServer.Withdraw(data);
        folder.Dispose();
        stopping.Dispose();
    }

    /// <summary>
    /// Returns all staff, not just the newcomers: the mark stays in the database, so leaving an ID
    /// out of the options later doesn't remove it. An unknown ID is logged and the start goes on.
    /// </summary>
    static List<string> Staff(Database database, IReadOnlyList<string> newcomers)
    {
        foreach (var id in newcomers)
            if (database.Run($"update player set staff = 1 where shortId = {id}") == 0) Log.Error($"Nobody has the player ID {id}");
        return database.List($"select id from player where staff = 1", static row => row.Text(0)!);
    }

    static LocalServer Open(ServerOptions options)
    {
        // Accounts are nobody else's business on this machine.
        if (OperatingSystem.IsWindows()) Directory.CreateDirectory(options.Data);
        else Directory.CreateDirectory(options.Data, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute);
        var folder = FolderLock.TryTake(options.Data) ?? throw new FolderInUseException(options.Data);
        try
        {
            return new LocalServer(options, folder);
        }
        catch (SqliteException error)
        {
            // Without a constructed server there is no DisposeAsync to free the lock, so it is
            // freed here.
            folder.Dispose();
            throw new IOException($"The accounts in {options.Data} can't be used. Perhaps the disk is full: {error.Message}", error);
        }
        catch
        {
            folder.Dispose();
            throw;
        }
    }

    /// <summary>
    /// The empty builder brings no defaults, so Kestrel and routing are added by hand.
    /// </summary>
    static WebApplication Build(ServerOptions options, Doors doors)
    {
        var builder = WebApplication.CreateEmptyBuilder(new WebApplicationOptions());
        builder.WebHost.UseKestrelCore().ConfigureKestrel(kestrel =>
        {
            kestrel.AddServerHeader = false;
            kestrel.Limits.MaxRequestBodySize = RestApi.LongestOfStranger;
            kestrel.Limits.MaxRequestBufferSize = 50_000;
            // A body may arrive slower than 10,000 bytes a second only during the first five
            // seconds.
            kestrel.Limits.MinRequestBodyDataRate = new MinDataRate(10_000, TimeSpan.FromSeconds(5));
            kestrel.Limits.RequestHeadersTimeout = TimeSpan.FromSeconds(10);
            // The doors sit at connection level, so one they turn away is aborted before any HTTP
            // is read.
            kestrel.Listen(options.Address, options.Port, listen => listen.Use(next => connection => doors.Pass(connection, next)));
        });
        builder.Services.AddRoutingCore();
        // The program that holds the server decides when it ends, not a signal that the server catches for itself.
        builder.Services.AddSingleton<IHostLifetime, NoLifetime>();
        return builder.Build();
    }

    /// <summary>
    /// Both tasks are complete already, so the host waits for nothing when it starts or stops.
    /// </summary>
    sealed class NoLifetime : IHostLifetime
    {
        public Task WaitForStartAsync(CancellationToken cancellationToken) => Task.CompletedTask;

        public Task StopAsync(CancellationToken cancellationToken) => Task.CompletedTask;
    }
}
