/*
 * Sends the user's requests and turns the answers into outcomes that callers can wait for. Both
 * Ask and Send run Request, which sends, waits, and reports a failure with the server's code; Ask
 * converts a good answer into a result, while Send only checks that it is complete. Starting and
 * moving are checked against the local table first and refused without a request. Leaving and
 * chatting also put an event into the queue, so that they are shown the same way as events from
 * the server.
 */
using System.Collections;
using static Tolvix.Protocol.TLMN2Modals;

namespace Tolvix.Game;

// What the user asks for at a table, and the list of friends' tables.
public sealed partial class TLMN2Data
{
    /// <summary>
    /// An answer without a list succeeds with an empty array, so callers needn't check for null.
    /// </summary>
    public AsyncAction<ITLMN2SimpleTableData[]> ListCasualTables() =>
        Ask<ListCasualTablesOutput, ITLMN2SimpleTableData[]>(TLMN2Event.ListCasualTables, new ListCasualTablesInput(), static answer => answer.tables ?? []);

    public AsyncAction<ITLMN2SimpleTableData> FindCasualTableByNumber(FindCasualTableByNumberInput input) =>
        Ask<FindCasualTableByNumberOutput, ITLMN2SimpleTableData>(TLMN2Event.FindCasualTableByNumber, input, static answer => answer.table);

    public AsyncAction Send_LeaderStartGame()
    {
        var me = data?.GetPlayerById(UserId);
        // The first check that fails gives the code. A guest and somebody without a seat both get
        // TLMN2_NOT_JOINED, and only a seated player is asked about being leader. An answer
        // without a table counts as a failure.
        return data == null ? Refuse("TLMN2_TABLE_NULL", "table is null")
            : data.State != TLMN2TableState.Initial ? Refuse("TLMN2_TABLE_STARTED_ALREADY", "Table is started")
            : me is not { IsGuest: false } ? Refuse("TLMN2_NOT_JOINED", "You are not a player on this table.")
            : !me.IsLeader ? Refuse("TLMN2_NOT_LEADER", "You must be leader to start the game.")
            : Send<GameStarted_Response>(TLMN2Event.StartGame, new EmptyRpcData(), static answer => answer.table != null);
    }

    /// <summary>The move itself comes back from the server like everybody's.</summary>
    public AsyncAction Send_PlayCards(PlayCardsInput input) =>
        data == null ? Refuse("TLMN2_TABLE_NULL", "table is null")
        : data.State != TLMN2TableState.Playing ? Refuse("TLMN2_TABLE_NOT_PLAYING", "Table is not playing")
        : data.GetPlayerById(UserId) is not { IsGuest: false } ? Refuse("TLMN2_NOT_JOINED", "You are not a player on this table.")
        : Send<PlayCardsEmit>(TLMN2Event.PlayCard, input, static answer => answer.table != null);

    /// <summary>
    /// A pass is sent as a play; what makes it one is the empty card list that AskForMove puts into
    /// the input.
    /// </summary>
    public AsyncAction Send_PassTurn(PlayCardsInput input) => Send_PlayCards(input);

    /// <summary>
    /// Nothing is checked here first, and whatever a successful answer contains counts as done.
    /// </summary>
    public AsyncAction Send_LeaderKick(string playerId) => Send<LeavingPlayers>(TLMN2Event.KickPlayer, new KickPlayerInput { playerId = playerId }, static _ => true);

    /// <summary>
    /// When the leave holds at once, a PlayerLeave for the user is made here and run beside the
    /// queue, and its handler leads back to the lobby. Otherwise the user stays seated and the
    /// result is "later".
    /// </summary>
    public AsyncAction<string> RequestLeaveTable() => Ask<Dictionary<string, object>, string>(TLMN2Event.RequestLeaveTable, new EmptyRpcData(), answer =>
    {
        // A missing key, false, or a value that is not a bool all mean that the user leaves later.
        var isNow = answer.GetValueOrDefault("leaveImmediately") is true;
        data?.OnLeaveTableAccepted(UserId, isNow);
        NoteLeave(RemoteData.I.LastMatchTourneyId);
        if (isNow) queue.RunOrEnqueue(TLMN2CommandQueue.Make(TLMN2Event.PlayerLeave, new LeavingPlayers
        {
            leavingPlayers = [new() { playerId = UserId, reason = TLMN2LeaveReason.Leave }],
            ownerId = "",
            leaveImmediately = true,
        }));
        return isNow ? "now" : "later";
    });

