/*
 * Keeps the shop's products in step with the newest configuration and tells listeners what came
 * and went. UpdateConfig starts Refresh, or hands out the task of one that still runs. Refresh
 * gets the configuration from the subclass, merges it into products by InternalId and sets Config,
 * Products and IsReady before Tell raises the event. GameShopConfigProvider supplies the game's
 * shop table, read anew at each check.
 */
namespace Tolvix.Core;

public abstract class ShopConfigProvider : IShopConfigProvider
{
    readonly OrderedDictionary<int, ProductDefinition> products = [];
    Task<ShopUpdateResult?>? updateTask;

    public event Action<ShopUpdateResult>? OnConfigUpdated;

    public bool IsReady { get; private set; }

    public bool IsRefreshing => updateTask is { IsCompleted: false };

    public IShopConfig? Config { get; private set; }

    public ProductDefinition[]? Products { get; private set; }

    public Task<ShopUpdateResult?> UpdateConfig() => IsRefreshing ? updateTask! : updateTask = Refresh();

    /// <summary>The newest configuration, if there is one.</summary>
    protected abstract Task<IShopConfig?> CheckForNewConfig();

    async Task<ShopUpdateResult?> Refresh()
    {
        IShopConfig? config = null;
        try
        {
            config = await CheckForNewConfig();
        }
        catch (Exception exception)
        {
            GameLogger.I.LogException(exception);
        }
        // A check that failed or found nothing leaves the last products in place and raises no
        // event.
        if (config == null) return null;

        var ids = config.Products.Select(static product => product.InternalId).ToHashSet();
        var removed = products.Values.Where(product => !ids.Contains(product.InternalId)).ToArray();
        foreach (var product in removed) products.Remove(product.InternalId);
        // Has to come before the loop below, after which nothing would be new. With 1 and 2 known
        // and 2 and 3 configured, 1 is removed, 3 is added, and 2 is replaced without being in
        // either list.
        var added = config.Products.Where(product => !products.ContainsKey(product.InternalId)).ToArray();
        foreach (var product in config.Products) products[product.InternalId] = product;

        (Config, Products, IsReady) = (config, [.. products.Values], true);
        var result = new ShopUpdateResult(config, added, removed);
        Tell(result).Forget();
        return result;
    }

    async Task Tell(ShopUpdateResult result)
    {
        await World.Current.NextFrame();
        OnConfigUpdated?.Invoke(result);
    }
}

/// <summary>Sells what the shop table lists.</summary>
public sealed class GameShopConfigProvider : ShopConfigProvider
{
    protected override Task<IShopConfig?> CheckForNewConfig() => Task.FromResult<IShopConfig?>(new GameShopConfig());
}

/// <summary>The whole table: whether a product is on sale is for the server to say.</summary>
public sealed class GameShopConfig : IShopConfig
{
    public ProductDefinition[] Products { get; } = [.. GlobalApp.Resolve<IConfigAll>().ConfigShop.Records.Select(static record => new GameProductDefinition(record))];

    public bool HasChanged => false;

    public long Reference => 0;
}

/// <summary>
/// Category is cast unchecked, so the table's numbers have to match ShopTarget: 1 becomes Internal.
/// </summary>
public sealed class GameProductDefinition(ConfigShopRecord raw) : ProductDefinition(raw.Id, (ShopTarget)raw.Category, raw.Sku, ProductType.Consumable)
{
    public ConfigShopRecord Raw => raw;
}
