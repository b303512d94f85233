using Newtonsoft.Json;

namespace Tolvix.Protocol;

public interface ITLMN2Turn
{
    /// <summary>A move must name it.</summary>
    int Id { get; }

    bool Locked { get; }
    long StartTimestamp { get; }
    long EndTimestamp { get; }

    /// <summary>The first at a new table, which must play the lowest card.</summary>
    bool IsFirstTurnOnFreshTable { get; set; }

    bool IsHuongSaiInput { get; set; }
    bool HasMainActor();
    string? GetMainActor();
    bool IsMainActor(string? userId);

    /// <summary>Whether that player may play now, in turn or out of it.</summary>
    bool IsActor(string? userId);

    /// <summary>The turn is there only so that some may chop, and that player is one of them.</summary>
    bool IsExtendedForTakenTurn(string? userId);

    /// <summary>It is another's turn, and that player may chop.</summary>
    bool IsInjectedForTakenTurn(string? userId);

    /// <summary>Whether that player may only chop.</summary>
    bool IsForceTakenInput(string? userId);

    bool CanPlayTurnLocally();
}

public interface ITLMN2Round
{
    string[]? UserIds { get; }

    /// <summary>Who put down what lies on the table.</summary>
    string? LastPlayerId { get; }

    SetKind LastSetKind { get; }
    int[]? LastCards { get; }

    /// <summary>Set by set.</summary>
    int[][]? PlayedCards { get; }

    /// <summary>What there is to beat; null on an empty table.</summary>
    ICardSet? GetLastPlayedSet(string? ownerId);
}

/// <summary>Money that a chop has moved.</summary>
public interface IChatHeoPenalty;

/// <summary>A move as a recorded match shows it.</summary>
public interface IMatchHistoryInput
{
    string? GetOwner();

    /// <summary><see cref="SetKind.Any"/> for a pass.</summary>
    SetKind GetInputKind();

    int[] GetInputLegacyCards();
}

public static partial class TLMN2Modals
{
    public sealed class TurnData : ITLMN2Turn
    {
        public int id;

        /// <summary>Whose turn it is. Empty when only <see cref="specialPlayerIds"/> may act.</summary>
        public string? playerId;

        /// <summary>Those who may chop out of turn.</summary>
        public string[]? specialPlayerIds;

        public bool locked;
        public long startTimestamp, endTimestamp;
        public bool huongSaiBtn;

        [JsonIgnore] public bool IsFirstTurnOnFreshTable { get; set; }

        int ITLMN2Turn.Id => id;
        bool ITLMN2Turn.Locked => locked;
        long ITLMN2Turn.StartTimestamp => startTimestamp;
        long ITLMN2Turn.EndTimestamp => endTimestamp;
        bool ITLMN2Turn.IsHuongSaiInput { get => huongSaiBtn; set => huongSaiBtn = value; }

        public bool HasMainActor() => !string.IsNullOrEmpty(playerId);

        public string? GetMainActor() => playerId;

        public bool IsMainActor(string? userId) => playerId == userId;

        public bool IsActor(string? userId) => IsMainActor(userId) || specialPlayerIds?.Contains(userId) == true;

        public bool IsExtendedForTakenTurn(string? userId) => !HasMainActor() && IsActor(userId);

        public bool IsInjectedForTakenTurn(string? userId) => HasMainActor() && IsActor(userId) && !IsMainActor(userId);

        public bool IsForceTakenInput(string? userId) => IsInjectedForTakenTurn(userId) || IsExtendedForTakenTurn(userId);

        public bool CanPlayTurnLocally() => specialPlayerIds is not { Length: > 0 };
    }

    public sealed class RoundData : ITLMN2Round
    {
        public string[]? userIds;
        public string? lastPlayerId;

        /// <summary>Travels as a number.</summary>
        public SetKind lastSetKind;

        public int[]? lastCards;

        /// <summary>Empty when the round is over.</summary>
        public int[][]? playedCards;

