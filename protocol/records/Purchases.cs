using static Tolvix.Protocol.ApiMethod;

namespace Tolvix.Protocol;

/// <summary>Opens a purchase at the platform's store; the receipt follows with <see cref="ValidateReceipt"/>.</summary>
[Endpoint(POST, "api/transactions")]
public class CreateTransaction : IApiRequest<ShopTransaction>
{
    public string? version, platform;
    public int productId;
    public string? location = "global";
}

[Endpoint(POST, "api/transactions/{id}/validate")]
public class ValidateReceipt : IApiRequest<ShopTransaction>
{
    public string? id, vendor, payload;
}

[Endpoint(GET, "api/transactions/{id}")]
public class TransactionStatus : IApiRequest<ShopTransaction>
{
    public string? id;
}

[Endpoint(GET, "api/me/transactions")]
public class TransactionHistory : PageRequest, IApiRequest<ShopTransaction[]>;

public class ShopTransaction
{
    public string? id, userId, vendor;
    public int productId;
    public long productQuantity;
    public string? currency;
    public long totalPrice;
    public PurchasedItem[]? items; // what the purchase granted
    public string? status, createTime, updateTime;
}

public class PurchasedItem : ApiItem;

/// <summary>Opens a purchase that the server settles from the wallet.</summary>
[Endpoint(POST, "api/game-transaction")]
public class CreateTransactionInternal : CreateTransaction;

[Endpoint(POST, "api/game-transaction/{id}/validate")]
public class ValidateReceiptInternal : ValidateReceipt;

/// <summary>Buys several products at once; its state is asked for with <see cref="PurchaseInternalProducts_GetStatus"/>.</summary>
[Endpoint(POST, "api/game-transaction/bulk")]
public class PurchaseInternalProducts : IApiRequest<PurchaseInternalProducts_Response>
{
    public int[]? productIds;
}

[Endpoint(GET, "api/game-transaction/bulk/{id}")]
public class PurchaseInternalProducts_GetStatus : IApiRequest<PurchaseInternalProducts_Response>
{
    public string? id;
}

public class PurchaseInternalProducts_Response
{
    public string? id; // the bulk purchase id
    public ApiItem[]? items; // everything granted
    public ShopTransaction[]? gameTransactions; // one per product
}

[Endpoint(POST, "api/game/egg-basket/purchase")]
public class PurchaseInternalItemRequest : IApiRequest<UserWallet>
{
    public int itemId;
    public long quantity;
}
