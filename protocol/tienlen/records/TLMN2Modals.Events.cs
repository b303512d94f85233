/*
 * Describes the messages for finding, joining, watching and leaving a table, and the news that the
 * server sends to those who sit there. The public lower-case fields are what Newtonsoft.Json fills
 * by their names, so renaming one changes the message. Interfaces, mostly implemented explicitly,
 * show the same data to other code without adding anything to the JSON. Public properties that are
 * derived or filled in locally carry JsonIgnore for the same reason. Reference fields are nullable
 * because a message may omit them.
 */
using Newtonsoft.Json;

namespace Tolvix.Protocol;

/// <summary>A table in the list of those open to friends.</summary>
public interface ITLMN2SimpleTableData
{
    string? Id { get; }
    int NumberId { get; }
    string? State { get; }
    ITLMN2TableSetting? Settings { get; }
    int CurrentPlayerCount { get; }
}

public interface ITLMN2LeavingPlayer
{
    string? PlayerId { get; }
    int PlayerPosition { get; }

    /// <summary>A <see cref="TLMN2LeaveReason"/>.</summary>
    string? Reason { get; }

    /// <summary>Who left, as long as there was a seat.</summary>
    ITLMN2PlayerData? Player { get; set; }
}

public interface ITLMN2LeavingPlayers
{
    /// <summary>Who leads the table from now on.</summary>
    string? NewLeader { get; }

    /// <summary>
    /// Empty, not null, when the message lists nobody, so it can be looped over without a check.
    /// </summary>
    ITLMN2LeavingPlayer[] Players { get; }
    bool LeaveImmediately { get; }
    ITLMN2SatPhatData? SatPhatData { get; }
}

public interface ITLMN2LeavingGuests
{
    bool LeaveImmediately { get; }
    string? LeavingGuestId { get; }

    /// <summary>Who still watches.</summary>
    string[]? GuestsIds { get; }
}

public interface ITLMNN2CancelLeaveTable
{
    string? PlayerId { get; }
    int PlayerPosition { get; }
}

/// <summary>The server asks whether somebody is still there.</summary>
public interface ITLMN2IdleCheck
{
    string[]? IdlePlayerIds { get; }

    /// <summary>0 without a limit.</summary>
    long ExpiredAt { get; }

    bool HasPlayer(string? userId);
}

public static partial class TLMN2Modals
{
    // Requests and their answers.

    public sealed class CreateTableOutput
    {
        public PlayerData? player;
        public TableData? table;
    }

    public sealed class JoinNormalTableInput
    {
        public string? category;
        public long minBet, maxBet, userGold;
    }

    public sealed class JoinNormalTableOutput
    {
        public PlayerData? player;
        public TableData? table;
        /// <summary>
        /// Hands come beside the table here. PlayerData.JoinNormalTable turns such an entry into a
        /// hand, face down if only its size is given.
        /// </summary>
        public PlayerCardData[]? cards;
    }

    public sealed class FindCasualTableByNumberInput
    {
        public int numberId;
    }

    public sealed class FindCasualTableByNumberOutput
    {
        /// <summary>
        /// Can be null, so look before using what was found.
        /// </summary>
        public ListCasualTableOutput? table;
    }

    /// <summary>
    /// Has no fields: the request is an empty object, and the event's name says everything.
    /// </summary>
    public sealed class ListCasualTablesInput;

    public sealed class ListCasualTablesOutput
    {
        public ListCasualTableOutput[]? tables;
    }

    /// <summary>
    /// The fields are the entry as it is sent; the explicit properties below show it through the
    /// interface and hold no data of their own.
    /// </summary>
    public sealed class ListCasualTableOutput : ITLMN2SimpleTableData
    {
        public string? id;
        public int numberId;
        public string? state;
        public TableSettings? settings;
        public int currentPlayersCount;

        string? ITLMN2SimpleTableData.Id => id;
        int ITLMN2SimpleTableData.NumberId => numberId;
        string? ITLMN2SimpleTableData.State => state;
        ITLMN2TableSetting? ITLMN2SimpleTableData.Settings => settings;
        /// <summary>
        /// The field has an extra "s" that the property lacks. The field's spelling is the one that
        /// the JSON has to match.
        /// </summary>
        int ITLMN2SimpleTableData.CurrentPlayerCount => currentPlayersCount;
    }

    public sealed class JoinSpecificTableInput
    {
        public string? category, tableId, password;
    }

    public sealed class JoinSpecificTableOutput
    {
        public PlayerData? player;
        public TableData? table;
    }

    /// <summary>What a refusal with "error.not_enough_currency" says beside.</summary>
    public sealed class not_enough_currency
    {
        public long minCurrencyRequired;
    }

    public sealed class ViewCasualTableInput
    {
        public string? tableId, password;
    }

    /// <summary>
    /// Adds the watchers to everything a TableInfo has, so code that takes a TableInfo can take
    /// this answer too.
    /// </summary>
    public sealed class ViewCasualTableOutput : TableInfo
    {
        public string[]? guestsIds;
    }

    public sealed class KickPlayerInput
    {
        public string? playerId;
    }

