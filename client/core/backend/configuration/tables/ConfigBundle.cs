/*
 * Describes the asset packs: one manifest lists scenes and prefabs separately, each file with its
 * own checksum and size; an absent list stays null.
 */
namespace Vostrel.Core;

/// <summary>The manifest of the asset packs.</summary>
public sealed class ConfigBundle : JsonConfigBase<BundleManifest>;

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
