/*
 * Keeps the row of card views in step with the player's hand. CollectCards gathers the views once,
 * FillHand puts the unused cards on them, TakeFromHand hides those that are played, and LayOut
 * spaces what still shows. A card counts as held while its slot is active, and its place in the
 * row is the slot's sibling index, so sorting and playing change only those two and then lay out
 * again. During a deal the slots are active while the cards in them are hidden, and OnCardFlyTo
 * reveals these one by one.
 */
namespace Tolvix.Game;

partial class TLMN2MyPlayerView
{
    const int HandSize = 13;
    const float WordScale = 1.5f;
    const float PlaceScale = 2.4f;

    static readonly SortMethod[] sortMethods = [SortMethod.LowToHigh, SortMethod.SinglesLast];

    /// <summary>
    /// The order of this list stays fixed: FillHand puts the i-th card on the i-th view and
    /// OnCardFlyTo reveals by the same index. Sorting moves the slots and leaves the list alone.
    /// </summary>
    readonly List<MyCardView> cards = [];
    int flyedCard;
    /// <summary>
    /// Index of the method that the next press of the sort button uses; from 1 it goes to 0, then
    /// back to 1.
    /// </summary>
    int sortMethodIndex = 1;

    /// <summary>
    /// Holds the places of the hand, and is as wide as they may be: between what stands in the lower corners, in every
    /// window. The cards share the width.
    /// </summary>
    [UIOutlet("Hand")] public SceneObject CardContainer { get; set; } = null!;

    /// <summary>Frames around hands worth seeing.</summary>
    [UIOutlet("Hand")] public CardHighlightManager CardHighlight { get; set; } = null!;

    [UIOutlet("@[Button] Sort")] public Button BtnSortCard { get; set; } = null!;

    /// <summary>Cards lie no farther apart, however much room there is.</summary>
    public float WidestSpacing { get; set; } = 124;

    /// <summary>Those that show, from left to right.</summary>
    IEnumerable<MyCardView> Held => cards.Where(static card => SlotOf(card).ActiveSelf).OrderBy(static card => SlotOf(card).SiblingIndex);

    /// <summary>Shows the cards that the player holds by the state of the match, whatever was shown before.</summary>
    public void ShowHand() => FillHand(true);

    public override SupplyHole GetSupplyHole()
    {
        // The slots must stand at their final places, without a tween, before they are given out
        // as targets for the flying cards.
        LayOutNow();
        return new SupplyHole
        {
            IsMyHole = true,
            Targets = [.. cards.Select(SlotOf)],
            ScaleTo = ScaleCardTo,
            RotateBy = RotateCardBy,
            OnFlyedTo = OnCardFlyTo,
            OnHighlight = OnHighlightCards,
        };
    }

    /// <summary>Each card starts from where it lies in the hand, raised or not.</summary>
    public override PlayCardVFX.ConfigPlayCard[] GetPlayCardConfig(int[] cardIds) =>
    [
        .. cardIds.Select(id => new PlayCardVFX.ConfigPlayCard(id, ConfigPlayCard.Clone().WithHole(new() { Hole = cards.Find(card => IdOf(card) == id) is { } held ? held.GetCardObject() : CardContainer }))),
    ];

    public override void OnCardFlyTo()
    {
        base.OnCardFlyTo();
        if (flyedCard < cards.Count) cards[flyedCard++].Host.SetActive(true);
        else GameLogger.I.LogError($"MyPlayerView.OnCardFlyTo: invalid card index: {flyedCard} but length: {cards.Count}");
        // Held counts active slots, not revealed cards, so it is the whole hand from the start of
        // the deal: with 13 cards the sort button waits for the 13th.
        var isComplete = flyedCard == Held.Count();
        BtnSortCard.Host.SetActive(isComplete && !IsReplayPlayer);
        if (isComplete) FocusHand();
    }

    /// <summary>Marks what would have been expensive to keep.</summary>
    protected override void ShowUnusedCards(ITLMN2PlayerResult result, bool isInstantWin)
    {
        // EndGame passes true here not only for an instant win but also when no money moved or the
        // player came first, so nothing is marked then either.
        if (isInstantWin || result.GetLegacyCardsLeft() is not { Length: > 0 } left) return;
        var penalties = SpecialCardsFinder.getHeoAndSpecialCards(ToCards(left)).GetHighlight().SelectMany(static set => set).ToHashSet();
        foreach (var card in Held) card.HighlightThuiObj?.SetActive(penalties.Contains(IdOf(card)));
    }

    /// <summary>The card's place in the row.</summary>
    static SceneObject SlotOf(MyCardView view) => view.RootObject!;

    /// <summary>What the next card leaves free of it.</summary>
    static RectTransform? StripOf(MyCardView view) => view.FindSubView("@SmallRect")?.Rect;

    /// <summary>
    /// Views beyond the hand carry no card and give 0.
    /// </summary>
    static int IdOf(MyCardView view) => view.Data?.Card?.Identify ?? 0;

    void CollectCards()
    {
        foreach (var slot in CardContainer.Children)
            if (slot.GetInChildren<MyCardView>(true) is { } card) cards.Add(card);
    }

