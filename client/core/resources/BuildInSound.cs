/*
 * Renders a sound on demand and keeps the finished clip in an AssetAnyHolder on an inactive
 * object. State follows from two fields: an existing prefab means loaded, a pending action means
 * loading, and neither means idle. Load starts Render on the home component, and UnLoad destroys
 * the object and lets AudioClip forget the clip.
 */
using System.Collections;

namespace Tolvix.Core;

/// <summary>A sound of the program's own. It takes memory only while it is loaded, or while it still plays.</summary>
sealed class BuildInSound(string name, Component home) : IResource
{
    public const string Prefix = "SOUND_";

    SceneObject? prefab;
    AsyncAction? loading;

    public long Size => 1;

    public string Id => Prefix + name;

    public ResourceType Type => ResourceType.Prefab;

    public string? Url => null;

    public string? Checksum => null;

    public ResourceState State => prefab.Exists() ? ResourceState.Loaded : loading != null ? ResourceState.Loading : ResourceState.Idle;

    public bool IsDownloadedAndCache => true;

    public void UnLoad()
    {
        if (!prefab.Exists()) return;
        prefab.Destroy();
        prefab = null;
        AudioClip.Forget(name);
    }

    public string? GetScenePath() => null;

    public SceneObject? GetPrefab() => prefab.Exists() ? prefab : null;

    public AsyncAction Download(Action<float>? onProgress = null) => AsyncAction.FromResult(true);

    public AsyncAction Load(Action<float>? onProgress = null)
    {
        if (prefab.Exists()) return AsyncAction.FromResult(true);
        // Whoever asks during rendering gets the same action, so the clip is rendered once.
        if (loading != null) return loading;
        var result = loading = new AsyncAction();
        home.StartRoutine(Render(result));
        return result;
    }

    IEnumerator Render(AsyncAction result)
    {
        var clip = AudioClip.Get(name);
        while (clip is { IsReady: false }) yield return null;
        if (clip != null)
        {
            prefab = new SceneObject(Id, home.Host, false);
            prefab.Add<AssetAnyHolder>().Asset = clip;
        }
        // Cleared before the result is told, so that a listener finds the state Loaded, or after a
        // failure Idle, and can load again.
        loading = null;
        result.Invoke(clip != null);
    }
}
