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
        TLMN2Event.TableInfo, TLMN2Event.Chat, TLMN2Event.JoinTable, TLMN2Event.GuestJoinTable, TLMN2Event.JoinNormalTable,
        TLMN2Event.CreateCasualTable, TLMN2Event.ViewCasualTable, TLMN2Event.FindCasualTableByNumber,
        TLMN2Event.JoinSpecificTable, TLMN2Event.Disconnect, TLMN2Event.Reconnect, TLMN2Event.StartGame, TLMN2Event.PassTurn,
        TLMN2Event.GameStarted, TLMN2Event.PlayCard, TLMN2Event.GameEnded, TLMN2Event.RequestLeaveTable,
        TLMN2Event.CancelLeaveTable, TLMN2Event.PlayerLeave, TLMN2Event.GuestLeave, TLMN2Event.CountDownToStart,
        TLMN2Event.PlayerFinish, TLMN2Event.TableDestroyed, TLMN2Event.CancelCountDown, TLMN2Event.QuickPlay,
        TLMN2Event.IdleCheck, TLMN2Event.PokerBetAction, TLMN2Event.PlayerContinueDecision, TLMN2Event.RankUp,
        TLMN2Event.RankDown,
    ];

    public void ForceErrorDisconnect() => Connection?.Close(DisconnectCode.Error);
}
