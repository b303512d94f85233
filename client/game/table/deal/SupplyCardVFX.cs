using System.Collections;

namespace Tolvix.Game;

/// <summary>
/// Deals: the pack is shuffled, the cards fly to the seats round by round, and the player's own turn over on their way and
/// are sorted. What is left of the pack can stay on the table, to be drawn from.
/// </summary>
public sealed class SupplyCardVFX : LoadingStepComponent
{
    const int PackSize = 52;
    const int MadePerFrame = 13;
    const float LongestShuffle = 3.5f;
    const float LongestStretch = 0.2f;
    const float GatherShare = 0.4f;

    /// <summary>So many cards can be heard in the sound of dealing, and in the short one for a few.</summary>
    const int CardsPerSound = 13, CardsPerShortSound = 4;

    readonly List<SupplyCard> cards = [];
    readonly List<SupplyCard> myCards = [];
    readonly TweenGroup moves = new();
    Vector3 defaultRotation;
    int rounds;

    [UIOutlet("Card")] public UIResolver Template { get; set; } = null!;

    public Ease OpponentEasing { get; set; } = Ease.OutQuad;

    public Ease MyEasing { get; set; } = Ease.OutQuad;

    /// <summary>Canvas units a second, to the own seat and for cards that are drawn later.</summary>
    public float FlySpeed { get; set; } = 400;

    public float TheirSpeed { get; set; } = 3000;

    /// <summary>How far the cards' ways are bent.</summary>
    public float Bow { get; set; }

    /// <summary>Seconds between two cards.</summary>
    public float IntervalFly { get; set; } = 0.08f;

    /// <summary>The share of its way after which an own card begins to turn over.</summary>
    public float TimeBeginFlip { get; set; } = 0.25f;

    /// <summary>Seconds until the card is seen from its edge.</summary>
    public float TimeToFlip { get; set; } = 0.12f;

    /// <summary>Seconds from there to its face.</summary>
    public float TimeToSnap { get; set; } = 0.2f;

    public float TimeToSort { get; set; } = 0.5f;

    public float TimeToHighlight { get; set; } = 1.5f;

    /// <summary>Seconds in which an own card settles after it flew too far.</summary>
    public float TimeToOuback { get; set; } = 0.2f;

    /// <summary>How much too far.</summary>
    public Vector2 DeltaOutback { get; set; } = new(50, -100);

    [UIOutlet("Deck")] public SceneObject ShuffleCardObj { get; set; } = null!;

    [UIOutlet("Deck")] public SkeletonGraphic ShuffleCardAnim { get; set; } = null!;

    public Vector2 CardSizeDeltaAfterShuffle { get; set; } = new(130, 148);

    public Vector2 CardSizeDeltaWhenDeal { get; set; } = new(130, 171);

    /// <summary>Those of the highest value, when nobody looked for sets.</summary>
    public static int[][] GetDummyHighlight(IEnumerable<Card> sortedCards) =>
        [[.. sortedCards.Where(static card => card.Value == CardValue.Heo).Select(static card => card.Identify)]];

    public IEnumerator PoolingSupplyCards(Action<float> onProgress, Action<string> onError)
    {
        if (cards.Count > 0) yield break;
        yield return null;
        // Another table may have taken this one's place meanwhile.
        for (var i = 0; i < PackSize && this.Exists(); i++)
        {
            onProgress((float)i / PackSize);
            var card = new SupplyCard(i == 0 ? Template : Template.Host.Clone(Template.Host.Parent).Get<UIResolver>()!);
            if (i == 0) defaultRotation = card.RectCard.Rotation;
            cards.Add(card);
            card.ImgCard.Sprite = AssetCards.GetBackCard();
            card.ObjCard.SetActive(false);
            if ((i + 1) % MadePerFrame == 0) yield return null;
        }
        onProgress(1);
    }

    /// <summary>
    /// A routine that deals so many cards to each seat. It ends when the own ones are sorted and their sets pointed out.
    /// </summary>
    /// <param name="keepUnSuppliedCards">Leaves the rest of the pack on the table.</param>
    public IEnumerator Supply(IReadOnlyList<SupplyHole> holes, int cardsPerPlayer, bool keepUnSuppliedCards, bool sortCards)
    {
        var round = ++rounds;
        yield return Shuffle();
        if (!IsOn(round)) yield break;
        foreach (var card in cards) PutOnPack(card);
        yield return Deal(holes, cardsPerPlayer, keepUnSuppliedCards, round);
        if (IsOn(round) && holes.FirstOrDefault(static hole => hole.IsMyHole) is { } mine) yield return SortCards(mine, sortCards, round);
        if (!IsOn(round)) yield break;
        foreach (var card in cards)
            if (card.IsUsing || !keepUnSuppliedCards) card.ObjCard.SetActive(false);
    }

