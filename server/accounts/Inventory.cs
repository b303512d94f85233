/*
 * Lists what the calling player owns and changes the clothes they wear. Both work on rows that
 * Items writes, and Outfits keeps the worn flags.
 */
namespace Tolvix.Server;

static class Inventory
{
    const int LargestPage = 10_000;

    public static UserInventoryItem[] List(Work work, InventoryRequest request)
    {
        // The client misspells "asc", so everything but "desc" counts as oldest first.
        var order = request.sort?.EndsWith(":desc", StringComparison.Ordinal) == true ? -1 : 1;
        // A negative limit gives an empty page, and 50000 gives 10000 rows.
        var limit = Math.Clamp(request.limit, 0, LargestPage);
        // Multiplying by -1 turns the order round: times 5 and 9 sort as -9, -5. The item number
        // decides between things created at the same moment, so pages don't overlap.
        return [.. work.Db.List($"""
            select id, item, quantity, worn, expires, created from item
            where player = {work.User} and (expires = 0 or expires > {work.Now})
            order by created * {order}, item * {order} limit {limit} offset {Math.Max(request.offset, 0)}
            """, row => new UserInventoryItem
        {
            id = row.Text(0),
            userId = work.User,
            itemId = row.Int(1),
            itemQuantity = row.Int(2),
            isUsing = row.Bool(3),
            expireTime = row.Long(4),
            createTime = Times.Text(row.Long(5)),
        })];
    }

    public static EquipSkinResponse Dress(Work work, EquipSkinRequest request)
    {
        var skins = request.itemsId ?? [];
        Outfits.Check(work, skins);
        // Wear only flags rows that exist, so a piece that isn't owned would silently be missing
        // from the outfit.
        foreach (var skin in skins)
            if (!Items.Owns(work, work.User, skin)) throw new Refusal(ApiCode.SKIN_NotOwned, $"Skin {skin} isn't yours.");
        // Who wears such a piece when the VIP ends may keep it on; others don't see it.
        var forVips = work.Tables.Constants.GetString(ConstantEnums.VIP_ACTIVE_SKIN_LIST).SplitNumbers<int>();
        // With outfit 1, 2, 3, VIP pieces 2, 3 and 2 already worn, 3 is left over and the request
        // is refused.
        if (!Vip.IsActive(work) && skins.Intersect(forVips).Except(Outfits.Worn(work, work.User)).Any()) throw new Refusal("SKIN_NOT_EQUIPED_BY_MISSING_VIP", "That is for VIPs.");
        Outfits.Wear(work, work.User, skins);
        return new EquipSkinResponse { success = true };
    }
}
