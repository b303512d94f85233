namespace Tolvix.Game;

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
        return sprites[id] = Dress(skins!);
    }

    /// <summary>A picture of a character in that outfit; null when a piece of it is not there.</summary>
    public static Sprite? Dress(IEnumerable<int> skins)
    {
        var config = GlobalApp.Resolve<IConfigAll>().ConfigSkin;
        var worn = skins.Select(skin => config.Map.TryGet(skin, out var record) ? record : null).Where(static skin => skin is { Type: < SkinType.Effects });
        return AssetItems.Find($"character:{string.Join('+', worn.Select(static skin => skin!.SpineSkin))}");
    }
}
