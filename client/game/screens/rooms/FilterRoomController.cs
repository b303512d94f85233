/*
 * Edits the RoomFilter of the open FriendModeController. The toggles are set from its filter
 * before each appearance, and nothing is applied until a button is pressed: one builds a new
 * filter from the toggles, the other takes an empty one, and both close the screen.
 */
namespace Tolvix.Game;

/// <summary>Chooses which friends' tables are shown, and in which order.</summary>
public sealed class FilterRoomController : UIController
{
    [UIOutlet("@[Button] Filter")] Button btnFilter = null!;
    [UIOutlet("@[Button] Reset Filter")] Button btnReset = null!;
    [UIOutlet("@[Toggle] LowToHight")] Toggle lowToHight = null!;
    [UIOutlet("@[Toggle] HightToLow")] Toggle hightToLow = null!;
    [UIOutlet("@[Toggle] DemLa")] Toggle demLa = null!;
    [UIOutlet("@[Toggle] 1234")] Toggle basic = null!;
    [UIOutlet("@[Toggle] NhatAnTat")] Toggle nhatAnTat = null!;
    [UIOutlet("@[Toggle] Solo")] Toggle solo = null!;
    [UIOutlet("@[Toggle] Squad")] Toggle squad = null!;

    protected override void OnStarted()
    {
        base.OnStarted();
        // If both order toggles are on, the lowest bet comes first; if neither is, Order is 0 and
        // the tables stay as they come.
        btnFilter.Clicked += () => Choose(new()
        {
            Order = lowToHight.IsOn ? 1 : hightToLow.IsOn ? -1 : 0,
            Modes = Chosen((basic, GameMode.Basic), (demLa, GameMode.CardCount), (nhatAnTat, GameMode.NhatAnTat)),
            Seats = Chosen((solo, 2), (squad, 4)),
        });
        btnReset.Clicked += () => Choose(new());
    }

    protected override void OnBeforeAppear()
    {
        base.OnBeforeAppear();
        var filter = FriendModeController.Instance?.Filter ?? new();
        lowToHight.IsOn = filter.Order > 0;
        hightToLow.IsOn = filter.Order < 0;
        demLa.IsOn = filter.Modes.Contains(GameMode.CardCount);
        basic.IsOn = filter.Modes.Contains(GameMode.Basic);
        nhatAnTat.IsOn = filter.Modes.Contains(GameMode.NhatAnTat);
        solo.IsOn = filter.Seats.Contains(2);
        squad.IsOn = filter.Seats.Contains(4);
    }

    /// <summary>
    /// Keeps the values whose toggle is on: solo on and squad off gives [2]. With none on the
    /// result is empty, which RoomFilter takes as no restriction.
    /// </summary>
    static T[] Chosen<T>(params (Toggle Toggle, T Value)[] options) => [.. options.Where(static option => option.Toggle.IsOn).Select(static option => option.Value)];

    void Choose(RoomFilter filter)
    {
        // The setter redraws the list at once, without a new fetch.
        if (FriendModeController.Instance is { } rooms) rooms.Filter = filter;
        HideThis();
    }
}
