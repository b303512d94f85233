namespace Tolvix.Core;

/// <summary>Knows which products there are.</summary>
public interface IShopConfigProvider
{
    /// <summary>A frame after each refresh that brought a configuration.</summary>
    event Action<ShopUpdateResult>? OnConfigUpdated;

    /// <summary>There has been a configuration.</summary>
    bool IsReady { get; }

    bool IsRefreshing { get; }

    IShopConfig? Config { get; }

    ProductDefinition[]? Products { get; }

    /// <summary>Callers share a refresh that runs. Null when there is no configuration to be had; the old one then stays.</summary>
    Task<ShopUpdateResult?> UpdateConfig();
}

public interface IShopConfig
{
    ProductDefinition[] Products { get; }
    bool HasChanged { get; }

    /// <summary>Names this configuration in purchases.</summary>
    long Reference { get; }
}

public sealed record ShopUpdateResult(IShopConfig Config, ProductDefinition[] AddedProducts, ProductDefinition[] RemovedProducts);
