using System.Collections;
using System.Diagnostics.CodeAnalysis;
using static Tolvix.Protocol.TLMN2Modals;

namespace Tolvix.Game;

/// <summary>
/// The Tien Len table that the signed-in user is at, over the table socket. There is one at a time. An answer that brings a table holds
/// all that came before it, so what waits is forgotten with it and the table goes on from there.
/// </summary>
public sealed partial class TLMN2Data : FeatureData, ITLMN2Data, ITLMN2Tables
{
    readonly TLMN2CommandQueue queue;
    TLMN2TableData? data;
    bool isInit;

    /// <param name="gameServer">The app's when none is given.</param>
    public TLMN2Data(ITLMN2Server? gameServer = null)
    {
        I = this;
        GameServer = gameServer;
        queue = new(this, handler => new TLMN2CommandHandler(handler, GameServer, TrustedTime, this, UserId));
    }

    public static TLMN2Data I { get; private set; } = null!;

    public ITLMN2TableData? Data => data;

    public ITLMN2TableData? PrevData { get; private set; }

    /// <summary>Whether all that has come is shown.</summary>
    internal bool IsIdle => queue.IsIdle;

    [AllowNull]
    ITLMN2Server GameServer { get => field ??= GlobalApp.Resolve<ITLMN2Server>(); init; }

    string UserId => GameServer.UserId;

    IOnlineStatus OnlineStatus => field ??= GlobalApp.Resolve<IOnlineStatus>();

    public override DataEvent[] GetReloadEvents() => DataEventEmpty;

    public IEnumerator SetHandlerAndStartGame(ITLMN2ActionHandler handler) => queue.Begin(handler);

    public IEnumerator BackToLobby()
    {
        OnlineStatus.OutMatch();
        var handler = queue.Handler;
        if (data != null)
        {
            queue.Stop();
            (PrevData, data) = (data, null);
        }
        if (handler != null) yield return handler.BackToLobby();
    }

    protected override IEnumerator DoFetch(AsyncAction callback)
    {
        if (!isInit)
        {
            isInit = true;
            GameServer.OnCommand += queue.Receive;
            Reconnector.OnReconnected += OnReconnected;
        }
        if (!GameServer.IsValid)
        {
            var opening = GameServer.Open();
            yield return opening;
            if (!opening.IsSuccess)
            {
                Log.Error($"TLMN2Data, can not open socket connection: {opening.CodeStr}");
                callback.Invoke(opening);
                yield break;
            }
        }
        callback.Invoke(true, "OK");
    }

    protected override void DoReset()
    {
        comingBack?.Stop();
        LeaveTable();
        (PrevData, unFinishedGame, lost) = (null, null, null);
    }

    /// <summary>Nothing of the present table is left, but for whoever still has to leave it.</summary>
    void LeaveTable()
    {
        PrevData = data ?? PrevData;
        data = null;
        queue.Clear();
    }
}
