/*
 * Applies the events of a match to the table, from the deal to the final rewards. A pass or a play
 * is first checked and comes back with only an error code if it does not fit. Otherwise Apply
 * books the penalty, merges the event's table into Source and moves turn and round on. OnStartTurn
 * then adds its flags to the turn that is current by that time.
 */
using static Tolvix.Protocol.TLMN2Modals;

namespace Tolvix.Game;

public partial class TLMN2TableData
{
    public void OnGameStarted(GameStarted_Emit started)
    {
        if (started.table is not { } table) return;
        Source.Migrate(table, MainPlayerId, TLMN2Event.GameStarted);
        Deal(started.cards);
        ShowStakes(table);
        MoveOn(table);
        // Set after the merge, so the table counts as playing whatever state the merged copy
        // brought.
        Source.state = TLMN2TableState.Playing;
    }

    /// <summary>
    /// Nothing is merged, since Resume and ViewCasualTable have just built this table from the same
    /// info.table.
    /// </summary>
    public void OnGameResume(TableInfo info)
    {
        if (info.table == null) return;
        MoveOn(info.table);
        Deal(info.cards);
    }

    public ITLMN2PassTurn OnPassTurn(PassTurnEmit pass)
    {
        var actor = Find(pass.playerId);
        // The first failing check decides: a pass by the wrong player with an old turn id gives
        // TLMN2_TURN_NOT_ACTOR, not the mismatch.
        var error = CurrentTurn == null ? "TLMN2_TURN_NULL"
            : !CurrentTurn.IsActor(pass.playerId) ? "TLMN2_TURN_NOT_ACTOR"
            : CurrentTurn.Id != pass.turnId ? "TLMN2_TURN_MISSMATCH"
            : actor == null ? "TLMN2_USER_NULL"
            : null;
        if (error != null) return new TLMN2PassTurnImpl { Error = error };

        // Built before Apply, which replaces CurrentTurn and CurrentRound with the next ones.
        var result = new TLMN2PassTurnImpl { Actor = actor, Turn = CurrentTurn, Round = CurrentRound, Penalty = pass.chatHeoPenalty, HuongSaiPlayerId = pass.huongSaiPlayerId };
        Apply(result, pass.chatHeoPenalty, pass.table, TLMN2Event.PassTurn);
        return result;
    }

    public ITLMN2PlayCards OnPlayCards(PlayCardsEmit play)
    {
        var actor = Find(play.playerId);
        ICardSet? set = null;
        // The actor's OnPlayCards acts on the player, so it stands last and runs only when the
        // turn fits and the cards form a set.
        var error = play.cardIds is not { Length: > 0 } ? "TLMN2_CARD_NULL"
            : CurrentTurn == null ? "TLMN2_TURN_NULL"
            : CurrentTurn.Id != play.turnId ? "TLMN2_TURN_MISSMATCH"
            : actor == null ? "TLMN2_USER_NULL"
            : (set = SetBase.CreateSet(ToCards(play.cardIds, play.playerId), SetBase.AllKinds)) == null ? "TLMN2_CARD_SET_NULL"
            : !actor.OnPlayCards(play.cardIds) ? "TLMN2_FAILED_TO_PLAY_CARD"
            : null;
        if (error != null) return new TLMN2PlayCardsImpl { Error = error };

        var result = new TLMN2PlayCardsImpl
        {
            Actor = actor, Turn = CurrentTurn, Round = CurrentRound, Penalty = play.chatHeoPenalty,
            CardSet = set, OriginalCardsIds = play.cardIds!, AutoSkipPlayerIds = play.skipPlayerIds,
        };
        Apply(result, play.chatHeoPenalty, play.table, TLMN2Event.PlayCard);
        return result;
    }

    public void OnStartTurn(ManualStartTurnEmit start)
    {
        if (CurrentTurn == null) return;
        CurrentTurn.IsFirstTurnOnFreshTable = start.isFirstTurnOnFreshTable;
        CurrentTurn.IsHuongSaiInput = start.turn is { huongSaiBtn: true };
    }

    public ITLMN2PlayerFinish OnPlayerFinished(ITLMN2ScoreBoardData? scoreBoard)
    {
        var finished = new List<ITLMN2PlayerData>();
        foreach (var result in (scoreBoard?.Results ?? []).Cast<PlayerResult>())
        {
            if (Find(result.playerId) is not { } player) continue;
            // Asked before OnFinished stores the result. If A already has one and the board lists
            // A and B, only B is new, while the full list holds both.
            if (player.result == null) finished.Add(player);
            player.OnFinished(result);
        }
        return new PlayerFinishImpl([.. finished], [.. GetPlayers().Where(static player => player.Result != null)]);
    }

    public void OnEndGame(ITLMN2GameEndData endData)
    {
        EndData = endData;
        Source.state = TLMN2TableState.Ended;
        CountPayout();
        // The changes are stored in the same object as EndData, so its readers find them there.
        ApplyMoney(endData.MoneyItemChanges = context.ConvertMoneyFlows(endData.GetMoneyFlows()));
        foreach (var player in GetPartyPlayers()) ApplyPlayerRewards(player, endData.GetPlayerRewards(player.Id));
    }

    public void OnPokerBetAction(SatPhat_PokerBetAction_Emit bet)
    {
        // Betting turns into play only when it is finished and a turn comes along. Earlier bets
        // change just the pot data and the balances.
        if (bet is { turn: { } turn, satphat.IsFinished: true })
        {
            CurrentTurn = turn;
            Source.state = TLMN2TableState.Playing;
        }
        MigrateSatPhat(bet.satphat);
        CountPot(bet.satphat?.potActiveMoneyFlows ?? []);
    }

    void Deal(PlayerCardData[]? hands)
    {
        foreach (var hand in hands ?? []) Find(hand.id)?.OnStartGame(hand);
    }

    /// <summary>
    /// A table without a turn clears CurrentTurn, and moves are then refused with TLMN2_TURN_NULL.
    /// </summary>
    void MoveOn(TableData table) => (CurrentTurn, CurrentRound) = (table.turn, table.round);

    void Apply(TLMN2PlayTurnImpl move, ChatHeoPenalty? penalty, TableData? table, string context)
    {
        // The parameter hides the field of the same name, hence this.context. Without a table the
        // penalty is still booked, but turn and round stay.
        if (penalty != null) ApplyMoney(move.PlayerItemChanges = this.context.ConvertMoneyFlows([penalty]));
        if (table == null) return;
        Source.Migrate(table, MainPlayerId, context);
        MoveOn(table);
    }
}
