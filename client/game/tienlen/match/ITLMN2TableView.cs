using System.Collections;

namespace Tolvix.Game;

/// <summary>Shows what happens at a table. The same holds for each routine as for those of <see cref="ITLMN2ActionHandler"/>.</summary>
public interface ITLMN2TableView
{
    void OnGuestChange(string[] guestsIds);

    /// <summary>The user, who has watched, has a seat now.</summary>
    IEnumerator OnJoinSpecificTableAccepted();

    IEnumerator OnWinPokerBetByLeaving(ITLMN2LeavingPlayers players);
    IEnumerator OnStartTurn();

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
    IEnumerator OnPlayerChatted(IChatMessage message);
    IEnumerator OnPlayerDisconnect(ITLMN2PlayerData player);
    IEnumerator OnPlayerReconnect(ITLMN2PlayerData player);

    /// <summary>Calls back once with "yes" when the user is still there; may end before.</summary>
    IEnumerator AskIdleCheck(ITLMN2IdleCheck idle, Action<string> callback);

    IEnumerator OnPokerBetAction(ITLMN2SatPhatData satphat);
    IEnumerator OnRankedUpDown(string userId);
}
