namespace Tolvix.Game;

/// <summary>Templates that are asked for by name. Their objects are made once, inactive, to be cloned or read.</summary>
public sealed class AssetPrefabProvider : Component
{
    readonly Dictionary<string, SceneObject> prefabs = [];

    public static AssetPrefabProvider? I => AssetHolder.Find<AssetPrefabProvider>();

    /// <summary>Null when there is none of that name.</summary>
    public static SceneObject? GetPrefab(string name) => I?.GetByName(name);

    public SceneObject? GetByName(string name)
    {
        if (prefabs.GetValueOrDefault(name) is { IsDestroyed: false } known) return known;
        return Templates.Find(name) is { } template ? prefabs[name] = template.Instantiate(Host, false) : null;
    }
}
