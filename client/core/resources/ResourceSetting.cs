namespace Tolvix.Core;

public enum ResourceMode
{
    /// <summary>Everything is part of the program.</summary>
    BuildIn = 0,

    /// <summary>Asset packs from the server.</summary>
    Remote = 1,

    /// <summary>Asset packs that lie beside the program.</summary>
    StreamingAsset = 2,
}

public interface IResourceSetting
{
    /// <summary>Where scenes and templates come from; fixed for the whole run.</summary>
    ResourceMode Mode { get; }
}

public sealed record ResourceSetting(ResourceMode Mode) : IResourceSetting;
