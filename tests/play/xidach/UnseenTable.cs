/*
 * Lets the client's table logic run without a screen, by giving back routines that end on their
 * first step. Questions are answered with false and the code "timeout", as if the time had run
 * out. Tests derive from it and override the virtual members where they want to decide or to take
 * note of something; the remaining ones do nothing for them.
 */
using System.Collections;

namespace Tolvix.Tests;

/// <summary>A table that nobody looks at: everything is over at once, and questions go unanswered.</summary>
class UnseenTable : IXDActionHandler
{
    /// <summary>
    /// Made on first use and then kept, so routines started on it share one component, and a table
    /// that is not asked for it creates no scene object.
    /// </summary>
    public Component Context => field ??= new SceneObject("Table").Add<Room>();

    public bool IsValid => true;

    public virtual IEnumerator AskTakeLeader(long expiredAt, AsyncAction? cb) => Miss(cb);

    /// <summary>
    /// The callback is invoked during the call, before the returned routine is run. Miss does the
    /// same, but cannot serve here because this callback carries a long.
    /// </summary>
    public virtual IEnumerator AskBet(long expired, long[] bets, AsyncAction<long>? cb)
    {
        cb?.WithCodeStr("timeout").Invoke(false);
        return Nothing();
    }

    public virtual IEnumerator AskInput(IXDPlayerData player, TakeCardInfo? info, AsyncAction? cb) => Miss(cb);

    public virtual IEnumerator OnServerIdleCheck(long startAt, long endAt, AsyncAction? cb) => Miss(cb);

    public virtual IEnumerator OnPlayerLeave(IXDPlayerData[] leavePlayers) => Nothing();
    public virtual IEnumerator OnPlayerBecomeLeader(string playerId, string[] registered, LeaderType reason, AsyncAction? cb) => Nothing();
    /// <summary>
    /// The callback is left alone; that the routine ends is the sign that the showing is over.
    /// </summary>
    public virtual IEnumerator PlayEndGameAndReward(AsyncAction? cb) => Nothing();
    public virtual IEnumerator OnPlayerChatted(IChatMessage message) => Nothing();
    public void OnWalletUpdated(IXDPlayerData[] players) { }
    public IEnumerator Construct(bool newTable, AsyncAction? cb) => Nothing();
    public IEnumerator OnPlayersPromoted(IXDPlayerData[] players) => Nothing();
    public IEnumerator OnGameStarted() => Nothing();
    public IEnumerator Deal(AsyncAction? cb) => Nothing();
    public IEnumerator ResetToWaitingRoom(bool notEnoughPlayers) => Nothing();
    public IEnumerator Cleanup(AsyncAction? cb) => Nothing();
    public IEnumerator OnBeginTurn(IXDPlayerData player, long startAt, long endAt) => Nothing();
    public IEnumerator OnPlayerTakeCard(IXDPlayerData player, Card newCard, AsyncAction? cb) => Nothing();
    public IEnumerator OnPlayerPassTurn(IXDPlayerData player, IXDPlayerData? nextOrderPlayer, IXDPlayerData? nextPlayer, AsyncAction? cb) => Nothing();
    public IEnumerator OnPlayerBet(IXDPlayerData player, long currentBet, AsyncAction? cb) => Nothing();
    public IEnumerator OnPlayerWantToBeLeader(string playerId, string[] cuopCaiPlayerIds) => Nothing();
    public IEnumerator OnPlayerJoined(IXDPlayerData newPlayer) => Nothing();
    public IEnumerator OnPlayerDisconnect(IXDPlayerData[] disconnectedPlayers) => Nothing();
    public IEnumerator OnPlayerReconnect(IXDPlayerData[] reconnectPlayers) => Nothing();
    public IEnumerator OnRegisterLeaveTable(bool isLeaving, bool showToast) => Nothing();

    /// <summary>
    /// The yield makes this an iterator, so callers get a fresh routine each time and not null.
    /// </summary>
    protected static IEnumerator Nothing()
    {
        yield break;
    }

    static IEnumerator Miss(AsyncAction? cb)
    {
        cb?.WithCodeStr("timeout").Invoke(false);
        return Nothing();
    }

    sealed class Room : Component;
}