    /// <summary>A routine that flies one more card from the pack to a seat, face down.</summary>
    public IEnumerator SupplyOneMore(SupplyHole hole, int cardId)
    {
        if (cards.FindLast(static card => !card.IsUsing) is not { } drawn)
        {
            GameLogger.I.LogError("There is no card left to draw.");
            yield break;
        }
        PutOnPack(drawn);
        drawn.IsUsing = true;
        yield return GlobalCoroutine.I.StartCoroutine(FlyToOther(drawn, hole, FlySpeed, rounds));
    }

    /// <summary>Puts all cards back and hides them. Whatever still flies is forgotten.</summary>
    public IEnumerator Cleanup()
    {
        rounds++;
        moves.Kill();
        myCards.Clear();
        foreach (var card in cards)
        {
            card.RectCard.AnchoredPosition = Vector2.Zero;
            card.RectCard.Scale = Vector2.One;
            card.IsUsing = false;
        }
        HideAllCards();
        yield break;
    }

    public void HideAllCards()
    {
        foreach (var card in cards) card.ObjCard.SetActive(false);
        ShuffleCardObj.SetActive(false);
    }

    /// <summary>Shows what is left of the pack, if anything is.</summary>
    public void ShowUnusedCards()
    {
        var isAnyLeft = false;
        foreach (var card in cards)
        {
            if (card.IsUsing) continue;
            isAnyLeft = true;
            PutOnPack(card);
        }
        ShuffleCardObj.SetActive(isAnyLeft);
        if (isAnyLeft) Utils.PlayAnimControl(ShuffleCardAnim, "idle2", true, true, true);
    }

    protected override List<LoadingComponentInfo> GetInitFuncs() => [new(10, PoolingSupplyCards)];

    protected override void OnCreated() => ShuffleCardObj.SetActive(false);

    bool IsOn(int round) => this.Exists() && round == rounds;

    IEnumerator Shuffle()
    {
        var deadline = World.Current.Time.Now + LongestShuffle;
        var isShuffled = false;
        ShuffleCardObj.SetActive(true);
        AssetSounds.Play(SoundNames.ShuffleCardsVFX);
        Utils.PlayAnimOnceControl(ShuffleCardAnim, "animation2", "", false, () => isShuffled = true, true, true);
        while (!isShuffled && World.Current.Time.Now < deadline) yield return null;
    }

    void PutOnPack(SupplyCard card)
    {
        card.ObjCard.SetActive(true);
        card.Alpha.Opacity = 0;
        card.Obj.SetAsLastSibling();
        (card.RectCard.Rotation, card.RectCard.AnchoredPosition, card.RectCard.Scale) = (defaultRotation, Vector2.Zero, Vector2.One);
        card.ImgCard.Sprite = AssetCards.GetBackCard();
    }

    IEnumerator Deal(IReadOnlyList<SupplyHole> holes, int cardsPerPlayer, bool keepUnSuppliedCards, int round)
    {
        myCards.Clear();
        foreach (var hole in holes) hole.Count = 0;
        var count = holes.Count * cardsPerPlayer;
        if (count > cards.Count) GameLogger.I.LogError($"{count} cards can't be dealt from a pack of {cards.Count}.");
        count = Math.Min(count, cards.Count);
        var flights = new Routine[count];
        for (var heard = 0; heard < count;)
        {
            var (sound, cardsInIt) = count - heard >= CardsPerSound ? (SoundNames.ShuffleCards, CardsPerSound) : (SoundNames.DealCards, CardsPerShortSound);
            this.WaitFor(IntervalFly * heard, () => PlayDealing(sound, round));
            heard += cardsInIt;
        }
        for (var i = 0; i < count; i++)
        {
            var card = cards[^(i + 1)];
            card.IsUsing = true;
            flights[i] = GlobalCoroutine.I.StartCoroutine(Fly(card, holes[i % holes.Count], IntervalFly * i, i + 1 == cards.Count, round));
        }
        while (Array.Exists(flights, static flight => flight.IsRunning)) yield return null;
        if (keepUnSuppliedCards || !IsOn(round)) yield break;
        foreach (var card in cards) card.ObjCard.SetActive(card.IsUsing);
        ShuffleCardObj.SetActive(false);
    }

    void PlayDealing(SoundNames sound, int round)
    {
        if (IsOn(round)) AssetSounds.Play(sound);
    }

    IEnumerator Fly(SupplyCard card, SupplyHole hole, float delay, bool isLastOfPack, int round)
    {
        if (delay > 0) yield return Wait.Seconds(delay);
        if (!IsOn(round)) yield break;
        if (isLastOfPack) ShuffleCardObj.SetActive(false);
        if (hole.IsMyHole) yield return FlyToMe(card, hole, round);
        else yield return FlyToOther(card, hole, TheirSpeed, round);
    }

