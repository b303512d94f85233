/*
 * Holds the VIP offers and buys them. DoFetch wraps the server's list in a ShopVIPConfig, and
 * until then a purchase is refused. The public Buy lets IsValidToBuy judge and either answers with
 * its code or starts the private coroutine, which sends the request, announces the purchase and
 * hands over the items. IsBuying links the two: the coroutine sets it, the check reads it.
 */
using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace Tolvix.Game;

/// <summary>Offers that are open from a VIP level on.</summary>
public interface IShopVIPConfig
{
    /// <summary>All of them, in the server's order.</summary>
    IShopVIPConfigItem[] Record { get; }

    /// <summary>Those that somebody of that level may buy.</summary>
    IShopVIPConfigItem[] GetItemsForVipLevel(int vipLevel);

    bool TryGet(string? id, [NotNullWhen(true)] out IShopVIPConfigItem? item);
}

public sealed class ShopVIPData : FeatureData
{
    public ShopVIPData() => I = this;

    public static ShopVIPData I { get; private set; } = null!;

    /// <summary>Null until it is loaded.</summary>
    public IShopVIPConfig? Config { get; private set; }

    /// <summary>One purchase at a time.</summary>
    public bool IsBuying { get; private set; }

    protected override long TimeoutDirtyMs => 5 * 60 * 1000;

    GameApiServices Api => field ??= GlobalApp.Resolve<GameApiServices>();

    public override DataEvent[] GetReloadEvents() => DataEventEmpty;

    public override DataEvent[] GetDirtyEvents() => [DataEvent.BuyIAP, DataEvent.BuyInternal];

    /// <param name="errorCode">The text key that says why not.</param>
    /// <param name="item">Also given when only the user's level, or another purchase, is in the way.</param>
    public bool IsValidToBuy(string? id, out string? errorCode, out IShopVIPConfigItem? item)
    {
        // The first two refusals come before TryGet can set it.
        item = null;
        // The first reason that applies wins, and the order carries the checks: the id is looked
        // up only with a config, the level read only from a found item. Without VIP the level
        // counts as 0, so an offer of level 0 is open to anybody and one of level 1 is not.
        errorCode = Config == null ? "SHOP_VIP_CONFIG_NULL"
            : string.IsNullOrEmpty(id) ? "SHOP_VIP_PRODUCT_ID_IS_NULL"
            : !Config.TryGet(id, out item) ? "SHOP_VIP_CONFIG_NOT_FOUND_ITEM"
            : item.VipLevel > (VIPData.I.VIP?.configVipId ?? 0) ? "SHOP_VIP_REQUIRED_VIP_NOT_MATCH"
            : IsBuying ? "SHOP_VIP_BEING_PROCESSING_OTHER"
            : null;
        return errorCode == null;
    }

    /// <summary>Succeeds with what was bought.</summary>
    public AsyncAction<IItem[]> Buy(string? id, bool refreshInventory, bool playVFX) => IsValidToBuy(id, out var errorCode, out var item)
        ? ActionRoutine.Start<IItem[]>(result => Buy(item!, refreshInventory, playVFX, result))
        : AsyncAction<IItem[]>.FromResult(false, codeStr: errorCode);

    protected override IEnumerator DoFetch(AsyncAction callback) => Receive(Api.ShopVipConfigRequest(new()), callback, items => Config = new ShopVIPConfig(items ?? []));

    /// <summary>
    /// IsBuying stays as it is; a purchase under way clears it itself.
    /// </summary>
    protected override void DoReset() => Config = null;

    IEnumerator Buy(IShopVIPConfigItem item, bool refreshInventory, bool playVFX, AsyncAction<IItem[]> result)
    {
        IsBuying = true;
        var call = Api.ShopVipBuyRequest(new() { id = item.Id });
        // The finally clears the flag even if an exception ends the wait; left set, it would block
        // every later purchase.
        try
        {
            yield return call;
        }
        finally
        {
            IsBuying = false;
        }
        // A failed call is passed on to the result here, so nothing is announced or played.
        if (!call.TryGet(out _, orFail: result)) yield break;
        GlobalCoroutine.I.StartCoroutine(Manager.RaiseEvent(DataEvent.BuyInternal));
        // The result is held back until the refresh has ended.
        if (refreshInventory) yield return AccountData.I.RefreshInventory();
        if (playVFX) VFXCollectAnyItems.Play(item.Items);
        result.Invoke(true, "OK", item.Items);
    }

    sealed class ShopVIPConfig(IShopVIPConfigItem[] items) : IShopVIPConfig
    {
        public IShopVIPConfigItem[] Record => items;

        /// <summary>
        /// A level opens its own offers and the lower ones: 2 gives those of 0, 1 and 2.
        /// </summary>
        public IShopVIPConfigItem[] GetItemsForVipLevel(int vipLevel) => [.. items.Where(item => item.VipLevel <= vipLevel)];

        public bool TryGet(string? id, [NotNullWhen(true)] out IShopVIPConfigItem? item) => (item = Array.Find(items, item => item.Id == id)) != null;
    }
}
