/*
 * Keeps the player's choice in step with a scrolled list. A click, or SelectCell, ends in the
 * private ScrollView_OnClicked, which decides by Mode what changes; Select and Unselect then set
 * the item's IsSelected and the indicator and, if wanted, raise the events. multiItems and
 * singleItem record which items are chosen. From OnStarted to OnDestroyed the Data_ handlers
 * correct that record when the list itself changes; they raise no selection events and leave
 * IsSelected as it is.
 */
namespace Tolvix.Core;

public enum SelectionMode { None, Single, Multi }

/// <summary>Lets the player choose items of the list beside it. The items themselves know whether they are chosen.</summary>
public sealed class UICollection : Component
{
    readonly HashSet<ICellData> multiItems = [];
    ICellData? singleItem;

    // The cell is none while the item is out of sight.
    public event Action<UICell?, ICellData>? OnCellSelected;
    public event Action<UICell?, ICellData>? OnCellUnSelected;

    /// <summary>An item was clicked, whatever that did to the selection.</summary>
    public event Action<UICell?, ICellData>? OnCellClicked;

    /// <summary>The one on this object unless the template says otherwise.</summary>
    public UIScrollView ScrollView { get => field ??= Get<UIScrollView>()!; set; }

    public SelectionMode Mode { get; set; }

    /// <summary>A click on a selected item unselects it.</summary>
    public bool AllowUnSelectCell { get; set; }

    public IUIList<ICellData> DataContext => ScrollView.DataContext;

    /// <summary>Replaces the list. Items that come selected stay so, in single mode only the first.</summary>
    public void SetData(IEnumerable<ICellData> cellData)
    {
        // Needed although Data_OnSet clears too, since that is subscribed only in OnStarted and
        // SetData may come earlier.
        multiItems.Clear();
        singleItem = null;
        try
        {
            // Copied first, because a query that makes its items anew on each run would lose the
            // IsSelected changes below.
            ICellData[] cells = [.. cellData];
            if (Mode == SelectionMode.Single)
                foreach (var other in cells.Where(static cell => cell.IsSelected).Skip(1)) other.IsSelected = false;
            DataContext.Set(cells);
            // Has to follow Set, whose OnSet empties both records through Data_OnSet.
            foreach (var cell in DataContext)
            {
                if (!cell.IsSelected) continue;
                multiItems.Add(cell);
                singleItem = cell;
            }
        }
        catch (Exception exception)
        {
            GameLogger.I.LogException(exception);
        }
    }

    public ICellData[] GetData() => DataContext.ToArray();

    public void RefreshAll() => ScrollView.RefreshAll();

    public ICellData[] GetSelectedCells() => Mode switch
    {
        SelectionMode.Single when singleItem != null => [singleItem],
        SelectionMode.Multi => [.. multiItems],
        _ => [],
    };

    public ICellData? GetSelectedCell() => singleItem;

    /// <summary>Does what a click does, but always takes a selected item's selection away.</summary>
    public void SelectCell(ICellData cell, bool raiseEvent) => ScrollView_OnClicked(ScrollView.GetVisibleCell(cell), cell, raiseEvent, true);

    public void ScrollView_OnClicked(UICell cell, ICellData? data, bool raiseEvent)
    {
        if (data != null) ScrollView_OnClicked(cell, data, raiseEvent, false);
    }

    protected override void OnStarted()
    {
        ScrollView.OnClicked += ScrollView_OnClicked;
        ScrollView.OnCellShowed += ScrollView_OnCellShowed;
        DataContext.OnItemAdded += Data_OnItemAdded;
        DataContext.OnItemRemoved += Data_OnItemRemoved;
        DataContext.OnRemoveRange += Data_OnRemoveRange;
        DataContext.OnItemEdited += Data_OnItemEdited;
        DataContext.OnSet += Data_OnSet;
        DataContext.OnClean += Data_OnClean;
        DataContext.OnAddRange += Data_OnAddRange;
    }

    protected override void OnDestroyed()
    {
        ScrollView.OnClicked -= ScrollView_OnClicked;
        ScrollView.OnCellShowed -= ScrollView_OnCellShowed;
        DataContext.OnItemAdded -= Data_OnItemAdded;
        DataContext.OnItemRemoved -= Data_OnItemRemoved;
        DataContext.OnRemoveRange -= Data_OnRemoveRange;
        DataContext.OnItemEdited -= Data_OnItemEdited;
        DataContext.OnSet -= Data_OnSet;
        DataContext.OnClean -= Data_OnClean;
        DataContext.OnAddRange -= Data_OnAddRange;
        multiItems.Clear();
        DataContext.Clear();
    }

