namespace Tolvix.Game;

/// <summary>Skeletons that are asked for by name, and the players' character.</summary>
public sealed class AssetSkeletons : Component
{
    /// <summary>Names of skeletons that stand for others.</summary>
    public Dictionary<string, string> Storage { get; set; } = [];

    /// <summary>Null, and an entry in the log, when there is none.</summary>
    public static SkeletonData? GetSkeleton(string skeletonName)
    {
        var problem = "id AssetSkeletons not found.";
        if (GlobalApp.Resolve<IResourceManager>()?.Get(nameof(AssetSkeletons)) is { } resource)
        {
            problem = "component AssetSkeleton not found.";
            if (resource.GetPrefabComponent<AssetSkeletons>() is { } holder)
            {
                problem = "SkeletonDataAsset not found on the map.";
                var name = holder.Storage.GetValueOrDefault(skeletonName, skeletonName);
                if (SkeletonData.Exists(name) && SkeletonData.Get(name) is { } skeleton) return skeleton;
            }
        }
        GameLogger.I.Log($"Load skeleton failed: {skeletonName}, {problem}");
        return null;
    }

    /// <summary>Null until the animation "character" has been read.</summary>
    public static SkeletonData? GetCharacterSkeleton() => AssetBins.I?.GetSync("character")?.rtData;
}
