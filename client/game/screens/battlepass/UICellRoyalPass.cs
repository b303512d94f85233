/*
 * Fills one level's cell with its free and its premium gift, both through the same Show, which
 * hides a gift the level does not have.
 */
namespace Tolvix.Game;

public sealed class UICellRoyalPassData(RoyalPassController parent, BattlePassLevelResponse level) : BaseCellData
{
    public readonly RoyalPassController parent = parent;
    public readonly BattlePassLevelResponse level = level;
    /// <summary>
    /// Worked out once, when the data is made; the pass screen makes new data each time it shows
    /// the season.
    /// </summary>
    public readonly bool isWaiting = level.remaining_exp > 0;
}

/// <summary>A level with its two gifts.</summary>
public sealed class UICellRoyalPass : UICell
{
    [UIOutlet("Free")] ItemRoyalPass itemFree = null!;
    [UIOutlet("Premium")] ItemRoyalPass itemVip = null!;

    public override void Refresh()
    {
        base.Refresh();
        if (DataContext is not UICellRoyalPassData data) return;
        Show(itemFree, data, ItemRoyalPass.RoyalItemType.Free);
        Show(itemVip, data, ItemRoyalPass.RoyalItemType.Premium);
    }

    static void Show(ItemRoyalPass view, UICellRoyalPassData data, ItemRoyalPass.RoyalItemType type)
    {
        var isFree = type == ItemRoyalPass.RoyalItemType.Free;
        var hasReward = data.level.HasReward(isFree, out var itemId, out var quantity);
        // Also switches the view on again, as the cell may have shown a level without this gift
        // before.
        view.Host.SetActive(hasReward);
        if (!hasReward) return;
        var isCurrency = InventoryConst.IsCurrency(itemId);
        // One piece of clothing shows just its name, three of an item show name and quantity, and
        // a currency shows its quantity even when it is 1.
        view.SetData(new(data.parent, data.level, type)
        {
            itemId = itemId, quantity = quantity, isShowQuantity = isCurrency || quantity > 1, isShowName = !isCurrency,
            isLocked = !isFree && !BattlePassData.I.HasTicket, isWaiting = data.isWaiting,
            isClaimed = (isFree ? data.level.normal_rewards : data.level.premium_rewards)?.claimed ?? false,
        });
    }
}
