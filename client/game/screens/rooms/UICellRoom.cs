/*
 * Shows one casual table in the list: its mode, number, state, name, bet, seats and whether it
 * needs a password. UICellRoomData wraps the table for the list, and Refresh reads it from
 * DataContext and writes all parts of the cell.
 */
namespace Tolvix.Game;

public sealed class UICellRoomData(ITLMN2SimpleTableData tlmn2Match) : BaseCellData
{
    public readonly ITLMN2SimpleTableData tlmn2Match = tlmn2Match;
}

/// <summary>A friends' table.</summary>
public sealed class UICellRoom : UICell
{
    [UIOutlet("@ModeImg")] Image imageMode = null!;
    [UIOutlet("@TextShortId")] Label textShortId = null!;
    [UIOutlet("@TextState")] Label textState = null!;
    [UIOutlet("@TextCount")] Label textCount = null!;
    [UIOutlet("@TextRoomName")] Label textRoomName = null!;
    [UIOutlet("@TextBetLevel")] Label textBetLevel = null!;
    [UIOutlet("@LockIcon")] SceneObject lockIcon = null!;

    /// <summary>Shows instead of the lock.</summary>
    [UIOutlet("Open")] SceneObject openIcon = null!;

    /// <summary>Lies over tables that are busy.</summary>
    [UIOutlet("Veil")] SceneObject veil = null!;

    /// <summary>
    /// The colour of the state text while the table is in its initial state; BusyColor serves for
    /// every other state.
    /// </summary>
    public Color WaitingColor { get; set; }

    public Color BusyColor { get; set; }

    public override void Refresh()
    {
        base.Refresh();
        // Without a table or its settings the cell keeps what it showed before.
        if (DataContext is not UICellRoomData { tlmn2Match: { Settings: { } settings } table }) return;
        var texts = LocalizationManager.I!;
        imageMode.Sprite = VisualConst.I?.GetModeIcon(TLMN2Utils.ToLegacy_GameMode(settings.Mode));
        textShortId.Text = $"{table.NumberId}";
        // Any state other than Initial and Playing reads as ended.
        textState.Text = texts.Get(table.State switch
        {
            TLMN2TableState.Initial => "ROOM_STATUS_WAITING",
            TLMN2TableState.Playing => "ROOM_STATUS_PLAYING",
            _ => "ROOM_STATUS_ENDED",
        });
        textRoomName.Text = settings.Name ?? "";
        textBetLevel.Text = $"{Utils.FormatMoneyBKM(settings.BetAmount.GetQuantity())} {texts.Get("ITEM_SILVER")}";
        textCount.Text = $"{table.CurrentPlayerCount}/{settings.MaxPlayers}";
        // Exactly one of the two icons is on, so both are set each time; a cell given another
        // table would otherwise keep the old one.
        lockIcon.SetActive(settings.IsPrivate());
        openIcon.SetActive(!settings.IsPrivate());
        var isWaiting = table.State == TLMN2TableState.Initial;
        // Covers ended tables as well as those being played.
        veil.SetActive(!isWaiting);
        textState.Color = isWaiting ? WaitingColor : BusyColor;
    }
}
