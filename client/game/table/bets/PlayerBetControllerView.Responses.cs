/*
 * Shows the result of a bet, whoever made it, as a routine that the caller can wait for. An
 * ordinary bet updates pot, seat texts and totals and ends at once. When the pot is finished,
 * ShowFinish sends the chips off, and the routine waits for its callback and for the all-in show,
 * but no longer than LongestShow. The flags it sets are shared with the rest of the class and hold
 * until a new match cleans them up.
 */
using System.Collections;

namespace Tolvix.Game;

/// <summary>What is seen when somebody has bet.</summary>
partial class PlayerBetControllerView
{
    public IEnumerator OnPlayerBetSuccess(IBetResponse response)
    {
        // Keeps OnPoolItemChange from playing the same money a second time.
        isPlayedPassiveBet = true;
        SetState(STATE_HIDE);
        // Before the seat is looked up, so the pot is right even if the actor has no view.
        OnBetPoolUpdated(response.Pot);
        if (GetPlayerView(response.ActorId) is not { } actor) yield break;
        actor.HideCountdown();
        PlayVfxTextAtPlayer(actor, WordsFor(response));
        UpdatePlayerTotalBet(response.TotalBets);

        var isFinished = response.Pot is { IsFinished: true };
        var isAnyAllIn = Array.Exists(response.TotalBets, static total => total.IsAllIn);
        // The big show runs for the first all-in of a match; Cleanup with reset allows it again.
        var waitsForBag = isAnyAllIn && !isPlayedAllInVFX;
        // Any player's all-in counts here, not just the actor's, and it outranks the sound of a
        // finished pot.
        AssetSounds.Play(isAnyAllIn ? SoundNames.SoundBetAllIn : isFinished ? SoundNames.SoundBetActiveToPool : SoundNames.SoundBetActiveInc);
        if (waitsForBag)
        {
            isPlayedAllInVFX = true;
            var total = Array.Find(response.TotalBets, total => total.UserId == response.ActorId)?.TotalBet ?? 0;
            StartRoutine(VfxMoneyBag.PlayBet(response.Set5Index + 1, actor, total, true, () => waitsForBag = false));
        }
        if (!isFinished) yield break;

        var waitsForChips = true;
        ShowFinish(response, actor, isAnyAllIn, () => waitsForChips = false);
        // Callbacks may come late or not at all, for instance when a flight is broken off, so the
        // wait has an end of its own.
        var deadline = World.Current.Time.Now + LongestShow;
        while ((waitsForBag || waitsForChips) && World.Current.Time.Now < deadline) yield return null;
    }

    /// <summary>Nobody bets any more: all chips go into the pot, and what stood beside the seats goes.</summary>
    void ShowFinish(IBetResponse response, PlayerViewBase actor, bool isAnyAllIn, Action done)
    {
        // Several chains can arrive, but the first one alone starts the bag and the clearing.
        var isFull = false;
        (long Total, BezierMoveVFX Path)[] bets =
        [
            .. from total in response.TotalBets
               where total.TotalBet > 0
               let path = PlayerBeziers.GetBetToPoolConfigVFX(GetPlayerView(total.UserId))
               where path != null
               select (total.TotalBet, path),
        ];
        // With nothing to fly, the seats are still cleared and done is still called, after
        // TextTime.
        if (bets.Length == 0 || GamePool?.FlyGoldPool is not { } coins || InGameItemFlyVFXConfig?.BetToPoolConfig is not { } config)
        {
            UpdatePlayerTotalBet(null);
            this.WaitFor(TextTime, ClearAll);
            return;
        }
        this.WaitFor(DelayFinishLastBet, () =>
        {
            foreach (var (total, path) in bets)
                SharedContext.StartRoutine(path.FlyByChainCoroutine(SharedContext, coins, null, config, onFinishedChain: () => Fill(total)));
        });

        void Fill(long total)
        {
            // The flights run on SharedContext and can outlast this view.
            if (!this.Exists()) return;
            var pot = response.Pot?.Pot ?? 0;
            // A pot below 1 in the response leaves the bag at its current amount.
            VfxMoneyBag.SetPot(pot < 1 ? VfxMoneyBag.CurrPot : pot, true);
            if (isFull) return;
            isFull = true;
            if (isPlayedAllInVFX) ClearAll();
            else StartRoutine(VfxMoneyBag.PlayBet(response.Set5Index + 1, actor, total, isAnyAllIn, ClearAll));
        }

        void ClearAll()
        {
            UpdatePlayerTotalBet(null);
            ClearAllVfxTexts();
            done();
        }
    }

    /// <summary>
    /// The order decides: all-in goes before giving up. If just one player has had a betting turn,
    /// the bet is measured against the least bet, otherwise against the last one. With a last bet
    /// of 200, 300 reads as a raise and 200 as BetTheoCuoc.
    /// </summary>
    VFXTexts WordsFor(IBetResponse response)
    {
        if (Array.Exists(response.TotalBets, total => total.UserId == response.ActorId && total.IsAllIn)) return VFXTexts.BetAllIn;
        if (response.IsGiveup) return VFXTexts.BetBoCuoc;
        if (response.TotalBets.Count(static total => total.BetTurnCount > 0) == 1)
            return startBet != null && response.Bet > startBet.MinBet ? VFXTexts.BetRaise : VFXTexts.BetCuoc;
        return startBet != null && response.Bet > startBet.LastBet ? VFXTexts.BetRaise : VFXTexts.BetTheoCuoc;
    }
}
