/*
 * Plays a running match on the table: the deal, the turns, played and passed moves, the end of a
 * round and finished players. ShowPlayers makes the seats, and while there are none the handlers
 * of plays and passes do nothing. Own moves can be shown early by the _Locally methods, which note
 * them in playedLocallySet under the turn's id. When the server's move for that turn arrives, the
 * note decides whether it is animated, taken as already shown, or leads to TakeBack, which shows
 * the hand again and redraws the middle.
 */
using System.Collections;

namespace Tolvix.Game;

partial class TLMN2TableView
{
    const int CardsPerPlayer = 13;
    /// <summary>
    /// Stands in playedLocallySet for a pass. It cannot equal a card entry, because TextOf yields
    /// only numbers and commas.
    /// </summary>
    const string Passed = "pass";

    /// <summary>What is called out stays above the own words, however low the window is.</summary>
    const float LowestBomb = 430;

    /// <summary>So far it can rise without reaching the played cards. In the lowest windows it stands beside them, a little smaller.</summary>
    const float RoomBelowCards = 42;
    /// <summary>
    /// At this rise the call-out is fully moved aside and shrunk; from RoomBelowCards up to here
    /// both grow in proportion.
    /// </summary>
    const float LowestWindowRise = 102;
    const float BesideCards = 490;
    const float ScaleBesideCards = 0.8f;

    /// <summary>Own moves that were shown before the server confirmed them: the cards by turn, sorted.</summary>
    readonly Dictionary<int, string> playedLocallySet = [];

    public IEnumerator OnGameStarted()
    {
        ShowStats();
        StopCountdown();
        yield return ShowPlayers(false, null, true);
        OnGuestChange(Data.GetGuestIds());
        var holes = new List<SupplyHole>();
        // Who isn't there when a match begins gets no cards.
        foreach (var view in SeatedViews.Where(static view => !view.Player!.IsWaiting))
        {
            var hole = view.GetSupplyHole();
            // Only the own hole is given card ids here; the other hands are dealt without them.
            if (view.Player!.Id == Data.MainPlayerId) hole.Cards = view.Player.Cards.Select(static card => card.LegacyId).ToArray().Shuffle();
            holes.Add(hole);
        }
        if (Data.Settings.Category == TLMN2Category.SatPhat) yield return PlayPassiveBetVfx();
        yield return SupplyCardVfx.Cleanup();
        yield return PlayCardVFX.Cleanup(false);
        yield return SupplyCardVfx.Supply([.. holes], CardsPerPlayer, false, true);
        if (Data is { Settings.IsReplay: true, MainPlayer: { IsDisconnected: true } recorded }) yield return OnPlayerDisconnect(recorded);
    }

    public IEnumerator OnStartTurn()
    {
        StopCountdown();
        BetController.Cleanup(false);
        BetController.MoveBag(true);
        foreach (var view in currentPlayersOrder ?? []) view.OnTurnChange();
        var turn = Data.CurrentTurn;
        if (turn == null) yield break;
        if (turn.HasMainActor() && GetPlayerView(turn.GetMainActor()) is { } actor) actor.StartTurn();
        // A turn can have other actors beside the main one. The own view starts then too, and the
        // second test keeps it from being started twice.
        if (turn.IsActor(Data.MainPlayerId) && !turn.IsMainActor(Data.MainPlayerId)) GetPlayerView(Data.MainPlayerId)?.StartTurn();
    }

    public IEnumerator AskInput(TLMN2InputCallback callback)
    {
        var turn = Data.CurrentTurn;
        // Holds without a turn as well, since null is not true. The callback still gets an answer,
        // None, so whoever asked is not left waiting.
        if (turn?.IsActor(Data.MainPlayerId) != true || GetPlayerView(Data.MainPlayerId) is not TLMN2MyPlayerView me)
        {
            callback(TLMN2MyPlayerView.None, null, null);
            yield return null;
            yield break;
        }
        yield return me.AskInput(callback);
    }

