namespace Tolvix.Server;

/// <summary>Where a client finds the parts of a server. All of them share one port.</summary>
public sealed record ServerAddresses(Uri Root)
{
    /// <summary>Both REST roots.</summary>
    public string Api => Root.ToString().TrimEnd('/');

    public string LobbySocket => Api;

    public string TienLenSocket => Api + TienLen;

    public string XiDachSocket => Api + XiDach;

    internal const string TienLen = "/tienlen";
    internal const string XiDach = "/xidach";
}
