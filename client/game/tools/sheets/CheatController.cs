/*
 * Opens the sheets as a casual table with a fixed stake. The chosen look is not in the request:
 * OpenTable leaves it in a static field, from which TakeBackground hands it out once.
 */
namespace Tolvix.Game;

/// <summary>Card sheets for Tien Len.</summary>
public sealed class CheatController : BaseCheatController
{
    internal const string Key = "PLAYER_CHEAT_CARDS";

    const long Stake = 1000;

    static string? background;

    protected override int MaxCardsAllowed => CardSheet.TienLenHand;

    protected override string SaveKey => Key;

    /// <summary>The look of the test table that opens now, if one was chosen.</summary>
    public static string? TakeBackground()
    {
        var taken = background;
        background = null;
        return taken;
    }

    protected override void OpenTable(int[][][][] sheets)
    {
        // Set before the table is created, so that it can be taken while that opens; null also
        // clears a look nobody took.
        background = ChosenBackground;
        TLMN2GameSpawner.CreateCasualGame(new TLMN2Modals.CreateTestTableInput
        {
            category = TLMN2Category.Casual, mode = TLMN2Mode.Normal, betAmount = Stake, currency = "silver",
            name = LocalizationManager.I!.Get("STAFF_SHEET_TABLE"), maxPlayers = CardSheet.TienLenSeats, sheets = sheets,
        }, 0);
    }
}
