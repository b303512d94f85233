using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace Tolvix.Game;

/// <summary>
/// The Tien Len table that the signed-in user is at, over the table socket. There is one at a time. An answer that brings a table holds
/// all that came before it, so what waits is forgotten with it and the table goes on from there.
/// </summary>
public sealed partial class TLMN2Data : TableStay<ITLMN2GameCommand>, ITLMN2Data, ITLMN2Tables
{
    readonly TLMN2CommandQueue queue;
    TLMN2TableData? data;

    /// <param name="gameServer">The app's when none is given.</param>
    public TLMN2Data(ITLMN2Server? gameServer = null)
    {
        I = this;
        GameServer = gameServer;
        queue = new(this, handler => new TLMN2CommandHandler(handler, GameServer, TrustedTime, this, UserId), RunBeside);
    }

    public static TLMN2Data I { get; private set; } = null!;

    public ITLMN2TableData? Data => data;

    public ITLMN2TableData? PrevData { get; private set; }

    /// <summary>Whether all that has come is shown.</summary>
    internal bool IsIdle => queue.IsIdle;

    [AllowNull]
    ITLMN2Server GameServer { get => field ??= GlobalApp.Resolve<ITLMN2Server>(); init; }

    protected override ITableSocket<ITLMN2GameCommand> Socket => GameServer;

    protected override bool IsInUse => I == this;

    protected override bool HasTable => data != null;

    string UserId => GameServer.UserId;

    IOnlineStatus OnlineStatus => field ??= GlobalApp.Resolve<IOnlineStatus>();

    public IEnumerator SetHandlerAndStartGame(ITLMN2ActionHandler handler) => queue.Begin(handler);

    /// <summary>Its routine ends together with the table's, so nothing may come after it there.</summary>
    public IEnumerator BackToLobby()
    {
        OnlineStatus.OutMatch();
        var handler = queue.Handler;
        Leave();
        if (handler is { IsValid: true }) GlobalCoroutine.I.StartCoroutine(handler.BackToLobby());
        else Screen?.DestroyGame(PrevData);
        yield break;
    }

    protected override void Receive(ITLMN2GameCommand command) => queue.Receive(command);

    protected override void ForgetTable()
    {
        if (data != null) (PrevData, watched) = (data, data.MainPlayer == null || data.IsGuest(UserId) ? data : null);
        data = null;
        queue.Clear();
    }

    protected override void Leave()
    {
        base.Leave();
        (watched, unFinishedGame) = (null, null);
    }

    protected override void DoReset()
    {
        base.DoReset();
        PrevData = null;
    }
}