    void FillHand(bool isShown)
    {
        // The spread makes a new array, so sorting it leaves the player's own collection in its
        // order.
        Card[] hand = [.. Player!.GetUnUsedCards()];
        if (isShown) Card.SortCards(hand);
        else Card.SortCardsSpecial(hand);
        for (var i = 0; i < cards.Count; i++)
        {
            // With 10 cards and 13 views, views 0 to 9 get a card, and 10 to 12 get empty data and
            // a hidden slot.
            var isHeld = i < hand.Length;
            cards[i].Data = isHeld ? new CardViewData { Card = hand[i] } : new CardViewData();
            // Undoes any earlier sorting by the button, so that the row follows the list again.
            SlotOf(cards[i]).SiblingIndex = i;
            SlotOf(cards[i]).SetActive(isHeld);
            cards[i].Host.SetActive(isHeld && isShown);
            HideMarks(cards[i]);
        }
        // A hand shown at once has nothing left to reveal; a dealt one begins at the first view.
        flyedCard = isShown ? hand.Length : 0;
        LayOutNow();
        BtnSortCard.Host.SetActive(isShown && hand.Length > 0 && !IsReplayPlayer);
        BtnChatContainer?.SetActive(Table is { Settings.IsReplay: false, State: TLMN2TableState.Playing or TLMN2TableState.Ended, MainPlayer.IsPlaying: true });
    }

    void EmptyHand()
    {
        foreach (var card in cards)
        {
            SlotOf(card).SetActive(false);
            HideMarks(card);
        }
        flyedCard = 0;
        sortMethodIndex = 1;
        BtnSortCard.Host.SetActive(false);
    }

    void HideMarks(MyCardView card)
    {
        card.HighlightThuiObj?.SetActive(false);
        card.HighlightChon?.SetActive(false);
    }

    /// <summary>
    /// Hiding a slot twice changes nothing, so the same set may come first from the local move and
    /// again through UseCardSet.
    /// </summary>
    void TakeFromHand(ICardSet played)
    {
        var ids = played.GetCardIds();
        foreach (var card in cards)
            if (ids.Contains(IdOf(card))) SlotOf(card).SetActive(false);
        if (!Held.Any())
        {
            ShowCharacter(true);
            BtnSortCard.Host.SetActive(false);
        }
        // Comes after the hiding, because FocusHand chooses among the cards still held.
        FocusHand();
        LayOut(Pace.Usual, Ease.OutQuad);
    }

    void OnSortCardButtonClicked()
    {
        var method = sortMethods[sortMethodIndex];
        sortMethodIndex = (sortMethodIndex + 1) % sortMethods.Length;
        Card[] order = [.. Player!.GetUnUsedCards()];
        CardSorter.SortCardsInGameplay(ref order, method);
        // Sending each slot to the end in turn leaves them in the wanted order; slots without a
        // card in the order end up before them.
        foreach (var id in order.Select(static card => card.Identify))
            if (cards.Find(view => IdOf(view) == id) is { } view) SlotOf(view).SetAsLastSibling();
        LayOut(Pace.Arrive, Ease.OutBack);
    }

    /// <summary>Words and amounts lie above the hand, or below the character that has stepped forward.</summary>
    void PlaceTexts()
    {
        // Uses the same reduction as StepForward, so the words keep their distance from the
        // character: at a height of 980, 100 are missing and 180 becomes 157.
        DefaultCharacterTextHole!.Hole.Rect.AnchoredPosition = new Vector2(0, isForward ? 180 - MissingHeight * LowerByUnit : 336);
        DefaultCharacterTextHole.Scale = isForward ? PlaceScale : WordScale;
        TextMeshEffectHole!.Hole.Rect.AnchoredPosition = new Vector2(0, isForward ? 78 - MissingHeight * LowerByUnit : 445);
        LineStep = isForward ? -LineHeight : LineHeight;
    }

    void LayOutNow() => LayOut(0, Ease.Linear);

    /// <summary>Side by side about the middle. What is played makes the others move together.</summary>
    void LayOut(float seconds, Ease ease)
    {
        var held = Held.ToArray();
        // The spacing below measures the first held card, so an empty hand has to stop here.
        if (held.Length == 0) return;
        // One card's width is set aside and the rest split into 12 gaps, so a full hand just fits.
        // With a width of 1600 and cards of 160 that is 120. Fewer cards keep the same spacing and
        // do not spread out.
        var spacing = MathF.Min(WidestSpacing, (CardContainer.Rect.Size.X - SlotOf(held[0]).Rect.Size.X) / (HandSize - 1));
        for (var i = 0; i < held.Length; i++)
        {
            var slot = SlotOf(held[i]);
            // Three cards at a spacing of 120 stand at -120, 0 and 120; four at -180, -60, 60 and
            // 180.
            var x = (i - (held.Length - 1) / 2f) * spacing;
            if (seconds > 0) slot.TweenAnchoredX(x, seconds).SetEase(ease);
            else slot.Rect.AnchoredPosition = new Vector2(x, slot.Rect.AnchoredPosition.Y);
            held[i].SetIsMaxSibIndex(i == held.Length - 1);
            // The next card covers all but one spacing of a card, while nothing covers the last,
            // which keeps its full width.
            if (StripOf(held[i]) is { } strip) strip.Size = strip.Size with { X = i == held.Length - 1 ? slot.Rect.Size.X : spacing };
        }
    }

    void OnHighlightCards(HighlightCardArgs args)
    {
        // Groups of which no view has a card are dropped, so the effect never gets an empty one.
        var groups = args.cards.Select(ids => cards.Where(card => ids.Contains(IdOf(card))).ToArray()).Where(static group => group.Length > 0).ToArray();
        if (groups.Length > 0 && args.duration > 0) CardHighlight.SetEffect(groups, args.duration);
    }
}
