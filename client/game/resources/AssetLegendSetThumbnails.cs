namespace Vostrel.Game;

/// <summary>Pictures of characters in a whole legendary outfit.</summary>
public sealed class AssetLegendSetThumbnails : Component
{
    static AssetLegendSetThumbnails? instance;

    readonly Dictionary<int, Sprite?> sprites = [];

    public static AssetLegendSetThumbnails? I => instance.Exists() ? instance : instance = AssetHolder.Find<AssetLegendSetThumbnails>();

    public Sprite? GetItem(int id)
    {
        if (sprites.TryGetValue(id, out var known)) return known;
        var config = GlobalApp.Resolve<IConfigAll>();
        if (config is not { ConfigLegendSet.IsReady: true, ConfigSkin.IsReady: true } || !config.ConfigLegendSet.GetLegendSets(id, out _, out var skins)) return null;
        var worn = skins!.Select(skin => config.ConfigSkin.Map.TryGet(skin, out var record) ? record : null).Where(static skin => skin is { Type: < SkinType.Effects });
        return sprites[id] = AssetItems.Find($"character:{string.Join('+', worn.Select(static skin => skin!.SpineSkin))}");
    }
}
