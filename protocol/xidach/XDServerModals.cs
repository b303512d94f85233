namespace Tolvix.Protocol;

/// <summary>What travels over the Xi Dach socket. Seats count from 1.</summary>
public static class XDServerModals
{
    public sealed class CardData
    {
        /// <summary>1 is the ace, 13 the king.</summary>
        public int value;

        /// <summary>The suit, from 1; 0 for a card that the receiver may not see.</summary>
        public int kind;

        public int id;

        public static CardData FromTlmnCard(int cardId)
        {
            Card.GetCardId(cardId, out var kind, out var value);
            return new() { value = value switch { CardValue.A => 1, CardValue.Heo => 2, _ => (int)value }, kind = (int)kind, id = cardId };
        }

        /// <param name="owner">Who was dealt the card; without one it belongs to nobody yet.</param>
        public Card ToTlmnCard(string? owner = null)
        {
            if (kind == (int)CardKind.Anonymous) return Hidden(owner);
            var value = this.value switch { 1 => (int)CardValue.A, 2 => (int)CardValue.Heo, _ => this.value };
            return owner == null ? new Card(value, kind) : new Card(owner, true, value, kind, 0);
        }

        /// <summary>A card that lies face down.</summary>
        public static Card Hidden(string? owner) => new(owner, true, (int)CardValue.Anonymous, (int)CardKind.Anonymous, 0);
    }

    /// <summary>The server's verdict on a hand.</summary>
    public sealed class CardsResult
    {
        public int total;

        /// <summary>"double_aces", "blackjack", "charlie", or nothing.</summary>
        public string? special;

        public bool isBusted, canStand, canHit;

        public static CardsResult Judge(bool isLeader, ReadOnlySpan<int> cards)
        {
            XDUtils.GetPoints(isLeader, cards, out var points, out var kind);
            return new()
            {
                total = points,
                special = kind switch
                {
                    XDSetKind.DoubleAces => "double_aces",
                    XDSetKind.Blackjack => "blackjack",
                    XDSetKind.Charlie => "charlie",
                    _ => "",
                },
                isBusted = kind == XDSetKind.Bust,
                canStand = kind > XDSetKind.Bust,
                canHit = kind is XDSetKind.Bust or XDSetKind.Generic && points < XDUtils.MaxPoints,
            };
        }

        public void GetSetKind(out int points, out XDSetKind kind)
        {
            points = total;
            kind = isBusted ? XDSetKind.Bust : special switch
            {
                "double_aces" => XDSetKind.DoubleAces,
                "blackjack" => XDSetKind.Blackjack,
                "charlie" => XDSetKind.Charlie,
                _ => XDSetKind.Generic,
            };
        }

        public XDPointInfo GetPontInfo()
        {
            GetSetKind(out var points, out var kind);
            return new(points, kind);
        }
    }

    /// <summary>The deadline of a phase. Only <see cref="countDownMs"/> is free of the server's clock.</summary>
    public sealed class Timer
    {
        public long currentTimestamp, countDownMs, durationMs, finishedTimestamp;
    }

    public sealed class TurnData
    {
        /// <summary>Hits and stands name it, so that a late one can't count for the next turn.</summary>
        public int id;

        public string? playerId;
        public int playerPosition;
    }

    public sealed class PlayerData
    {
        public string? id;

        /// <summary>An <see cref="XDPlayerStatus"/>.</summary>
        public string? status;

        public bool isDisconnected, isDealer, isLeaving;
        public int position;
        public long betAmount;
        public CardData[]? cards;
        public CardsResult? cardsResult;

        /// <summary>An <see cref="XDDrawStatus"/>.</summary>
        public string? drawCardStatus;

        /// <summary>What the player has said to dealing in this round; null until then. Of others only those are known who want to.</summary>
        public bool? cuopCai;

        public long gold;
    }

    public sealed class TableData
    {
        public string? id;

        /// <summary>One of <see cref="XDTableState"/>.</summary>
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

    public sealed class XDBetLevels_Info
    {
        public XDBetLevel_Info[]? betLevels;
    }

    /// <summary>A tier of tables.</summary>
    public sealed class XDBetLevel_Info
    {
        public int id;

        /// <summary>The first one stands for the tier.</summary>
        public long[]? betAmounts;
    }