    /// <summary>
    /// With force, SelectCell can take a selection away even where AllowUnSelectCell is off.
    /// Without raiseEvent the state and the indicator still change, but no event is raised,
    /// OnCellClicked included.
    /// </summary>
    void ScrollView_OnClicked(UICell? cell, ICellData data, bool raiseEvent, bool force)
    {
        var canUnselect = force || AllowUnSelectCell;
        switch (Mode)
        {
            case SelectionMode.Multi:
                // Add gives false for an item that is chosen already. Only then is removing it
                // tried, so one click never does both.
                if (multiItems.Add(data)) Select(cell, data, raiseEvent);
                else if (canUnselect && multiItems.Remove(data)) Unselect(cell, data, raiseEvent);
                break;
            case SelectionMode.Single:
                if (singleItem == data && canUnselect)
                {
                    singleItem = null;
                    Unselect(cell, data, raiseEvent);
                    break;
                }
                // With A chosen and B clicked, A is unselected and reports that before B is
                // selected. A may be scrolled out of sight and have no cell.
                if (singleItem != null && singleItem != data) Unselect(ScrollView.GetVisibleCell(singleItem), singleItem, raiseEvent);
                // An item that is already chosen and may not be unselected gets here too, and
                // reports its selection again.
                singleItem = data;
                Select(cell, data, raiseEvent);
                break;
            default:
                // Without a selection mode the item still reports the click as a selection, but
                // IsSelected and the collection's own OnCellSelected stay untouched.
                if (raiseEvent) data.RaiseCellSelected(cell);
                break;
        }
        if (raiseEvent) OnCellClicked?.Invoke(cell, data);
    }

    void Select(UICell? cell, ICellData data, bool raiseEvent)
    {
        // Set before the events, so that listeners see the new state. A cell that gets the item
        // later shows this value, so the change also works with no cell at hand.
        data.IsSelected = true;
        cell?.ShowIndicator(true);
        if (!raiseEvent) return;
        data.RaiseCellSelected(cell);
        OnCellSelected?.Invoke(cell, data);
    }

    void Unselect(UICell? cell, ICellData data, bool raiseEvent)
    {
        data.IsSelected = false;
        cell?.ShowIndicator(false);
        if (!raiseEvent) return;
        data.RaiseCellUnSelected(cell);
        OnCellUnSelected?.Invoke(cell, data);
    }

    void ScrollView_OnCellShowed(UICell cell, ICellData data)
    {
        if (Mode != SelectionMode.None) cell.ShowIndicator(data.IsSelected);
    }

    void Data_OnItemAdded(ICellData item)
    {
        if (!item.IsSelected) return;
        if (Mode == SelectionMode.Multi) multiItems.Add(item);
        if (Mode == SelectionMode.Single) singleItem = item;
    }

    void Data_OnAddRange(IEnumerable<ICellData> items)
    {
        if (Mode == SelectionMode.Multi) multiItems.UnionWith(items.Where(static item => item.IsSelected));
        // A recorded selection stays; otherwise the first selected newcomer becomes it.
        if (Mode == SelectionMode.Single) singleItem ??= items.FirstOrDefault(static item => item.IsSelected);
    }

    void Data_OnItemEdited(int index, ICellData newItem, ICellData oldItem)
    {
        // The old item goes first: when an item was changed in place and is passed as both old and
        // new, the reverse order would drop its selection.
        multiItems.Remove(oldItem);
        if (singleItem == oldItem) singleItem = null;
        Data_OnItemAdded(newItem);
    }

    void Data_OnItemRemoved(int index, ICellData item)
    {
        multiItems.Remove(item);
        if (singleItem == item) singleItem = null;
    }

    void Data_OnRemoveRange(int index, int count, IEnumerable<ICellData> items)
    {
        // Each call gets the first place of the range, which does not matter because the handler
        // goes by the item alone.
        foreach (var item in items) Data_OnItemRemoved(index, item);
    }

    void Data_OnSet(IEnumerable<ICellData> items) => Data_OnClean();

    void Data_OnClean()
    {
        multiItems.Clear();
        singleItem = null;
    }
}
