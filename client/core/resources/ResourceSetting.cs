namespace Vostrel.Core;

public enum ResourceMode
{
    /// <summary>Everything is part of the program.</summary>
    BuildIn = 0,

    /// <summary>Asset packs from the server.</summary>
    Remote = 1,

    /// <summary>Asset packs that lie beside the program.</summary>
    StreamingAsset = 2,
}

public interface IResourceSetting
{
    /// <summary>Where scenes and templates come from; fixed for the whole run.</summary>
    ResourceMode Mode { get; }
}

public sealed class ResourceSetting : Component, IResourceSetting
{
    public ResourceMode Mode { get; init; }
}

public static class ResourceModeExtensions
{
    /// <summary>Makes the one resource manager of the process.</summary>
    /// <exception cref="NotSupportedException">There is no such mode.</exception>
    public static IResourceManager CreateManager(this ResourceMode mode, SceneObject home) => mode switch
    {
        ResourceMode.BuildIn => home.Add<BuildInResourceManager>(),
        ResourceMode.Remote => home.Add<RemoteResourceManager>(),
        ResourceMode.StreamingAsset => home.Add<StreamingResourceManager>(),
        _ => throw new NotSupportedException($"Not support {mode}"),
    };
}
