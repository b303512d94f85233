/*
 * Raises OnCommand for the recorded commands of one match, in their order, from a coroutine that
 * waits by the replay's clock. TLMN2ReplayData subscribes its queue, lets it begin and sets the
 * clock before it calls SetHandlerAndStartGame, and Stop ends the playback. TimeOf tells how long
 * a command is held back, by the start of the turn that it opens. The other members stand in for a
 * connection: opening succeeds, and what is sent goes nowhere.
 */
using System.Collections;
using Newtonsoft.Json.Linq;
using static Tolvix.Protocol.TLMN2Modals;

namespace Tolvix.Game;

/// <summary>Says again what the table's server said in a recorded match, each thing when its time has come. It listens to nobody.</summary>
public sealed class TLMN2ReplayServer(string mainPlayerId, List<TLMN2GameCommand> commands, ITime trustedTime, int index) : ITLMN2Server
{
    const int CountdownMs = 3000;

    /// <summary>How long the cards stay selected before they are played.</summary>
    const int PreviewMs = 500;

    /// <summary>The only match of a series with bets.</summary>
    const int BettingMatch = 4;

    Routine? playback;

    public event Action<ITLMN2GameCommand>? OnCommand;

    public event Action<DisconnectCode>? OnDisconnected { add { } remove { } }

    public string UserId => mainPlayerId;

    public ISocketAny? SocketIO => null;

    public bool MainSocket => false;

    public bool IsValid => true;

    public bool IsOpening => false;

    public void SetHandlerAndStartGame(ITLMN2ActionHandler handler) => playback = GlobalCoroutine.I.StartCoroutine(Play(handler));

    public void Stop() => playback?.Stop();

    public AsyncAction Open() => AsyncAction.FromResult(true);

    public AsyncAction Reconnect(int retryTimes, float retryIntervalInSeconds) => AsyncAction.FromResult(true);

    public void Close() { }

    public void ForceErrorDisconnect() { }

    public void Send(ITLMN2GameCommand message, Action<JToken?>? onResponse = null) { }

    public IEnumerator SendCoroutine<T>(string rpc, AsyncAction<T>? callback, object? data, Action<T>? onDone = null)
    {
        callback?.Invoke(false, "A replay takes no orders");
        yield break;
    }

    IEnumerator Play(ITLMN2ActionHandler handler)
    {
        // Only the first match gets a countdown, made here and not taken from the record. Later
        // ones start with their recorded commands.
        if (index == 0)
        {
            OnCommand?.Invoke(TLMN2CommandQueue.Make(TLMN2Event.CountDownToStart, new GameCountdownStartEmit { timer = new() { ["finishedTimestamp"] = trustedTime.Timestamp + CountdownMs } }));
            yield return Wait.Seconds(CountdownMs / 1000f);
        }
        foreach (var command in commands)
        {
            // Asked before each command, because the table may have gone during the last wait.
            if (!handler.IsValid) yield break;
            // Commands that failed or can't be read are passed over at the cost of one frame. A
            // time of 0 is not null, so such a command is still sent, without a wait.
            if (command.IsSuccess && TimeOf(command, out var preview) is { } time)
            {
                // With the clock at 10000 and a turn that starts at 12000, 2000 ms are left: the
                // cards are selected after 1.5 seconds and played after 2.
                var left = time - trustedTime.Timestamp;
                if (preview != null) handler.Context.WaitFor((left - PreviewMs) / 1000f, () => handler.SimulateSelectCardPlay(preview));
                if (left >= 1) yield return Wait.Seconds(left / 1000f);
                // Commands that are already due still come one frame apart.
                yield return null;
                OnCommand?.Invoke(command);
            }
            else yield return null;
        }
    }

    /// <summary>When the turn begins that the command opens; 0 when it opens none, null when it can't be read.</summary>
    /// <param name="preview">The cards that the main player is about to play.</param>
    long? TimeOf(TLMN2GameCommand command, out int[]? preview)
    {
        preview = null;
        switch (command.cmd)
        {
            case TLMN2Event.GameStarted:
                // A deal that ends the game at once opens no ordinary turn and counts as 0.
                // Otherwise the later of the ordinary and the betting turn decides, where a
                // missing one is 0.
                return command.Deserialize<GameStarted_Emit>() is not { } started ? null : Math.Max(started.gameEnd == null ? StartOf(started.table) : 0, StartOf(started.table?.satphat));
            case TLMN2Event.PokerBetAction:
                return command.Deserialize<SatPhat_PokerBetAction_Emit>() is not { } bet ? null : Math.Max(bet.turn?.startTimestamp ?? 0, StartOf(bet.satphat));
            case TLMN2Event.PassTurn:
                return command.Deserialize<PassTurnEmit>() is not { } pass ? null : StartOf(pass.table);
            case TLMN2Event.PlayCard:
                if (command.Deserialize<PlayCardsEmit>() is not { } play) return null;
                if (play.gameEnd != null) return 0;
                // The play that ends the game has returned above, so it gets no preview.
                if (play.playerId == mainPlayerId && play.table?.turn != null) preview = play.cardIds;
                return StartOf(play.table);
            default:
                return 0;
        }
    }

    static long StartOf(TableData? table) => table is { round: not null, turn: { } turn } ? turn.startTimestamp : 0;

    /// <summary>
    /// The index counts from 0, so this is the fifth match. In the others betting turns count as 0
    /// and hold nothing back.
    /// </summary>
    long StartOf(SatPhatData? satphat) => index == BettingMatch && satphat?.pokerBetting is { phase: TLMN2BetPhase.Betting, turn: { } turn } ? turn.startTimestamp : 0;
}
