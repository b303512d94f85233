using System.Collections;

namespace Tolvix.Game;

/// <summary>
/// What a table game knows of the table that its player is at. All of it belongs to one stay, and one place forgets it: <see cref="EndStay"/>,
/// when the player goes, when another table takes over, when the connection is lost, and when somebody else signs in. What runs for a stay
/// ends with it, so nothing of one table can happen at the next.
/// </summary>
public abstract class TableStay<TCommand> : FeatureData
{
    const float RetryInterval = 1;

    readonly List<Routine> beside = [];
    bool isInit;
    Routine? comingBack;

    /// <summary>Over which the table was last heard of.</summary>
    ISocketAny? connection;

    /// <summary>The player has left no table, but can't see it now.</summary>
    bool isAwaited;

    /// <summary>Changes with every end of a stay. What was asked for before must not change what came after.</summary>
    protected int Stay { get; private set; }

    protected abstract ITableSocket<TCommand> Socket { get; }

    /// <summary>Whether the program plays with this one; an earlier one in this process has no screen any more.</summary>
    protected abstract bool IsInUse { get; }

    protected abstract bool HasTable { get; }

    public bool IsComingBack => comingBack is { IsRunning: true };

    public override DataEvent[] GetReloadEvents() => DataEventEmpty;

    /// <summary>Leads to the table where the server keeps a seat for the player, however often that has to be tried.</summary>
    public void ComeBack()
    {
        isAwaited = true;
        comingBack?.Stop();
        comingBack = GlobalCoroutine.I.StartCoroutine(FindBack());
    }

    protected abstract void Receive(TCommand command);

    /// <summary>Forgets the table and all that waits for it or runs on its scene.</summary>
    protected abstract void ForgetTable();

    /// <summary>Takes the table anew from the server and shows it.</summary>
    protected abstract AsyncAction Return();

    /// <summary>There is no table to return to.</summary>
    protected abstract void GiveUp(string reason);

    protected override IEnumerator DoFetch(AsyncAction callback)
    {
        if (!isInit)
        {
            isInit = true;
            Socket.OnCommand += Receive;
            Reconnector.OnReconnected += OnReconnected;
        }
        if (!Socket.IsValid)
        {
            var opening = Socket.Open();
            yield return opening;
            if (!opening.IsSuccess)
            {
                Log.Error($"{GetType().Name}, can not open socket connection: {opening.CodeStr}");
                callback.Invoke(opening);
                yield break;
            }
        }
        connection ??= Socket.SocketIO;
        callback.Invoke(true, "OK");
    }

    protected override void DoReset() => Leave();

    /// <summary>For what needs an answer whether the table can be seen or not. It ends with the stay.</summary>
    protected void RunBeside(IEnumerator work)
    {
        beside.RemoveAll(static routine => !routine.IsRunning);
        beside.Add(GlobalCoroutine.I.StartCoroutine(work));
    }

    protected void EndStay()
    {
        Stay++;
        foreach (var routine in beside) routine.Stop();
        beside.Clear();
        ForgetTable();
    }

    /// <summary>The player has gone, and does not come back to that table.</summary>
    protected virtual void Leave()
    {
        isAwaited = false;
        comingBack?.Stop();
        EndStay();
    }

    void OnReconnected()
    {
        // It may have been others that were lost.
        if (!IsInUse || connection == Socket.SocketIO) return;
        connection = Socket.SocketIO;
        isAwaited |= HasTable;
        EndStay();
        MarkDirty();
        if (isAwaited) ComeBack();
        else Load().Forget();
    }

    IEnumerator FindBack()
    {
        while (true)
        {
            using (Busy.Cover())
            {
                yield return Load();
                var back = Return();
                yield return back;
                // Silence does not mean that the table is gone.
                if (back.IsSuccess || back.CodeStr is not (CoroutineExtension.TimeoutCode or ReconnectableSocket.NotReady))
                {
                    isAwaited = false;
                    if (!back.IsSuccess) GiveUp(string.IsNullOrEmpty(back.CodeStr) ? "error.cannot_reconnect_table" : back.CodeStr);
                    yield break;
                }
                yield return Wait.RealSeconds(RetryInterval);
            }
            yield return Wait.Until(() => Socket.IsValid);
        }
    }
}
