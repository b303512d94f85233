namespace Tolvix.Core;

/// <summary>The one asset of a pack that brings no objects: a sound, a skeleton, or a file's content.</summary>
public sealed class AssetAnyHolder : Component
{
    public object? Asset { get; set; }
}
