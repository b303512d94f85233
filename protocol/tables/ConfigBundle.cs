namespace Tolvix.Protocol;

/// <summary>The manifest of the asset packs.</summary>
public sealed class ConfigBundle : JsonConfigBase<BundleManifest>
{
    /// <summary>The manifest lies beside the packs that it lists.</summary>
    public static string PathIn(string folder) => Path.Combine(folder, $"{nameof(ConfigBundle)}.json");
}

public sealed class BundleManifest
{
    public string? Version;
    public BundleFile[]? Scenes;
    public BundleFile[]? Prefabs;
    public string? Platform;
    public string? HashVersion;
}

public sealed class BundleFile
{
    public string? Id;
    public string? Checksum;
    public string? Path;
    public long Size;
    public string? Url;
}
