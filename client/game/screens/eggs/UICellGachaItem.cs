namespace Tolvix.Game;

public sealed class UICellGachaItemData(int itemId) : BaseCellData
{
    public int ItemId => itemId;
}

/// <summary>Something that may be in an egg. A press tells more about the legendary outfits.</summary>
public sealed class UICellGachaItem : UICell
{
    [UIOutlet("Item")] UIItemId item = null!;

    public override void Refresh()
    {
        base.Refresh();
        if (DataContext is UICellGachaItemData data) item.SetItem(data.ItemId, 0, false);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        OnClicked += static (_, _) => UIManager.I?.Show<GachaGuideController>(UIMode.Overlay, GachaGuideController.TabLegend);
    }
}
