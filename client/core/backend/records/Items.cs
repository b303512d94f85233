/*
 * Holds item amounts, prices and bilingual texts as plain data behind small interfaces, so callers
 * need not know whether a field is id or item_id.
 */
namespace Vostrel.Core;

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

    public long GetGold() => gold;
    public long GetVora() => vora;
    /// <summary>
    /// Leaves this price as it is: vora 5 and gold 100 times 3 give a new one with 15 and 300.
    /// </summary>
    public IItemPrice Mul(long count) => new ItemPrice { vora = vora * count, gold = gold * count };
}

public class LangObject : ILangText
{
    public string? en, vn;

    /// <summary>
    /// Resolved at each call, so the text follows a language change; without a manager it is en.
    /// </summary>
    public string? Get() =>
        GlobalApp.Resolve<ILocalizationManager>() is { CurrentLanguage: Language.Vietnamese } ? vn : en;
}
