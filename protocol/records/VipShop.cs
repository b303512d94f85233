using static Tolvix.Protocol.ApiMethod;

namespace Tolvix.Protocol;

[Endpoint(GET, "v1/vip-shop/config")]
public class ShopVipConfigRequest : IApiRequest<ShopVipConfigItem[]>;

[Endpoint(POST, "v1/vip-shop/{id}/buy")]
public class ShopVipBuyRequest : IApiRequest<EmptyResponse>
{
    public string? id;
}

public class ShopVipConfigItem : IShopVIPConfigItem
{
    public string? id, shop_type, category;
    public ShopVipConfigItemMeta? metadata;
    public bool active;

    string? IShopVIPConfigItem.Id => id;
    string? IShopVIPConfigItem.Category => category;
    int IShopVIPConfigItem.VipLevel => metadata?.required_vip_level ?? 0;
    IItem[] IShopVIPConfigItem.Items => metadata?.items ?? [];
    string? IShopVIPConfigItem.Thumb => metadata?.image_id;
    ILangText? IShopVIPConfigItem.Title => metadata?.name;
    ILangText? IShopVIPConfigItem.Description => metadata?.description;
    LimitType IShopVIPConfigItem.LimitedType => metadata?.purchase_limit?.duration_type switch
    {
        PurchaseLimitType.Day => LimitType.Day,
        PurchaseLimitType.Week => LimitType.Week,
        PurchaseLimitType.Month => LimitType.Month,
        PurchaseLimitType.Lifetime => LimitType.LifeTime,
        _ => LimitType.UnLimited,
    };
    int IShopVIPConfigItem.LimitCount => metadata?.purchase_limit?.limit ?? int.MaxValue;
    PriceType IShopVIPConfigItem.CurrencyType => metadata?.price switch
    {
        { gold: > 0 } => PriceType.Gold,
        { vora: >= 1 } => PriceType.Vora,
        _ => PriceType.None,
    };
    long IShopVIPConfigItem.CurrencyAmount => metadata?.price switch
    {
        { gold: > 0 and var gold } => gold,
        { vora: >= 0 and var vora } => vora,
        _ => 0,
    };
    int IShopVIPConfigItem.VisualItemId => metadata?.items is [var first, ..] ? first.item_id : -1;
    bool IShopVIPConfigItem.IsActive => active;
}

public class ShopVipConfigItemMeta
{
    public string? image_id;
    public ApiItemV2[]? items;
    public ShopVipPrice? presale_price, price;
    public int required_vip_level;
    public ShopVipPurchaseLimit? purchase_limit;
    public LangObject? name, description;
}

public class ShopVipPurchaseLimit
{
    public string? duration_type;
    public int limit;
}

public class ShopVipPrice : ItemPrice;
