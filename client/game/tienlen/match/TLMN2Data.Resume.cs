using System.Collections;
using static Tolvix.Protocol.TLMN2Modals;

namespace Tolvix.Game;

// Back to a table that goes on without the user.
public sealed partial class TLMN2Data
{
    const float RetryInterval = 1;

    TableInfo? unFinishedGame;

    /// <summary>The table that was on the screen when the connection was lost.</summary>
    ITLMN2TableData? lost;

    Routine? comingBack;

    static ITLMN2GameSpawner? Screen => GlobalApp.Resolve<ITLMN2GameSpawner>();

    public AsyncAction<ITLMN2TableInfo> GetUnFinishedGame() => ActionRoutine.Start<ITLMN2TableInfo>(result =>
        Request<TableInfo, AsyncAction<ITLMN2TableInfo>, ITLMN2TableInfo>(TLMN2Event.TableInfo, new EmptyRpcData(), result, info =>
        {
            if (info.table == null) result.Invoke(false, "null or empty response");
            else result.Invoke(true, "OK", unFinishedGame = info);
        }));

    public AsyncAction<ITLMN2TableData> Resume()
    {
        if (unFinishedGame?.table is not { } left)
            return AsyncAction<ITLMN2TableData>.FromResult(false, message: "No unifinished game found!", codeStr: "TLMN2_NO_GAME_TO_RESUME");
        LeaveTable();
        return ActionRoutine.Start<ITLMN2TableData>(result => Resume(left, result));
    }

    IEnumerator Resume(TableData left, AsyncAction<ITLMN2TableData> result)
    {
        var input = new JoinSpecificTableInput { category = left.settings?.category, tableId = left.id, password = left.settings?.password };
        var joined = new AsyncAction<JoinSpecificTableOutput>();
        yield return GameServer.SendCoroutine(TLMN2Event.JoinSpecificTable, joined, input);
        if (!joined.IsSuccess)
        {
            result.WithCodeStr(joined.CodeStr).Invoke(false, joined.Message);
            yield break;
        }
        TLMN2TableData? table = null;
        var info = new AsyncAction<TableInfo>();
        yield return GameServer.SendCoroutine(TLMN2Event.TableInfo, info, new EmptyRpcData(), fresh =>
        {
            if (fresh.table == null) return;
            table = MakeCurrent(fresh.table);
            table.OnGameResume(fresh);
            ShowRunningTurn(fresh.table);
            unFinishedGame = null;
        });
        if (table == null) result.WithCodeStr(info.CodeStr).Invoke(false, "No game to resume.");
        else yield return SitDown(table, true, result);
    }

    void OnReconnected()
    {
        // One of an earlier program in this process has no screen any more.
        if (I != this) return;
        lost = data ?? lost;
        LeaveTable();
        MarkDirty();
        comingBack?.Stop();
        comingBack = GlobalCoroutine.I.StartCoroutine(ComeBack());
    }

    IEnumerator ComeBack()
    {
        yield return Load();
        if (lost is not { } table || Screen is not { IsOpen: true } screen)
        {
            lost = null;
            yield break;
        }
        if (table.MainPlayer != null && !table.IsGuest(UserId))
        {
            var unfinished = GetUnFinishedGame();
            yield return unfinished;
            while (!unfinished.IsSuccess && unfinished.CodeStr == CoroutineExtension.TimeoutCode && GameServer.IsValid)
            {
                yield return Wait.RealSeconds(RetryInterval);
                yield return unfinished = GetUnFinishedGame();
            }
            // Silence does not mean that the table is gone: the next connection brings another try.
            if (!GameServer.IsValid) yield break;
            if (unfinished.IsSuccess) screen.ResumeGame();
            else Close(screen, table, unfinished.CodeStr ?? "");
        }
        else if (table.Settings.IsFriendMode) screen.ResumeCasualTable(new() { tableId = table.Id, password = table.Settings.Password });
        else Close(screen, table, "error.cannot_reconnect_table");
    }

    static void Close(ITLMN2GameSpawner screen, ITLMN2TableData table, string reason)
    {
        UIAlertController.ShowAlert_LOC(LangCode.TITLE_ALERT, reason, AlertButton.Ok).Forget();
        screen.DestroyGame(table);
    }
}