    public AsyncAction<ITLMNN2CancelLeaveTable> CancelLeaveTable() =>
        Ask<CancelRegisterLeaveTableResponse, ITLMNN2CancelLeaveTable>(TLMN2Event.CancelLeaveTable, new EmptyRpcData(), answer =>
        {
            // Takes back both things that the leave request noted: the mark at the table and the
            // tourney.
            data?.OnCancelLeaveAccepted(UserId);
            NoteLeave("");
            return answer;
        });

    /// <summary>Tournaments count who leaves their tables.</summary>
    void NoteLeave(string? tourney)
    {
        // At other tables, or with no table, the pending ban is left as it was.
        if (data is { Settings: var settings } && settings.IsTourney()) RemoteData.I.TourneyPendingBan = tourney;
    }

    /// <summary>
    /// Does nothing without a valid connection or a table scene.
    /// </summary>
    public void SendChat(string chatType, string content)
    {
        if (!GameServer.IsValid || queue.Handler == null) return;
        var line = new TLMN2GameCommand
        {
            cmd = TLMN2Event.Chat,
            sender = UserId,
            data = new Misc_Chat { sender = UserId, manual = true, chatType = chatType, content = content },
        };
        // The line is sent and also shown here at once. The manual flag lets it through in
        // Handle_Chat, where a line of the user's own without the flag is skipped as already
        // shown.
        GameServer.Send(line, static _ => { });
        queue.Receive(line);
    }

    /// <summary>
    /// Friend mode counts in silver, other modes in gold. Somebody who is no longer at the table
    /// has no profile here and is left out of the result.
    /// </summary>
    public Dictionary<string, ItemChangeGroup> ConvertMoneyFlows(IEnumerable<IMoneyFlow>? flows) => data == null
        ? []
        : MoneyFlows.ToItemChanges(flows, data.Settings.IsFriendMode ? ItemIds.Silver : ItemIds.Gold, id => data.GetPlayerById(id)?.Profile);

    static AsyncAction Refuse(string code, string message) => AsyncAction.FromResult(false, message: message, codeStr: code);

    /// <summary>
    /// A conversion that gives null still succeeds, which is how FindCasualTableByNumber reports
    /// that there is no such table.
    /// </summary>
    AsyncAction<TResult> Ask<TAnswer, TResult>(string request, object input, Func<TAnswer, TResult?> convert) where TAnswer : class =>
        ActionRoutine.Start<TResult>(result => Request<TAnswer, AsyncAction<TResult>, TResult>(request, input, result, answer => result.Invoke(true, "OK", convert(answer))));

    /// <summary>
    /// An answer that arrives but lacks what the caller needs becomes a failure, with a message but
    /// no code.
    /// </summary>
    AsyncAction Send<TAnswer>(string request, object input, Func<TAnswer, bool> isComplete) where TAnswer : class =>
        ActionRoutine.Start(result => Request<TAnswer, AsyncAction, object>(request, input, result, answer =>
        {
            if (isComplete(answer)) result.Invoke(true, "OK");
            else result.Invoke(false, "null or empty response");
        }));

    /// <summary>
    /// Settles the given outcome itself only on failure; on success that is up to the callback,
    /// which must invoke it or the caller would wait on. The type parameters let outcomes with and
    /// without a result share this one routine.
    /// </summary>
    IEnumerator Request<TAnswer, TSelf, TResult>(string request, object input, AsyncOutcome<TSelf, TResult> result, Action<TAnswer> succeed)
        where TAnswer : class
        where TSelf : AsyncOutcome<TSelf, TResult>
    {
        var answer = new AsyncAction<TAnswer>();
        yield return GameServer.SendCoroutine(request, answer, input);
        if (answer.IsSuccess) succeed(answer.Result!);
        else result.WithCodeStr(answer.CodeStr).Invoke(false, answer.Message);
    }
}
