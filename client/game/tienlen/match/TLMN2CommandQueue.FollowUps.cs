/*
 * Expands one server event into the list of steps the table shows. WithFollowUps picks the rule
 * for the event, reads the data once, and puts the event itself ahead of what the rule derives
 * from it. The rules also keep Latest up to date as events arrive, which may be well before they
 * are shown, and OfBet relies on that copy for the round.
 */
using static Tolvix.Protocol.TLMN2Modals;

namespace Tolvix.Game;

// The server tells of a move; that it finished somebody, ended the round or the match, and whose turn comes, this client takes out of it.
public sealed partial class TLMN2CommandQueue
{
    /// <summary>The newest copy of the table that has come, shown or not.</summary>
    public TableData? Latest { get; set; }

    /// <summary>
    /// A failed deal is dropped altogether, while a failed move, pass or bet falls to the last case
    /// and is passed on unchanged. A successful one whose data can't be read yields nothing.
    /// </summary>
    IEnumerable<ITLMN2GameCommand> WithFollowUps(ITLMN2GameCommand command) => command.Command switch
    {
        TLMN2Event.GameStarted => command.IsSuccess ? WithFollowUps<GameStarted_Emit>(command, OfDeal) : [],
        TLMN2Event.PlayCard when command.IsSuccess => WithFollowUps<PlayCardsEmit>(command, OfPlay),
        TLMN2Event.PassTurn when command.IsSuccess => WithFollowUps<PassTurnEmit>(command, OfPass),
        TLMN2Event.PokerBetAction when command.IsSuccess => WithFollowUps<SatPhat_PokerBetAction_Emit>(command, OfBet),
        _ => [command],
    };

    /// <summary>What is read here is handed on as a record: who shows it needn't read it again.</summary>
    static IEnumerable<ITLMN2GameCommand> WithFollowUps<T>(ITLMN2GameCommand command, Func<T, IEnumerable<ITLMN2GameCommand>> followUps) where T : class =>
        command.Deserialize<T>() is { } record
            ? [new TLMN2GameCommand { cmd = command.Command, sender = command.Sender, data = record }, .. followUps(record)]
            : [];

    ITLMN2GameCommand[] OfDeal(GameStarted_Emit started)
    {
        // A deal can end the match at once. No turn is started then; the end is the only
        // follow-up.
        if (started.gameEnd is { } end)
        {
            started.ApplyAutoWin();
            return [Make(TLMN2Event.GameEnded, end)];
        }
        Latest = started.table;
        return [.. StartTurn(started.table?.turn, started.table?.round, started.table is { isFirstTurnOnFreshTable: true })];
    }

    /// <summary>
    /// The order is the order of showing: who finished, the end of the round, then either the end
    /// of the match or the next turn. After the end of the match no turn may follow.
    /// </summary>
    IEnumerable<ITLMN2GameCommand> OfPlay(PlayCardsEmit play)
    {
        Latest = play.table ?? Latest;
        if ((play.gameEnd?.scoreboard ?? play.table?.scoreboard) is { results.Count: > 0 } scoreboard)
            yield return Make(TLMN2Event.PlayerFinish, new PlayerFinishedEmit { scoreboard = scoreboard });
        if (IsRoundOver(play.table)) yield return Make(TLMN2Event.ManualEndRound, new EmptyRpcData());
        if (play.gameEnd != null)
        {
            yield return Make(TLMN2Event.GameEnded, play.gameEnd);
            yield break;
        }
        // Copied before the start is made, because the next turn's record carries this same turn
        // object.
        if (play.table?.turn is { } turn) turn.huongSaiBtn = play.huongSaiBtn;
        foreach (var start in StartTurn(play.table)) yield return start;
    }

    IEnumerable<ITLMN2GameCommand> OfPass(PassTurnEmit pass)
    {
        // A pass without a table leaves the newest known copy in place.
        Latest = pass.table ?? Latest;
        if (IsRoundOver(pass.table)) yield return Make(TLMN2Event.ManualEndRound, new EmptyRpcData());
        foreach (var start in StartTurn(pass.table)) yield return start;
    }

    /// <summary>
    /// A bet brings a turn but no round, so the round is taken from Latest. A bet without a turn
    /// starts none.
    /// </summary>
    ITLMN2GameCommand[] OfBet(SatPhat_PokerBetAction_Emit bet) =>
        bet.satphat == null ? [] : StartTurn(bet.turn, Latest?.round, Latest is { isFirstTurnOnFreshTable: true });

    /// <summary>
    /// No cards lying in the round means it is over: an empty or missing list gives true, as does a
    /// missing table, and one card gives false.
    /// </summary>
    static bool IsRoundOver(TableData? table) => table?.round?.playedCards is not { Length: > 0 };

    /// <summary>
    /// Used after a move or a pass, so the turn is not the first on a fresh table. Without a round
    /// no turn is started.
    /// </summary>
    static ITLMN2GameCommand[] StartTurn(TableData? table) => table is { round: { } round } ? StartTurn(table.turn, round, false) : [];

    static ITLMN2GameCommand[] StartTurn(TurnData? turn, RoundData? round, bool isFirst) => turn == null
        ? []
        : [Make(TLMN2Event.ManualStartTurn, new ManualStartTurnEmit { turn = turn, round = round, isFirstTurnOnFreshTable = isFirst })];
}
