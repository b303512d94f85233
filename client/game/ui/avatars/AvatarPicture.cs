namespace Tolvix.Game;

/// <summary>What an avatar or a frame looks like: a moving picture if there is one, and always a still one.</summary>
/// <param name="Skin">The skeleton's skin that shows it.</param>
public sealed record AvatarPicture(Sprite? Sprite, SkeletonData? Skeleton = null, string Skin = "")
{
    static ConfigConstants? Constants => GlobalApp.Resolve<IConfigAll>()?.ConfigConstants;

    /// <summary>Calls back at once, or later when something must be loaded. What nobody knows looks like the usual avatar.</summary>
    public static void OfAvatar(string? id, Action<AvatarPicture> callback) =>
        Find(id, AssetAvatars.I, ConstantEnums.DefaultAvatar, InventoryConst.IsAvatar, callback);

    /// <inheritdoc cref="OfAvatar"/>
    public static void OfFrame(string? id, Action<AvatarPicture> callback) =>
        Find(id, AssetAvatarFrames.I, ConstantEnums.DefaultAvatarFrame, static item => InventoryConst.IsFrameNormal(item) || InventoryConst.IsFrameRank(item), callback);

    /// <summary>The usual avatar or frame, as text.</summary>
    public static string Usual(ConstantEnums constant) => Constants is { } constants ? $"{constants.GetInt(constant)}" : "";

    static void Find(string? id, AssetSkinSkeletonBase? skeletons, ConstantEnums constant, Func<int, bool> isOfKind, Action<AvatarPicture> callback)
    {
        var usual = Usual(constant);
        var sprite = (int.TryParse(id, out var item) && isOfKind(item) ? AssetItems.I?.GetItem(item) : null)
            ?? (int.TryParse(usual, out var usualItem) ? AssetItems.I?.GetItem(usualItem) : null);
        if (skeletons == null)
        {
            callback(new(sprite));
            return;
        }
        skeletons.Get(id, own =>
        {
            if (own != null) callback(new(sprite, own, id!));
            else skeletons.Get(usual, standIn => callback(new(sprite, standIn, usual)));
        });
    }
}