    public IEnumerator OnPlayerPlayCards(ITLMN2PlayCards playCard)
    {
        if (currentPlayersOrder == null) yield break;
        foreach (var view in SeatedViews) view.EndInput();
        // Must come before the new cards are laid: it may clear and redraw the middle, which would
        // wipe them.
        yield return GiveWay(playCard);
        if (GetPlayerView(playCard.Actor!.Id) is { } actor)
        {
            // No note means nothing was shown yet, so the cards fly now. A note must match the
            // confirmed cards in whatever order; otherwise screen and server disagree and the
            // connection is dropped. The note stays, because OnMyPlayerPlayCards_Locally looks for
            // it after its animation.
            if (!playedLocallySet.TryGetValue(playCard.Turn!.Id, out var shown)) yield return PlayCardSet(actor, playCard.CardSet!);
            else if (shown != TextOf(playCard.OriginalCardsIds))
            {
                UIToast.I?.Show_LOC("TLMN2_TURN_MISSMATCH");
                GlobalApp.Resolve<ITLMN2Server>().ForceErrorDisconnect();
                yield break;
            }
        }
        if (playCard.AutoSkipPlayerIds is { Length: > 0 } skipped)
        {
            var isOwn = playCard.Actor!.IsMainPlayer && !Data.Settings.IsReplay;
            this.WaitFor(isOwn ? VisualConst.GetDelayCantFollowMe() : VisualConst.GetDelayCantFollowThem(), () =>
            {
                // Seats are looked up when the delay is over, so a player who has left by then is
                // passed over.
                foreach (var id in skipped) GetPlayerView(id)?.AutoSkipTurnIndicator();
            });
        }
        PlayMoneyFlowAny(playCard.PlayerItemChanges);
    }

    public IEnumerator OnPlayerPassTurn(ITLMN2PassTurn passTurn)
    {
        if (currentPlayersOrder == null) yield break;
        foreach (var view in SeatedViews) view.EndInput();
        yield return GiveWay(passTurn);
        if (GetPlayerView(passTurn.Actor!.Id) is { } actor)
        {
            var isShown = playedLocallySet.Remove(passTurn.Turn!.Id, out var shown);
            // The server has passed for the player because the cards that he played came too late.
            if (isShown && shown != Passed && actor is TLMN2MyPlayerView me) yield return TakeBack(me);
            actor.IgnoreTurn(passTurn, shown == Passed);
            if (passTurn.GetHuongSaiPlayerId() is { Length: > 0 } id && id != passTurn.Actor!.Id) GetPlayerView(id)?.ShowHuongSaiIndicator();
        }
        PlayMoneyFlowAny(passTurn.PlayerItemChanges);
    }

    /// <summary>Shows the own cards on the table before the server has confirmed them.</summary>
    public IEnumerator OnMyPlayerPlayCards_Locally(ITLMN2Turn turn, int[] cards, ICardSet? playedSet)
    {
        // Four pairs may still come in between, and then the cards would have to go back.
        if (playedSet == null || playedSet.CanChoppedByFourPairs() || GetPlayerView(Data.MainPlayerId) is not TLMN2MyPlayerView me) yield break;
        // Noted before the animation, so that a confirmation or refusal arriving meanwhile finds
        // it. If the note is gone afterwards, the move no longer counts and nothing is called out.
        playedLocallySet[turn.Id] = TextOf(cards);
        me.OnMyPlayerPlayCards_Locally(turn, playedSet);
        yield return ShowUsedCardSetOnTable(playedSet, true);
        if (playedLocallySet.ContainsKey(turn.Id)) PlaySpecialCardsVFX(playedSet);
    }

    public IEnumerator OnMyPlayerPassTurn_Locally(ITLMN2Turn turn)
    {
        if (GetPlayerView(Data.MainPlayerId) is not TLMN2MyPlayerView me) yield break;
        playedLocallySet[turn.Id] = Passed;
        me.OnMyPlayerPassTurn_Locally(turn);
    }

    /// <summary>What was shown too early goes back to where it was.</summary>
    public void OnMyPlayerMove_Refused(ITLMN2Turn turn)
    {
        // A refused pass only loses its note, as no cards were laid for it. Removing the note also
        // makes a second refusal do nothing.
        if (playedLocallySet.Remove(turn.Id, out var shown) && shown != Passed && GetPlayerView(Data.MainPlayerId) is TLMN2MyPlayerView me) StartRoutine(TakeBack(me));
    }

    public IEnumerator OnEndRound()
    {
        yield return Wait.Seconds(1);
        yield return PlayCardVFX.Cleanup(true);
    }

    public IEnumerator OnPlayerFinished(ITLMN2PlayerFinish? finished)
    {
        if (finished == null) yield break;
        var party = Data.GetPartyPlayers().Count(static player => !player.IsWaiting);
        // The flag is true at once when two play, as one finisher leaves a single opponent. With
        // four it turns true only when the list of finished players reaches four.
        foreach (var player in finished.NewFinishedPlayers)
            GetPlayerView(player.Id)?.OnPlayerFinished(player.Result, party == 2 || finished.AllFinishedPlayers.Length >= party);
    }

