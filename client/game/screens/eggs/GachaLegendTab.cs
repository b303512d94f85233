/*
 * Lists the configured legendary outfits, one cell for each record, and opens the preview over the
 * current screen when a cell is pressed. The record travels in the cell's data, from which the
 * cell draws its picture and name.
 */
namespace Tolvix.Game;

/// <summary>The legendary outfits. A press shows one on a character.</summary>
public sealed class GachaLegendTab : UIResolver
{
    [UIOutlet("Sets")] UICollection legendList = null!;

    protected override void OnStarted()
    {
        // The cast relies on SetData below filling the list with this type alone.
        legendList.OnCellClicked += static (_, data) => UIManager.I?.Show<SkinSetPreviewController>(UIMode.Overlay, ((UICellLegendSetItemData)data).Record);
        legendList.SetData(GlobalApp.Resolve<IConfigAll>().ConfigLegendSet.Records.Select(static record => new UICellLegendSetItemData(record)));
    }
}

public sealed class UICellLegendSetItemData(ConfigLegendSetRecord record) : BaseCellData
{
    public ConfigLegendSetRecord Record => record;
}

public sealed class UICellLegendSetItem : UICell
{
    [UIOutlet("Picture")] Image imgThumb = null!;
    [UIOutlet("@[Text] Name")] Label textName = null!;

    public override void Refresh()
    {
        base.Refresh();
        // Other data, or none, leaves the cell as it was.
        if (DataContext is not UICellLegendSetItemData { Record: var record }) return;
        imgThumb.Sprite = AssetLegendSetThumbnails.I?.GetItem(record.Id);
        textName.Text = LocalizationManager.I!.Get($"LEGEND_SET_NAME_{record.Id}");
    }
}
