namespace Tolvix.Server;

/// <summary>What makes a set of skins a complete outfit. The two digits after a skin id's first one name its slot.</summary>
static class Outfits
{
    static readonly SkinType[] Required = [SkinType.SkinColor, SkinType.Hair, SkinType.Face, SkinType.Shoes, SkinType.Cards];

    public static void Check(IReadOnlyCollection<int> skins)
    {
        var slots = new HashSet<SkinType>();
        foreach (var skin in skins)
        {
            if (!InventoryConst.IsSkin(skin)) throw new Refusal(ApiCode.SKIN_SetInvalid, $"{skin} isn't a skin.");
            if (!slots.Add(Slot(skin))) throw new Refusal(ApiCode.SKIN_SetTypeLimited, $"Two skins for {Slot(skin)}.");
        }
        foreach (var slot in Required)
            if (!slots.Contains(slot)) throw new Refusal(ApiCode.SKIN_SetTypeMissing, $"{slot} is missing.");
        var whole = slots.Contains(SkinType.Clothes);
        var top = slots.Contains(SkinType.Top);
        var bottom = slots.Contains(SkinType.Bottom);
        if (whole ? top || bottom : !top || !bottom)
            throw new Refusal(whole ? ApiCode.SKIN_SetInvalid : ApiCode.SKIN_SetTypeMissing, "Either clothes, or a top and a bottom.");
    }

    public static List<int> Worn(Work work, string player) =>
        work.Db.List($"select item from item where player = {player} and worn = 1 order by item", static row => row.Int(0));

    public static SkinType Slot(int skin) => (SkinType)(skin / 10_000 % 100);
}
