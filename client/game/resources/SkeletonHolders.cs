/*
 * Gives each family of skeleton assets its own sealed type over AssetSkinSkeletonBase. The types
 * differ only in the prefix string they override and, for two of them, in a lookup of a default
 * entry. Callers reach a holder through its static I, which runs Find on each read and may give
 * null.
 */
namespace Tolvix.Game;

public sealed class AssetAvatars : AssetSkinSkeletonBase
{
    public static AssetAvatars? I => Find<AssetAvatars>();

    protected override string HOLDER_FILE_PREFIX => "AVATAR";

    /// <summary>
    /// The result arrives through the callback, which has to accept null.
    /// </summary>
    public void GetDefaultAvatar(Action<SkeletonData?> callback) => GetConstant(ConstantEnums.DefaultAvatar, callback);
}

public sealed class AssetAvatarFrames : AssetSkinSkeletonBase
{
    public static AssetAvatarFrames? I => Find<AssetAvatarFrames>();

    /// <summary>
    /// This begins with the prefix of AssetAvatars, so a bare StartsWith on AVATAR would match both
    /// families.
    /// </summary>
    protected override string HOLDER_FILE_PREFIX => "AVATAR_FRAME";

    public void GetDefaultAvatarFrame(Action<SkeletonData?> callback) => GetConstant(ConstantEnums.DefaultAvatarFrame, callback);
}

public sealed class AssetMedals : AssetSkinSkeletonBase
{
    public static AssetMedals? I => Find<AssetMedals>();

    protected override string HOLDER_FILE_PREFIX => "MEDAL";
}

public sealed class AssetRankMedals : AssetSkinSkeletonBase
{
    public static AssetRankMedals? I => Find<AssetRankMedals>();

    protected override string HOLDER_FILE_PREFIX => "RANK_MEDAL";
}

/// <summary>What floats behind a character, by the name of its skin.</summary>
public sealed class AssetCharacterBackgrounds : AssetSkinSkeletonBase
{
    public static AssetCharacterBackgrounds? I => Find<AssetCharacterBackgrounds>();

    protected override string HOLDER_FILE_PREFIX => "BACKGROUND_CHAR";
}

/// <summary>What a character appears with, by the name of its skin.</summary>
public sealed class AssetCharacterForegrounds : AssetSkinSkeletonBase
{
    public static AssetCharacterForegrounds? I => Find<AssetCharacterForegrounds>();

    protected override string HOLDER_FILE_PREFIX => "FOREGROUND_CHAR";
}
