namespace Tolvix.Core;

/// <summary>Packs from the server, kept in the folder of downloaded files.</summary>
public sealed class RemoteResourceManager : BundleResourceManager
{
    protected override IResource Create(BundleFile file, ResourceType type) => new RemoteResource(file, type, this);

    protected override BundleManifest? ReadManifest(out string? error)
    {
        var table = GlobalApp.Resolve<IConfigAll>().ConfigBundle;
        error = table.IsReady ? null : "ConfigBundle was not loaded.";
        return table.IsReady ? table.Data : null;
    }
}

/// <summary>
/// A pack of the server's. The file of an earlier version stays until the new one has arrived whole, and what is noted as
/// present really is.
/// </summary>
public sealed class RemoteResource(BundleFile file, ResourceType type, Component home) : BundleResource(file, type, home)
{
    const string NoSpace = "DOWNLOAD_NO_SPACE";

    readonly string url = file.Url ?? "";

    /// <summary>Bytes that a folder's disk still takes.</summary>
    public static Func<string, long> FreeSpace { get; set; } = static folder => new DriveInfo(Path.GetFullPath(folder)).AvailableFreeSpace;

    /// <summary>Addresses may be relative to the manifest's own.</summary>
    public override string? Url
    {
        get
        {
            var manifest = GlobalApp.Resolve<IConfigAll>().GetConfigVersionInfo(nameof(ConfigBundle)).Url;
            return Uri.TryCreate(manifest, UriKind.Absolute, out var root) && Uri.TryCreate(root, url, out var whole) ? whole.ToString() : url;
        }
    }

    public override string FilePath => Path.Combine(CorePaths.FileService, FileName);

    public override bool IsDownloadedAndCache => Preferences.GetString(Key) == FilePath;

    string Key => $"KEY_BUNDLE_{Id}";

    protected override void DoDownloadFile(Action<float>? onProgress, AsyncAction result) => Fetch(onProgress, result).Forget();

    async Task Fetch(Action<float>? onProgress, AsyncAction result)
    {
        var download = await GlobalApp.Resolve<GameApiServices>().CallDownload_CND(Url!, FileName, Checksum, false, null, onProgress, false);
        if (!download.IsSuccess)
        {
            if (IsDownloadedAndCache && !File.Exists(FilePath)) Preferences.DeleteKey(Key);
            result.Invoke(false, HasSpace() ? download.Message : NoSpace);
            return;
        }
        var earlier = Preferences.GetString(Key);
        Preferences.SetString(Key, FilePath);
        result.Invoke(true, "OK");
        if (earlier != FilePath && Path.GetDirectoryName(earlier) == CorePaths.FileService && File.Exists(earlier)) File.Delete(earlier);
    }

    bool HasSpace()
    {
        try
        {
            return FreeSpace(CorePaths.Cache) > Size;
        }
        catch (Exception exception) when (exception is IOException or ArgumentException or UnauthorizedAccessException)
        {
            return true;
        }
    }
}
