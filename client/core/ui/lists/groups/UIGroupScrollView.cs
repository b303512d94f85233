/*
 * Lays groups out as one flat list of entries: for each group a heading without cells and, if the
 * group is open, its cells cut into rows. ReBuildCellDataByRecords makes that list together with
 * the map from heading entries to group ids, and UpdateRecord looks an index up there to draw a
 * heading or leave the row to the base class. A click on a heading comes back through
 * OnExpandChanged, changes the stored state and rebuilds the list.
 */
namespace Tolvix.Core;

/// <summary>A grid whose items stand below the headings of their groups. Groups open and close.</summary>
public class UIGroupScrollView : UIReusableScrollView
{
    readonly Dictionary<CellByRecordInfo, int> groupHeaderToGroupIndex = [];
    /// <summary>
    /// Not cleared by a rebuild, so a group that leaves the data and returns is open or closed as
    /// before.
    /// </summary>
    readonly Dictionary<int, bool> groupExpandingState = [];

    public UIGroupScrollView() => IsGrid = true;

    /// <summary>The extent of a heading along the scroll axis.</summary>
    public float GroupExpanderSize { get; set; } = 50;

    [UIOutlet("Record")]
    public UIGroupRecord RecordTemplate { get; set; } = null!;

    public CollectionSource Source { get; } = new(DataMode.Group, true);

    public override float GetMinRecordSize() => MathF.Min(CellSize, GroupExpanderSize);

    public override float GetMaxRecordSize() => MathF.Max(CellSize, GroupExpanderSize);

    protected override UIRecord GetRecordTemplate() => RecordTemplate;

    protected override UIRecordWrapper CreateRecordWrapper(UIRecord record)
    {
        ((UIGroupRecord)record).OnExpandChanged += UiRecord_OnExpandChanged;
        return base.CreateRecordWrapper(record);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        RecordTemplate.Host.SetActive(false);
    }

    protected override void UpdateRecord(UIRecordWrapper record, int index, bool forceRefresh)
    {
        if (IsVertical) record.Height = GetRecordSize(index);
        else record.Width = GetRecordSize(index);
        if (!IsValid(index) || !groupHeaderToGroupIndex.TryGetValue(CellByRecords[index], out var group))
        {
            base.UpdateRecord(record, index, forceRefresh);
            return;
        }
        record.DataIndex = index;
        ((UIGroupRecord)record.Record!).UpdateDataAsExpander(group, groupExpandingState[group]);
        record.Active = true;
        PlaceRecord(record, index);
    }

    protected override void ReBuildCellDataByRecords()
    {
        // A group without a visible cell yields no DataGroup, and so no heading either.
        Source.SetData([.. DataSet.Where(static cell => cell.IsCellVisible).GroupBy(static cell => cell.GroupId).Select(static group => new DataGroup(group.Key, [.. group]))]);
        CellByRecords.Clear();
        groupHeaderToGroupIndex.Clear();
        foreach (var group in Source.Groups)
        {
            groupHeaderToGroupIndex.Add(AddEntry(GroupExpanderSize, []), group.Index);
            // A group met for the first time is added as open. For a known one TryAdd changes
            // nothing and the stored state decides. With 7 cells and 3 per record, an open group
            // makes four entries: the heading and rows of 3, 3 and 1. A closed one makes just the
            // heading.
            if (!groupExpandingState.TryAdd(group.Index, true) && !groupExpandingState[group.Index]) continue;
            foreach (var cells in group.BuildRecords(CellPerRecord)) AddEntry(CellSize, cells);
        }
        PlaceEntries();
    }

    CellByRecordInfo AddEntry(float size, ICellData[] cells)
    {
        var entry = new CellByRecordInfo(CellByRecords.Count) { MinSize = size, MaxSize = size };
        entry.Cells.AddRange(cells);
        CellByRecords.Add(entry);
        return entry;
    }

    void UiRecord_OnExpandChanged(int groupIndex, bool isExpanding)
    {
        if (!groupExpandingState.ContainsKey(groupIndex)) return;
        groupExpandingState[groupIndex] = isExpanding;
        Rebuild(false);
    }
}
