using Newtonsoft.Json;

namespace Tolvix.Core;

/// <summary>What the platform's store would ask people before it takes their money.</summary>
public interface IStoreDialog
{
    /// <summary>Success when they pay.</summary>
    Task<ProductReceipt.Code> AskToPay(string sku);

    /// <summary>They have paid already and not got it yet.</summary>
    Task TellPaidBefore(string sku);
}

/// <summary>
/// Stands in for the platform's store on machines that have none: nobody pays anything. As with a real store, a purchase
/// outlives the program until it is consumed, and its product can't be bought again before.
/// </summary>
public sealed class LocalPlatformStore(IStoreDialog dialog) : IPlatformStore
{
    const string PurchasesKey = "STORE_PURCHASES";

    readonly List<StoreProduct> products = [];
    IStoreListener? listener;

    public IReadOnlyList<StoreProduct> Products => products;

    public async void Initialize(IReadOnlyCollection<ProductDefinition> definitions, IStoreListener listener)
    {
        this.listener = listener;
        var paid = Load();
        products.Clear();
        products.AddRange(definitions.Select(definition => new StoreProduct(definition.ProductSKU, definition.Type) { Receipt = paid.GetValueOrDefault(definition.ProductSKU) }));
        await World.Current.NextFrame();
        listener.OnInitialized();
        foreach (var product in products.Where(static product => product.Receipt != null).ToArray()) listener.ProcessPurchase(product);
    }

    public async void InitiatePurchase(StoreProduct product, string? payload)
    {
        var outcome = ProductReceipt.Code.Unknown;
        try
        {
            if (product.Receipt != null)
            {
                await dialog.TellPaidBefore(product.Id);
                outcome = ProductReceipt.Code.DuplicateTransaction;
            }
            else if ((outcome = await dialog.AskToPay(product.Id)) == ProductReceipt.Code.Success)
            {
                product.Receipt = JsonConvert.SerializeObject(new Payment(Guid.NewGuid().ToString("N"), product.Id, payload));
                var paid = Load();
                paid[product.Id] = product.Receipt;
                Save(paid);
            }
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
        }
        if (outcome == ProductReceipt.Code.Success) listener?.ProcessPurchase(product);
        else listener?.OnPurchaseFailed(product, outcome);
    }

    public void ConfirmPendingPurchase(StoreProduct product)
    {
        product.Receipt = null;
        var paid = Load();
        if (paid.Remove(product.Id)) Save(paid);
    }

    static Dictionary<string, string> Load()
    {
        try
        {
            return JsonConvert.DeserializeObject<Dictionary<string, string>>(Preferences.GetString(PurchasesKey)) ?? [];
        }
        catch (JsonException exception)
        {
            Log.Exception(exception);
            return [];
        }
    }

    static void Save(Dictionary<string, string> paid)
    {
        Preferences.SetString(PurchasesKey, JsonConvert.SerializeObject(paid));
        Preferences.Save();
    }

    sealed record Payment(string orderId, string productId, string? developerPayload);
}
