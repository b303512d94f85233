/*
 * Serves asset packs from a local folder. The manager reads the manifest there, and its resources
 * build their paths from the same static folder at each access, so changing Folder also moves
 * packs already created.
 */
using Newtonsoft.Json;

namespace Tolvix.Core;

/// <summary>Packs that lie beside the program.</summary>
public sealed class StreamingResourceManager : BundleResourceManager
{
    public static string Folder { get; set; } = Assets.PathOf("bundles");

    protected override IResource Create(BundleFile file, ResourceType type) => new StreamingResource(file, type, this);

    protected override BundleManifest? ReadManifest(out string? error)
    {
        error = null;
        try
        {
            return WireJson.Read<BundleManifest>(File.ReadAllText(ConfigBundle.PathIn(Folder)));
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException or JsonException)
        {
            // A missing, locked or malformed manifest becomes an error text and null; exceptions
            // of other kinds pass through.
            error = exception.Message;
            return null;
        }
    }
}

/// <summary>A pack that came with the program and needs no download.</summary>
public sealed class StreamingResource(BundleFile file, ResourceType type, Component home) : BundleResource(file, type, home)
{
    /// <summary>
    /// Folder must be an absolute path, as Uri throws on a relative one.
    /// </summary>
    public override string Url => new Uri(FilePath).AbsoluteUri;

    public override string FilePath => Path.Combine(StreamingResourceManager.Folder, FileName);

    public override bool IsDownloadedAndCache => true;

    protected override void DoDownloadFile(Action<float>? onProgress, AsyncAction result) => result.Invoke(true, "OK");
}
