using Newtonsoft.Json;

namespace Tolvix.Core;

/// <summary>
/// The addresses from the settings file, in a default and a fallback set. Where one says "{server}", it means the server
/// that the program found or runs itself. The log switches start off at every launch.
/// </summary>
[JsonObject(MemberSerialization.OptIn)]
public sealed class NetworkApiConfig : INetworkApiConfig
{
    [JsonProperty] public NetConfig defaultConfig = new();
    [JsonProperty] public NetConfig fallbackConfig = new();

    // Nobody answers here; the clock asks for the time before a server is found.
    string server = "http://127.0.0.1";

    public bool useFallbackConfig { get; set; }

    public string RootUrl => Address(GetConfig().api.Value);
    public string RootUrlRails => Address(GetConfig().apiRails.Value);
    public string JsServer => Address(GetConfig().jsSocket.Config.Url);
    public string JsServerKey => GetConfig().jsSocket.Config.Key;
    public string XdServer => Address(GetConfig().xdSocket.Config.Url);
    public string XdServerKey => GetConfig().xdSocket.Config.Key;
    public string TlmnServer => Address(GetConfig().tlmnSocket.Config.Url);
    public string TlmnServerKey => GetConfig().tlmnSocket.Config.Key;

    public bool ShowApiLog { get; private set; }
    public bool ShowApiHeader { get; private set; }
    public bool ShowSocketLog { get; private set; }

    public static NetworkApiConfig Load() =>
        WireJson.Read<NetworkApiConfig>(File.ReadAllText(Assets.PathOf("settings/NetworkApiConfig.json")))!;

    /// <inheritdoc cref="Use"/>
    public static NetworkApiConfig For(string server)
    {
        var config = Load();
        config.Use(server);
        return config;
    }

    /// <param name="server">Such as "http://127.0.0.1:5080".</param>
    public void Use(string server) => this.server = server;

    public NetConfig GetConfig() => useFallbackConfig ? fallbackConfig : defaultConfig;

    public void SetFallbackConfig() => useFallbackConfig = true;

    public void SetDefaultConfig() => useFallbackConfig = false;

    public void ConfigLog(bool showApiLog, bool showApiHeader, bool showSocketLog) =>
        (ShowApiLog, ShowApiHeader, ShowSocketLog) = (showApiLog, showApiHeader, showSocketLog);

    string Address(string setting) => setting.Replace("{server}", server);
}

/// <summary>One set of addresses.</summary>
public sealed class NetConfig
{
    public ConfigEnpoint api = new();
    public ConfigEnpoint apiRails = new();
    public ConfigServer jsSocket = new();
    public ConfigServer xdSocket = new();
    public ConfigServer tlmnSocket = new();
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
