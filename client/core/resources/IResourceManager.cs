namespace Vostrel.Core;

public enum ResourceMode { BuildIn, Remote, StreamingAsset }

public interface IResourceSetting
{
    /// <summary>Where scenes and templates come from; fixed for the whole run.</summary>
    ResourceMode Mode { get; }
}

public interface IResourceManager
{
    IResource? Get(string id);

    /// <summary>Downloads the asset packs that are not on this device yet.</summary>
    AsyncAction DownloadAll(IProgressReporter? progress);
}

public interface IResource
{
    /// <summary>What to open for a resource that is a scene or holds one.</summary>
    string? GetScenePath();
}
