namespace Tolvix.Game;

/// <summary>
/// The animations by name. One that came in a pack is read once and kept, and its pack is closed again; what lies open
/// among the program's files needs no pack.
/// </summary>
public sealed class AssetBins : Component
{
    static AssetBins? instance;

    readonly Dictionary<string, RTParser> cacheAnim = [];
    readonly Dictionary<string, AsyncAction<RTParser>> pendingTasks = [];

    public static AssetBins? I => instance.Exists() ? instance : instance = AssetHolder.Find<AssetBins>();

    /// <summary>The packs, by the MD5 of the animation's name; "a_" or "s_" may stand before it.</summary>
    public Dictionary<string, BinData> Map { get; set; } = [];

    static IResourceManager Resources => GlobalApp.Resolve<IResourceManager>();

    /// <param name="callback">Gets the animation, or why there is none.</param>
    public async Task<RTParser?> GetAsync(string? name, Action<RTParser?, string?>? callback = null)
    {
        var (animation, error) = await Find(name);
        callback?.Invoke(animation, error);
        return animation;
    }

    /// <summary>Null unless the animation has been read already.</summary>
    public RTParser? GetSync(string name) => cacheAnim.GetValueOrDefault(KeyOf(name)) is { IsDestroyed: false } known ? known : null;

    public async Task Preload(params string[] names)
    {
        foreach (var name in names) await GetAsync(name);
    }

    /// <summary>The packs of the names that have one.</summary>
    public string[] GetResourceIds(params string[] names) => [.. names.Select(name => Map.GetValueOrDefault(KeyOf(name))?.Resource).OfType<string>()];

    async Task<(RTParser?, string?)> Find(string? name)
    {
        if (string.IsNullOrEmpty(name)) return (null, "name is null or empty");
        if (GetSync(name) is { } known) return (known, null);
        var key = KeyOf(name);
        if (!Map.TryGetValue(key, out var bin)) return SkeletonData.Exists(name) && SkeletonData.Get(name) is { } open ? (Keep(key, open), null) : (null, "not found");
        if (Resources.Get(bin.Resource) is not { } resource) return (null, "not found bundle");
        if (resource.State != ResourceState.Loaded) await resource.Load();
        // Who waited for the same pack may have read it and closed it again.
        if (GetSync(name) is { } read) return (read, null);
        if (resource.State != ResourceState.Loaded) return (null, "not loaded bundle");
        switch (resource.GetPrefabComponent<AssetAnyHolder>()?.Asset)
        {
            case SkeletonData skeleton:
                resource.UnLoad();
                return (Keep(key, skeleton), null);
            case byte[] bytes:
                // Who asks for the same animation meanwhile shares the reading.
                if (!pendingTasks.TryGetValue(bin.Resource, out var reading))
                    pendingTasks[bin.Resource] = reading = GlobalApp.Resolve<RTReader>().DeserializeData(name, bytes, bin.Metadata);
                await reading;
                pendingTasks.Remove(bin.Resource);
                if (!reading.IsSuccess) return (null, reading.CodeStr);
                resource.UnLoad();
                return (cacheAnim[key] = reading.Result!, null);
            default:
                return (null, "missing references");
        }
    }

    RTParser Keep(string key, SkeletonData skeleton)
    {
        if (cacheAnim.GetValueOrDefault(key) is { IsDestroyed: false } known) return known;
        var made = cacheAnim[key] = new SceneObject(key, Host, false).Add<RTParser>();
        made.rtData = skeleton;
        return made;
    }

    string KeyOf(string name)
    {
        var key = GlobalApp.Resolve<IChecksum>().HashMd5String(name) ?? "";
        return Map.ContainsKey(key) ? key : Map.ContainsKey($"a_{key}") ? $"a_{key}" : Map.ContainsKey($"s_{key}") ? $"s_{key}" : key;
    }
}

[Authored]
public sealed class BinData
{
    /// <summary>The header that was kept apart from the enciphered data.</summary>
    public string Metadata { get; set; } = "";

    /// <summary>The pack's id.</summary>
    public string Resource { get; set; } = "";
}
