namespace Tolvix.Game;

/// <summary>Templates that are asked for by name. Their objects are made once, inactive, to be cloned or read.</summary>
public sealed class AssetPrefabProvider : Component
{
    readonly Dictionary<string, (Template Template, SceneObject Made)> prefabs = [];

    public static AssetPrefabProvider? I => AssetHolder.Find<AssetPrefabProvider>();

    /// <summary>Null when there is none of that name.</summary>
    public static SceneObject? GetPrefab(string name) => I?.GetByName(name);

    /// <summary>A newer template may have come in an asset pack since the last time.</summary>
    public SceneObject? GetByName(string name)
    {
        if (Templates.Find(name) is not { } template) return null;
        if (prefabs.TryGetValue(name, out var known))
        {
            if (known.Template == template && known.Made.Exists()) return known.Made;
            known.Made.Destroy();
        }
        var made = template.Instantiate(Host, false);
        prefabs[name] = (template, made);
        return made;
    }
}