    /// <summary>Somebody else who could act in the same turn was faster, so what the player has just done does not count.</summary>
    IEnumerator GiveWay(ITLMN2PlayTurn move)
    {
        // The actor is tested first so that an own move keeps its note for the caller to compare.
        if (move.Actor!.Id != Data.MainPlayerId && playedLocallySet.Remove(move.Turn!.Id, out var shown) && shown != Passed && GetPlayerView(Data.MainPlayerId) is TLMN2MyPlayerView me) yield return TakeBack(me);
    }

    /// <summary>
    /// Sorted so that the same cards match in whatever order they come: 82, 61, 73 becomes
    /// "61,73,82".
    /// </summary>
    static string TextOf(int[] cards) => string.Join(',', cards.Order());

    IEnumerator PlayCardSet(TLMN2PlayerView player, ICardSet playedSet)
    {
        player.UseCardSet(playedSet);
        yield return ShowUsedCardSetOnTable(playedSet, true);
        PlaySpecialCardsVFX(playedSet);
    }

    IEnumerator ShowUsedCardSetOnTable(ICardSet playedSet, bool flyAnim)
    {
        // Whoever has left since then has no seat to play from.
        var owner = GetPlayerView(playedSet.Owner) ?? AllPlayerViews[0];
        yield return PlayCardVFX.PlayCards(owner, playedSet, playedSet.Kind, owner.GetPlayCardConfig(playedSet.GetCardIds()), flyAnim, null);
    }

    /// <summary>Puts the middle of the table in order at once: only the cards to beat lie there.</summary>
    IEnumerator ShowRound()
    {
        PlayCardVFX.ResetForHotResume();
        // Without a round or a last played set the middle stays empty.
        if (Data.CurrentRound is { } round && round.GetLastPlayedSet(round.LastPlayerId) is { } last) yield return ShowUsedCardSetOnTable(last, false);
    }

    IEnumerator TakeBack(TLMN2MyPlayerView me)
    {
        me.ShowHand();
        yield return ShowRound();
    }

    void PlaySpecialCardsVFX(ICardSet playedSet)
    {
        VFXTexts? text = playedSet.Kind switch
        {
            SetKind.Pair when playedSet.IsHeo() => VFXTexts.PairHeo,
            SetKind.ThreeSame when playedSet.IsHeo() => VFXTexts.ThreeHeo,
            SetKind.FourSame => VFXTexts.FourSame,
            SetKind.ThreePairs => VFXTexts.ThreePairs,
            SetKind.FourPairs => VFXTexts.FourPairs,
            _ => null,
        };
        if (text is not { } word) return;
        // It is called out when the cards hit the table.
        var isChop = PlayCardVFX.IsChop;
        // isChop was read beforehand because another play may change it before this delayed call
        // runs.
        this.WaitFor(PlayCardVFX.GetSecondsToImpact(false), () =>
        {
            if (InGameCharacterTexts is not { } texts) return;
            Vibration.Vibrate(BombVibrationLength);
            // With a window 720 high and the hole at height 0, rise is 430 - 360 = 70 and aside is
            // (70 - 42) / 60, about 0.47: the text moves about 229 to the side and shrinks to
            // about 0.91. From a window height of 860 upwards rise is 0 and nothing moves.
            var rise = MathF.Max(0, LowestBomb - Rect.Size.Y / 2 - BombHole.Hole!.Rect.AnchoredPosition.Y);
            var aside = Math.Clamp((rise - RoomBelowCards) / (LowestWindowRise - RoomBelowCards), 0, 1);
            var hole = BombHole.Clone();
            hole.Offset = new Vector2(aside * BesideCards, rise);
            hole.Scale *= 1 - aside * (1 - ScaleBesideCards);
            // A chop shows its own text instead of the hand's, and the hand's sound is played in
            // addition.
            texts.PlayEffectAtTarget(!isChop, hole, isChop ? VFXTexts.ChopHeo : word, true, -1, false);
            if (isChop && texts.TryGetSound(word, out var sound, out _)) AssetSounds.Play(sound!.Value);
        });
    }

    void PlayMoneyFlowAny(Dictionary<string, ItemChangeGroup>? moneyFlows)
    {
        if (moneyFlows == null) return;
        // A null id is replaced because a dictionary lookup by null throws. Players without
        // changes show nothing.
        foreach (var view in SeatedViews)
            if (moneyFlows.GetValueOrDefault(view.Player!.Id ?? "")?.Changes is { Count: > 0 } changes) view.PlayMoneyFlow(changes, 0);
    }
}
