/*
 * Finds item pictures through the item table and remembers them by id. The static lookup sends
 * skin ids to the thumbnails and other ids to GetItem, which takes the record's Thumb name and has
 * Find turn it into a sprite. The getters for defaults and medals only work out an id and go
 * through GetItem too, so they share its cache.
 */
namespace Tolvix.Game;

/// <summary>The pictures of items, which the item table names.</summary>
public sealed class AssetItems : Component
{
    static AssetItems? instance;

    readonly Dictionary<int, Sprite?> sprites = [];

    public static AssetItems? I => instance.Exists() ? instance : instance = AssetHolder.Find<AssetItems>();

    static ConfigConstants Constants => GlobalApp.Resolve<IConfigAll>().ConfigConstants;

    /// <summary>A skin's thumbnail or an item's picture; the other one when there is none.</summary>
    public static Sprite? GetAnyItemFromId(int itemId, Sprite? defaultSprite = null) =>
        (Utils.ExtractSkinId(itemId, out _, out _) ? AssetSkinThumbnails.GetSkinThumbnail(itemId) : I?.GetItem(itemId)) ?? defaultSprite;

    public Sprite? GetItem(int id)
    {
        if (sprites.TryGetValue(id, out var known)) return known;
        // Nothing is stored while the table is not ready, so a later call tries again.
        if (GlobalApp.Resolve<IConfigAll>() is not { ConfigItem: { IsReady: true } items }) return null;
        // A missing record or picture is stored as null too, and that id is not looked up again.
        return sprites[id] = Find(items.GetConfigItemById(id)?.Thumb);
    }

    public Sprite? GetDefaultAvatar() => GetItem(Constants.GetInt(ConstantEnums.DefaultAvatar));

    public Sprite? GetDefaultAvatarFrame() => GetItem(Constants.GetInt(ConstantEnums.DefaultAvatarFrame));

    public Sprite? GetRankMedal(int id) => GetItem(id);

    public Sprite? GetRankMedalSmall(int id) => GetItem(id + InventoryConst.DELTAL_RANK_MEDAL_SMALL);

    public Sprite? GetDefaultRankMedal() => GetRankMedal(Constants.GetInt(ConstantEnums.DefaultRankMedal));

    public Sprite? GetDefaultRankMedalSmall() => GetRankMedalSmall(Constants.GetInt(ConstantEnums.DefaultRankMedal));

    /// <summary>A newer table may name pictures that this program lacks.</summary>
    internal static Sprite? Find(string? name) => !string.IsNullOrEmpty(name) && Sprites.Exists(name) ? Sprites.Get(name) : null;
}
