using System.Collections;
using static Tolvix.Protocol.TLMN2Modals;

namespace Tolvix.Game;

/// <summary>
/// Lets a table show one event after the other, however fast they come. Chat and idle checks don't wait for their turn.
/// </summary>
/// <param name="runBeside">Runs questions, which need an answer also while a page covers the table.</param>
/// <param name="match">Whose table it is.</param>
/// <param name="makeHandler">Called once for every table scene.</param>
public sealed partial class TLMN2CommandQueue(ITLMN2Data match, Func<ITLMN2ActionHandler, TLMN2CommandHandler> makeHandler, Action<IEnumerator> runBeside)
{
    readonly List<ITLMN2GameCommand> pending = [];
    TLMN2CommandHandler? commandHandler;
    Routine? loop;
    AsyncAction? halt;
    int untilHalt;
    bool isShowing;

    /// <summary>The table scene; null when there is none.</summary>
    public ITLMN2ActionHandler? Handler { get; private set; }

    /// <summary>Whether the table shows what comes.</summary>
    public bool IsRunning => loop is { IsRunning: true };

    /// <summary>Whether all that has come is shown.</summary>
    public bool IsIdle => IsRunning && !isShowing && pending.Count == 0;

    /// <summary>Takes what the server sends, and adds what follows from it.</summary>
    public void Receive(ITLMN2GameCommand command)
    {
        if (command.Command == TLMN2Event.IdleCheck && commandHandler != null) runBeside(commandHandler.HandleCommand(command));
        else if (command.Command == TLMN2Event.Chat) RunOrEnqueue(command);
        else pending.AddRange(WithFollowUps(command));
    }

    /// <summary>Runs a command beside the others, as soon as there is a table to show it.</summary>
    public void RunOrEnqueue(ITLMN2GameCommand command)
    {
        if (commandHandler != null && Handler is { IsValid: true, Context.IsActiveAndEnabled: true }) Handler.Context.StartRoutine(commandHandler.HandleCommand(command));
        else pending.Add(command);
    }

    public void Enqueue(string command, object data) => pending.Add(Make(command, data));

    /// <summary>Builds the table scene and begins to show what has come since.</summary>
    public IEnumerator Begin(ITLMN2ActionHandler handler)
    {
        Stop();
        (Handler, commandHandler) = (handler, null);
        // The table may be left before it was ever seen.
        if (match.Data == null) yield break;
        yield return Construct(handler);
        commandHandler = makeHandler(handler);
        loop = GlobalCoroutine.I.StartCoroutine(Run(handler, commandHandler));
    }

    public void Stop()
    {
        loop?.Stop();
        loop = null;
        isShowing = false;
        GoOn();
    }

    /// <summary>Forgets the table scene and all that waits for it.</summary>
    public void Clear()
    {
        Stop();
        if (Handler is { IsValid: true }) Handler.Context.StopAllRoutines();
        (Handler, commandHandler) = (null, null);
        Drop();
    }

    /// <summary>Forgets what has come so far.</summary>
    public void Drop()
    {
        pending.Clear();
        GoOn();
    }

    /// <summary>Done when all that has come so far is shown. What comes later waits until <see cref="GoOn"/>; fails when it is dropped.</summary>
    public AsyncAction Halt()
    {
        untilHalt = pending.Count;
        return halt = new AsyncAction();
    }

    /// <param name="first">Shown before everything that waits.</param>
    public void GoOn(params ITLMN2GameCommand[] first)
    {
        pending.InsertRange(0, first);
        halt?.Invoke(false);
        halt = null;
    }

    public static ITLMN2GameCommand Make(string command, object data) => new TLMN2GameCommand { cmd = command, sender = SocketMessage.SYS, data = data };

    IEnumerator Construct(ITLMN2ActionHandler handler) => handler.Construct(match.Data!, match.Data!.State == TLMN2TableState.Playing);

    IEnumerator Run(ITLMN2ActionHandler handler, TLMN2CommandHandler commandHandler)
    {
        while (true)
        {
            yield return null;
            if (!handler.IsValid) yield break;
            if (!handler.Context.IsActiveAndEnabled)
            {
                // Another screen covers the table, and whatever it was showing has been broken off.
                yield return Wait.Until(() => !handler.IsValid || handler.Context.IsActiveAndEnabled);
                if (!handler.IsValid) yield break;
                if (match.Data is { MainPlayer: { } me } table && table.GetPlayerById(me.Id) == null)
                {
                    GlobalCoroutine.I.StartCoroutine(match.BackToLobby());
                    yield break;
                }
                yield return Finish(handler, Construct(handler));
                if (match.Data is { State: TLMN2TableState.Playing, CurrentTurn: TurnData turn })
                    yield return Finish(handler, commandHandler.HandleCommand(StartTurn(turn, null, turn.IsFirstTurnOnFreshTable)[0]));
            }
            if (halt != null && untilHalt-- <= 0)
            {
                halt.Invoke(true);
                continue;
            }
            if (pending is not [var command, ..]) continue;
            pending.RemoveAt(0);
            if (command.Command is TLMN2Event.IdleCheck or TLMN2Event.PlayerContinueDecision)
            {
                runBeside(commandHandler.HandleCommand(command));
                continue;
            }
            isShowing = true;
            yield return Finish(handler, commandHandler.HandleCommand(command));
            isShowing = false;
        }
    }

    /// <summary>Lets the table show something to its end. What fails has been logged, and must not hold up the rest.</summary>
    static IWaitable Finish(ITLMN2ActionHandler handler, IEnumerator show)
    {
        var routine = handler.Context.StartRoutine(show);
        return Wait.While(() => routine.IsRunning);
    }
}
