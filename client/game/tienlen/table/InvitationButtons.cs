namespace Tolvix.Game;

/// <summary>
/// The buttons by which a table fills: its leader asks friends to the empty places, and who watches takes one.
/// </summary>
public sealed class InvitationButtons : UIResolver
{
    /// <summary>One for each place that a friend could take.</summary>
    public IButton[] Buttons { get; set; } = [];

    /// <summary>Asks somebody to come while a match runs, and to take a free place for the next one.</summary>
    [UIOutlet("@[Button] InviteGuest")] public Button BtnInviteGuest { get; set; } = null!;

    /// <summary>Takes a free place at the table that is watched.</summary>
    [UIOutlet("@[Button] Join")] public Button BtnGuestJoin { get; set; } = null!;

    static ITLMN2TableData? Table => TLMN2GameSceneComponents.TLMN2?.Data;

    /// <summary>Shows the places' buttons to a leader who may ask somebody.</summary>
    public void OnRoomPlayersChanged(bool isLeader)
    {
        var canInvite = isLeader && Table?.CanManualInvite() == true;
        // Two sit face to face.
        foreach (var button in Buttons) button.Button.Host.SetActive(canInvite && !button.Slot.Host.ActiveSelf && (Table!.Settings.MaxPlayers > 2 || button.Slot.LocateOnTable == 2));
        BtnInviteGuest.Host.SetActive(Table?.CanInviteGuest() == true);
    }

    public void HidePromoteButton() => BtnGuestJoin.Host.SetActive(false);

    public void ShowPomoteButton() => BtnGuestJoin.Host.SetActive(Table is { Settings.IsReplay: false });

    protected override void OnCreated()
    {
        HidePromoteButton();
        OnRoomPlayersChanged(false);
    }

    protected override void OnStarted()
    {
        BtnGuestJoin.Clicked += Join;
        BtnInviteGuest.Clicked += Invite;
        foreach (var button in Buttons) button.Button.Clicked += Invite;
    }

    static void Invite()
    {
        if (Table is { } table && (table.CanManualInvite() || table.CanInviteGuest())) UIManager.I?.Show<SearchFriendController>();
    }

    static void Join()
    {
        if (Table is not { } table || !table.CanJoinFromGuest()) return;
        TLMN2Data.I.JoinSpecificTable(new() { category = table.Settings.Category, tableId = table.Id, password = table.Settings.Password }).Forget();
    }

    /// <summary>The button of a place.</summary>
    [Authored]
    public sealed class IButton
    {
        public Button Button { get; set; } = null!;

        public PlayerViewBase Slot { get; set; } = null!;
    }
}
