/*
 * Leads a pack from Empty through Downloading to Idle, and from there through Loading to Loaded.
 * Download leaves the fetching to the derived class's DoDownloadFile, Load opens the file in a
 * coroutine, and UnLoad leads back to Idle. State decides what each call does, so Download has to
 * succeed before Load can. The prefab is made only when GetPrefab first asks for it.
 */
using System.Collections;

namespace Tolvix.Core;

/// <summary>One asset pack: first brought onto the device, then opened. Whoever asks for the same meanwhile shares the work.</summary>
public abstract class BundleResource(BundleFile file, ResourceType type, Component home) : IResource
{
    AssetPack? bundle;
    SceneObject? prefab;
    AsyncAction? downloadTask;
    AsyncAction? loadTask;

    public long Size => file.Size;

    public string Id => file.Id!;

    public ResourceType Type => type;

    public abstract string? Url { get; }

    public string? Checksum => file.Checksum;

    public ResourceState State { get; private set; }

    public abstract bool IsDownloadedAndCache { get; }

    public string FileName => file.Path!;

    public abstract string FilePath { get; }

    /// <summary>What was made from the pack lives on; the memory is free when nothing shows or plays it.</summary>
    public void UnLoad()
    {
        // Does nothing during a load, which then still ends as Loaded.
        if (State != ResourceState.Loaded) return;
        bundle?.Close();
        bundle = null;
        if (prefab.Exists()) prefab.Destroy();
        prefab = null;
        State = ResourceState.Idle;
    }

    public string? GetScenePath() => bundle?.TemplateNames.FirstOrDefault();

    public SceneObject? GetPrefab() => bundle == null ? null : prefab.Exists() ? prefab : prefab = MakePrefab(bundle);

    public AsyncAction Download(Action<float>? onProgress = null)
    {
        if (State == ResourceState.Downloading) return downloadTask!;
        if (State != ResourceState.Empty) return AsyncAction.FromResult(true);
        // Set before DoDownloadFile starts, because that may complete the result at once, and the
        // state its callback sets must stand. A failure leads back to Empty, so that Download can
        // be tried again.
        State = ResourceState.Downloading;
        var result = downloadTask = new AsyncAction(done => State = done.IsSuccess ? ResourceState.Idle : ResourceState.Empty);
        DoDownloadFile(onProgress, result);
        return result;
    }

    public AsyncAction Load(Action<float>? onProgress = null)
    {
        switch (State)
        {
            case ResourceState.Loaded: return AsyncAction.FromResult(true);
            case ResourceState.Loading: return loadTask!;
            // Reached in Empty and Downloading: Load neither starts a download nor waits for one.
            case not ResourceState.Idle: return AsyncAction.FromResult(false, null, $"Bundle {Id} is not dowloaded to load.");
        }
        State = ResourceState.Loading;
        var result = loadTask = new AsyncAction();
        GlobalCoroutine.I.StartCoroutine(Open(onProgress, result));
        return result;
    }

    /// <summary>Makes sure that a sound file lies at the path, and completes the result.</summary>
    protected abstract void DoDownloadFile(Action<float>? onProgress, AsyncAction result);

    IEnumerator Open(Action<float>? onProgress, AsyncAction result)
    {
        var load = AssetPack.Load(FilePath);
        // Tells progress only when it has changed: readings of 0, 0.4, 0.4 and 0.9 give two
        // reports, 0.4 and 0.9.
        for (var told = 0f; !load.IsDone;)
        {
            yield return null;
            if (load.Progress != told) onProgress?.Invoke(told = load.Progress);
        }
        bundle = load.Pack;
        // Set before the result is told, so that a listener can use the prefab at once. A pack
        // that fails to open stays downloaded, and Load may be repeated.
        State = bundle == null ? ResourceState.Idle : ResourceState.Loaded;
        if (bundle == null) result.Invoke(false, $"Bundle {Id} is failed to load.");
        else result.Invoke(true, "OK");
    }

    SceneObject MakePrefab(AssetPack pack)
    {
        // The first template stands for the whole pack. Without templates, the first file becomes
        // the asset of a holder.
        if (pack.TemplateNames.FirstOrDefault() is { } main) return pack.FindTemplate(main)!.Instantiate(home.Host, false);
        var made = new SceneObject(Id, home.Host, false);
        made.Add<AssetAnyHolder>().Asset = ReadAsset(pack, pack.Names[0]);
        return made;
    }

    static object? ReadAsset(AssetPack pack, string path)
    {
        // The folder decides the kind: a clip from sounds/, a skeleton from skeletons/, and plain
        // bytes from anywhere else.
        if (path.StartsWith("sounds/")) return AudioClip.Read(pack.ReadText(path)!);
        if (!path.StartsWith("skeletons/")) return pack.ReadBytes(path);
        var skeleton = SkeletonData.Parse(Path.GetFileNameWithoutExtension(path), pack.ReadText(path)!, problem => Log.Error($"{path}{problem}"));
        // Its drawings are looked up now, while the pack that brought them is open.
        foreach (var attachment in skeleton?.Skins.SelectMany(static skin => skin.Attachments.Values) ?? []) _ = attachment?.Sprite;
        return skeleton;
    }
}
