/*
 * Holds the words that the table server and the client exchange as plain strings: modes,
 * categories, states, reasons, bets and event names. They are matched by exact text, capitals
 * included, so a changed value is no longer recognised by the other side. TLMN2Utils turns the
 * modes into those of the rules, PlayerData compares its status and the event it migrates under,
 * and the pot's classes compare actions and phases.
 */
namespace Tolvix.Protocol;

/// <summary>How a table plays.</summary>
public static class TLMN2Mode
{
    /// <summary>
    /// Has no case of its own in ToLegacy_GameMode, where the default branch takes it.
    /// ToNew_GameMode falls back to it.
    /// </summary>
    public const string Normal = "1234";
    public const string DemLa = "demla";
    public const string SatPhat = "satphat";
    public const string NhatAnTat = "nhatantat";
}

/// <summary>Whom a table is for.</summary>
public static class TLMN2Category
{
    /// <summary>Opened by a player for friends, and played for silver.</summary>
    public const string Casual = "casual";

    /// <summary>
    /// This and the next two have the same text as the modes of those names. A category and a mode
    /// are still separate questions, so use the constant that belongs to the field.
    /// </summary>
    public const string NhatAnTat = "nhatantat";
    public const string DemLa = "demla";
    public const string SatPhat = "satphat";
    public const string Ranked = "ranked";

    /// <summary>Belongs to a tournament, which seats its players itself. They play for points.</summary>
    public const string Tourney = "tourney";
}

public static class TLMN2TableState
{
    /// <summary>Waits for players, or for its leader to start.</summary>
    public const string Initial = "initial";

    public const string WaitingToStart = "waiting_to_start";
    public const string Starting = "starting";
    public const string Playing = "playing";
    public const string Ended = "ended";
}

/// <summary>
/// PlayerData derives IsGuest, IsWaiting and IsPlaying from these words. With a null or unknown
/// status all three are false.
/// </summary>
public static class TLMN2PlayerStatus
{
    /// <summary>Watches.</summary>
    public const string Guest = "guest";

    /// <summary>Has a seat and plays from the next match on.</summary>
    public const string Waiting = "waiting";

    public const string Playing = "playing";
}

/// <summary>
/// Stands in the reason of a leaving player, which is a plain string and may be null.
/// </summary>
public static class TLMN2LeaveReason
{
    public const string Disconnected = "disconnected";
    public const string NotEnoughCurrency = "not_enough_currency";
    public const string Leave = "leave";
    public const string Idle = "idle";
    public const string Kicked = "kicked";
}

/// <summary>What a player can do while a pot is bet for.</summary>
public static class TLMN2BetAction
{
    public const string Bet = "bet";
    /// <summary>
    /// CanRaiseMore looks for this word among the actions that the present turn allows.
    /// </summary>
    public const string Raise = "raise";
    public const string Call = "call";
    /// <summary>
    /// Marks a player's total as all in when it is the action of that player's newest bet.
    /// </summary>
    public const string AllIn = "allin";
    /// <summary>
    /// GetFoldedPlayer names somebody only while this is the newest action in the history.
    /// </summary>
    public const string Fold = "fold";
}

public static class TLMN2BetPhase
{
    public const string Idle = "idle";
    public const string Betting = "betting";
    /// <summary>
    /// The only phase that makes a pot count as finished.
    /// </summary>
    public const string Ended = "ended";
}

public static class TLMN2JailKind
{
    public const string RedHeo = "red_heo";
    public const string BlackHeo = "black_heo";
    public const string ThreeChainPairs = "three_chain_pairs";
    public const string FourChainPairs = "four_chain_pairs";
    public const string FourSame = "four_same";
}

/// <summary>The events of the Tien Len socket, and what the client tells itself.</summary>
public static class TLMN2Event
{
    public const string TableInfo = "tlmn.tableInfo";
    public const string Chat = "tlmn.chat";
    public const string JoinTable = "tlmn.joinTable";
    public const string GuestJoinTable = "tlmn.guestJoinTable";
    public const string JoinNormalTable = "tlmn.joinNormalTable";
    public const string JoinRankedTable = "tlmn.joinRankedTable";
    public const string ViewNormalTable = "tlmn.viewNormalTable";
    public const string CreateCasualTable = "tlmn.createCasualTable";
    public const string ViewCasualTable = "tlmn.viewCasualTable";
    public const string ListCasualTables = "tlmn.listCasualTables";
    public const string FindCasualTableByNumber = "tlmn.findCasualTableByNumber";
    /// <summary>
    /// Under this event PlayerData.Migrate empties the main player's hand and takes the others'
    /// cards from the message.
    /// </summary>
    public const string JoinSpecificTable = "tlmn.joinSpecificTable";
    public const string QuickPlay = "tlmn.quickPlay";
    public const string Disconnect = "tlmn.disconnect";
    public const string Reconnect = "tlmn.reconnect";
    public const string StartGame = "tlmn.startGame";
    public const string PassTurn = "tlmn.passTurn";
    /// <summary>
    /// Under this event PlayerData.Migrate also takes the wallet, and replaces cards and result
    /// even if the message has none.
    /// </summary>
    public const string GameStarted = "tlmn.gameStarted";
    /// <summary>
    /// Under this event PlayerData.Migrate keeps the result that is already there, whatever the
    /// message says.
    /// </summary>
    public const string PlayCard = "tlmn.playCard";
    public const string GameEnded = "tlmn.gameEnded";
    public const string RequestLeaveTable = "tlmn.requestLeaveTable";
    public const string CancelLeaveTable = "tlmn.cancelLeaveTable";
    public const string PlayerLeave = "tlmn.playerLeave";
    public const string KickPlayer = "tlmn.kickPlayer";
    public const string GuestLeave = "tlmn.guestLeave";
    public const string CountDownToStart = "tlmn.countDownToStart";
    public const string CancelCountDown = "tlmn.cancelCountDown";
    public const string PlayerFinish = "tlmn.playerFinish";
    public const string TableDestroyed = "tlmn.tableDestroyed";
    public const string IdleCheck = "tlmn.idleCheck";
    public const string PokerBetAction = "tlmn.pokerBetAction";
    public const string PlayerContinueDecision = "tlmn.playerContinueDecision";
    public const string RankUp = "tlmn.rankedTournamentRankUp";
    public const string RankDown = "tlmn.rankedTournamentRankDown";

    // Made by the client.
    public const string ManualJoinTable = "tlmn.manual.joinTable";
    /// <summary>
    /// Like its neighbours it has "manual" in its text, which keeps the client's own events
    /// distinct from the server's.
    /// </summary>
    public const string ManualStartTurn = "tlmn.manual.startTurn";
    public const string ManualEndRound = "tlmn.manual.endRound";
}
