/*
 * Builds its table of resources from a manifest that the derived class reads, with Create making
 * each entry. Initialize must succeed first: until then the table is empty, and bulk calls find
 * nothing to do and succeed. Download and Load both go through ForAll, which starts the work on
 * all packs, polls it from a coroutine and adds their shares into one progress value. They differ
 * in how packs are weighted and in whether counts, names and errors are told.
 */
using System.Collections;

namespace Tolvix.Core;

/// <summary>Serves what a manifest of asset packs lists.</summary>
public abstract class BundleResourceManager : Component, IResourceManager
{
    readonly OrderedDictionary<string, IResource> map = [];
    BundleManifest? manifest;

    public IReadOnlyList<IResource> Resources => map.Values;

    /// <exception cref="InvalidOperationException">It has not been initialised.</exception>
    public string GetLatestVersionHash() => (manifest ?? throw new InvalidOperationException("ResourceManager is not initialized.")).HashVersion ?? "";

    public IResource? Get(string id) => map.GetValueOrDefault(id);

    public AsyncAction Initialize()
    {
        if (manifest != null) return AsyncAction.FromResult(true);
        if (ReadManifest(out var error) is not { } found) return AsyncAction.FromResult(false, null, error);
        // Scenes come first and TryAdd keeps what is there, so a prefab with a scene's id is
        // ignored. A pack with an improper name is logged and left out, and the others are still
        // served.
        foreach (var (files, type) in new[] { (found.Scenes, ResourceType.Scene), (found.Prefabs, ResourceType.Prefab) })
            foreach (var file in files ?? [])
                if (IsSafe(file)) map.TryAdd(file.Id!, Create(file, type));
                else GameLogger.I.LogError($"The manifest's pack {file.Id} has no proper file name: {file.Path}");
        // Set last: after a failed read it stays null, and Initialize can be called again.
        manifest = found;
        return AsyncAction.FromResult(true);
    }

    public AsyncAction DownloadAll(IProgressReporter? progress = null) => Download(progress, [.. map.Keys]);

    public AsyncAction Download(IProgressReporter? progress, params string[] ids)
    {
        var resources = Known(ids);
        // Packs weigh by bytes: sizes of 300 and 100 count 0.75 and 0.25. At least 1, to avoid
        // dividing by zero.
        var size = (float)Math.Max(1, resources.Sum(static resource => resource.Size));
        if (progress != null && resources.Count > 0) progress.Total = resources.Count;
        return ForAll(resources, progress, resource => resource.Size / size, static (resource, report) => resource.Download(report), true, "Failed to bulk download resources.");
    }

    public AsyncAction Load(IProgressReporter? progress, params string[] ids)
    {
        var resources = Known(ids);
        // Opening counts the same for each pack, whatever its size: with four packs, 0.25 each.
        return ForAll(resources, progress, _ => 1f / resources.Count, static (resource, report) => resource.Load(report), false, "Failed to bulk Load resources.");
    }

    public void Unload(params string[] ids)
    {
        foreach (var resource in Known(ids)) resource.UnLoad();
    }

    protected override void OnDestroyed()
    {
        foreach (var resource in map.Values) resource.UnLoad();
    }

    protected abstract IResource Create(BundleFile file, ResourceType type);

    protected abstract BundleManifest? ReadManifest(out string? error);

    /// <summary>
    /// Repeated ids count once, so that the shares still add up to 1; unknown ones are dropped.
    /// </summary>
    List<IResource> Known(string[] ids) => [.. ids.Distinct().Select(Get).OfType<IResource>()];

    // A manifest comes from outside, and its names become paths.
    static bool IsSafe(BundleFile file) =>
        !string.IsNullOrEmpty(file.Id) && !string.IsNullOrEmpty(file.Path) && file.Path == Path.GetFileName(file.Path) && file.Path is not ("." or "..") && file.Path.IndexOfAny(['/', '\\', ':']) < 0;

    /// <summary>Begins with all at once and waits for all; the first failure is the one that is told.</summary>
    AsyncAction ForAll(List<IResource> resources, IProgressReporter? progress, Func<IResource, float> weight, Func<IResource, Action<float>, AsyncAction> begin, bool tells, string failure)
    {
        if (resources.Count == 0) return AsyncAction.FromResult(true);
        var result = new AsyncAction();
        StartRoutine(Run());
        return result;

        IEnumerator Run()
        {
            // Declared before the work begins, because a resource may report while it is being
            // started.
            var shares = new Dictionary<IResource, float>();
            IResource? named = null;
            var pending = resources.Select(resource => (Resource: resource, Action: begin(resource, share => Report(resource, share)))).ToList();
            string? error = null;
            var failed = false;
            // Goes on after a failure, so that the result comes only when no pack is still at
            // work.
            while (pending.Count > 0)
            {
                foreach (var (resource, action) in pending.Where(static item => item.Action.IsDone))
                {
                    // Fills up the share of a pack that finished without reporting, such as one
                    // that was there already.
                    if (action.IsSuccess) Report(resource, 1);
                    else if (!failed) (failed, error) = (true, action.Message);
                    // Frees the description for the next pack that reports.
                    if (named == resource) named = null;
                }
                pending.RemoveAll(static item => item.Action.IsDone);
                if (tells && progress != null) progress.Completed = resources.Count - pending.Count;
                if (pending.Count > 0) yield return null;
            }
            if (!failed)
            {
                result.Invoke(true, "OK");
                yield break;
            }
            if (string.IsNullOrEmpty(error)) error = failure;
            if (tells) GameLogger.I.LogError(error);
            result.Invoke(false, error);

            void Report(IResource resource, float share)
            {
                if (progress == null) return;
                share *= weight(resource);
                // Adds only what is new: a pack of weight 0.75 that reports 0.4 and then 0.6 adds
                // 0.3 and then 0.15.
                progress.Progress += share - shares.GetValueOrDefault(resource);
                shares[resource] = share;
                // The description stays with one pack until that is done, instead of jumping
                // between packs that run side by side.
                if (!tells || named != null) return;
                named = resource;
                progress.Description = resource.Id;
            }
        }
    }
}