    public class JoinTable_Request
    {
        public int betLevel;
    }

    /// <summary>Opens a test table, where no money moves. Only staff may.</summary>
    public sealed class JoinTestTable_Request : JoinTable_Request
    {
        /// <summary>A <see cref="CardSheet"/> for each round in turn; null at any other table.</summary>
        public int[][][][]? sheets;
    }

    public sealed class RejoinTable_Request
    {
        public string? tableId;
    }

    public sealed class JoinTable_Response
    {
        public PlayerData? player;
        public TableData? table;
    }

    public sealed class JoinTable_Emitted
    {
        public PlayerData? player;
    }

    public sealed class RequestLeaveTable_Response
    {
        /// <summary>Otherwise the player leaves with the end of the game.</summary>
        public bool leaveImmediately;
    }

    public sealed class CancelLeaveTable_Response
    {
        public string? playerId;
        public int playerPosition;
    }

    public sealed class LeavingPlayer
    {
        public string? playerId;
        public int playerPosition;

        /// <summary>An <see cref="XDLeaveReason"/>.</summary>
        public string? reason;
    }

    public sealed class Disconnect_Passive
    {
        public string? playerId;
        public int playerPosition;
    }

    public sealed class Reconnect_Passive
    {
        public PlayerData? player;
    }

    public sealed class NotEnoughReadyPlayers_Passive
    {
        public Dictionary<int, PlayerData>? players;
    }

    public sealed class WaitForCuopCai_Passive
    {
        public Dictionary<int, PlayerData>? players;
        public Timer? timer;
    }

    public sealed class CuopCai_Request
    {
        public bool cuopCai;
    }

    public sealed class CuopCai_Emitted
    {
        /// <summary>All who have asked to deal so far.</summary>
        public string[]? cuopCaiPlayerIds;

        public string? playerId;
        public int playerPosition;
    }

    public sealed class CuopCai_Passive
    {
        public string? dealerId;
        public int dealerPosition;
    }

    public sealed class WaitForBet_Passive
    {
        public long[]? betAmounts;
        public Timer? timer;
    }

    public sealed class PlayerBet_Request
    {
        public long betAmount;
    }

    public class PlayerBet_Response
    {
        public string? playerId;
        public int playerPosition;
        public long betAmount;
    }

    public sealed class PlayerBet_Emitted : PlayerBet_Response;

    public sealed class GameStarted_Passive
    {
        /// <summary>With their first cards.</summary>
        public Dictionary<int, PlayerData>? players;

        public TurnData? turn;
        public Timer? timer;
    }

    public sealed class EndGameResult
    {
        public string? playerId;
        public int position;
        public string? result;

        /// <summary>Below 0 for a loss. Who wins gets it after tax, who loses pays it before tax.</summary>
        public long goldBeforeTax;

        public long tax, goldAfterTax;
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

    public sealed class PlayerHit_Request
    {
        public int turnId;
    }

    public sealed class PlayerStand_Request
    {
        public int turnId;
    }

    public class PlayerHit_Response
    {
        public string? playerId;
        public int playerPosition;

        /// <summary>None when the receiver may not see it.</summary>
        public CardData? card;

        /// <inheritdoc cref="card"/>
        public CardsResult? cardsResult;

        /// <summary>The same player's next one; none when the hand is full.</summary>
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

        /// <summary>The next player's; none at the end of the game.</summary>
        public TurnData? turn;

        public Timer? timer;
    }

    public sealed class PlayerStand_Emitted : PlayerStand_Response;

    public sealed class Manual_Utils_StartTurn
    {
        public CardsResult? cardsResult;
        public TurnData? turn;
        public Timer? timer;
    }

    public sealed class IdleCheck_Passive
    {
        public string[]? idlePlayers;
        public Timer? timer;
    }

    public sealed class Misc_IdleCheck_Request
    {
        public bool stillPlaying;
    }

    public class Misc_Chat_Request
    {
        /// <summary>A <see cref="TableChatType"/>.</summary>
        public string? chatType;

        /// <summary>The name of an emote; of the others JSON text.</summary>
        public string? content;
    }

    public sealed class Misc_Chat_Emit : Misc_Chat_Request;
}
