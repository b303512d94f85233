/*
 * Loads and unloads what outfits need and puts them on a character's skeleton. ShowSkinAsync runs
 * Preload and then ShowSkin, which only uses what is loaded already; the template has the same
 * pair of an async load and a sync lookup. The coroutines report failures through their
 * AsyncAction. Preload and UnloadUnusedSkins share loadedSkins, which decides what can be let go
 * later.
 */
using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace Tolvix.Game;

public sealed class SkinManager : Component, ISkinManager
{
    const string TemplateId = "TEMPLATE_CharacterView";

    /// <summary>The bin that holds the character's skeleton.</summary>
    const string CharacterBin = "character";

    const int PrefixLength = 5;

    /// <summary>
    /// Ids of the pieces asked for since the last unload, along with those kept by it. Nothing else
    /// is considered for unloading.
    /// </summary>
    HashSet<int> loadedSkins = [];

    IConfigAll ConfigAll => field ??= GlobalApp.Resolve<IConfigAll>();

    IResourceManager Resource => field ??= GlobalApp.Resolve<IResourceManager>();

    public int GetDefault(SkinType type) => DefaultSkins.GetDefault(type);

    public int[] GetDefaultSet() => DefaultSkins.GetDefaultSet();

    public int[] GetDefaultSetWithClothes() => DefaultSkins.GetDefaultSetWithClothes();

    /// <summary>
    /// The null check backs the promise that records are there whenever this is true.
    /// </summary>
    public bool IsSkinSetValid(int[]? setIds, [NotNullWhen(true)] out ConfigSkinRecord[]? records, out string? error) =>
        ConfigAll.ConfigSkin.IsSkinSetValid(setIds, out records, out error) && records != null;

    public AsyncAction PreloadSetAsync(int[]? set, IProgressReporter? reporter, bool checkConstraints) =>
        ActionRoutine.Start(result => Preload(set ?? [], reporter, checkConstraints, result));

    public void UnloadUnusedSkins(int[]? exclusives)
    {
        // Null keeps nothing. With 1, 2 and 3 loaded and 2 and 4 to keep, 1 and 3 are unloaded and
        // the set becomes 2 and 4.
        var keep = exclusives?.ToHashSet() ?? [];
        var gone = loadedSkins.Except(keep).Select(static id => $"{id}").ToArray();
        loadedSkins = keep;
        if (gone.Length > 0) Resource.Unload(AssetBins.I?.GetResourceIds(gone) ?? []);
    }

    public AsyncAction ShowSkinAsync(SceneObject? target, int[]? set, IProgressReporter? progress, bool checkConstraints) =>
        ActionRoutine.Start(result => PreloadAndShow(target, set, progress, checkConstraints, result));

    /// <summary>
    /// Loads nothing itself, so the skeleton and the pieces must have been preloaded. The target
    /// needs both a SkeletonGraphic and an AtlasRegionAttacher; each thing missing has its own
    /// message.
    /// </summary>
    public SyncAction ShowSkin(SceneObject? target, int[]? set, bool checkConstraints)
    {
        if (!target.Exists()) return SyncAction.FromResult(false, "Target object is null.");
        if (target.Get<SkeletonGraphic>() is not { } graphic) return SyncAction.FromResult(false, "Target does not contains SkeletonGrapic.");
        if (target.Get<AtlasRegionAttacher>() is not { } attacher) return SyncAction.FromResult(false, "Target does not contains AtlasRegionAttacher.");
        // The required atlases come first, then those of this outfit.
        attacher.SetInfo([.. AssetSkinProvider.GetRequiredAtlases(), .. AssetSkinProvider.GetAtlases(set)]);
        if (AssetSkeletons.GetCharacterSkeleton() is not { } skeleton) return SyncAction.FromResult(false, "Can not get CharacterSkeleton on ResourceManager.");
        return ConfigAll.ConfigSkin.ApplySkinToSkeleton(graphic, skeleton, set, out var error, checkConstraints)
            ? SyncAction.FromResult(true, "OK")
            : SyncAction.FromResult(false, error ?? "");
    }

    public AsyncAction GetTemplateCharacterPrefabAsync() => ActionRoutine.Start(LoadTemplate);

    public SyncAction GetTemplateCharacterPrefab()
    {
        // Code -1 means that the template is not loaded, -2 that it has no CharacterView.
        if (Resource.Get(TemplateId)?.GetPrefab() is not { } template) return SyncAction.FromResult(false, -1, "Character template is null or not be loaded.");
        return template.Get<CharacterView>() == null
            ? SyncAction.FromResult(false, -2, "Not found CharacterView component on Character template.")
            : SyncAction.FromResult(true, 0, "OK", template);
    }

    IEnumerator Preload(int[] set, IProgressReporter? reporter, bool checkConstraints, AsyncAction result)
    {
        // Checked before any loading, so an invalid outfit costs no download and leaves
        // loadedSkins as it was.
        if (checkConstraints && !IsSkinSetValid(set, out _, out var error))
        {
            result.Invoke(false, error);
            yield break;
        }
        // The provider is loaded on its own because the list of names below asks it for the
        // required resources.
        var provider = Resource.Load(null, nameof(AssetSkinProvider));
        yield return provider;
        if (!provider.IsSuccess)
        {
            result.Invoke(provider);
            yield break;
        }
        // Noted before the load, so that pieces of a load that fails halfway can still be
        // unloaded.
        loadedSkins.UnionWith(set);
        // Bins are asked for by name: the skeleton's, one for each piece, and the required
        // resource ids without their first 5 characters. Ids no longer than that are dropped, as
        // nothing would remain of them.
        string[] names = [CharacterBin, .. set.Select(static id => $"{id}"), .. AssetSkinProvider.GetRequiredResourceIds().Where(static id => id.Length > PrefixLength).Select(static id => id[PrefixLength..])];
        var resources = new List<string> { nameof(AssetSkeletons), TemplateId };
        // Without AssetBins only the skeletons and the template are loaded.
        if (AssetBins.I is { } bins)
        {
            resources.AddRange(bins.GetResourceIds(names));
            yield return bins.Preload(names);
        }
        var load = Resource.Load(reporter, [.. resources]);
        yield return load;
        // What faces do next has to be there at once, or they would have no eyes for a moment.
        if (load.IsSuccess && AssetSkeletons.GetCharacterSkeleton() is { } skeleton)
            Sprites.Preload(skeleton.DefaultSkin.Attachments.Values.OfType<Attachment>().Select(static attachment => attachment.SpriteName));
        result.Invoke(load);
    }

    IEnumerator PreloadAndShow(SceneObject? target, int[]? set, IProgressReporter? progress, bool checkConstraints, AsyncAction result)
    {
        var preload = PreloadSetAsync(set, progress, checkConstraints);
        yield return preload;
        if (!preload.IsSuccess)
        {
            result.Invoke(preload);
            yield break;
        }
        // The target may have been destroyed during the load; ShowSkin checks that and returns a
        // failure.
        var shown = ShowSkin(target, set, checkConstraints);
        result.Invoke(shown.IsSuccess, shown.Message);
    }

    IEnumerator LoadTemplate(AsyncAction result)
    {
        var load = Resource.Load(null, TemplateId);
        yield return load;
        if (!load.IsSuccess)
        {
            result.Invoke(load);
            yield break;
        }
        // The load succeeded, but the prefab can still lack a CharacterView, so the sync lookup
        // decides. Its message and template are passed on, its code is not.
        var template = GetTemplateCharacterPrefab();
        result.Invoke(template.IsSuccess, template.Message, template.Result);
    }
}
