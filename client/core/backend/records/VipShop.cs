/*
 * Reads the VIP shop's list of items and buys one of them by its id.
 */
using static Vostrel.Core.ApiMethod;

namespace Vostrel.Core;

[Endpoint(GET, "v1/vip-shop/config")]
public class ShopVipConfigRequest : IApiRequest<ShopVipConfigItem[]>;

[Endpoint(POST, "v1/vip-shop/{id}/buy")]
public class ShopVipBuyRequest : IApiRequest<EmptyResponse>
{
    /// <summary>
    /// Fills {id} in the path and is then taken out of the body: "a b" gives v1/vip-shop/a%20b/buy.
    /// An empty one, "." and ".." are refused and logged.
    /// </summary>
    public string? id;
}

public class ShopVipConfigItem
{
    public string? id, shop_type, category;
    public ShopVipConfigItemMeta? metadata;
    public bool active;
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
