namespace Tolvix.Server;

/// <summary>What clients are told before they sign in.</summary>
public sealed class ServiceNotice
{
    /// <summary>All other calls answer with the maintenance code meanwhile.</summary>
    public bool IsMaintained { get; set; }

    public bool IsForcedUpdate { get; set; }

    public string UpdateLink { get; set; } = "";

    /// <summary>Sends clients to their second set of addresses.</summary>
    public bool UseFallback { get; set; }
}
