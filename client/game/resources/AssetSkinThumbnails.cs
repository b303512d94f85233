namespace Tolvix.Game;

/// <summary>Small pictures of what characters wear. Each kind has a resource of its own, loaded by whoever shows them.</summary>
public sealed class AssetSkinThumbnails : Component
{
    /// <summary>By <see cref="SkinType"/>.</summary>
    public static readonly string[] ThumbnailsResourceIds =
    [
        "Thumbnail_SkinColor", "Thumbnail_Hat", "Thumbnail_Hair", "Thumbnail_Face", "Thumbnail_Top", "Thumbnail_Bottom", "Thumbnail_Clothes", "Thumbnail_Shoes",
        "Thumbnail_Acessories", "Thumbnail_Cards", "Thumbnail_Backpage", "Thumbnail_Glasses", "Thumbnail_Effects", "Thumbnail_Backgrounds", "Thumbnail_Appear",
    ];

    readonly Dictionary<int, Sprite?> sprites = [];

    /// <summary>Null for what is no skin, or while its resource is not loaded.</summary>
    public static Sprite? GetSkinThumbnail(int skinId) =>
        Utils.ExtractSkinId(skinId, out var type, out _) && (int)type >= 0 && (int)type < ThumbnailsResourceIds.Length
            ? GlobalApp.Resolve<IResourceManager>()?.Get(ThumbnailsResourceIds[(int)type])?.GetPrefabComponent<AssetSkinThumbnails>()?.GetThumbnail(skinId)
            : null;

    public Sprite? GetThumbnail(int skinId)
    {
        if (sprites.TryGetValue(skinId, out var known)) return known;
        if (GlobalApp.Resolve<IConfigAll>() is not { ConfigSkin: { IsReady: true } skins }) return null;
        return sprites[skinId] = skins.Map.TryGet(skinId, out var skin) ? AssetItems.Find(skin.Thumbnail) : null;
    }
}
