/*
 * Maps each known event to a routine, which reads the event's data, brings the table's state up to
 * date and then waits for the view to show it. TLMN2CommandQueue runs these routines one after the
 * other, apart from chat and questions, which run beside them. A move by anybody, or the end of
 * the match, first withdraws the question to the user that may be open. Moves which the state
 * rejects go through IsInStep, which drops the connection instead of showing them.
 */
using System.Collections;
using static Tolvix.Protocol.TLMN2Modals;

namespace Tolvix.Game;

/// <summary>
/// Applies what happens at a table to its state and has it shown. What does not fit the state means that this client is out of step: the
/// connection counts as lost, and comes back with a fresh table.
/// </summary>
/// <param name="handler">What shows the match.</param>
public partial class TLMN2CommandHandler(ITLMN2ActionHandler handler, ITLMN2Server gameServer, ITime trustedTime, ITLMN2Data tlmn2, string mainPlayerId)
{
    /// <summary>
    /// Null once the table has been left. A routine that goes on using it after a yield has to
    /// check tlmn2.Data again.
    /// </summary>
    ITLMN2TableData Table => tlmn2.Data!;

    /// <summary>Whether the user plays a match that must not be left.</summary>
    bool IsBinding => Table is { MainPlayer: not null, Settings: { IsReplay: false, Category: TLMN2Category.Ranked or TLMN2Category.SatPhat } } && !Table.IsGuest(mainPlayerId);

    /// <summary>A routine that ends when the command has been shown. What is not known, or can't be read, is passed over.</summary>
    public virtual IEnumerator HandleCommand(ITLMN2GameCommand command)
    {
        // Checked when the routine is asked for. The handlers' bodies run only when it is stepped,
        // so a table that goes away in between is not caught here.
        if (tlmn2.Data == null) return Nothing();
        return command.Command switch
        {
            TLMN2Event.JoinSpecificTable => Handle_JoinSpecificTable(command),
            TLMN2Event.GuestJoinTable => Handle_GuestJoinTable(command),
            TLMN2Event.PlayerLeave => Handle_PlayerLeave(command),
            TLMN2Event.GuestLeave => Handle_GuestLeave(command),
            TLMN2Event.KickPlayer => Handle_KickPlayer(command),
            TLMN2Event.GameStarted => Handle_GameStarted(command),
            TLMN2Event.ManualJoinTable => Handle_ManualJoinTable(command),
            TLMN2Event.JoinTable => Handle_JoinTable(command),
            TLMN2Event.PassTurn => Handle_PassTurn(command),
            TLMN2Event.PlayCard => Handle_PlayCards(command),
            TLMN2Event.ManualStartTurn => Handle_ManualStartTurn(command),
            TLMN2Event.ManualEndRound => Handle_ManualEndRound(command),
            TLMN2Event.PlayerFinish => Handle_PlayerFinish(command),
            TLMN2Event.CountDownToStart => Handle_CountdownStart(command),
            TLMN2Event.CancelCountDown => Handle_CancelCountdown(command),
            TLMN2Event.GameEnded => Handle_EndGame(command),
            TLMN2Event.Chat => Handle_Chat(command),
            TLMN2Event.Disconnect => Handle_Disconnect(command),
            TLMN2Event.Reconnect => Handle_Reconnect(command),
            TLMN2Event.TableDestroyed => Handle_TableDestroyed(command),
            TLMN2Event.IdleCheck => Handle_IdleCheck(command),
            TLMN2Event.PokerBetAction => Handle_PokerBetAction(command),
            TLMN2Event.PlayerContinueDecision => Handle_SatPhatContinueAsk(command),
            TLMN2Event.RankUp or TLMN2Event.RankDown => Handle_RankedTournamentRankUpDown(command),
            _ => Nothing(),
        };
    }

    /// <summary>
    /// An empty routine rather than null, so that callers can start or wait for whatever
    /// HandleCommand returns.
    /// </summary>
    protected static IEnumerator Nothing()
    {
        yield break;
    }

    protected virtual IEnumerator Handle_GameStarted(ITLMN2GameCommand command)
    {
        if (command.Deserialize<GameStarted_Emit>() is not { } started) yield break;
        // The state takes in the deal first, because IsBinding and the view both read from it.
        Table.OnGameStarted(started);
        if (IsBinding) MatchBlocks.BeginMatch();
        yield return handler.OnGameStarted();
        // Until here everybody is seen to pay into the pot.
        if (tlmn2.Data?.Settings.Category == TLMN2Category.SatPhat) Table.UpdateWalletCache();
    }

