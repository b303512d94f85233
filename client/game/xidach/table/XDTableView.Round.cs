/*
 * Plays the steps of a round on the seats, from the choice of the dealer to the end of a turn.
 * Every public method first hides the waiting sign through BeginActivity and then looks up the
 * view concerned. Questions go to the user's own view, which TryGetMyPlayerView supplies; if it is
 * not seated, Answer sends the error to the callback instead. Cards are moved by SupplyCardVfx,
 * and its routines are awaited so that they finish before the game goes on.
 */
using System.Collections;

namespace Tolvix.Game;

/// <summary>A round: the dealer, the bets, the deal and the turns.</summary>
partial class XDTableView
{
    const int OpeningCards = 2;

    public IEnumerator OnPlayerBecomeLeader(string playerId, LeaderType reason, AsyncAction? cb)
    {
        BeginActivity();
        switch (reason)
        {
            // The bottle points at places on the screen, so the seat is converted first: with the
            // user on seat 4, a dealer on seat 1 lies at (1 - 4 + 6) % 6 = 3. A player who isn't
            // in the data matches no case, and nothing spins.
            case LeaderType.Random when Data?.GetPlayer(playerId) is { } dealer:
                yield return TurnRdBottle.Play(GetPlayerVisualOrder(dealer.Order));
                break;
            case LeaderType.OnlyRegistered:
                UIToast.I?.Show_LOC("XIDACH_ONLY_REGISTER_BECOME_LEADER");
                break;
            case LeaderType.BigWin:
                UIToast.I?.Show_LOC("XIDACH_BIG_WIN_BECOME_LEADER");
                break;
        }
        // Comes after the spin, so that the mark doesn't give away the result. All players are
        // visited because the previous dealer has to lose the mark.
        foreach (var player in Data?.Players ?? []) GetPlayerView(player.Id)?.OnLeaderChange(player.Id == playerId);
        if (reason == LeaderType.Random) yield return TurnRdBottle.Rest();
        cb?.Invoke(true, "OK");
    }

    public IEnumerator AskTakeLeader(long expiredAt, Action<bool, string?> callback)
    {
        BeginActivity();
        return TryGetMyPlayerView(out var error) is { } me ? me.AskTakeLeader(expiredAt, callback) : Answer(() => callback(false, error));
    }

    public IEnumerator AskBet(long expired, long[] bets, Action<long, string?> callback)
    {
        BeginActivity();
        ShowBetLevels();
        // The 0 is no bet: XDTable sees the error text beside it and reports failure.
        return TryGetMyPlayerView(out var error) is { } me ? me.AskBet(expired, bets, callback) : Answer(() => callback(0, error));
    }

    /// <param name="callback">True for another card, false to stand.</param>
    public IEnumerator AskTakeCard(IXDPlayerData actor, TakeCardInfo? info, Action<bool, string?> callback)
    {
        BeginActivity();
        if (!actor.IsMainPlayer) return Answer(() => callback(false, "ignore"));
        return TryGetMyPlayerView(out var error) is { } me ? me.AskTakeCard(info, callback) : Answer(() => callback(false, error));
    }

    public void OnPlayerBet(IXDPlayerData player, long bet, bool playSound, AsyncAction? cb)
    {
        BeginActivity();
        if (GetPlayerView(player.Id) is not { } view)
        {
            cb?.Invoke(false, "No player view found.");
            return;
        }
        view.OnPlayerBet(bet, playSound);
        cb?.Invoke(true, "OK");
    }

    public IEnumerator Deal()
    {
        BeginActivity();
        var holes = new List<SupplyHole>();
        foreach (var player in Data!.Players)
        {
            // Who has no cards or no visible view is left out of the deal.
            if (player.Cards is not { Count: > 0 } cards || GetPlayerView(player.Id) is not { } view) continue;
            view.OnBeforeDeal();
            var hole = view.GetSupplyHole();
            // Only the user's own hole learns which cards it receives.
            if (hole.IsMyHole) hole.Cards = [.. cards.Select(static card => card.Identify)];
            holes.Add(hole);
        }
        yield return SupplyCardVfx.Cleanup();
        yield return SupplyCardVfx.Supply(holes, OpeningCards, true, false);
    }

    public void OnBeginTurn(IXDPlayerData actor, long startAt, long endAt)
    {
        BeginActivity();
        if (GetPlayerView(actor.Id) is not { } view) return;
        TurnHighlight.Show(GetPlayerVisualOrder(actor.Order));
        view.OnBeginTurn(startAt, endAt);
    }

    /// <summary>The card is in the hand already; now it flies there.</summary>
    public IEnumerator OnPlayerTakeCard(IXDPlayerData actor, Card newCard, AsyncAction? cb)
    {
        BeginActivity();
        var view = GetPlayerView(actor.Id);
        // The first failed check names the mistake. Only the user's own hand is searched for the
        // card, and a missing hand counts as not holding it. Once all have passed, view can't be
        // null.
        var mistake = actor.Id != newCard.Owner ? "OnPlayerTakeCard: Invalid card"
            : actor.IsMainPlayer && actor.Cards?.Any(card => card.Identify == newCard.Identify) != true ? "OnPlayerTakeCard: Invalid my card, must not duplicate"
            : view == null ? "OnPlayerTakeCard: PlayerView not found"
            : null;
        if (mistake != null)
        {
            cb?.Invoke(false, mistake);
            yield break;
        }
        view!.OnPlayerTakeCard();
        AssetSounds.Play(SoundNames.DealOneCard);
        yield return SupplyCardVfx.SupplyOneMore(view.GetNextCardHole(), newCard.Identify);
        cb?.Invoke(true, "OK");
    }

    public void OnPlayerPassTurn(IXDPlayerData actor, IXDPlayerData? nextPlayer)
    {
        BeginActivity();
        GetPlayerView(actor.Id)?.OnPlayerPassTurn(nextPlayer);
    }

    /// <summary>
    /// Being an iterator, it calls back when the routine is run and not when it is created.
    /// </summary>
    static IEnumerator Answer(Action answer)
    {
        answer();
        yield break;
    }

    void BeginActivity() => NotEnoughPlayerIndicator.SetActive(false);

    XDMyPlayerView? TryGetMyPlayerView(out string? error)
    {
        // The error is null exactly when a view is returned, so callers need to test only one of
        // them.
        var isThere = MainPlayerView.Data is { IsMainPlayer: true };
        error = isThere ? null : "Mainplayer not found.";
        return isThere ? MainPlayerView : null;
    }
}
