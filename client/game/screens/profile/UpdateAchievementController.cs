/*
 * Keeps two lists in step: the slots of the profile and the medals that the player owns. Each
 * appearance loads MedalData and rebuilds both arrays. A click on an unused medal or on a slot's
 * remove button goes through Put, which changes only these local objects and sets isEdited. The
 * slots' strings are sent, in slot order, when the screen disappears.
 */
namespace Tolvix.Game;

/// <summary>Chooses the medals that the profile shows. They are saved when the screen closes, if anything was changed.</summary>
public sealed class UpdateAchievementController : UIController
{
    bool isEdited;
    UICellUserMedalData[] slots = [];
    UICellUserMedalData[] owned = [];

    [UIOutlet("@CurrentList")] public UICollection CollectionCurrent { get; set; } = null!;

    [UIOutlet("@OwnedList")] public UICollection CollectionOwned { get; set; } = null!;

    /// <summary>
    /// Compares the whole string, season included, so one item with two seasons counts as two
    /// medals.
    /// </summary>
    public bool IsEquiped(string name) => slots.Any(slot => slot.Medal == name);

    public void OnClickRemove(UICellUserMedal cell)
    {
        if (cell.DataContext is not UICellUserMedalData { Medal: not "" } slot) return;
        Put(slot, "");
        // The emptied slot becomes the selected one, so the next owned medal clicked lands in it.
        if (!slot.IsSelected) CollectionCurrent.SelectCell(slot, false);
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        CollectionOwned.OnCellClicked += CollectionOwned_OnCellClicked;
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        CollectionOwned.OnCellClicked -= CollectionOwned_OnCellClicked;
    }

    protected override void OnBeforeAppear()
    {
        base.OnBeforeAppear();
        Prepare().Forget();
    }

    protected override void OnBeforeDisappear()
    {
        base.OnBeforeDisappear();
        if (isEdited) Save([.. slots.Select(static slot => slot.Medal)]).Forget();
        isEdited = false;
    }

    /// <summary>
    /// Touches nothing of the screen, which may be gone before the answer arrives.
    /// </summary>
    static async Task Save(string[] medals)
    {
        var saved = await Busy.While(MedalData.I.EquipMedals(medals));
        if (!saved.IsSuccess) UIToast.I?.Show_LOC(saved.CodeStr ?? "EQUIP_MEDAL_FAILED_EXCEPTION");
    }

    async Task Prepare()
    {
        isEdited = false;
        var load = MedalData.I.Load();
        if (!load.IsDone) await Busy.While(load);
        if (!this.Exists()) return;
        if (MedalData.I.State != DataState.Loaded) UIToast.I?.Show_LOC(MedalData.I.LastCodeStr ?? LangCode.UNKNOWN_ERROR);

        // A list of another length keeps what it has.
        var worn = MedalData.I.GetEquipedMedals_AsStringIds();
        // Gives exactly MedalData.Slots entries: with three slots and one medal "7" worn, they
        // hold "7", "" and "". The selection below falls back to slots[0], so there must be at
        // least one slot.
        slots = [.. Enumerable.Range(0, MedalData.Slots).Select(i => worn.ElementAtOrDefault(i) ?? "")
            .Select(medal => new UICellUserMedalData { Medal = medal, IsUsing = medal != "", OnCkickRemove = OnClickRemove })];
        (Array.Find(slots, static slot => slot.Medal == "") ?? slots[0]).IsSelected = true;
        // IsEquiped looks into slots, so they have to be filled before this.
        owned = [.. MedalData.I.GetMedals().Select(medal => new UICellUserMedalData { Medal = medal.GetEquipName(), IsUsing = IsEquiped(medal.GetEquipName()) })
            .OrderByDescending(static medal => medal.GetItemId())];
        CollectionCurrent.SetData(slots);
        CollectionOwned.SetData(owned);
    }

    void CollectionOwned_OnCellClicked(UICell? cell, ICellData data)
    {
        if (data is not UICellUserMedalData medal || CollectionCurrent.GetSelectedCell() is not UICellUserMedalData slot) return;
        if (IsEquiped(medal.Medal)) UIToast.I?.Show_LOC(slot.Medal == medal.Medal ? "EQUIP_MEDAL_ALREADY_SELECTED" : "EQUIP_MEDAL_ITEM_IN_USE");
        else Put(slot, medal.Medal);
    }

    void Put(UICellUserMedalData slot, string medal)
    {
        var before = slot.Medal;
        (slot.Medal, slot.IsUsing, isEdited) = (medal, medal != "", true);
        CollectionCurrent.ScrollView.GetVisibleCell(slot)?.Refresh();
        // Up to two kinds of entry change: when a slot goes from "7" to "9", the owned "7" loses
        // its mark and "9" gains it.
        foreach (var changed in owned.Where(own => own.Medal == before || own.Medal == medal))
        {
            changed.IsUsing = changed.Medal == medal;
            CollectionOwned.ScrollView.GetVisibleCell(changed)?.Refresh();
        }
    }
}
