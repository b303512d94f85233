namespace Tolvix.Core;

/// <summary>One item of a recycled list. Views come and go with the scrolling; this stays.</summary>
public interface ICellData
{
    int UniqueId { get; set; }

    /// <summary>Means something in grouped lists only.</summary>
    int GroupId { get; set; }

    /// <summary>An invisible item takes no room, and a list of such items counts as empty.</summary>
    bool IsCellVisible { get; set; }

    event EventHandler<UICellEventArgs>? OnCellSelected;

    event EventHandler<UICellEventArgs>? OnCellUnSelected;

    bool IsSelected { get; set; }

    /// <summary>The item's extent along the scroll axis, in lists whose rows differ in size.</summary>
    float CellSize { get; set; }

    string DebugName { get; }

    void RaiseCellSelected(UICell? cell);

    void RaiseCellUnSelected(UICell? cell);
}

/// <param name="cell">The view that shows the item just now, if any.</param>
public sealed class UICellEventArgs(ICellData data, UICell? cell) : EventArgs
{
    public readonly UICell? Cell = cell;
    public readonly ICellData Data = data;
}

/// <summary>What the items of all lists derive from.</summary>
public class BaseCellData : ICellData
{
    public virtual int UniqueId { get; set; }

    public virtual int GroupId { get; set; }

    public virtual bool IsCellVisible { get; set; } = true;

    public virtual event EventHandler<UICellEventArgs>? OnCellSelected;

    public virtual event EventHandler<UICellEventArgs>? OnCellUnSelected;

    public virtual bool IsSelected { get; set; }

    public virtual float CellSize { get; set; }

    public virtual string DebugName => "";

    public virtual void RaiseCellSelected(UICell? cell) => OnCellSelected?.Invoke(this, new UICellEventArgs(this, cell));

    public virtual void RaiseCellUnSelected(UICell? cell) => OnCellUnSelected?.Invoke(this, new UICellEventArgs(this, cell));
}
