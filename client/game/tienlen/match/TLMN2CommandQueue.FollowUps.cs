using static Tolvix.Protocol.TLMN2Modals;

namespace Tolvix.Game;

// The server tells of a move; that it finished somebody, ended the round or the match, and whose turn comes, this client takes out of it.
public sealed partial class TLMN2CommandQueue
{
    /// <summary>The newest copy of the table that has come, shown or not.</summary>
    public TableData? Latest { get; set; }

    ITLMN2GameCommand[] WithFollowUps(ITLMN2GameCommand command)
    {
        if (command.Command == TLMN2Event.GameStarted) return command.IsSuccess && command.Deserialize<GameStarted_Emit>() is { } started ? OfDeal(command, started) : [];
        if (!command.IsSuccess) return [command];
        return [command, .. command.Command switch
        {
            TLMN2Event.PlayCard => OfPlay(command.Deserialize<PlayCardsEmit>()),
            TLMN2Event.PassTurn => OfPass(command.Deserialize<PassTurnEmit>()),
            TLMN2Event.PokerBetAction when command.Deserialize<SatPhat_PokerBetAction_Emit>() is { satphat: not null } bet =>
                StartTurn(bet.turn, Latest?.round, Latest is { isFirstTurnOnFreshTable: true }),
            _ => [],
        }];
    }

    ITLMN2GameCommand[] OfDeal(ITLMN2GameCommand command, GameStarted_Emit started)
    {
        if (started.gameEnd is { } end)
        {
            started.ApplyAutoWin();
            return [Make(TLMN2Event.GameStarted, started), Make(TLMN2Event.GameEnded, end)];
        }
        Latest = started.table;
        return [command, .. StartTurn(started.table?.turn, started.table?.round, started.table is { isFirstTurnOnFreshTable: true })];
    }

    IEnumerable<ITLMN2GameCommand> OfPlay(PlayCardsEmit? play)
    {
        if (play == null) yield break;
        Latest = play.table ?? Latest;
        if ((play.gameEnd?.scoreboard ?? play.table?.scoreboard) is { results.Count: > 0 } scoreboard)
            yield return Make(TLMN2Event.PlayerFinish, new PlayerFinishedEmit { scoreboard = scoreboard });
        if (IsRoundOver(play.table)) yield return Make(TLMN2Event.ManualEndRound, new EmptyRpcData());
        if (play.gameEnd != null)
        {
            yield return Make(TLMN2Event.GameEnded, play.gameEnd);
            yield break;
        }
        if (play.table?.turn is { } turn) turn.huongSaiBtn = play.huongSaiBtn;
        foreach (var start in StartTurn(play.table)) yield return start;
    }

    IEnumerable<ITLMN2GameCommand> OfPass(PassTurnEmit? pass)
    {
        if (pass == null) yield break;
        Latest = pass.table ?? Latest;
        if (IsRoundOver(pass.table)) yield return Make(TLMN2Event.ManualEndRound, new EmptyRpcData());
        foreach (var start in StartTurn(pass.table)) yield return start;
    }

    static bool IsRoundOver(TableData? table) => table?.round?.playedCards is not { Length: > 0 };

    static ITLMN2GameCommand[] StartTurn(TableData? table) => table is { round: { } round } ? StartTurn(table.turn, round, false) : [];

    static ITLMN2GameCommand[] StartTurn(TurnData? turn, RoundData? round, bool isFirst) => turn == null
        ? []
        : [Make(TLMN2Event.ManualStartTurn, new ManualStartTurnEmit { turn = turn, round = round, isFirstTurnOnFreshTable = isFirst })];
}
