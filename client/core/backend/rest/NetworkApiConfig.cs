using Newtonsoft.Json;

namespace Vostrel.Core;

/// <summary>The settings asset with a default and a fallback set of addresses. Its log switches start off at every launch.</summary>
[JsonObject(MemberSerialization.OptIn)]
public sealed class NetworkApiConfig : INetworkApiConfig
{
    [JsonProperty] public NetConfig defaultConfig = new();
    [JsonProperty] public NetConfig fallbackConfig = new();

    public bool useFallbackConfig { get; set; }

    public string RootUrl => GetConfig().api.Value;
    public string RootUrlRails => GetConfig().apiRails.Value;
    public string JsServer => GetConfig().jsSocket.Config.Url;
    public string JsServerKey => GetConfig().jsSocket.Config.Key;
    public string XdServer => GetConfig().xdSocket.Config.Url;
    public string XdServerKey => GetConfig().xdSocket.Config.Key;
    public string TlmnServer => GetConfig().tlmnSocket.Config.Url;
    public string TlmnServerKey => GetConfig().tlmnSocket.Config.Key;

    public bool ShowApiLog { get; private set; }
    public bool ShowApiHeader { get; private set; }
    public bool ShowSocketLog { get; private set; }

    public NetConfig GetConfig() => useFallbackConfig ? fallbackConfig : defaultConfig;

    public void SetFallbackConfig() => useFallbackConfig = true;

    public void SetDefaultConfig() => useFallbackConfig = false;

    public void ConfigLog(bool showApiLog, bool showApiHeader, bool showSocketLog) =>
        (ShowApiLog, ShowApiHeader, ShowSocketLog) = (showApiLog, showApiHeader, showSocketLog);

    /// <summary>Plays on one server from now on, for example the one that the program runs itself.</summary>
    /// <param name="server">Such as "http://127.0.0.1:5080".</param>
    public void Use(string server) => (defaultConfig, fallbackConfig) = (NetConfig.For(server), NetConfig.For(server));

    public static NetworkApiConfig For(string server)
    {
        var config = new NetworkApiConfig();
        config.Use(server);
        return config;
    }
}

/// <summary>One set of addresses.</summary>
public sealed class NetConfig
{
    public ConfigEnpoint api = new();
    public ConfigEnpoint apiRails = new();
    public ConfigServer jsSocket = new();
    public ConfigServer xdSocket = new();
    public ConfigServer tlmnSocket = new();

    public static NetConfig For(string server) => new()
    {
        api = { PRD = server },
        apiRails = { PRD = server },
        jsSocket = { PRD = { Url = server } },
        xdSocket = { PRD = { Url = $"{server}/xidach" } },
        tlmnSocket = { PRD = { Url = $"{server}/tienlen" } },
    };
}

/// <summary>A REST root in each stage of deployment, of which the client uses the first.</summary>
public sealed class ConfigEnpoint
{
    public string PRD = "http://127.0.0.1";
    public string STG = "http://127.0.0.1";
    public string DEV = "http://127.0.0.1";

    [JsonIgnore] public string Value => PRD;
}

/// <inheritdoc cref="ConfigEnpoint"/>
public sealed class ConfigServer
{
    public ConfigSocket PRD = new();
    public ConfigSocket STG = new();
    public ConfigSocket DEV = new();

    [JsonIgnore] public ConfigSocket Config => PRD;
}

public sealed class ConfigSocket
{
    public string Url = "";
    public string Key = "";
}
