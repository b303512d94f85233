namespace Tolvix.Game;

/// <summary>
/// The pictures that dress the character when they come apart from its skeleton. Which slots a skin dresses stands in the
/// skeleton itself.
/// </summary>
public sealed class AssetSkinProvider : Component
{
    const int PrefixLength = 5;

    /// <summary>What every dressed character needs.</summary>
    public List<RequiredAtlasInfo> RequiredAtlases { get; set; } = [];

    /// <summary>Attachments that always keep their own picture.</summary>
    public List<string> ExclusiveRegions { get; set; } = [];

    /// <summary>Null unless its resource is loaded.</summary>
    public static AssetSkinProvider? GetSkinProvider() => AssetHolder.Find<AssetSkinProvider>();

    public static Skin? GetSkinMeta(string skinName) => AssetSkeletons.GetCharacterSkeleton()?.FindSkin(skinName);

    public static bool IsRegionExclusive(string name) => name != "" && GetSkinProvider()?.ExclusiveRegions.Contains(name) == true;

    /// <summary>As far as they have been read.</summary>
    public static SetSkinInfo[] GetRequiredAtlases() =>
    [
        .. from info in GetSkinProvider()?.RequiredAtlases ?? []
           where info is { AtlasName: not "", ResourceId.Length: > PrefixLength }
           let atlas = AtlasOf(info.ResourceId[PrefixLength..])
           where atlas != null
           select new SetSkinInfo(info.SkinName, atlas),
    ];

    /// <summary>Those of an outfit, as far as they have been read.</summary>
    public static SetSkinInfo[] GetAtlases(int[]? set)
    {
        if (GetSkinProvider() == null) return [];
        var found = new List<SetSkinInfo>();
        foreach (var id in set ?? [])
            if (AtlasOf($"{id}") is { } atlas && GlobalApp.Resolve<IConfigAll>().ConfigSkin.Map.TryGet(id, out var skin)) found.Add(new SetSkinInfo(skin.SpineSkin, atlas));
        return [.. found];
    }

    public static string[] GetRequiredResourceIds() => [.. (GetSkinProvider()?.RequiredAtlases ?? []).Select(static info => info.ResourceId)];

    static IReadOnlyDictionary<string, Sprite>? AtlasOf(string name) => AssetBins.I?.GetSync(name)?.rtAtlas is { Count: > 0 } atlas ? atlas : null;
}

[Authored]
public sealed class RequiredAtlasInfo
{
    /// <summary>Five letters and the animation's name.</summary>
    public string ResourceId { get; set; } = "";

    public string SkinName { get; set; } = "";

    public string AtlasName { get; set; } = "";
}
