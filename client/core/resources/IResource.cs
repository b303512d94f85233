namespace Tolvix.Core;

public enum ResourceType
{
    Scene = 0,

    /// <summary>An object template.</summary>
    Prefab = 1,
}

public enum ResourceState
{
    /// <summary>Not looked at yet in this run.</summary>
    Empty = 0,
    Downloading = 1,

    /// <summary>On the device, but not open.</summary>
    Idle = 2,
    Loading = 3,
    Loaded = 4,
}

/// <summary>A scene or an object template that comes with the program or in an asset pack of its own.</summary>
public interface IResource
{
    /// <summary>Of the pack's file, in bytes.</summary>
    long Size { get; }

    string Id { get; }

    ResourceType Type { get; }

    string? Url { get; }

    /// <summary>MD5 of the pack's file.</summary>
    string? Checksum { get; }

    ResourceState State { get; }

    /// <summary>Whether the pack is noted as present; looks at no file.</summary>
    bool IsDownloadedAndCache { get; }

    /// <summary>Closes the pack, with everything that was loaded from it.</summary>
    void UnLoad();

    /// <summary>What to open for a resource that is a scene.</summary>
    string? GetScenePath();

    /// <summary>The template's object: never active itself, made to be cloned or read. Null unless loaded.</summary>
    SceneObject? GetPrefab();

    T? GetPrefabComponent<T>() where T : class => GetPrefab()?.Get<T>();

    /// <summary>Brings the pack onto the device.</summary>
    AsyncAction Download(Action<float>? onProgress = null);

    /// <summary>Opens the pack.</summary>
    AsyncAction Load(Action<float>? onProgress = null);
}
