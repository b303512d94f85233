namespace Tolvix.Game;

public interface ITLMN2Server : ITableSocket<ITLMN2GameCommand>
{
    /// <summary>For a match that is out of step with the server's: the connection counts as lost, and comes back with a fresh table.</summary>
    void ForceErrorDisconnect();
}

/// <summary>The socket of the Tien Len tables.</summary>
public sealed class TLMN2Server : TableSocket<ITLMN2GameCommand, TLMN2GameCommand>, ITLMN2Server
{
    protected override string ServerAddress => Config.TlmnServer;

    protected override IReadOnlyList<string> Events { get; } =
    [
        "tlmn.tableInfo", "tlmn.chat", "tlmn.joinTable", "tlmn.guestJoinTable", "tlmn.joinNormalTable", "tlmn.createCasualTable",
        "tlmn.viewCasualTable", "tlmn.findCasualTableByNumber", "tlmn.joinSpecificTable", "tlmn.disconnect", "tlmn.reconnect",
        "tlmn.startGame", "tlmn.passTurn", "tlmn.gameStarted", "tlmn.playCard", "tlmn.gameEnded", "tlmn.requestLeaveTable",
        "tlmn.cancelLeaveTable", "tlmn.playerLeave", "tlmn.guestLeave", "tlmn.countDownToStart", "tlmn.playerFinish",
        "tlmn.tableDestroyed", "tlmn.cancelCountDown", "tlmn.quickPlay", "tlmn.idleCheck", "tlmn.pokerBetAction",
        "tlmn.playerContinueDecision", "tlmn.rankedTournamentRankUp", "tlmn.rankedTournamentRankDown",
    ];

    public void ForceErrorDisconnect() => Connection?.Close(DisconnectCode.Error);
}
