/*
 * Takes the user to a table by creating, joining, quick play or viewing, and makes it the current
 * one. These ways run through Enter, which swaps the table in while the answer is handled and
 * leaves profiles, wallets and the result to SitDown. Joining the very table that is being watched
 * goes through TakeSeat instead, which halts the command queue, replaces the table and lets the
 * queue go on. The user can go elsewhere during a wait, so the stay or the table is compared again
 * afterwards.
 */
using System.Collections;
using static Tolvix.Protocol.TLMN2Modals;

namespace Tolvix.Game;

// The ways to a table.
public sealed partial class TLMN2Data
{
    /// <summary>
    /// The refusal in QuickPlay spells this amount out as 45k, so the two have to change together.
    /// </summary>
    public const long LeastGoldForQuickPlay = 45_000;

    public AsyncAction<ITLMN2TableData> CreateCasualTable(ITLMN2TableSetting setting) =>
        Enter<CreateTableOutput>(TLMN2Event.CreateCasualTable, setting, static answer => answer.table);

    /// <summary>
    /// Exactly 45,000 gold is enough. With 44,999 the refusal comes before Enter is called, so the
    /// present stay is not ended.
    /// </summary>
    public AsyncAction<ITLMN2TableData> QuickPlay() => AccountData.I.Gold < LeastGoldForQuickPlay
        ? AsyncAction<ITLMN2TableData>.FromResult(false, message: "Not enough gold to play, required 45k of golds", codeStr: "code_not_enough_gold_to_play")
        : EnterNormalTable(TLMN2Event.QuickPlay, new EmptyRpcData());

    public AsyncAction<ITLMN2TableData> JoinNormalTable(JoinNormalTableInput input) => EnterNormalTable(TLMN2Event.JoinNormalTable, input);

    public AsyncAction<ITLMN2TableData> JoinRankedTable(JoinNormalTableInput input) => EnterNormalTable(TLMN2Event.JoinRankedTable, input);

    public AsyncAction<ITLMN2TableData> ViewNormalTable(JoinNormalTableInput input) => EnterNormalTable(TLMN2Event.ViewNormalTable, input);

    /// <summary>
    /// The answer doubles as a resume, which brings turn, round and hands. SitDown does not mark
    /// the account dirty here, while ViewNormalTable keeps the default and does.
    /// </summary>
    public AsyncAction<ITLMN2TableData> ViewCasualTable(ViewCasualTableInput input) =>
        Enter<ViewCasualTableOutput>(TLMN2Event.ViewCasualTable, input, static answer => answer.table, static (table, answer) => table.OnGameResume(answer), isAccountDirty: false);

    /// <summary>Takes a seat at a friends' table, perhaps the one that the user watches: there the match goes on where it is.</summary>
    public AsyncAction<ITLMN2TableData> JoinSpecificTable(JoinSpecificTableInput input)
    {
        // The same table with a running queue keeps its waiting commands. In the other cases, such
        // as a queue not yet begun, Enter starts afresh from the answer.
        var joining = data != null && data.Id == input.tableId && queue.IsRunning
            ? ActionRoutine.Start<ITLMN2TableData>(result => TakeSeat(input, data, result))
            : Enter<JoinSpecificTableOutput>(TLMN2Event.JoinSpecificTable, input, static answer => answer.table, (_, answer) =>
            {
                // This runs after MakeCurrent has dropped the queue, so these commands are not
                // lost with the old ones, and it runs before the running turn is enqueued.
                foreach (var command in ShowOwnSeat(answer)) queue.RunOrEnqueue(command);
            });
        // Runs beside the join, so a refusal is told whether or not the caller waits for the
        // result.
        GlobalCoroutine.I.StartCoroutine(TellRefusal(joining));
        return joining;
    }

    AsyncAction<ITLMN2TableData> EnterNormalTable(string request, object input) =>
        Enter<JoinNormalTableOutput>(request, input, static answer => answer.table, static (table, answer) => table.JoinNormalTable(answer));

    /// <param name="settle">Applies what the answer says beside the table.</param>
    AsyncAction<ITLMN2TableData> Enter<T>(string request, object input, Func<T, TableData?> tableOf, Action<TLMN2TableData, T>? settle = null, bool isAccountDirty = true)
        where T : class
    {
        EndStay();
        var stay = Stay;
        return ActionRoutine.Start<ITLMN2TableData>(Ask);

        IEnumerator Ask(AsyncAction<ITLMN2TableData> result)
        {
            TLMN2TableData? table = null;
            var answer = new AsyncAction<T>();
            yield return GameServer.SendCoroutine(request, answer, input, taken =>
            {
                // An answer for an ended stay, or one without a table, leaves data and queue
                // untouched. The first ends in the timeout code below, the second reaches SitDown
                // as null.
                if (stay != Stay || tableOf(taken) is not { } source) return;
                table = MakeCurrent(source);
                settle?.Invoke(table, taken);
                ShowRunningTurn(source);
            });
            // The raw result is passed on because TellRefusal reads the required amount from it.
            if (!answer.IsSuccess) result.WithRawResult(answer.RawResult).WithCodeStr(answer.CodeStr).Invoke(false, answer.Message);
            else if (stay != Stay) result.WithCodeStr(CoroutineExtension.TimeoutCode).Invoke(false);
            else yield return SitDown(table, isAccountDirty, result);
        }
    }

