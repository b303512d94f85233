namespace Tolvix.Protocol;

/// <summary>An offer of the VIP shop.</summary>
public interface IShopVIPConfigItem
{
    string? Id { get; }
    string? Category { get; }

    /// <summary>The lowest VIP level that may buy it.</summary>
    int VipLevel { get; }

    IItem[] Items { get; }
    string? Thumb { get; }
    ILangText? Title { get; }
    ILangText? Description { get; }
    LimitType LimitedType { get; }
    int LimitCount { get; }
    PriceType CurrencyType { get; }
    long CurrencyAmount { get; }

    /// <summary>The item to show for the whole offer; -1 without any.</summary>
    int VisualItemId { get; }

    bool IsActive { get; }
}
