/*
 * Sells single items for gold or vora out of the item table. DoFetch fills the map from the
 * configuration, and TryGetConfig and Purchase read only from there, so nothing can be bought
 * before a load. Purchase checks quantity, product and purse in memory and asks the server only
 * when all pass; the wallet in the answer then replaces the user's.
 */
using System.Collections;
using System.Diagnostics.CodeAnalysis;
using System.Globalization;

namespace Tolvix.Game;

/// <summary>The items that are sold by the piece: all that the item table gives a price in the game's own money.</summary>
public sealed class ShopItemData : FeatureData
{
    readonly Dictionary<string, IShopItemConfigRecord> map = [];

    public ShopItemData() => I = this;

    public static ShopItemData I { get; private set; } = null!;

    GameApiServices Api => field ??= GlobalApp.Resolve<GameApiServices>();

    public override DataEvent[] GetReloadEvents() => [DataEvent.HomeSceneLoaded, DataEvent.Reconnected];

    /// <summary>
    /// The keys are item ids as text and so not empty; a null id just isn't found.
    /// </summary>
    public bool TryGetConfig(string? id, [NotNullWhen(true)] out IShopItemConfigRecord? config) => map.TryGetValue(id ?? "", out config);

    /// <summary>Buys so many. Succeeds with what was bought.</summary>
    public AsyncAction<IItem[]> Purchase(string id, int quantity)
    {
        if (quantity < 1) return Refuse("SHOP_ITEM_QUANTITY_INVALID", "quantity invalid");
        // The request needs the id as a number. NumberStyles.None takes digits alone, so a sign or
        // a space counts as not found.
        if (!TryGetConfig(id, out var config) || !int.TryParse(id, NumberStyles.None, CultureInfo.InvariantCulture, out var itemId))
            return Refuse("SHOP_ITEM_PRODUCT_NOT_FOUND", "product not found");
        // The price is for one piece: at 50 gold, three cost 150, which a purse of 150 pays and
        // one of 149 doesn't.
        var total = config.Price.Mul(quantity);
        if (total.GetGold() > AccountData.I.Gold) return Refuse("SHOP_ITEM_NOT_ENOUGH_GOLD", "insufficient gold");
        if (total.GetVora() > AccountData.I.Vora) return Refuse("SHOP_ITEM_NOT_ENOUGH_VORA", "insufficient vora");
        return Claim(Api.PurchaseInternalItemRequest(new() { itemId = itemId, quantity = quantity }), wallet =>
        {
            AccountData.I.SetWallet(wallet);
            GlobalCoroutine.I.StartCoroutine(Manager.RaiseEvent(DataEvent.BuyInternal));
            return (IItem[])[new ApiItem { id = itemId, quantity = quantity }];
        });
    }

    protected override IEnumerator DoFetch(AsyncAction callback)
    {
        map.Clear();
        var records = GlobalApp.Resolve<IConfigAll>()?.ConfigItem?.Records;
        // What has no price of at least 1 in vora or gold stays out, and so can't be found or
        // bought.
        foreach (var record in records ?? [])
            if (record is { CurrencyAmount: >= 1, CurrencyType: PriceType.Vora or PriceType.Gold }) map[$"{record.Id}"] = new ShopItemConfig(record);
        // A missing table is a failure; an empty one is a successful load with nothing for sale.
        callback.Invoke(records != null, records != null ? "OK" : "FAILED_TO_FETCH_ShopItem");
        yield break;
    }

    protected override void DoReset() => map.Clear();

    static AsyncAction<IItem[]> Refuse(string code, string message) => AsyncAction<IItem[]>.FromResult(false, message: message, codeStr: code);

    sealed class ShopItemConfig(ConfigItemRecord record) : IShopItemConfigRecord
    {
        public string Id { get; } = $"{record.Id}";
        public IItem[] Items { get; } = [new ApiItem { id = record.Id, quantity = 1 }];
        public IItemPrice Price { get; } = ItemPrice.Of(record.CurrencyType, record.CurrencyAmount);
        public bool IsActive => Price.GetGold() >= 1 || Price.GetVora() > 0;
        public string Thumb => Id;
        public int VisualItemId => record.Id;

        /// <summary>
        /// Falls back from the item's own text to the general one, and to an empty text without a
        /// localization manager.
        /// </summary>
        public string BuyDescription =>
            LocalizationManager.I is not { } texts ? "" : texts.TryGet($"SHOP_ITEM_BUY_DESCRIPTION_{Id}", out var text) ? text : texts.Get(LangCode.SHOP_ITEM_BUY_DESCRIPTION_ANY);
    }
}
