namespace Tolvix.Core;

/// <summary>
/// The view of a list's item. Lists have a few of them and give them other items while the player scrolls, so a cell
/// shows everything about its item in <see cref="Refresh"/> and keeps nothing of its own.
/// </summary>
public class UICell : UIResolver
{
    readonly Action onClicked;
    ulong counter = 1;
    ulong lastCounter;
    ICellData? dataContext;

    public UICell() => onClicked = OnCellClicked;

    public event Action<UICell, ICellData?>? OnClicked;

    /// <summary>Reports the cell as clicked; the cell itself when it is a button.</summary>
    public Button? SelectButton { get; set; }

    /// <summary>Shown while the item is selected.</summary>
    [UIOutlet("Selected", true)]
    public SceneObject? SelectIndicator { get; set; }

    [NotAuthored]
    public ICellData? DataContext
    {
        get => dataContext;
        set
        {
            dataContext = value;
            counter++;
        }
    }

    /// <summary>Without force the cell keeps its item and only shows anew whether that is selected.</summary>
    public virtual void SetDataContext(ICellData? dataContext, bool forceRefresh)
    {
        if (forceRefresh) DataContext = dataContext;
        else ShowSelection();
    }

    public void ShowIndicator(bool visible)
    {
        if (SelectIndicator.Exists()) SelectIndicator.SetActive(visible);
    }

    /// <summary>
    /// Draws the item, once after all changes of a frame. It may come before the start call, so what it needs is made in
    /// <see cref="Component.OnCreated"/>.
    /// </summary>
    public virtual void Refresh() => ShowSelection();

    /// <summary>The list takes the cell into use.</summary>
    public virtual void OnProvide() { }

    /// <summary>The list needs the cell no more for now.</summary>
    public virtual void OnCollect() { }

    public void OnCellClicked() => OnClicked?.Invoke(this, dataContext);

    protected override void OnCreated() => SelectButton ??= Get<Button>();

    protected override void OnActivated()
    {
        if (SelectButton.Exists()) SelectButton.Clicked += onClicked;
    }

    protected override void OnDeactivated()
    {
        if (SelectButton.Exists()) SelectButton.Clicked -= onClicked;
    }

    protected override void OnUpdate() => ShowChanges();

    internal void ShowChanges()
    {
        if (lastCounter == counter) return;
        lastCounter = counter;
        Refresh();
    }

    void ShowSelection() => ShowIndicator(dataContext?.IsSelected ?? false);
}
