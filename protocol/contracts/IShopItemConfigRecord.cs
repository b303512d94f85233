namespace Tolvix.Protocol;

/// <summary>Something that is sold by the piece.</summary>
public interface IShopItemConfigRecord
{
    string Id { get; }

    /// <summary>What one of it brings.</summary>
    IItem[] Items { get; }

    /// <summary>Of one.</summary>
    IItemPrice Price { get; }

    bool IsActive { get; }
    string Thumb { get; }
    string BuyDescription { get; }
    int VisualItemId { get; }
}
