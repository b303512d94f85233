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
}

public interface IResource
{
    /// <summary>What to open for a resource that is a scene or holds one.</summary>
    string? GetScenePath();
}
