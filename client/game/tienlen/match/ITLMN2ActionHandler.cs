using System.Collections;

namespace Tolvix.Game;

/// <summary>The user's move: "play" or "force" with the cards (wire ids) and their set, "ignore" for a pass, "none".</summary>
public delegate void TLMN2InputCallback(string type, int[]? cards, ICardSet? set);

/// <summary>
/// The table that shows a match: here what takes more than the <see cref="View"/>. Each routine ends when the event has been shown, and
/// the next one waits for that. The match's state has changed before.
/// </summary>
public interface ITLMN2ActionHandler
{
    ITLMN2TableView View { get; }

    /// <summary>Whether the table is still there.</summary>
    bool IsValid { get; }

    /// <summary>The match's routines run on it and end with it.</summary>
    Component Context { get; }

    /// <param name="isResume">A match is running.</param>
    IEnumerator Construct(ITLMN2TableData table, bool isResume);

    IEnumerator BackToLobby();
    IEnumerator OnPlayerLeaving(ITLMN2LeavingPlayers players);
    IEnumerator OnGameStarted();
    IEnumerator OnPlayerJoinTable(ITLMN2PlayerData player);

    /// <summary>Asks the user for a move. Calls back once, before it ends.</summary>
    IEnumerator AskInput(TLMN2InputCallback callback);

    IEnumerator OnEndGame(ITLMN2GameEndData endData);

    /// <param name="startAt">When the match starts, on the trusted clock.</param>
    IEnumerator CountdownStart(long startAt);

    IEnumerator StopCountdownStart();

    /// <summary>Ends when the user has taken note.</summary>
    /// <param name="leaveReason">A text key.</param>
    IEnumerator OnTableDestroyed(string leaveReason);

    /// <summary>Selects these cards (wire ids) in the main player's hand.</summary>
    void SimulateSelectCardPlay(int[] cards);
}
