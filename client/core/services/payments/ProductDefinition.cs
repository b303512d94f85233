namespace Tolvix.Core;

/// <summary>Who takes the money for a product.</summary>
public enum ShopTarget
{
    /// <summary>The platform's store.</summary>
    IAP = 0,

    /// <summary>The game, in its own currencies.</summary>
    Internal = 1,
}

public enum ProductType
{
    Consumable = 0,
    NonConsumable = 1,
    Subscription = 2,
}

/// <summary>Something that the shop sells.</summary>
/// <param name="internalId">The product's id in the shop.</param>
/// <param name="productSku">Its id in the platform's store.</param>
public class ProductDefinition(int internalId, ShopTarget target, string productSku, ProductType type)
{
    public int InternalId => internalId;
    public ShopTarget Target => target;
    public string ProductSKU => productSku;
    public ProductType Type => type;
}
