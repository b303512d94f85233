using System.Net;

namespace Tolvix.Server;

public sealed record ServerOptions
{
    /// <summary>The folder of the server's file; it is created when missing.</summary>
    public required string Data { get; init; }

    /// <summary>0 lets the system choose.</summary>
    public int Port { get; init; }

    /// <summary>Other machines reach the server only when another address than the default is asked for.</summary>
    public IPAddress Address { get; init; } = IPAddress.Loopback;

    /// <summary>The folder of the authored files.</summary>
    public string Assets { get; init; } = Tolvix.Base.Assets.Root;

    /// <summary>The folder of asset packs that clients may download; without one they use their own files.</summary>
    public string? Packs { get; init; }

    /// <summary>Player IDs, as the settings show them, of players who become staff and stay it.</summary>
    public IReadOnlyList<string> Staff { get; init; } = [];

    /// <summary>So many may play from one address: at home, in a café, behind a proxy.</summary>
    public int People { get; init; } = 100;

    /// <summary>
    /// How often connections are asked whether they still live, and how long they may take to say so. Both sides wait that long before
    /// they believe that a silent one is lost, and a turn at a table takes 15 s.
    /// </summary>
    internal (TimeSpan Interval, TimeSpan Timeout) Ping { get; init; } = (TimeSpan.FromSeconds(8), TimeSpan.FromSeconds(12));

    /// <summary>Opens the switches of <see cref="LocalServer.Tests"/>.</summary>
    public bool ForTests { get; init; }

    /// <summary>Makes chance repeat itself.</summary>
    public int? Seed { get; init; }
}