    public sealed class CancelRegisterLeaveTableResponse : ITLMNN2CancelLeaveTable
    {
        public string? playerId;
        public int playerPosition;

        string? ITLMNN2CancelLeaveTable.PlayerId => playerId;
        int ITLMNN2CancelLeaveTable.PlayerPosition => playerPosition;
    }

    public sealed class Misc_IdleCheck_Input
    {
        /// <summary>
        /// False unless it is set, so an answer that somebody is still there has to say so
        /// explicitly.
        /// </summary>
        public bool stillPlaying;
    }

    // What happens at the table.

    public sealed class JoinTable_Emit
    {
        public PlayerData? player;
    }

    public sealed class GuestJoinTable_Emit
    {
        public string[]? guestsIds;
    }

    public sealed class LeavingPlayer : ITLMN2LeavingPlayer
    {
        public string? playerId;
        public int playerPosition;
        public string? reason;

        /// <summary>
        /// Kept out of the JSON, since the message gives only id and seat. It stays null until
        /// whoever handles the message fills it in.
        /// </summary>
        [JsonIgnore] public ITLMN2PlayerData? Player { get; set; }

        string? ITLMN2LeavingPlayer.PlayerId => playerId;
        int ITLMN2LeavingPlayer.PlayerPosition => playerPosition;
        string? ITLMN2LeavingPlayer.Reason => reason;
    }

    public sealed class LeavingPlayers : ITLMN2LeavingPlayers
    {
        public LeavingPlayer[]? leavingPlayers;

        /// <summary>The leader afterwards.</summary>
        public string? ownerId;

        public bool leaveImmediately;
        public SatPhatData? satphat;

        string? ITLMN2LeavingPlayers.NewLeader => ownerId;
        /// <summary>
        /// This is the field's own array seen as one of interfaces. Setting Player on an element
        /// changes the message's object, but storing another implementation in the array would
        /// throw.
        /// </summary>
        ITLMN2LeavingPlayer[] ITLMN2LeavingPlayers.Players => leavingPlayers ?? [];
        bool ITLMN2LeavingPlayers.LeaveImmediately => leaveImmediately;
        ITLMN2SatPhatData? ITLMN2LeavingPlayers.SatPhatData => satphat;
    }

    public sealed class LeavingGuests : ITLMN2LeavingGuests
    {
        public bool leaveImmediately;
        public string? leavingGuestId;
        /// <summary>
        /// Those who are left after this departure, not those who go; the one who goes is in
        /// leavingGuestId.
        /// </summary>
        public string[]? guestsIds;

        bool ITLMN2LeavingGuests.LeaveImmediately => leaveImmediately;
        string? ITLMN2LeavingGuests.LeavingGuestId => leavingGuestId;
        string[]? ITLMN2LeavingGuests.GuestsIds => guestsIds;
    }

    public sealed class Disconnect_Emit
    {
        public string? playerId;
        public int playerPosition;
    }

    public sealed class Reconnect_Emit
    {
        public PlayerData? player;
    }

    public sealed class Misc_Chat
    {
        public string? sender;

        /// <summary>Told by this client itself, ahead of the server.</summary>
        public bool manual;

        /// <summary>A <see cref="TableChatType"/>.</summary>
        public string? chatType;

        public string? content;
    }

    public sealed class Misc_IdleCheck_Emit : ITLMN2IdleCheck
    {
        public string[]? idlePlayers;
        public TimerData? timer;

        string[]? ITLMN2IdleCheck.IdlePlayerIds => idlePlayers;

        /// <summary>
        /// A timer whose finish is known gives that timestamp. Without a timer, or without a
        /// finish, the result is 0, which the interface defines as no limit, so test for 0 before
        /// comparing it with the present time.
        /// </summary>
        [JsonIgnore] public long ExpiredAt => timer != null && timer.TryGet_finishedTimestamp(out var end) ? end : 0;

        /// <summary>
        /// A missing list asks nobody: the null from the conditional call compares unequal to true
        /// and gives false.
        /// </summary>
        public bool HasPlayer(string? userId) => idlePlayers?.Contains(userId) == true;
    }

    public sealed class GameCountdownStartEmit
    {
        public TableData? table;
        public TimerData? timer;
    }

    public sealed class GameCountdownStartCancelEmit
    {
        public TableData? table;
    }

    /// <summary>
    /// No field tells a rise from a fall, so the receiver has to go by the event's name, RankUp or
    /// RankDown.
    /// </summary>
    public sealed class RankedTournamentRankUpDown_Emit
    {
        public string? playerId;
        public RankedConfigLevel? currentRank;
        public int elo, publicElo;
    }

    public sealed class TableDestroyedEmit
    {
        public string? tableId;
    }

    public sealed class SatPhat_PokerBetAction_Emit
    {
        /// <summary>
        /// Carries the state of the series, not just one bet. The newest bet is the last entry of
        /// its history, which is where GetResponse finds it.
        /// </summary>
        public SatPhatData? satphat;

        /// <summary>The first of the match, once all bets are made.</summary>
        public TurnData? turn;
    }
}