    protected virtual IEnumerator Handle_PassTurn(ITLMN2GameCommand command)
    {
        if (command.Deserialize<PassTurnEmit>() is not { } pass) yield break;
        // Done before the state changes, and for a pass by anybody: the server has moved past the
        // turn, so an open question must not send or show anything more.
        EndOwnTurn();
        var result = Table.OnPassTurn(pass);
        // A pass that the state rejects is not shown, as the connection is being dropped.
        if (IsInStep(result)) yield return handler.View.OnPlayerPassTurn(result);
    }

    protected virtual IEnumerator Handle_PlayCards(ITLMN2GameCommand command)
    {
        if (command.Deserialize<PlayCardsEmit>() is not { } play) yield break;
        // This also ends the asking when the move is the user's own, whether or not the answer to
        // the sending has come yet.
        EndOwnTurn();
        var result = Table.OnPlayCards(play);
        if (IsInStep(result)) yield return handler.View.OnPlayerPlayCards(result);
    }

    protected virtual IEnumerator Handle_ManualStartTurn(ITLMN2GameCommand command)
    {
        // The start of a turn is made on this client by TLMN2CommandQueue, so its data is a typed
        // record and needs no reading.
        if (command.Data is not ManualStartTurnEmit { turn: { } turn } start) yield break;
        Table.OnStartTurn(start);
        yield return handler.View.OnStartTurn();
        // The table is read anew, since it may have been left while the start was shown. The
        // question is started on its own and not waited for: the queue would otherwise stand still
        // until the move was made, and the server's report that withdraws the question could not
        // get through.
        if (tlmn2.Data is { CurrentTurn: { } current, MainPlayer.IsMainPlayer: true } table && current.IsActor(table.MainPlayerId))
            handler.Context.StartRoutine(AskForMove(turn));
    }

    protected virtual IEnumerator Handle_ManualEndRound(ITLMN2GameCommand command) => handler.View.OnEndRound();

    protected virtual IEnumerator Handle_PlayerFinish(ITLMN2GameCommand command)
    {
        // A missing record and a missing scoreboard are treated alike: nothing changes.
        if (command.Deserialize<PlayerFinishedEmit>()?.scoreboard is not { } scoreboard) yield break;
        var result = Table.OnPlayerFinished(scoreboard);
        // The view is called only when the state finds somebody newly finished; a scoreboard that
        // brings nobody new is taken in silently.
        if (result.NewFinishedPlayers.Length > 0) yield return handler.View.OnPlayerFinished(result);
    }

    protected virtual IEnumerator Handle_EndGame(ITLMN2GameCommand command)
    {
        if (command.Deserialize<GameEndData>() is not { } end) yield break;
        // The match can end while the user is still being asked, so the question is withdrawn
        // before the result is applied.
        EndOwnTurn();
        Table.OnEndGame(end);
        // Guests, replays and the other categories don't reach this, just as they don't reach
        // BeginMatch at the start.
        if (IsBinding) GlobalApp.Resolve<IConfigAll>().ConfigConstants.RemoveBlockMatching();
        yield return handler.OnEndGame(end);
    }

    protected virtual IEnumerator Handle_CountdownStart(ITLMN2GameCommand command)
    {
        // Without a timer, or with one whose finishing time can't be read, no countdown is begun.
        // The view gets the moment of the start, not the seconds left.
        if (command.Deserialize<GameCountdownStartEmit>() is not { timer: { } timer } countdown || !timer.TryGet_finishedTimestamp(out var startAt)) yield break;
        Table.OnCountdownStart(countdown);
        yield return handler.CountdownStart(startAt);
    }

    protected virtual IEnumerator Handle_CancelCountdown(ITLMN2GameCommand command) => handler.StopCountdownStart();

    protected IEnumerator Handle_PokerBetAction(ITLMN2GameCommand command)
    {
        if (command.Deserialize<SatPhat_PokerBetAction_Emit>() is not { satphat: { } satphat } bet) yield break;
        // The state takes the whole event, while the view gets only its satphat part.
        Table.OnPokerBetAction(bet);
        yield return handler.View.OnPokerBetAction(satphat);
    }

    protected IEnumerator Handle_RankedTournamentRankUpDown(ITLMN2GameCommand command)
    {
        if (command.Deserialize<RankedTournamentRankUpDown_Emit>() is not { playerId: { } playerId } change) yield break;
        // The state is changed first; the view is given just the id of the player.
        Table.OnRankedUpDown(change);
        yield return handler.View.OnRankedUpDown(playerId);
    }

    bool IsInStep(ITLMN2PlayTurn move)
    {
        // An empty error means the state took the move. Otherwise the user sees the error, the
        // connection is dropped by force, and false keeps the caller from showing the move.
        if (string.IsNullOrEmpty(move.Error)) return true;
        UIToast.I?.Show_LOC(move.Error);
        gameServer.ForceErrorDisconnect();
        return false;
    }
}
