using System.Collections;
using static Tolvix.Protocol.TLMN2Modals;

namespace Tolvix.Game;

partial class TLMN2TableView
{
    /// <summary>Where the pot stands in the middle, the usual line of amounts runs through its label.</summary>
    const int LineBelowPot = -3;

    /// <summary>A newer bet ends what the one before it still has to show.</summary>
    long betCounter;

    static ConfigConstants Constants => GlobalApp.Resolve<IConfigAll>().ConfigConstants;

    public IEnumerator OnEndGame(ITLMN2GameEndData endData)
    {
        if (endData.GetScoreBoard() is not { } scoreBoard) yield break;
        foreach (var view in SeatedViews) view.EndInput();
        // The last cards are seen first; then the table belongs to the players.
        yield return Wait.Seconds(PlayCardVFX.GetSecondsToSee());
        StartRoutine(PlayCardVFX.Cleanup(true));
        yield return Wait.Seconds(PlayCardVFX.ConfigCleanupCards.Time);
        var ends = new List<Func<IEnumerator>>();
        var hasPotWinner = false;
        foreach (var result in scoreBoard.Results)
        {
            if (GetPlayerView(result.PlayerId) is not { } view)
            {
                GameLogger.I.Log($"PresentationManager.EndGame, Player not found: {result.PlayerId}");
                continue;
            }
            // The pot is paid out first.
            var won = FlowsFromPot(result.PlayerId);
            IItem[] items = [.. won, .. endData.MoneyItemChanges?.GetValueOrDefault(result.PlayerId ?? "")?.Changes ?? []];
            hasPotWinner |= won.Count > 0;
            ends.Add(() => view.EndGame(result, scoreBoard, items, endData.GetPlayerRewards(result.PlayerId)));
        }
        BetController.MoveBag(true);
        if (hasPotWinner) BetController.OnPoolItemChange(FlowsFromPot(null));
        yield return this.WhenAllCoroutine([.. ends]);
        if (Data.Settings.IsReplay)
        {
            // It ends with this picture.
            BetController.Cleanup(true);
            yield break;
        }
        yield return CleanUpMatch();
        // Until all tables are done, and everybody gets another place.
        if (Data.Settings.IsTourney()) WaitingOpponentVfx?.Show(true, "seats");
        QuestData.I?.TellFinished().Forget();
        // One match is the lesson.
        if (IsLesson && scoreBoard.Results.Any(static result => result.PlayerId == AccountData.I.UserId)) Client.RequestLeaveTable().Forget();
    }

    public IEnumerator OnPokerBetAction(ITLMN2SatPhatData? satphat)
    {
        if (satphat == null) yield break;
        var bet = ++betCounter;
        if (satphat.GetBetInfo() is not { Pot: { } pot } info) yield break;
        if (!info.IsFirstBet)
        {
            yield return BetController.OnPlayerBetSuccess(satphat.GetResponse());
            if (bet != betCounter) yield break;
        }
        if (pot.IsCollected)
        {
            PayOut();
            yield break;
        }
        if (pot.IsFinished)
        {
            satphat.GetMoneyFlows(static flow => flow.ToId == PotId, out var paid);
            foreach (var change in paid) GetPlayerView(change.GetOwner())?.SetTextCoin(change.GetQuantity(), true);
            yield break;
        }
        BetController.MoveBag(false);
        if (!info.IsFirstBet)
        {
            yield return Wait.Seconds(0.5f);
            if (bet != betCounter) yield break;
        }
        if (string.IsNullOrEmpty(info.ActorId)) yield break;
        if (info.ActorId == Data.MainPlayerId) BetController.ShowBetMe(info);
        else BetController.ShowBetThem(info);
    }

    /// <summary>Everybody else has gone, and the pot is the last one's.</summary>
    public IEnumerator OnWinPokerBetByLeaving(ITLMN2LeavingPlayers leaving)
    {
        if (leaving.Players is { Length: > 0 } && Data.SatPhatData != null) PayOut();
        yield break;
    }

    public IEnumerator OnRankedUpDown(string userId)
    {
        GetPlayerView(userId)?.OnRankedUpDown();
        yield break;
    }

    /// <summary>Makes room for the next match. Everybody stays seated.</summary>
    IEnumerator CleanUpMatch()
    {
        // Words, hands and amounts fade together.
        UIManager.I?.Afterimage.Take();
        BetController.Cleanup(true);
        playedLocallySet.Clear();
        ShowWaitingOpponentIndicator(false);
        foreach (var view in AllPlayerViews)
            if (view.Player != null) view.Cleanup(false);
        yield return SupplyCardVfx.Cleanup();
        yield return PlayCardVFX.Cleanup(false);
        StopCountdown();
        InGameCharacterTexts?.StopAllEffects();
    }

    /// <summary>The stakes fly into the pot before the cards are dealt.</summary>
    IEnumerator PlayPassiveBetVfx()
    {
        if (Data.SatPhatData is not { } satphat) yield break;
        if (!BetController.Bag.IsActiveBag) BetController.Show(true);
        BetController.MoveBag(false);
        foreach (var player in Data.GetPartyPlayers())
        {
            satphat.GetMoneyFlows(flow => flow.FromId == player.Id && flow.ToId == PotId, out var antes);
            if (antes.Count > 0) GetPlayerView(player.Id)?.PlayMoneyFlow(antes, LineBelowPot);
        }
        var flows = satphat.GetMoneyFlows(static flow => flow.ToId == PotId, out var all);
        BetController.OnPoolItemChange(all);
        yield return Wait.Seconds(Constants.GetFloat(ConstantEnums.TimeAnimItemChangeWhenReady) / 1000);
        BetController.ShowAndSetCurrentPot(flows.Length > 0 ? flows.Max(static flow => flow.PotAmount) : satphat.Pot, true);
        yield return Wait.Seconds(Constants.GetFloat(ConstantEnums.TimeAnimPoolUpdateWhenReady) / 1000);
        BetController.MoveBag(true);
        // The pack will lie where it stood.
        yield return Wait.Seconds(TLMN2PlayerBetController.MoveSeconds / 2);
    }

    void PayOut()
    {
        var isPaid = false;
        BetController.MoveBag(true);
        foreach (var player in Data.GetPartyPlayers())
        {
            if (FlowsFromPot(player.Id) is not { Count: > 0 } won || GetPlayerView(player.Id) is not { } view) continue;
            view.PlayMoneyFlow(won, 0);
            isPaid = true;
        }
        if (isPaid) BetController.OnPoolItemChange(FlowsFromPot(null));
    }

    /// <summary>What the pot pays to a player, or to all.</summary>
    static List<IItemChange> FlowsFromPot(string? playerId)
    {
        if (Data is not { Settings.Category: TLMN2Category.SatPhat, SatPhatData: { } satphat }) return [];
        satphat.GetMoneyFlows(flow => flow.FromId == PotId && (playerId == null || flow.ToId == playerId), out var paid);
        return paid;
    }
}
