using System.Collections;

namespace Tolvix.Game;

/// <summary>The user's move: "play" or "force" with the cards (wire ids) and their set, "ignore" for a pass, "none".</summary>
public delegate void TLMN2InputCallback(string type, int[]? cards, ICardSet? set);

/// <summary>
/// What shows a match. Each routine ends when the event has been shown, and the next one waits for that. The match's state has changed
/// before.
/// </summary>
public interface ITLMN2ActionHandler
{
    /// <summary>Whether the table is still there.</summary>
    bool IsValid { get; }

    /// <summary>The match's routines run on it and end with it.</summary>
    Component Context { get; }

    /// <param name="isResume">A match is running.</param>
    IEnumerator Construct(ITLMN2TableData table, bool isResume);

    void OnGuestChange(string[] guestsIds);
    IEnumerator BackToLobby();

    /// <summary>The user, who has watched, has a seat now.</summary>
    IEnumerator OnJoinSpecificTableAccepted();

    IEnumerator OnWinPokerBetByLeaving(ITLMN2LeavingPlayers players);
    IEnumerator OnPlayerLeaving(ITLMN2LeavingPlayers players);
    IEnumerator OnGameStarted();
    IEnumerator OnPlayerJoinTable(ITLMN2PlayerData player);
    IEnumerator OnStartTurn();

    /// <summary>Asks the user for a move. Calls back once, before it ends.</summary>
    IEnumerator AskInput(TLMN2InputCallback callback);

    /// <summary>Does not show again what <see cref="OnMyPlayerPlayCards_Locally"/> has shown for the same turn.</summary>
    IEnumerator OnPlayerPlayCards(ITLMN2PlayCards playCard);

    IEnumerator OnPlayerPassTurn(ITLMN2PassTurn passTurn);

    /// <summary>Shows the user's move ahead of the server. Nobody waits for it.</summary>
    IEnumerator OnMyPlayerPlayCards_Locally(ITLMN2Turn turn, int[] set, ICardSet cardSet);

    /// <inheritdoc cref="OnMyPlayerPlayCards_Locally"/>
    IEnumerator OnMyPlayerPassTurn_Locally(ITLMN2Turn turn);

    /// <summary>The server has refused what was shown ahead of it: the cards go back to the hand.</summary>
    void OnMyPlayerMove_Refused(ITLMN2Turn turn);

    IEnumerator OnEndRound();
    IEnumerator OnPlayerFinished(ITLMN2PlayerFinish finishedPlayers);
    IEnumerator OnEndGame(ITLMN2GameEndData endData);

    /// <param name="startAt">When the match starts, on the trusted clock.</param>
    IEnumerator CountdownStart(long startAt);

    IEnumerator StopCountdownStart();
    IEnumerator OnPlayerChatted(IChatMessage message);
    IEnumerator OnPlayerDisconnect(ITLMN2PlayerData player);
    IEnumerator OnPlayerReconnect(ITLMN2PlayerData player);

    /// <summary>Ends when the user has taken note.</summary>
    /// <param name="leaveReason">A text key.</param>
    IEnumerator OnTableDestroyed(string leaveReason);

    /// <summary>Calls back once with "yes" when the user is still there; may end before.</summary>
    IEnumerator AskIdleCheck(ITLMN2IdleCheck idle, Action<string> callback);

    /// <summary>Selects these cards (wire ids) in the main player's hand.</summary>
    void SimulateSelectCardPlay(int[] cards);

    IEnumerator OnPokerBetAction(ITLMN2SatPhatData satphat);
    IEnumerator OnRankedUpDown(string userId);
}
