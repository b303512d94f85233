/*
 * Brings the user back to a table, either on request or after a lost connection. GetUnFinishedGame
 * stores the server's answer, and Resume joins that table again and then asks for a fresh copy, so
 * it fails at once when nothing is stored. The routine behind Return chooses between viewing a
 * watched table again and resuming a seat, and shows the screen on success. GiveUp is the other
 * end: it leaves the table and closes an open screen.
 */
using System.Collections;
using static Tolvix.Protocol.TLMN2Modals;

namespace Tolvix.Game;

// Back to a table that goes on without the user.
public sealed partial class TLMN2Data
{
    /// <summary>
    /// Cleared when a resumed table is in place and on Leave, so one answer serves one successful
    /// resume.
    /// </summary>
    TableInfo? unFinishedGame;

    /// <summary>The table that the user only looked at when the connection was lost.</summary>
    ITLMN2TableData? watched;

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
        // Stay is read after EndStay and handed to the routine, which compares it again when the
        // answer comes.
        EndStay();
        return ActionRoutine.Start<ITLMN2TableData>(result => Resume(left, Stay, result));
    }

    IEnumerator Resume(TableData left, int stay, AsyncAction<ITLMN2TableData> result)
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
            // Another stay may have begun during the requests. This answer must not replace its
            // table then, so table stays null and the routine reports a failure below.
            if (stay != Stay || fresh.table == null) return;
            table = MakeCurrent(fresh.table);
            table.OnGameResume(fresh);
            ShowRunningTurn(fresh.table);
            unFinishedGame = null;
        });
        if (table == null) result.WithCodeStr(info.CodeStr).Invoke(false, "No game to resume.");
        else yield return SitDown(table, true, result);
    }

    protected override AsyncAction Return() => ActionRoutine.Start(Return);

    protected override void GiveUp(string reason)
    {
        // The seat may be taken, and nobody would play there.
        if (data != null) RequestLeaveTable().Forget();
        Leave();
        if (Screen is not { IsOpen: true } screen) return;
        // It was no table to stay at, and its end says nothing about the tournament.
        if (reason == "no_unfinished_table" && PrevData?.Settings.IsTourney() == true) reason = "TOURNEY_WENT_ON";
        UIAlertController.ShowAlert_LOC(LangCode.TITLE_ALERT, reason, AlertButton.Ok).Forget();
        screen.DestroyGame(PrevData);
    }

    IEnumerator Return(AsyncAction result)
    {
        AsyncAction<ITLMN2TableData> back;
        if (watched is { } table)
        {
            // A watched table can be opened again only in friend mode, by its id and password. At
            // others the return fails without a request.
            back = table.Settings.IsFriendMode
                ? ViewCasualTable(new() { tableId = table.Id, password = table.Settings.Password })
                : AsyncAction<ITLMN2TableData>.FromResult(false, codeStr: "error.cannot_reconnect_table");
        }
        else
        {
            var unfinished = GetUnFinishedGame();
            yield return unfinished;
            if (!unfinished.IsSuccess)
            {
                result.Invoke(unfinished.ToSimple());
                yield break;
            }
            // An earlier return may have used it up meanwhile.
            unFinishedGame = (TableInfo)unfinished.Result!;
            back = Resume();
        }
        yield return back;
        // The result is given after ShowTable has run, so whoever waits for the return finds the
        // screen already told.
        if (back.IsSuccess && Screen is { } screen) yield return screen.ShowTable();
        result.Invoke(back.ToSimple());
    }
}
