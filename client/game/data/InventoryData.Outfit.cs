namespace Tolvix.Game;

public sealed partial class InventoryData
{
    const int SlotCount = 15;

    IConfigAll Config => field ??= GlobalApp.Resolve<IConfigAll>();

    /// <summary>One place for each <see cref="SkinType"/>; -1 is an empty one.</summary>
    public static int[] GetSkinSlotHolders() => [.. Enumerable.Repeat(-1, SlotCount)];

    public static int[] FillSkinToSlotHolders(IEnumerable<int> skins)
    {
        var slots = GetSkinSlotHolders();
        foreach (var skin in skins)
            if (Utils.ExtractSkinId(skin, out var type, out _) && (int)type < SlotCount) slots[(int)type] = skin;
        return slots;
    }

    /// <summary>What the user wears; the default outfit if that is incomplete.</summary>
    /// <param name="fill">Whether the answer has a place for each slot.</param>
    public int[] GetUserEquipedSkins(bool fill)
    {
        var slots = FillSkinToSlotHolders(FilterSkin(static skin => skin.Item.isUsing).Select(static skin => skin.Item.itemId));
        int[] outfit = [.. slots.Where(static skin => skin >= 0)];
        if (Config.ConfigSkin.IsSkinSetValid(outfit, out _, out _)) return fill ? slots : outfit;
        return fill ? FillSkinToSlotHolders(DefaultSkins.GetDefaultSet()) : DefaultSkins.GetDefaultSet();
    }

    /// <summary>Keeps what the server has already been told.</summary>
    /// <param name="updateCache">Whether others see the user's new clothes at once.</param>
    public void SetUsedSkins(int[]? equipSet, bool updateCache)
    {
        var account = AccountData.I;
        if (!account.IsValid || equipSet == null) return;
        foreach (var skin in Skins().Values) skin.Item.isUsing = equipSet.Contains(skin.Item.itemId);
        account.Me!.metadata.skinIds = [.. equipSet];
        account.IncCounter();
        if (updateCache) PublicProfileCache.UpdateMyCache();
        RaiseChange("UserEquipedSkins");
        account.ManualRaise("UserEquipedSkins");
    }
}
