/*
 * Holds the skins and decides whether a list of skin ids makes an outfit. FindAll turns the ids
 * into records and stops at the first bad one; Check then counts the records by type and applies
 * the rules of dressing. Both return null when content, otherwise a code and a text for the
 * caller. The id map and the hair slots are made at first use and cleared together by DropLookups.
 */
namespace Tolvix.Protocol;

/// <summary>The pieces that characters wear.</summary>
public sealed partial class ConfigSkin() : CsvConfigBase<ConfigSkinRecord>(headerRowCount: 2, requiredColumn: 1, isProtected: true)
{
    string[]? allHairComponents;

    /// <summary>
    /// The ConfigMap object is kept for good; dropping only empties it, and the next look-up fills
    /// it again from the current records.
    /// </summary>
    public ConfigMap<int, ConfigSkin, ConfigSkinRecord> Map => field ??= new(this, static record => record.Id);

    protected override void DropLookups()
    {
        Map.Drop();
        allHairComponents = null;
    }

    /// <summary>Every hair slot that some hat hides.</summary>
    public string[] AllHairComponents()
    {
        if (allHairComponents != null) return allHairComponents;
        // Takes the components of all records, whatever their type, so the result belongs to the
        // table and not to one outfit.
        var all = Records.SelectMany(static record => record.Exclusives).Select(static exclusive => exclusive.Component).Distinct().ToArray();
        GameLogger.I.Log($"All Exclusive Components: {string.Join(", ", all)}");
        // These three are marks, not slots. HiddenHair passes the list on as slot names, so they
        // must not be in it.
        return allHairComponents = [.. all.Where(static component => component is not (SkinComponent.None or SkinComponent.All or SkinComponent.Empty))];
    }

    /// <summary>Whether the skins make a complete outfit in which no two pieces are in each other's way.</summary>
    /// <param name="records">In the order of the ids.</param>
    /// <param name="error">Why not.</param>
    public bool IsSkinSetValid(int[]? setIds, out ConfigSkinRecord[]? records, out string? error) =>
        IsSkinSetValid(setIds, out records, out error, out _);

    /// <inheritdoc cref="IsSkinSetValid(int[], out ConfigSkinRecord[], out string)"/>
    /// <param name="code">The same in the words of the <see cref="ApiCode"/>.</param>
    public bool IsSkinSetValid(int[]? setIds, out ConfigSkinRecord[]? records, out string? error, out string? code)
    {
        // Check runs only if FindAll has no complaint. If neither has one, the default is a pair
        // of nulls, and a null error means success.
        var found = new List<ConfigSkinRecord>();
        (code, error) = FindAll(setIds, found) ?? Check(found) ?? default;
        // On failure the records are null, even if some of the ids were found.
        records = error == null ? [.. found] : null;
        return error == null;
    }

    (string Code, string Text)? FindAll(int[]? setIds, List<ConfigSkinRecord> found)
    {
        if (setIds is not { Length: > 0 }) return (ApiCode.SKIN_SetTypeMissing, "Skin set is null or empty.");
        foreach (var id in setIds)
        {
            if (!Map.TryGet(id, out var record)) return (ApiCode.SKIN_SetInvalid, $"Skin id: {id} not found.");
            if (record.Type == SkinType.None) return (ApiCode.SKIN_SetInvalid, $"Skin id: {id} has type None");
            // An id given twice passes here; Check refuses it, because both records count for the
            // same type.
            found.Add(record);
        }
        return null;
    }

    /// <summary>
    /// The rules are tried in order and the first broken one is reported, so the later ones can
    /// rely on the earlier.
    /// </summary>
    static (string Code, string Text)? Check(List<ConfigSkinRecord> skins)
    {
        var count = skins.CountBy(static skin => skin.Type).ToDictionary();
        // The cast to a nullable type is needed: without it FirstOrDefault would give the
        // enumeration's zero when no type is doubled, and the pattern would match every outfit.
        // Sorting makes the lowest doubled type the one reported.
        if (count.Where(static slot => slot.Value > 1).OrderBy(static slot => slot.Key).Select(static slot => (SkinType?)slot.Key).FirstOrDefault() is { } twice)
            return (ApiCode.SKIN_SetTypeLimited, $"Duplicate Skin item: {twice}");

        // No type occurs twice any more, so this is 0, 1 or 2. With Clothes it must be 0, without
        // them 2: a Top alone gives 1 and is refused.
        var parts = count.GetValueOrDefault(SkinType.Top) + count.GetValueOrDefault(SkinType.Bottom);
        if (count.ContainsKey(SkinType.Clothes))
        {
            if (parts > 0) return (ApiCode.SKIN_SetInvalid, $"{SkinType.Clothes} can not be used at the same time with {SkinType.Top} or {SkinType.Bottom}");
        }
        else if (parts < 2)
        {
            return (ApiCode.SKIN_SetTypeMissing, parts == 0 ? "Required clothes or top-bottom skin" : "Require both top-bottom skin.");
        }

        if (!count.ContainsKey(SkinType.SkinColor)) return (ApiCode.SKIN_SetTypeMissing, "Required SkinColor");
        // A type that is not asked for here, such as Hat, may be missing.
        foreach (var slot in (SkinType[])[SkinType.Hair, SkinType.Face, SkinType.Shoes, SkinType.Cards])
            if (!count.ContainsKey(slot)) return (ApiCode.SKIN_SetTypeMissing, $"{slot} is required.");
        return null;
    }
}

public sealed class ConfigSkinRecord : CsvConfigRow
{
    [Column(0)] public string Thumbnail = "";
    [Column(1)] public int Id;
    /// <summary>The Vietnamese name.</summary>
    [Column(2)] public string Name = "";
    /// <summary>The skin's name in the character's skeleton.</summary>
    [Column(3)] public string SpineSkin = "";
    [Column(4)] public SkinType Type = SkinType.None;
    [Column(5)] public SkinType Exclusive = SkinType.None;
    [Column(7)] public ItemRarity Rarity;
    [Column(8)] public PriceType PriceType = PriceType.None;
    [Column(9)] public long PriceAmount;
    [Column(10)] public bool Collecatble;
    [Column(11)] public ShopTag Tag;
    [Column(12)] public bool ShopActive;
    [Column(13)] public DefaultSkinType DefaultSkin;
    [Column(14)] public bool IsGlobalSell;
    [Column(15)] public long GlobalSellPrice;
    [Column(16)] public bool IsPersonalSell;
    [Column(17)] public string PersonalSellPrices = "";
    [Column(18)] public string English = "";
    [Column(19)] public bool EggBasketActive;
    [Column(20)] public bool NoExp;

    /// <summary>What the piece hides of the slot it excludes: one slot of the skeleton for each row.</summary>
    public SkinExclusiveInfo[] Exclusives = [];

    public bool IsSkinValid() => SpineSkin != "" && Type != SkinType.None;

    public override void Read(string?[][] rows)
    {
        // Must come first: it stores the rows that RowCount and GetString work on.
        base.Read(rows);
        // Column 6 is read from each row, the other columns only from the first. A skin of three
        // rows gets three entries, with "" for an empty cell.
        Exclusives = [.. Enumerable.Range(0, RowCount).Select(row => new SkinExclusiveInfo { Component = GetString(row, 6) ?? "" })];
    }
}

public sealed class SkinExclusiveInfo
{
    public string Component = "";
}
