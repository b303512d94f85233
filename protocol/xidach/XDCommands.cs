/*
 * Names the socket events of a Xi Dach table, from joining through the choice of a dealer, bets
 * and draws to the end of a game. The strings are what both ends must agree on, so a changed value
 * breaks the exchange with a peer that still uses the old one. As constants they are also compiled
 * into the assemblies that use them, which need a rebuild after a change.
 */
namespace Tolvix.Protocol;

/// <summary>The events of the Xi Dach socket.</summary>
public static class XDCommands
{
    public const string JoinMatchingTable = "xidach.joinMatchingTable";
    public const string JoinTable = "xidach.joinTable";
    public const string TableInfo = "xidach.tableInfo";
    public const string GameInfo = "xidach.gameInfo";
    /// <summary>
    /// A player may have to stay until the game ends, which leaves time for CancelLeaveTable.
    /// </summary>
    public const string RequestLeaveTable = "xidach.requestLeaveTable";
    public const string CancelLeaveTable = "xidach.cancelLeaveTable";
    public const string LeaveTable = "xidach.leaveTable";
    public const string Disconnect = "xidach.disconnect";
    public const string Reconnect = "xidach.reconnect";
    public const string NotEnoughReadyPlayers = "xidach.notEnoughReadyPlayers";
    public const string WaitForCuopCai = "xidach.waitForCuopCai";
    public const string PlayerCuopCai = "xidach.playerCuopCai";
    public const string CuopCai = "xidach.cuopCai";
    public const string WaitForBet = "xidach.waitForBet";
    public const string PlayerBet = "xidach.playerBet";
    public const string GameStarted = "xidach.gameStarted";
    public const string PlayerHit = "xidach.playerHit";
    public const string PlayerStand = "xidach.playerStand";
    public const string GameEnded = "xidach.gameEnded";
    public const string IdleCheck = "xidach.idleCheck";
    public const string Chat = "xidach.chat";

    /// <summary>Never travels: the client tells itself to go on with a turn that ran when it came back.</summary>
    public const string ManualStartTurn = "xidach.manualUtilsStartTurn";
}
