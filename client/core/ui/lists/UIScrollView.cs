namespace Tolvix.Core;

/// <summary>
/// A list on the screen. Fill <see cref="DataContext"/> and the view follows; it has only as many cells as can be seen.
/// </summary>
public abstract class UIScrollView : UIResolver
{
    protected const float NoJump = -1;

    readonly List<UICell> visibleCells = [];
    readonly Action<UICell, ICellData?> onCellClicked;
    bool isEmpty;

    protected UIScrollView() => onCellClicked = Cell_OnClicked;

    /// <summary>The last value says whether listeners of the selection are to be told.</summary>
    public event Action<UICell, ICellData?, bool>? OnClicked;

    /// <summary>A cell got an item, or shows it still after the list was laid out.</summary>
    public event Action<UICell, ICellData>? OnCellShowed;

    /// <summary>What every cell is copied from.</summary>
    [UIOutlet("Cell")]
    public UICell CellTemplate { get; set; } = null!;

    public bool HideTemplate { get; set; } = true;

    /// <summary>Moves the rows; the one on or below this object unless the template says otherwise.</summary>
    public ScrollArea ScrollRect { get; set; } = null!;

    /// <summary>Shown while there is nothing in the list.</summary>
    [UIOutlet("Empty", true)]
    public SceneObject? EmptyIndicator { get; set; }

    /// <summary>Where unused cells wait.</summary>
    public SceneObject? CacheTransform { get; set; }

    [NotAuthored]
    public bool IsInitialized { get; set; }

    public IUIList<ICellData> DataContext => DataSet;

    public RectTransform ContentRect => ScrollRect.Content!.Rect;

    public RectTransform Viewport => ScrollRect.Rect;

    protected UIList<ICellData> DataSet { get; } = new();

    protected QuickPool<UICell> CellPool { get; private set; } = null!;

    /// <summary>A position, 0 to 1, that waits for the list to start.</summary>
    protected float JumpToNormalize { get; private set; } = NoJump;

    public virtual void JumpTo(float normalPosition) => JumpToNormalize = Math.Clamp(normalPosition, 0, 1);

    /// <summary>The cell that shows this very item.</summary>
    public virtual UICell? GetVisibleCell(ICellData data)
    {
        foreach (var cell in visibleCells)
            if (ReferenceEquals(cell.DataContext, data) && IsInUse(cell)) return cell;
        return null;
    }

    public UICell[] GetVisibleCells() => [.. visibleCells];

    public void RefreshAll()
    {
        foreach (var cell in GetVisibleCells()) cell.Refresh();
    }

    /// <summary>Nobody reads that there is nothing while the server is still being asked.</summary>
    public void ShowEmptyIndicator(bool show)
    {
        isEmpty = show;
        if (!show && EmptyIndicator.Exists()) EmptyIndicator.SetActive(false);
    }

    protected abstract void UIList_OnItemAdded(ICellData cell);
    protected abstract void UIList_OnItemEdited(int index, ICellData newCell, ICellData oldCell);
    protected abstract void UIList_OnItemRemoved(int index, ICellData cell);
    protected abstract void UIList_AddRange(IEnumerable<ICellData> cells);
    protected abstract void UIList_Clean();
    protected abstract void UIList_OnSet(IEnumerable<ICellData> cells);
    protected abstract void UIList_OnRemoveRange(int index, int count, IEnumerable<ICellData> cells);

    /// <summary>The last chance to settle sizes before the first cell is made.</summary>
    protected virtual void OnStartBeforeSpawn() { }

    protected void RaiseOnCellShowed(UICell cell, ICellData data) => OnCellShowed?.Invoke(cell, data);

    protected override void OnCreated()
    {
        ScrollRect ??= Host.GetInChildren<ScrollArea>(true) ?? throw new InvalidOperationException($"{Host.Path} has no scroll area");
        CellTemplate.Host.SetActive(false);
        if (!CacheTransform.Exists()) CacheTransform = new SceneObject("$cacheTransform", Host, false);
        CellPool = new QuickPool<UICell>(CellTemplate, ScrollRect.Content!, 0, CacheTransform);
        GlobalCoroutine.I.StartCoroutine(CellPool.Initialize(20, null, HideTemplate));
    }

    protected override void OnStarted()
    {
        CellPool.OnCreatedItemT += OnPoolCreated;
        CellPool.OnCollectedItemT += OnPoolCollected;
        DataSet.OnItemAdded += UIList_OnItemAdded;
        DataSet.OnItemRemoved += UIList_OnItemRemoved;
        DataSet.OnRemoveRange += UIList_OnRemoveRange;
        DataSet.OnItemEdited += UIList_OnItemEdited;
        DataSet.OnClean += UIList_Clean;
        DataSet.OnSet += UIList_OnSet;
        DataSet.OnAddRange += UIList_AddRange;
        OnStartBeforeSpawn();
        IsInitialized = true;
        UIList_AddRange(DataSet);
    }

    protected override void OnActivated()
    {
        ShowEmptyIndicator(false);
        GlobalCoroutine.I.WaitForFrames(2, () =>
        {
            if (this.Exists()) ShowEmptyIndicator(!DataSet.Exists(static cell => cell.IsCellVisible));
        });
    }

    protected override void OnLateUpdate()
    {
        ShowChanges();
        if (isEmpty && EmptyIndicator is { ActiveSelf: false } && EmptyIndicator.Exists() && UIManager.I?.IsUIWaitingActive() != true) EmptyIndicator.SetActive(true);
    }

    protected override void OnDestroyed()
    {
        CellPool.OnCreatedItemT -= OnPoolCreated;
        CellPool.OnCollectedItemT -= OnPoolCollected;
        DataSet.OnItemAdded -= UIList_OnItemAdded;
        DataSet.OnItemRemoved -= UIList_OnItemRemoved;
        DataSet.OnRemoveRange -= UIList_OnRemoveRange;
        DataSet.OnItemEdited -= UIList_OnItemEdited;
        DataSet.OnClean -= UIList_Clean;
        DataSet.OnSet -= UIList_OnSet;
        DataSet.OnAddRange -= UIList_AddRange;
    }

    /// <summary>Draws the cells that got other items, so that none is seen with its old one.</summary>
    protected void ShowChanges()
    {
        // A cell may change the list while it shows its item.
        for (var i = 0; i < visibleCells.Count; i++) visibleCells[i].ShowChanges();
    }

    void OnPoolCreated(UICell cell)
    {
        cell.OnProvide();
        cell.ShowIndicator(false);
        visibleCells.Add(cell);
        cell.OnClicked += onCellClicked;
    }

    void OnPoolCollected(UICell cell)
    {
        cell.OnCollect();
        cell.ShowIndicator(false);
        visibleCells.Remove(cell);
        cell.OnClicked -= onCellClicked;
    }

    void Cell_OnClicked(UICell cell, ICellData? data) => OnClicked?.Invoke(cell, data, true);

    // Rows that scrolled away keep their cells, with whatever those showed last.
    bool IsInUse(UICell cell)
    {
        for (var at = cell.Host; at != null && at != ScrollRect.Content; at = at.Parent)
            if (!at.ActiveSelf) return false;
        return true;
    }
}
