/*
 * Holds the outcome of a move or of players finishing, as TLMN2TableData reports it: a refused
 * move carries only Error, while an accepted one leaves it null and names the turn and round from
 * before the move.
 */
namespace Tolvix.Game;

class TLMN2PlayTurnImpl : ITLMN2PlayTurn
{
    public string? Error { get; init; }
    public ITLMN2PlayerData? Actor { get; init; }
    public ITLMN2Turn? Turn { get; init; }
    public ITLMN2Round? Round { get; init; }
    public IChatHeoPenalty? Penalty { get; init; }
    /// <summary>
    /// Set by Apply after the move is built, and left null without a penalty.
    /// </summary>
    public Dictionary<string, ItemChangeGroup>? PlayerItemChanges { get; set; }
}

sealed class TLMN2PassTurnImpl : TLMN2PlayTurnImpl, ITLMN2PassTurn
{
    public string? HuongSaiPlayerId { get; init; }

    public string? GetHuongSaiPlayerId() => HuongSaiPlayerId;
}

sealed class TLMN2PlayCardsImpl : TLMN2PlayTurnImpl, ITLMN2PlayCards
{
    public ICardSet? CardSet { get; init; }
    public int[] OriginalCardsIds { get; init; } = [];
    public string[]? AutoSkipPlayerIds { get; init; }

    public bool IsAutoSkip(string? userId) => AutoSkipPlayerIds?.Contains(userId) == true;
}

sealed record PlayerFinishImpl(ITLMN2PlayerData[] NewFinishedPlayers, ITLMN2PlayerData[] AllFinishedPlayers) : ITLMN2PlayerFinish;