    IEnumerator FlyToMe(SupplyCard card, SupplyHole hole, int round)
    {
        var slot = hole.Count++;
        if (slot >= hole.Targets.Length || slot >= hole.Cards.Length)
        {
            GameLogger.I.LogError($"There is no place or no value for own card {slot}.");
            card.ObjCard.SetActive(false);
            yield break;
        }
        card.Alpha.Opacity = 1;
        myCards.Add(card);
        card.CardId = hole.Cards[slot];
        card.Obj.SetAsLastSibling();
        var target = hole.Targets[slot].Rect.Position;
        var time = Vector2.Distance(card.RectCard.Position, target) / FlySpeed;
        var firstLeg = MathF.Max(0, time - TimeToOuback);
        Stretch(card, MathF.Min(LongestStretch, firstLeg));
        moves.Add(card.ObjCard.TweenBow(target + DeltaOutback, firstLeg, Bow), MyEasing)
            .OnComplete(() => moves.Add(card.ObjCard.TweenPosition(target, TimeToOuback), MyEasing));
        moves.Add(card.ObjCard.TweenScale(hole.ScaleTo, time), MyEasing);
        yield return Wait.Seconds(time * TimeBeginFlip);
        if (!IsOn(round)) yield break;
        moves.Add(card.ObjCard.TweenRotation(new Vector3(0, 90, 0), TimeToFlip), Ease.InSine);
        yield return Wait.Seconds(TimeToFlip);
        if (!IsOn(round)) yield break;
        card.ImgCard.Sprite = AssetCards.GetCard(card.CardId);
        moves.Add(card.ObjCard.TweenRotation(Vector3.Zero, TimeToSnap));
        yield return Wait.Seconds(TimeToSnap);
    }

    IEnumerator FlyToOther(SupplyCard card, SupplyHole hole, float speed, int round)
    {
        card.Alpha.Opacity = 1;
        if (hole.Targets.Length > 0)
        {
            var target = hole.Targets[0].Rect.Position;
            var time = Vector2.Distance(card.RectCard.Position, target) / speed;
            Stretch(card, MathF.Min(LongestStretch, time));
            moves.Add(card.ObjCard.TweenBow(target, time, Bow), OpponentEasing);
            moves.Add(card.ObjCard.TweenScale(hole.ScaleTo, time), OpponentEasing);
            moves.Add(card.ObjCard.TweenRotation(new Vector3(0, 0, hole.RotateBy), time));
            yield return Wait.Seconds(time);
        }
        if (!IsOn(round)) yield break;
        hole.OnFlyedTo?.Invoke();
        card.ObjCard.SetActive(false);
        // The seat counts it now; nothing may lie on that number when the dealt cards show once more.
        card.Alpha.Opacity = 0;
    }

    void Stretch(SupplyCard card, float seconds)
    {
        card.RectCard.Size = CardSizeDeltaAfterShuffle;
        moves.Add(card.ObjCard.TweenSize(CardSizeDeltaWhenDeal, seconds));
    }

    IEnumerator SortCards(SupplyHole hole, bool sortCards, int round)
    {
        if (myCards.Count == 0) yield break;
        var hand = myCards.Select(static card => Card.FromId(card.CardId)).ToArray();
        SpecialCardsFinder.Result? sets = null;
        if (sortCards)
        {
            sets = Card.SortCardsSpecial(hand);
            // The hand is pushed together and spread again in its order.
            var middle = (hole.Targets[0].Rect.Position + hole.Targets[hand.Length - 1].Rect.Position) / 2;
            foreach (var card in myCards) moves.Add(card.ObjCard.TweenPosition(middle, TimeToSort * GatherShare), Ease.InOutSine);
            yield return Wait.Seconds(TimeToSort * GatherShare);
            if (!IsOn(round)) yield break;
            foreach (var (slot, value) in hand.Index())
            {
                var card = myCards.Find(card => card.CardId == value.Identify)!;
                moves.Add(card.ObjCard.TweenPosition(hole.Targets[slot].Rect.Position, TimeToSort * (1 - GatherShare)), Ease.OutCubic);
                card.Obj.SetAsLastSibling();
            }
            yield return Wait.Seconds(TimeToSort * (1 - GatherShare));
            if (!IsOn(round)) yield break;
        }
        foreach (var card in myCards)
        {
            card.ObjCard.SetActive(false);
            hole.OnFlyedTo?.Invoke();
        }
        if (hole.OnHighlight == null) yield break;
        hole.OnHighlight(new HighlightCardArgs(TimeToHighlight, sets?.GetHighlight() ?? GetDummyHighlight(hand)));
        yield return Wait.Seconds(TimeToHighlight);
    }
}
