/*
 * Builds a table of resources from Scenes, Templates.Names and AudioClip.Names at the first
 * access, and answers every request from it. Initialising and downloading succeed at once, since
 * nothing has to be fetched. Scenes and prefabs count as loaded from the start, while each
 * BuildInSound has to be rendered, so Load waits for those alone.
 */
namespace Tolvix.Core;

/// <summary>Serves what comes with the program: its scenes, every template by its name, and the sounds. Only these take time.</summary>
public sealed class BuildInResourceManager : Component, IResourceManager
{
    readonly OrderedDictionary<string, IResource> resources = [];

    /// <summary>The scenes that may be asked for.</summary>
    public string[] Scenes { get; set; } = [];

    public IReadOnlyList<IResource> Resources => Open().Values;

    public string GetLatestVersionHash() => "";

    public IResource? Get(string id) => Open().GetValueOrDefault(id);

    public AsyncAction Initialize() => AsyncAction.FromResult(true);

    public AsyncAction DownloadAll(IProgressReporter? progress = null) => AsyncAction.FromResult(true);

    public AsyncAction Download(IProgressReporter? progress, params string[] ids) => AsyncAction.FromResult(true);

    public AsyncAction Load(IProgressReporter? progress, params string[] ids)
    {
        // The array makes each Load run just once. Actions that are done already are left out, so
        // a request for scenes and prefabs alone completes without a coroutine.
        AsyncAction[] loads = [.. Known(ids).Select(static resource => resource.Load()).Where(static load => !load.IsDone)];
        if (loads.Length == 0) return AsyncAction.FromResult(true);
        var result = new AsyncAction();
        StartRoutine(loads.WhenAll(-1, result));
        return result;
    }

    public void Unload(params string[] ids)
    {
        foreach (var resource in Known(ids)) resource.UnLoad();
    }

    /// <summary>
    /// Get gives null for an unknown id, and OfType drops it.
    /// </summary>
    IEnumerable<IResource> Known(string[] ids) => ids.Select(Get).OfType<IResource>();

    /// <summary>
    /// Scenes must be set before the first access, because a table that has entries is not built
    /// again.
    /// </summary>
    OrderedDictionary<string, IResource> Open()
    {
        if (resources.Count > 0) return resources;
        foreach (var scene in Scenes) resources.Add(scene, new BuildInScene(scene));
        // A template with the name of a scene is skipped, so the scene keeps the id. Scenes and
        // sounds use Add, which throws on a duplicate.
        foreach (var template in Templates.Names) resources.TryAdd(template, new BuildInPrefab(template, this));
        foreach (var sound in AudioClip.Names) resources.Add(BuildInSound.Prefix + sound, new BuildInSound(sound, this));
        return resources;
    }
}

/// <summary>
/// Answers for resources that need neither download nor loading: the state is fixed, and UnLoad
/// changes nothing. Derived classes add the type and either a scene path or a prefab.
/// </summary>
abstract class BaseBuildInResource(string id) : IResource
{
    public long Size => 1;

    public string Id => id;

    public abstract ResourceType Type { get; }

    public string? Url => null;

    public string? Checksum => null;

    public ResourceState State => ResourceState.Loaded;

    public bool IsDownloadedAndCache => true;

    public void UnLoad() { }

    public virtual string? GetScenePath() => null;

    public virtual SceneObject? GetPrefab() => null;

    public AsyncAction Download(Action<float>? onProgress = null) => AsyncAction.FromResult(true);

    public AsyncAction Load(Action<float>? onProgress = null) => AsyncAction.FromResult(true);
}

sealed class BuildInScene(string name) : BaseBuildInResource(name)
{
    public override ResourceType Type => ResourceType.Scene;

    public override string GetScenePath() => Id;
}

/// <summary>The template's object is made when it is first asked for, and kept off below the manager.</summary>
sealed class BuildInPrefab(string template, Component home) : BaseBuildInResource(template)
{
    SceneObject? prefab;

    public override ResourceType Type => ResourceType.Prefab;

    /// <summary>
    /// If the object has been destroyed meanwhile, the next call makes a new one.
    /// </summary>
    public override SceneObject GetPrefab() => prefab.Exists() ? prefab : prefab = Templates.Instantiate(Id, home.Host, false);
}
