using System.Collections;

namespace Tolvix.Game;

/// <summary>The animated pictures of one kind of item. Items without one are shown by their plain pictures.</summary>
public abstract class AssetSkinSkeletonBase : Component
{
    const string Suffix = "_SkeletonData";

    static readonly Dictionary<Type, AssetSkinSkeletonBase> known = [];

    readonly Dictionary<string, string> itemToResourceMap = [];
    readonly Dictionary<string, SkeletonData> cache = [];
    readonly HashSet<string> loadingTasks = [];

    public List<SkeletonModal> Items { get; set; } = [];

    protected abstract string HOLDER_FILE_PREFIX { get; }

    /// <summary>Where several list an id, the first has it.</summary>
    public void Initialize()
    {
        itemToResourceMap.Clear();
        foreach (var item in Items.Where(static item => item.ResourceName != ""))
            foreach (var skin in item.Skins.Where(static skin => skin != "")) itemToResourceMap.TryAdd(skin, item.ResourceName);
    }

    /// <summary>Calls back once, at once or later: with the skeleton whose skin is named by the id, or with none.</summary>
    public void Get(string? modalId, Action<SkeletonData?>? callback)
    {
        if (string.IsNullOrEmpty(modalId) || !itemToResourceMap.TryGetValue(modalId, out var resource)) callback?.Invoke(null);
        else if (cache.TryGetValue(resource, out var skeleton)) callback?.Invoke(skeleton);
        else GlobalCoroutine.I.StartCoroutine(LoadC(resource, callback));
    }

    protected static T? Find<T>() where T : AssetSkinSkeletonBase
    {
        if (known.GetValueOrDefault(typeof(T)) is T { IsDestroyed: false } holder) return holder;
        if (AssetHolder.Find<T>() is not { } found) return null;
        found.Initialize();
        known[typeof(T)] = found;
        return found;
    }

    protected void GetConstant(ConstantEnums constant, Action<SkeletonData?> callback) =>
        Get($"{GlobalApp.Resolve<IConfigAll>().ConfigConstants.GetInt(constant)}", callback);

    /// <summary>Any number of callers wait for one load.</summary>
    IEnumerator LoadC(string resourceName, Action<SkeletonData?>? callback)
    {
        if (loadingTasks.Add(resourceName))
        {
            try
            {
                var bin = resourceName[(HOLDER_FILE_PREFIX.Length + 1)..^Suffix.Length];
                var loading = AssetBins.I?.GetAsync(bin);
                if (loading != null) yield return loading;
                if (loading?.Result?.rtData is { } skeleton) cache.TryAdd(resourceName, skeleton);
                else GameLogger.I.LogError($"No bin found for: {resourceName}");
            }
            finally
            {
                loadingTasks.Remove(resourceName);
            }
        }
        else
        {
            while (loadingTasks.Contains(resourceName)) yield return null;
        }
        callback?.Invoke(cache.GetValueOrDefault(resourceName));
    }
}

[Authored]
public sealed class SkeletonModal
{
    /// <summary>The kind's prefix, the animation's name and "_SkeletonData".</summary>
    public string ResourceName { get; set; } = "";

    /// <summary>The ids that the skeleton has a skin for.</summary>
    public List<string> Skins { get; set; } = [];
}
