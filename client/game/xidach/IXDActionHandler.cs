using System.Collections;

namespace Tolvix.Game;

/// <summary>
/// Shows at the table what happens in the game. Whoever calls a routine waits for its end, so the next thing begins only
/// once this one has been seen. A result that is handed along is always completed; not every caller hands one.
/// </summary>
public interface IXDActionHandler
{
    bool IsValid { get; }

    /// <summary>Routines of the game run on it, and end with the table's scene.</summary>
    Component Context { get; }

    /// <param name="newTable">False for a table where somebody is drawing already.</param>
    IEnumerator Construct(bool newTable, AsyncAction? cb);

    /// <param name="expired">Milliseconds of the trusted clock, as all deadlines here.</param>
    /// <param name="cb">Gets the stake that the user chose; fails with "timeout" or because the user doesn't bet.</param>
    IEnumerator AskBet(long expired, long[] bets, AsyncAction<long>? cb);

    void OnWalletUpdated(IXDPlayerData[] players);

    /// <summary>These take part from now on.</summary>
    IEnumerator OnPlayersPromoted(IXDPlayerData[] players);

    IEnumerator OnGameStarted();

    IEnumerator Deal(AsyncAction? cb);

    IEnumerator ResetToWaitingRoom(bool notEnoughPlayers);

    /// <param name="cb">Succeeds when the user wants to deal; its code is "timeout" when there was no answer.</param>
    IEnumerator AskTakeLeader(long expiredAt, AsyncAction? cb);

    /// <param name="info">Null leaves it to the model what is allowed.</param>
    /// <param name="cb">Succeeds for a hit. Otherwise it is a stand, unless the code is "ignore" (not the user's turn) or "timeout".</param>
    IEnumerator AskInput(IXDPlayerData player, TakeCardInfo? info, AsyncAction? cb);

    /// <summary>Shows all hands, then the money, and clears the table.</summary>
    IEnumerator PlayEndGameAndReward(AsyncAction? cb);

    IEnumerator Cleanup(AsyncAction? cb);

    IEnumerator OnBeginTurn(IXDPlayerData player, long startAt, long endAt);

    IEnumerator OnPlayerTakeCard(IXDPlayerData player, Card newCard, AsyncAction? cb);

    /// <param name="nextOrderPlayer">Who sits next.</param>
    /// <param name="nextPlayer">Who draws next, if anybody does.</param>
    IEnumerator OnPlayerPassTurn(IXDPlayerData player, IXDPlayerData? nextOrderPlayer, IXDPlayerData? nextPlayer, AsyncAction? cb);

    /// <param name="registered">Who wanted to deal.</param>
    IEnumerator OnPlayerBecomeLeader(string playerId, string[] registered, LeaderType reason, AsyncAction? cb);

    IEnumerator OnPlayerBet(IXDPlayerData player, long currentBet, AsyncAction? cb);

    /// <param name="cb">Succeeds when the user is still there.</param>
    IEnumerator OnServerIdleCheck(long startAt, long endAt, AsyncAction? cb);

    IEnumerator OnPlayerChatted(IChatMessage message);

    IEnumerator OnPlayerWantToBeLeader(string playerId, string[] cuopCaiPlayerIds);

    IEnumerator OnPlayerJoined(IXDPlayerData newPlayer);

    /// <summary>Takes the user back to the lobby when the user is among them.</summary>
    IEnumerator OnPlayerLeave(IXDPlayerData[] leavePlayers);

    IEnumerator OnPlayerDisconnect(IXDPlayerData[] disconnectedPlayers);

    IEnumerator OnPlayerReconnect(IXDPlayerData[] reconnectPlayers);

    /// <summary>The user is, or is no longer, to leave when the game ends.</summary>
    IEnumerator OnRegisterLeaveTable(bool isLeaving, bool showToast);
}
