namespace Tolvix.Game;

/// <summary>Shows an item that a level brings. Things have names, all else has an amount.</summary>
public abstract class UICellLevelRewardBase : UICell
{
    [UIOutlet("Item")] UIItemId itemView = null!;

    protected void ShowItem(IItem item)
    {
        var id = item.GetId();
        var isBox = GlobalApp.Resolve<IConfigAll>().ConfigConstants.IsBoxItemId(id);
        var isThing = InventoryConst.IsSkin(id) || InventoryConst.IsFrameNormal(id) || InventoryConst.IsAvatar(id);
        itemView.SetItem(item, showQuantity: !isBox && !isThing, showName: isThing && !isBox);
    }
}

public sealed class UICellLevelRewardData(IItem reward) : BaseCellData
{
    public readonly IItem reward = reward;
}

/// <summary>One of a level's gifts.</summary>
public sealed class UICellLevelReward : UICellLevelRewardBase
{
    public override void Refresh()
    {
        base.Refresh();
        if (DataContext is UICellLevelRewardData data) ShowItem(data.reward);
    }
}
