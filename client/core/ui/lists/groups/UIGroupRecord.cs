/*
 * Serves both as a row of cells and as a group's heading; the two Update methods switch between
 * these by activating one of two scene objects. A click on the heading flips the open state,
 * redraws the marks and then raises OnExpandChanged with the group's id and the new state. The
 * next UpdateDataAsExpander overwrites IsExpand with what it is given, so a listener that wants
 * the change to last has to store it.
 */
namespace Tolvix.Core;

/// <summary>A row of a grouped list: either cells, or a group's heading with a button that opens and closes the group.</summary>
public class UIGroupRecord : UIRecord
{
    public event Action<int, bool>? OnExpandChanged;

    /// <summary>Shown with cells.</summary>
    [UIOutlet("Normal")]
    public SceneObject STATE_NORMAL { get; set; } = null!;

    /// <summary>Shown as a heading.</summary>
    [UIOutlet("Heading")]
    public SceneObject STATE_EXPANDER { get; set; } = null!;

    [UIOutlet("Heading", true)]
    public Button? ExpandButton { get; set; }

    /// <summary>Shown while the group is open.</summary>
    [UIOutlet("Opened", true)]
    public SceneObject? STATE_BTN_EXPAND { get; set; }

    /// <summary>Shown while the group is closed.</summary>
    [UIOutlet("Closed", true)]
    public SceneObject? STATE_BTN_COLLAPSE { get; set; }

    [NotAuthored]
    public int GroupId { get; private set; }

    [NotAuthored]
    public bool IsExpand { get; private set; }

    public override void UpdateDataAsRecord(List<ICellData> cellData, Action<UICell, ICellData> raiseCellShowed, bool forceRefresh)
    {
        base.UpdateDataAsRecord(cellData, raiseCellShowed, forceRefresh);
        STATE_NORMAL.SetActive(true);
        STATE_EXPANDER.SetActive(false);
    }

    public virtual void UpdateDataAsExpander(int groupId, bool isExpand)
    {
        GroupId = groupId;
        STATE_NORMAL.SetActive(false);
        STATE_EXPANDER.SetActive(true);
        ShowExpand(isExpand);
        CollectCells();
    }

    protected override void OnStarted()
    {
        if (ExpandButton.Exists()) ExpandButton.Clicked += ExpandButton_OnClick;
    }

    protected override void OnDestroyed()
    {
        if (ExpandButton.Exists()) ExpandButton.Clicked -= ExpandButton_OnClick;
    }

    void ExpandButton_OnClick()
    {
        // After a turn as a heading, a row of cells still holds that heading's GroupId, so a click
        // must not report it.
        if (!STATE_EXPANDER.ActiveSelf) return;
        ShowExpand(!IsExpand);
        OnExpandChanged?.Invoke(GroupId, IsExpand);
    }

    void ShowExpand(bool isExpand)
    {
        // Set before the event is raised, because the click handler passes IsExpand on as the new
        // state.
        IsExpand = isExpand;
        if (STATE_BTN_COLLAPSE.Exists()) STATE_BTN_COLLAPSE.SetActive(!isExpand);
        if (STATE_BTN_EXPAND.Exists()) STATE_BTN_EXPAND.SetActive(isExpand);
    }
}
