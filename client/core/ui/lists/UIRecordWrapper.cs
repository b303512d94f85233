namespace Tolvix.Core;

/// <summary>One laid-out row of a list, whether it is a record with several cells or a single cell.</summary>
public class UIRecordWrapper
{
    public enum Mode { List, Grid }

    readonly Action<UICell> cellCollector;

    public UIRecordWrapper(UIRecord record, int cellPerRecord, Func<SceneObject, UICell> cellFactory, Action<UICell> cellCollector)
    {
        CollectionMode = Mode.Grid;
        Record = record;
        Container = record.Host;
        this.cellCollector = cellCollector;
        record.Initialize(cellPerRecord, cellFactory, cellCollector);
    }

    public UIRecordWrapper(UICell cell, Action<UICell> cellCollector)
    {
        Cell = cell;
        Container = cell.Host;
        this.cellCollector = cellCollector;
    }

    public Mode CollectionMode { get; }

    /// <summary>In a grid.</summary>
    public UIRecord? Record { get; }

    /// <summary>In a list.</summary>
    public UICell? Cell { get; }

    public SceneObject Container { get; }

    /// <summary>The entry of the list's table that the row shows, or showed last.</summary>
    public int DataIndex { get; set; }

    public bool Active { get => Container.ActiveSelf; set => Container.SetActive(value); }

    public float Width { get => Rect.SizeDelta.X; set => Rect.SizeDelta = Rect.SizeDelta with { X = value }; }

    public float Height { get => Rect.SizeDelta.Y; set => Rect.SizeDelta = Rect.SizeDelta with { Y = value }; }

    // Places are counted from the anchors. Setting one puts the other direction back to its anchor.
    public float Left { get => Rect.AnchoredPosition.X + LeftEdge; set => Rect.AnchoredPosition = new Vector2(value - LeftEdge, 0); }

    public float Right { get => Rect.AnchoredPosition.X + RightEdge; set => Rect.AnchoredPosition = new Vector2(value - RightEdge, 0); }

    public float Top { get => Rect.AnchoredPosition.Y + TopEdge; set => Rect.AnchoredPosition = new Vector2(0, value - TopEdge); }

    public float Bottom { get => Rect.AnchoredPosition.Y + BottomEdge; set => Rect.AnchoredPosition = new Vector2(0, value - BottomEdge); }

    RectTransform Rect => Container.Rect;

    float LeftEdge => Rect.Min.X;

    float RightEdge => Rect.Min.X + Rect.Size.X;

    float TopEdge => Rect.Min.Y + Rect.Size.Y;

    float BottomEdge => Rect.Min.Y;

    public void UpdateData(bool isVertical, CellByRecordInfo entry, Action<UICell, ICellData> raiseCellShowed, bool forceRefresh)
    {
        if (Record != null)
        {
            Record.UpdateDataAsRecord(entry.Cells, raiseCellShowed, forceRefresh);
            return;
        }
        if (isVertical) Height = entry.MaxSize;
        else Width = entry.MaxSize;
        Cell!.SetDataContext(entry.Cells[0], forceRefresh);
        raiseCellShowed(Cell, entry.Cells[0]);
    }

    public void CollectCells()
    {
        if (Record != null) Record.CollectCells();
        else cellCollector(Cell!);
    }

    public void SetAnchors(Vector2 min, Vector2 max)
    {
        Rect.AnchorMin = min;
        Rect.AnchorMax = max;
    }

    public void SetOffsetVertical(float top, float bottom)
    {
        var (min, max) = (Rect.OffsetMin, Rect.OffsetMax);
        SetOffsets(min with { Y = bottom }, max with { Y = -top });
    }

    public void SetOffsetHorizontal(float left, float right)
    {
        var (min, max) = (Rect.OffsetMin, Rect.OffsetMax);
        SetOffsets(min with { X = left }, max with { X = -right });
    }

    void SetOffsets(Vector2 min, Vector2 max)
    {
        Rect.SizeDelta = max - min;
        Rect.AnchoredPosition = min + Rect.SizeDelta * Rect.Pivot;
    }
}

/// <summary>The items that one row of a list shows, and the row's place.</summary>
public sealed class CellByRecordInfo(int index)
{
    public readonly List<ICellData> Cells = [];

    /// <summary>The smallest and largest extent among the items.</summary>
    public float MinSize, MaxSize;

    /// <summary>From the beginning of the content, without its margin.</summary>
    public float Position;

    public readonly int Index = index;
}
