/*
 * Builds the serve verb and runs a server until the process gets SIGINT or SIGTERM. Command turns
 * the options into ServerOptions and hands them to Run, which starts the server, prints where it
 * can be reached and waits on a task that the signal handler completes. Leaving the try block
 * disposes of the server before the exit code is returned. Play uses the same UsualPort and
 * DataFolder, so changing them also changes where the game looks for its server.
 */
using System.CommandLine;
using System.Net;
using System.Net.NetworkInformation;
using System.Net.Sockets;
using System.Runtime.InteropServices;
using Tolvix.Engine;
using Tolvix.Server;

namespace Tolvix.Desktop;

/// <summary>Runs the local server alone until it is told to stop.</summary>
static class Serve
{
    /// <summary>Where programs on this machine look for the server.</summary>
    public const int UsualPort = 5080;

    public static Command Command()
    {
        var port = new Option<int>("--port") { Description = "0 takes any free one", DefaultValueFactory = _ => UsualPort };
        var data = new Option<DirectoryInfo>("--data") { Description = "Where accounts are kept", DefaultValueFactory = _ => new DirectoryInfo(DataFolder) };
        // Loopback is the default, so other machines can't connect until another address is given.
        var address = new Option<IPAddress>("--address")
        {
            Description = "0.0.0.0 lets friends on the network in",
            DefaultValueFactory = _ => IPAddress.Loopback,
            CustomParser = result => IPAddress.TryParse(result.Tokens[0].Value, out var given) ? given : Refuse(result),
        };
        var packs = new Option<DirectoryInfo?>("--packs") { Description = "Asset packs for clients to download, as the pack verb makes them" };
        var staff = new Option<string[]>("--staff") { Description = "The player ID of somebody who becomes staff", DefaultValueFactory = _ => [] };
        var people = new Option<int>("--people") { Description = "How many may play from one address; more for a load test or behind a proxy", DefaultValueFactory = _ => 100 };
        // Zero or less is refused while parsing, so the server isn't started with it.
        people.Validators.Add(static result =>
        {
            if (result.GetValueOrDefault<int>() < 1) result.AddError("At least one has to play");
        });
        var command = new Command("serve", "Runs the local server alone. While notice.json in its folder says { \"isMaintained\": true }, players wait; with \"isForcedUpdate\": true, \"newVersion\": \"1.0.22.8200\" and an \"updateLink\", those with another version are sent there.") { port, data, address, packs, staff, people };
        command.SetAction((result, _) => Run(new ServerOptions
        {
            Port = result.GetValue(port),
            Data = result.GetRequiredValue(data).FullName,
            Address = result.GetRequiredValue(address),
            Packs = result.GetValue(packs)?.FullName,
            Staff = result.GetRequiredValue(staff),
            People = result.GetValue(people),
        }));
        return command;
    }

    /// <summary>The server's folder when nobody names another.</summary>
    public static string DataFolder => Path.Combine(Device.DataFolder, "server");

    static async Task<int> Run(ServerOptions options)
    {
        // The handlers are registered before the server starts, so a signal during the start isn't
        // lost: the task is then already complete when it is awaited. They are disposed of after
        // the server, so a second signal doesn't cut its shutdown short.
        var stop = new TaskCompletionSource();
        using var interrupted = PosixSignalRegistration.Create(PosixSignal.SIGINT, Stop);
        using var terminated = PosixSignalRegistration.Create(PosixSignal.SIGTERM, Stop);

        try
        {
            await using var server = await LocalServer.Start(options);
            Console.WriteLine($"Serving at {server.Address}");
            // Only a server that listens on all interfaces gets this list. The port is taken from
            // the server's address, because with --port 0 the options don't hold the real one.
            if (options.Address.Equals(IPAddress.Any) || options.Address.Equals(IPAddress.IPv6Any))
                foreach (var address in AddressesOnNetwork()) Console.WriteLine($"Friends start with --server http://{address}:{new Uri(server.Address).Port}");
            server.Outbox.Sent += mail => Console.WriteLine($"Mail to {mail.To}: {mail.Text}");
            await stop.Task;
            return 0;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Console.Error.WriteLine(error.Message);
            return 1;
        }

        void Stop(PosixSignalContext signal)
        {
            // Holds back the default handling, which would end the process before the server is
            // disposed of. TrySetResult puts up with a second signal, where SetResult would throw.
            signal.Cancel = true;
            stop.TrySetResult();
        }
    }

    /// <summary>Where other machines find this one.</summary>
    static IEnumerable<IPAddress> AddressesOnNetwork() =>
        from network in NetworkInterface.GetAllNetworkInterfaces()
        where network is { OperationalStatus: OperationalStatus.Up, NetworkInterfaceType: not NetworkInterfaceType.Loopback }
        from own in network.GetIPProperties().UnicastAddresses
        where own.Address.AddressFamily == AddressFamily.InterNetwork
        select own.Address;

    static IPAddress? Refuse(System.CommandLine.Parsing.ArgumentResult result)
    {
        result.AddError($"{result.Tokens[0].Value} isn't a network address");
        return null;
    }
}
