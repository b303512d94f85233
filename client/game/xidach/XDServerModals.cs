namespace Vostrel.Game;

/// <summary>What travels over the Xi Dach socket. Seats count from 1.</summary>
public static class XDServerModals
{
    public sealed class CardData
    {
        /// <summary>1 is the ace, 13 the king.</summary>
        public int value;

        /// <summary>The suit, from 1.</summary>
        public int kind;

        public int id;
    }

    /// <summary>The server's verdict on a hand.</summary>
    public sealed class CardsResult
    {
        public int total;

        /// <summary>"double_aces", "blackjack", "charlie", or nothing.</summary>
        public string? special;

        public bool isBusted, canStand, canHit;
    }

    /// <summary>The deadline of a phase. Only <see cref="countDownMs"/> is free of the server's clock.</summary>
    public sealed class Timer
    {
        public long currentTimestamp, countDownMs, durationMs, finishedTimestamp;
    }

    public sealed class TurnData
    {
        public int id;
        public string? playerId;
        public int playerPosition;
    }

    public sealed class PlayerData
    {
        public string? id;

        /// <summary>"guest" for somebody who sits out this game.</summary>
        public string? status;

        public bool isDisconnected, isDealer, isLeaving;
        public int position;
        public long betAmount;
        public CardData[]? cards;
        public CardsResult? cardsResult;

        /// <summary>"not_started", "drawing" or "finished".</summary>
        public string? drawCardStatus;

        public long gold;
    }

    public sealed class TableData
    {
        public string? id;

        /// <summary>"not_started", "waiting_for_cuop_cai", "cuop_cai", "waiting_for_bet", "waiting_for_draw_cards" or "game_ended".</summary>
        public string? state;

        public long betLevel;

        /// <summary>By seat.</summary>
        public Dictionary<int, PlayerData>? players;

        public string? dealerId;
        public int dealerPosition;
        public Timer? timer;

        /// <summary>There while somebody draws.</summary>
        public TurnData? turn;

        /// <summary>The stakes that players may choose.</summary>
        public long[]? betAmounts;
    }

    public sealed class LeavingPlayer
    {
        public string? playerId;
        public int playerPosition;

        /// <summary>"disconnected", "idle", "not_enough_gold" or another text.</summary>
        public string? reason;
    }

    public sealed class EndGameResult
    {
        public string? playerId;
        public int position;
        public string? result;
        public long goldBeforeTax, tax, goldAfterTax;
    }

    /// <summary>The settlement, by seat.</summary>
    public sealed class GameEndData
    {
        /// <summary>This client took it out of the last hit or stand.</summary>
        public bool isManual;

        public Dictionary<int, PlayerData>? players;
        public Dictionary<int, EndGameResult>? results;
        public LeavingPlayer[]? leavingPlayers;
    }

    public sealed class GameEnded_Passive
    {
        public GameEndData? gameEnd;
    }

    public class PlayerHit_Response
    {
        public string? playerId;
        public int playerPosition;
        public CardData? card;
        public CardsResult? cardsResult;

        /// <summary>The next one; none at the end of the game.</summary>
        public TurnData? turn;

        public Timer? timer;
        public GameEndData? gameEnd;
    }

    public sealed class PlayerHit_Emitted : PlayerHit_Response;

    public class PlayerStand_Response
    {
        public string? playerId;
        public int playerPosition;
        public GameEndData? gameEnd;

        /// <inheritdoc cref="PlayerHit_Response.turn"/>
        public TurnData? turn;

        public Timer? timer;
    }

    public sealed class PlayerStand_Emitted : PlayerStand_Response;
}
