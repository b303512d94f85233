namespace Tolvix.Protocol;

/// <summary>What a price is paid in; VND is real money through the store.</summary>
public enum PriceType
{
    None = -1,
    VND,
    Vora,
    Gold,
}

public enum LimitType
{
    UnLimited,
    Min,
    Hour,
    Day,
    Week,
    Month,
    LifeTime,
}

public static class ItemLimitType
{
    public const string UnLimited = nameof(UnLimited);
    public const string Min = nameof(Min);
    public const string Hour = nameof(Hour);
    public const string Day = nameof(Day);
    public const string Week = nameof(Week);
    public const string Month = nameof(Month);
    public const string LifeTime = nameof(LifeTime);
}

public static class PurchaseLimitType
{
    public const string Lifetime = "lifetime";
    public const string Month = "month";
    public const string Week = "week";
    public const string Day = "day";
}

public enum ShopCategory
{
    IAP,
    Internal,
}

public enum ShopTag
{
    None,
    Hot,
    Best,
    New,
    BestOffer,
    Sell,
}

public enum FullfillType
{
    Instant,
    Mail,
}

/// <summary>Which shop a purchase is made in.</summary>
public static class ShopLocation
{
    public const string Global = "global";
    public const string Personal = "personal";

    /// <summary>A purchase names its shop as its first custom parameter; without one it is the global shop.</summary>
    public static string GetLocation(IReadOnlyList<object?>? customParams) =>
        customParams is [string location, ..] ? location : Global;
}

/// <summary>Shop products that the code itself names.</summary>
public static class ShopProductIds
{
    public const int BattlePassTicket = 70;
}
