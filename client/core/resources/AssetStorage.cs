namespace Tolvix.Core;

/// <summary>Pictures, templates and the like that were authored together, by name, id or place.</summary>
public interface IAssetStorage
{
    string Name { get; }

    object? GetByName(string name);

    object? GetById(string id);

    object? GetByIndex(int index);

    /// <exception cref="InvalidCastException">The asset is none of that kind.</exception>
    T? GetByName<T>(string name) where T : class => (T?)GetByName(name);

    T? GetById<T>(string id) where T : class => (T?)GetById(id);

    T? GetByIndex<T>(int index) where T : class => (T?)GetByIndex(index);
}

public abstract class BaseAssetStorage : Component, IAssetStorage
{
    Dictionary<string, object>? byName;

    public string StorageName { get; set; } = "";

    public string Name => StorageName;

    protected abstract IReadOnlyList<object> Objects { get; }

    /// <summary>The first of that name.</summary>
    public object? GetByName(string name)
    {
        byName ??= Objects.DistinctBy(NameOf).ToDictionary(NameOf);
        return byName.GetValueOrDefault(name);
    }

    public virtual object? GetById(string id) => GetByName(id);

    public object? GetByIndex(int index) => index >= 0 && index < Objects.Count ? Objects[index] : null;

    static string NameOf(object asset) => asset switch
    {
        Sprite sprite => sprite.Name,
        Template template => template.Name,
        SceneObject sceneObject => sceneObject.Name,
        _ => asset.ToString() ?? "",
    };
}

/// <summary>A storage of one kind of asset, which makes templates check what they list.</summary>
public abstract class AssetList<TAsset> : BaseAssetStorage where TAsset : class
{
    public List<TAsset> Storage { get; set; } = [];

    protected override IReadOnlyList<object> Objects => Storage;
}

/// <summary>A storage of one kind of asset by ids that say more than the assets' names.</summary>
public abstract class AssetMap<TAsset> : BaseAssetStorage where TAsset : class
{
    public Dictionary<string, TAsset> Storage { get; set; } = [];

    protected override IReadOnlyList<object> Objects => [.. Storage.Values];

    public TAsset[] GetAll() => [.. Storage.Values];

    public override TAsset? GetById(string id) => Storage.GetValueOrDefault(id);
}
