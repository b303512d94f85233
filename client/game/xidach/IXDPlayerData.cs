namespace Tolvix.Game;

/// <summary>Somebody at a Xi Dach table.</summary>
public interface IXDPlayerData
{
    string Id { get; }

    /// <summary>The seat, from 0.</summary>
    int Order { get; }

    /// <summary>The signed-in user.</summary>
    bool IsMainPlayer { get; }

    /// <summary>Leaves when this game ends.</summary>
    bool IsLeaving { get; }

    string? LeaveReason { get; }

    /// <summary>Sits at the table but takes no part in this game.</summary>
    bool IsGuest { get; }

    IPublicProfile? Profile { get; set; }
    XDPlayerState State { get; }

    /// <summary>Null before there are any. Those that the user may not see are face down.</summary>
    IReadOnlyList<Card>? Cards { get; }

    long CurrentBet { get; }

    /// <summary>The dealer.</summary>
    bool IsLeader { get; }

    bool IsDisconnected { get; }

    /// <summary>Milliseconds of the trusted clock.</summary>
    long TurnStartAt { get; }

    /// <inheritdoc cref="TurnStartAt"/>
    long TurnTimeoutAt { get; }

    /// <summary>What this game brought, once it is settled.</summary>
    IItemChange[]? WinLose { get; }

    /// <summary>Takes the server's verdict on the hand.</summary>
    void SetPointInfo(XDPointInfo? info);

    void ResetToWaitingRoom();
    void WaitForCuopCai();
    void OnStartGame(IEnumerable<Card>? cards);

    /// <summary>Whether it is the player's turn and the hand can take another card.</summary>
    bool CanDealMore();

    void OnPlayerBet(long currentBet);
    void OnCardDealed(Card? card);
    void StartTurn(long startedAt, long expired);
    void EndTurnAndFinish();

    /// <summary>Shows the whole hand; no cards leave it as it is.</summary>
    void OnUnMaskAllCards(IReadOnlyCollection<Card>? cards);

    void OnWinLoseRewards(IItemChange[]? items);

    /// <param name="points">0 while the hand can't be judged.</param>
    /// <param name="isAutoWin">The hand wins without a turn.</param>
    void GetPoints(out int points, out XDSetKind kind, out bool isAutoWin);

    void SetLeader(bool isLeader);
    void OnDisconnect();
    void OnReconnect();
    void OnRegisterLeaveTable(bool isLeaving);
    void OnLeaved(string reason);

    void LogPlayerState(string context);
}
