using static Tolvix.Protocol.ApiMethod;

namespace Tolvix.Protocol;

[Endpoint(GET, "api/me/shop")]
public class PersonalShopRequest : IApiRequest<PersonalShop>
{
    public string? version, platform;
}

[Endpoint(POST, "api/me/shop/refresh")]
public class RefreshPersonalShop : IApiRequest<PersonalShop>
{
    public string? version, platform, adTicketId;
}

public class PersonalShop
{
    public string? createTime, updateTime;
    public PersonalShopProduct[]? products;
    public string? id, userId;
    public long expireTime;
    public UserLimitedProduct[]? limitedProducts;
}

public class PersonalShopProduct
{
    public string? id, currency;
    public long totalPrice;
    public long lastTotalPrice; // the earlier price, shown beside the current one
    public float lastTotalPriceDifferencePercent;
    public PersonalShopItem[]? items;
    public bool isAvailable;
}

public class PersonalShopItem
{
    public int id; // item id
    public long quantity;
}

public class UserLimitedProduct
{
    public int id; // product id
    public long count, availableTime;
    public bool isAvailable;
}