        string[]? ITLMN2Round.UserIds => userIds;
        string? ITLMN2Round.LastPlayerId => lastPlayerId;
        SetKind ITLMN2Round.LastSetKind => lastSetKind;
        int[]? ITLMN2Round.LastCards => lastCards;
        int[][]? ITLMN2Round.PlayedCards => playedCards;

        public ICardSet? GetLastPlayedSet(string? ownerId)
        {
            if (lastCards is not { Length: > 0 }) return null;
            if (SetBase.TryCreateSet(lastSetKind, ToCards(lastCards, ownerId), out var set, true)) return set;
            GameLogger.I.LogError($"AskInput: Can not create card set with parameters: [{string.Join(", ", lastCards ?? [])}], kind: {lastSetKind}");
            return null;
        }
    }

    /// <summary>Made by the client when the table has shown what came before the turn.</summary>
    public sealed class ManualStartTurnEmit
    {
        public TurnData? turn;
        public RoundData? round;
        public bool isFirstTurnOnFreshTable;
    }

    /// <summary>The deal.</summary>
    public sealed class GameStarted_Emit
    {
        public TableData? table;

        /// <summary>The receiver's own hand, and the size of the others.</summary>
        public PlayerCardData[]? cards;

        /// <summary>Somebody has won with what was dealt.</summary>
        public GameEndData? gameEnd;

        public long startedAt, timestamp;

        public long GetStartedTimestamp() => startedAt != 0 ? startedAt : timestamp;

        /// <summary>After a win at the deal all hands lie open.</summary>
        public void ApplyAutoWin()
        {
            if (gameEnd == null) return;
            cards =
            [
                .. (gameEnd.scoreboard?.results ?? []).Select(static result =>
                    new PlayerCardData { id = result.playerId, cards = result.GetCardsLeft(), cardsCount = result.GetCardsLeft().Length }),
            ];
        }
    }

    public sealed class GameStarted_Response
    {
        public TableData? table;
    }

    public sealed class PlayCardsInput
    {
        public int turnId;

        /// <summary>None to pass.</summary>
        public int[]? cards;
    }

    /// <summary>A set that somebody has played.</summary>
    public sealed class PlayCardsEmit : IMatchHistoryInput
    {
        public int turnId;
        public string? playerId;
        public bool huongSaiBtn;
        public ChatHeoPenalty? chatHeoPenalty;

        /// <summary>Those who have been passed over, as they can't follow.</summary>
        public string[]? skipPlayerIds;

        public string[]? finishedPlayerIds;

        /// <summary>The table afterwards, with the next turn.</summary>
        public TableData? table;

        public int[]? cardIds;

        /// <summary>The move was the last.</summary>
        public GameEndData? gameEnd;

        public string? GetOwner() => playerId;

        public SetKind GetInputKind() => cardIds is { Length: > 0 } && SetBase.CreateSet(ToCards(cardIds, playerId), SetBase.AllKinds) is { } set ? set.Kind : SetKind.Any;

        public int[] GetInputLegacyCards() => TLMN2Utils.ToLegacy_CardIds(cardIds);
    }

    public sealed class PassTurnEmit
    {
        public int turnId;
        public string? playerId;

        /// <inheritdoc cref="PlayCardsEmit.table"/>
        public TableData? table;

        /// <summary>Who leads now, as the one who should has finished.</summary>
        public string? huongSaiPlayerId;

        public ChatHeoPenalty? chatHeoPenalty;
    }

    public sealed class ChatHeoPenalty : MergedMoneyFlow, IChatHeoPenalty;

    /// <summary>Made by the client when a move may have finished somebody.</summary>
    public sealed class PlayerFinishedEmit
    {
        public ScoreboardData? scoreboard;
    }

    /// <summary>Throws for an id that names no card.</summary>
    public static Card[] ToCards(IEnumerable<int> ids, string? owner) => [.. ids.Select(id => new CardData { id = id }.ToLegacy(owner, false))];
}
