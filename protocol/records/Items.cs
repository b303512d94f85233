namespace Tolvix.Protocol;

public class ApiItem : IItem
{
    public int id;
    public long quantity;

    public int GetId() => id;
    public long GetQuantity() => quantity;
}

/// <summary>With an altQuantity above 0 the item was a duplicate, and the alternative was granted for it.</summary>
public class ApiItemExtend : ApiItem
{
    public int altId;
    public long altQuantity;
}

public class ApiItemV2 : IItem
{
    public int item_id;
    public long item_quantity, item_quantity_min, item_quantity_max;

    public int GetId() => item_id;
    public long GetQuantity() => item_quantity;
}

public class ItemPrice : IItemPrice
{
    public long vora, gold;

    /// <summary>Nothing for real money.</summary>
    public static ItemPrice Of(PriceType currency, long amount) =>
        new() { vora = currency == PriceType.Vora ? amount : 0, gold = currency == PriceType.Gold ? amount : 0 };

    public long GetGold() => gold;
    public long GetVora() => vora;
    public IItemPrice Mul(long count) => new ItemPrice { vora = Times(vora, count), gold = Times(gold, count) };

    /// <summary>More than anybody has, rather than an overflow that anybody could pay.</summary>
    static long Times(long amount, long count) => (long)Int128.Clamp((Int128)amount * count, long.MinValue, long.MaxValue);
}

public class LangObject : ILangText
{
    public string? en, vn;

    public string? Get(Language language) => language == Language.Vietnamese ? vn : en;
}