    /// <summary>At the right moment: what has come before is in this copy, what comes after is not.</summary>
    TLMN2TableData MakeCurrent(TableData source)
    {
        queue.Drop();
        queue.Latest = source;
        return data = new TLMN2TableData(this, source, UserId);
    }

    /// <summary>The turn in which somebody comes has nothing before it that would begin it.</summary>
    void ShowRunningTurn(TableData source)
    {
        // Has to come after MakeCurrent, whose Drop would throw the turn away.
        if (source.state == TLMN2TableState.Playing && source.VerifyAndGetManualStartTurnEmit(TrustedTime) is { } start) queue.Enqueue(TLMN2Event.ManualStartTurn, start);
    }

    /// <summary>Makes a table ready to be shown. The seat is taken, so a missing profile does not end it.</summary>
    IEnumerator SitDown(TLMN2TableData? table, bool isAccountDirty, AsyncAction<ITLMN2TableData> result)
    {
        if (table == null)
        {
            result.Invoke(false, "null or empty response");
            yield break;
        }
        yield return FetchProfiles(table);
        // The user may have left or changed tables while the profiles were fetched, and wallets
        // and online status must not follow the old table.
        if (table != data)
        {
            result.WithCodeStr("TLMN2_TABLE_NULL").Invoke(false, "table is null");
            yield break;
        }
        // Balances are written into the players' profiles, so this has to follow FetchProfiles.
        table.UpdateOthersWallets();
        // Tourney is asked first: a tourney table shows the tourney currency even when its
        // settings are in real mode.
        InGameCurrencyIcon.RaiseChange(table.Settings.IsTourney() ? ItemIds.Tourney : table.Settings.IsRealMode ? ItemIds.Gold : ItemIds.Silver);
        if (isAccountDirty) AccountData.I.MarkDirty();
        // Friends learn where the user plays, but need an invitation to a closed table.
        OnlineStatus.InMatch(table.Id, null);
        result.Invoke(true, "OK", table);
    }

    static IEnumerator FetchProfiles(TLMN2TableData table)
    {
        var players = table.GetPlayers();
        // Asks at most twice, and not at all when no profile is missing. Each attempt asks for all
        // players, and a profile that was not found goes to TourneyProfile.At as null.
        for (var attempt = 0; attempt < 2 && players.Any(static player => player.Profile == null); attempt++)
        {
            var fetch = PublicProfileCache.LightApiUsers.TryGetAsync([.. players.Select(static player => player.Id!)]);
            yield return fetch;
            foreach (var player in players) player.Profile = TourneyProfile.At(table, player, fetch.Result?.FirstOrDefault(profile => profile?.UserId == player.Id));
        }
    }

    IEnumerator TakeSeat(JoinSpecificTableInput input, TLMN2TableData watched, AsyncAction<ITLMN2TableData> result)
    {
        AsyncAction? shown = null;
        var answer = new AsyncAction<JoinSpecificTableOutput>();
        // The queue is halted in the callback, as the answer comes, and the action from Halt is
        // waited for below before the table is replaced.
        yield return GameServer.SendCoroutine(TLMN2Event.JoinSpecificTable, answer, input, _ => shown = queue.Halt());
        if (!answer.IsSuccess || answer.Result?.table is not { } source)
        {
            // The answer may have halted the queue even though it brought no table. The user goes
            // on watching, so the queue has to run again.
            queue.GoOn();
            result.WithRawResult(answer.RawResult).WithCodeStr(answer.CodeStr).Invoke(false, answer.IsSuccess ? "null or empty response" : answer.Message);
            yield break;
        }
        yield return shown;
        if (data != watched)
        {
            result.WithCodeStr("TLMN2_TABLE_NULL").Invoke(false, "table is null");
            yield break;
        }
        // MainPlayer is fixed in the constructor, so the seat needs a new object. MakeCurrent
        // would drop the waiting commands and is not used here.
        var table = data = new TLMN2TableData(this, source, UserId);
        if (watched.State == TLMN2TableState.Playing) table.JoinSpecificTable(watched);
        yield return SitDown(table, true, result);
        // Comes last, so the held commands meet a table whose profiles have been asked for.
        queue.GoOn(ShowOwnSeat(answer.Result));
    }

    static ITLMN2GameCommand[] ShowOwnSeat(JoinSpecificTableOutput answer) =>
    [
        new TLMN2GameCommand { cmd = TLMN2Event.ManualJoinTable, data = new JoinTable_Emit { player = answer.player } },
        new TLMN2GameCommand { cmd = TLMN2Event.JoinSpecificTable, data = answer },
    ];

    static IEnumerator TellRefusal(AsyncAction<ITLMN2TableData> joining)
    {
        yield return joining;
        // A missing or non-positive amount gets the default text; an amount of 50,000, say, is
        // formatted into the message.
        if (joining.IsSuccess || UIToast.I is not { } toast) yield break;
        if (joining.CodeStr != "error.not_enough_currency") toast.Show_LOC(joining.CodeStr ?? "");
        else if (joining.DeserializeRawResult<not_enough_currency>() is not { minCurrencyRequired: > 0 and var required }) toast.Show_LOC("error.not_enough_currency_default");
        else toast.Show(LocalizationManager.I?.Get(joining.CodeStr, Utils.FormatMoneyBKM(required)), 3);
    }
}
