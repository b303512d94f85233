using static Tolvix.Protocol.ApiMethod;

namespace Tolvix.Protocol;

[Endpoint(GET, "api/bootstrap")]
public class BootstrapRequest : IApiRequest<BootstrapResponse>
{
    public string? platform, version;
}

public class BootstrapResponse
{
    public string? id, version, platform;
    public bool isMaintained; // the service is under maintenance
    public string? updateLink; // where the client is updated
    public bool isForcedUpdate; // this client version must update
    public ConfigVersion[]? assets; // the remote configuration tables
    public bool useFallbackNetConfig; // switch to the fallback endpoint settings
    public bool showDownloadDialog; // ask the user before downloading missing asset packs

    /// <summary>Where one of the remote configuration tables lies.</summary>
    public class ConfigVersion
    {
        public string? type, checksum, url;
    }
}

[Endpoint(GET, "time")]
public class TrustedTimeRequest : IApiRequest<TrustedTimeResponse>;

public class TrustedTimeResponse
{
    public long time; // the server's current time as a millisecond timestamp
}
