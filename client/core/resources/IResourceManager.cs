namespace Tolvix.Core;

/// <summary>All resources of the process, by id. Unknown ids are skipped.</summary>
public interface IResourceManager
{
    IReadOnlyList<IResource> Resources { get; }

    /// <summary>Names the present set of packs; empty when they came with the program.</summary>
    string GetLatestVersionHash();

    /// <summary>In bytes.</summary>
    long GetMissingDownloadSize() => Resources.Where(static resource => !resource.IsDownloadedAndCache).Sum(static resource => resource.Size);

    IResource? Get(string id);

    bool TryGet(string id, [System.Diagnostics.CodeAnalysis.NotNullWhen(true)] out IResource? resource) => (resource = Get(id)) != null;

    /// <summary>A component on the template that is named like its type. Null unless that resource is loaded.</summary>
    T? GetComponentOnPrefabResource<T>() where T : class =>
        Get(typeof(T).Name) is { Type: ResourceType.Prefab } resource ? resource.GetPrefabComponent<T>() : null;

    /// <summary>Learns which resources there are.</summary>
    AsyncAction Initialize();

    AsyncAction DownloadAll(IProgressReporter? progress = null);

    AsyncAction Download(IProgressReporter? progress, params string[] ids);

    AsyncAction Load(IProgressReporter? progress, params string[] ids);

    void Unload(params string[] ids);
}
