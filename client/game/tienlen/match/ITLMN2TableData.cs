using static Tolvix.Protocol.TLMN2Modals;

namespace Tolvix.Game;

/// <summary>The table that the user is at, as far as it has been shown.</summary>
public interface ITLMN2TableData
{
    ITime TrustedTime { get; }

    /// <summary>Whose hand lies open: the signed-in user, or whom a replay follows.</summary>
    string MainPlayerId { get; }

    string? Id { get; }
    int NumberId { get; }
    string? GameId { get; }

    /// <summary>A <see cref="TLMN2TableState"/>.</summary>
    string? State { get; }

    ITLMN2Turn? CurrentTurn { get; }
    ITLMN2Round? CurrentRound { get; }

    /// <summary>Null for somebody who watches.</summary>
    ITLMN2PlayerData? MainPlayer { get; }

    ITLMN2TableSetting Settings { get; }

    /// <summary>How the last match ended.</summary>
    ITLMN2GameEndData? EndData { get; }

    ITLMN2SatPhatData? SatPhatData { get; }

    /// <summary>By seat.</summary>
    ITLMN2PlayerData[] GetPlayers();

    /// <summary>Those who don't only watch.</summary>
    ITLMN2PlayerData[] GetPartyPlayers();

    ITLMN2PlayerData? GetPlayerById(string? id);
    string[] GetGuestIds();
    bool IsGuest(string? id);

    // What the main player is offered.

    bool CanStartGame();
    bool GetKickButtonVisibility(string? userId);
    bool CanManualInvite();

    /// <summary>Whether the user may ask friends to a table where a match runs, because there is a place for the next one.</summary>
    bool CanInviteGuest();
    bool CanJoinFromGuest();
    bool CanChangePlayerVisualOrder();

    // What happens at the table.

    void OnPlayerJoinTable(ITLMN2PlayerData player);
    void OnLeaveTableAccepted(string? userId, bool leaveNow);
    void OnCancelLeaveAccepted(string? userId);

    /// <summary>Clears the seats, and tells each who left by them.</summary>
    void OnPlayerLeaving(ITLMN2LeavingPlayers leavingPlayers);

    void OnWinPokerBetByLeaving(ITLMN2LeavingPlayers leavingPlayers);
    void OnGuestLeaving(ITLMN2LeavingGuests leavingGuests);

    /// <summary>Takes over what is known of the table that the user has watched until now.</summary>
    void JoinSpecificTable(ITLMN2TableData watched);

    void JoinNormalTable(JoinNormalTableOutput joined);
    void OnGameStarted(GameStarted_Emit started);

    /// <summary>Shows everybody's balances as the deal told them.</summary>
    void UpdateWalletCache();

    void OnGameResume(TableInfo info);

    /// <summary>Changes nothing when the pass does not fit, and says why.</summary>
    ITLMN2PassTurn OnPassTurn(PassTurnEmit pass);

    /// <inheritdoc cref="OnPassTurn"/>
    ITLMN2PlayCards OnPlayCards(PlayCardsEmit play);

    void OnStartTurn(ManualStartTurnEmit start);
    ITLMN2PlayerFinish OnPlayerFinished(ITLMN2ScoreBoardData? scoreBoard);
    void OnEndGame(ITLMN2GameEndData endData);
    ITLMN2PlayerData? OnPlayerDisconnect(string? playerId);
    ITLMN2PlayerData? OnPlayerReconnect(string? id);
    void OnPokerBetAction(SatPhat_PokerBetAction_Emit bet);
    void OnCountdownStart(GameCountdownStartEmit countdown);
    void OnRankedUpDown(RankedTournamentRankUpDown_Emit change);
}

/// <summary>A move that has been applied, or why it could not be.</summary>
public interface ITLMN2PlayTurn
{
    /// <summary>A text key; null when the move was applied. With an error nothing else is there.</summary>
    string? Error { get; }

    ITLMN2PlayerData? Actor { get; }

    /// <summary>The turn that the move ended.</summary>
    ITLMN2Turn? Turn { get; }

    /// <summary>The round as it was before.</summary>
    ITLMN2Round? Round { get; }

    /// <summary>What a chop cost.</summary>
    IChatHeoPenalty? Penalty { get; }

    /// <summary>The same by player.</summary>
    Dictionary<string, ItemChangeGroup>? PlayerItemChanges { get; set; }
}

public interface ITLMN2PassTurn : ITLMN2PlayTurn
{
    /// <inheritdoc cref="PassTurnEmit.huongSaiPlayerId"/>
    string? GetHuongSaiPlayerId();
}

public interface ITLMN2PlayCards : ITLMN2PlayTurn
{
    ICardSet? CardSet { get; }

    /// <summary>As they came.</summary>
    int[] OriginalCardsIds { get; }

    /// <inheritdoc cref="PlayCardsEmit.skipPlayerIds"/>
    string[]? AutoSkipPlayerIds { get; }

    bool IsAutoSkip(string? userId);
}

public interface ITLMN2PlayerFinish
{
    ITLMN2PlayerData[] NewFinishedPlayers { get; }
    ITLMN2PlayerData[] AllFinishedPlayers { get; }
}
