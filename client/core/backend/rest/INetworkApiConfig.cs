namespace Tolvix.Core;

/// <summary>Where the servers are, and what the log tells of the talk with them.</summary>
public interface INetworkApiConfig
{
    /// <summary>From the next request and the next connection on.</summary>
    void SetFallbackConfig();

    void SetDefaultConfig();

    string RootUrl { get; }
    string RootUrlRails { get; }
    string JsServer { get; }
    string JsServerKey { get; }
    string XdServer { get; }
    string XdServerKey { get; }
    string TlmnServer { get; }
    string TlmnServerKey { get; }

    bool ShowApiLog { get; }
    bool ShowApiHeader { get; }
    bool ShowSocketLog { get; }

    void ConfigLog(bool showApiLog, bool showApiHeader, bool showSocketLog);
}
