using System.Collections;

namespace Tolvix.Game;

/// <summary>
/// Puts played sets on the table. Each flies from its owner's seat, lands on the one it beats and pushes the earlier ones
/// aside; sets of twos and those that beat them land with a bang.
/// </summary>
public sealed partial class PlayCardVFX : LoadingStepComponent
{
    const int ReadyCards = 13;
    const int MadePerFrame = 20;
    const int MostLowerLayers = 3;
    const float FaceDelay = 0.05f;
    const float PushFalloff = 0.3f;
    const float StraightenTime = 0.1f;

    /// <summary>The share of the way on which cards rise.</summary>
    const float RiseShare = 0.45f;

    /// <summary>How much cards grow that leave the own hand.</summary>
    const float HandLift = 0.08f;

    const float SweepRest = 0.3f;
    const float TimeToSee = 0.35f;
    const float TimeToSee_Special = 0.75f;

    readonly List<CardView[]> lowerCards = [];
    readonly TweenGroup moves = new();
    CardView[] currentCards = [];
    QuickPool<CardView>? pool;
    Dictionary<SetKind, CustomAngleLongHandCards>? configLongHands;
    int rounds;
    int effects;
    double seenAt;

    [UIOutlet("TableCard")] public CardView Template { get; set; } = null!;

    [UIOutlet("PlayedCards")] public SceneObject Container { get; set; } = null!;

    [UIOutlet("Cache")] public SceneObject Cache { get; set; } = null!;

    /// <summary>Above the own hand, for cards that leave it.</summary>
    public SceneObject? AboveHand { get; set; }

    public EffectHoleTable TableHole { get; set; } = new();

    public ConfigCleanup ConfigCleanupCards { get; set; } = new();

    /// <summary>Seconds between the move of the character's arm and the start of the cards.</summary>
    public float DelayFlyingCard { get; set; }

    /// <summary>How far the cards' way is bent.</summary>
    public float Bow { get; set; }

    /// <inheritdoc cref="CustomAngleLongHandCards.Pivot"/>
    public float CardRotatePivot { get; set; } = -0.53f;

    /// <inheritdoc cref="CustomAngleLongHandCards.ShiftY"/>
    public float ShiftY { get; set; } = -468;

    /// <summary>Degrees by which a single card may lie askew.</summary>
    public int[] SingleCardAngles { get; set; } = [0, -5, 5];

    public ConfigPlayingCard ConfigPlayingCard { get; set; } = new();

    public string[] CardLeaveHandSounds { get; set; } = ["play1", "play2", "play3", "play4"];

    public string[] CardHitTableSounds { get; set; } = ["drop1", "drop2", "drop3"];

    /// <summary>What flies off over the cards of a set of twos, or of one that beats them.</summary>
    [UIOutlet("Special")] public SkeletonGraphic AnimSpecial { get; set; } = null!;

    /// <summary>What breaks out below those cards.</summary>
    [UIOutlet("SpecialBelow")] public SkeletonGraphic AnimSpecialBelow { get; set; } = null!;

    public CustomAngleLongHandCards[] CustomAngleLongHand { get; set; } = [];

    /// <summary>Trembles when a set of twos or a special one lands.</summary>
    public TableShake? Shake { get; set; }

    public float ShakeDistance { get; set; } = 14;

    public float ShakeDistance_Special { get; set; } = 30;

    /// <summary>Whether the set on top beats a set of twos by being special.</summary>
    [NotAuthored] public bool IsChop { get; private set; }

    /// <summary>Seconds from the end of <see cref="PlayCards"/> until a set of twos or a special one hits the table.</summary>
    public float GetSecondsToImpact(bool isSingleHeo) => MathF.Max(0, GetBigImpactDelay(isSingleHeo) - TableHole.Time);

    /// <summary>Seconds for which the latest set should still lie there, so that everybody has seen it land.</summary>
    public float GetSecondsToSee() => MathF.Max(0, (float)(seenAt - World.Current.Time.Now));

    /// <summary>Ends what still flies about, as somebody else is to be looked at now.</summary>
    public void EndEffects()
    {
        effects++;
        AnimSpecial.Host.SetActive(false);
        AnimSpecialBelow.Host.SetActive(false);
    }

    public IEnumerator PoolingCards(Action<float> onProgress, Action<string> onError)
    {
        if (pool is { IsInitialized: true }) yield break;
        AnimSpecial.Preload();
        AnimSpecialBelow.Preload();
        pool = new(Template, Container, ReadyCards, Cache);
        yield return pool.Initialize(MadePerFrame, onProgress, false);
    }

    /// <summary>Null for kinds that lie like most.</summary>
    public CustomAngleLongHandCards? GetLongHandConfig(SetKind kind)
    {
        if (configLongHands == null)
        {
            configLongHands = [];
            foreach (var layout in CustomAngleLongHand)
                foreach (var its in layout.Kinds) configLongHands[its] = layout;
        }
        return configLongHands.GetValueOrDefault(kind);
    }

    /// <summary>A routine that shows a set. One that lies on top already is not shown again.</summary>
    /// <param name="owner">Whose set it is; without one it is just laid down.</param>
    /// <param name="flyAnim">Otherwise it lies there at once.</param>
    /// <param name="onCommitAction">Called right before the cards move.</param>
    public IEnumerator PlayCards(PlayerViewBase? owner, ICardSet cardSet, SetKind setKind, ConfigPlayCard[]? cards, bool flyAnim, Action? onCommitAction = null)
    {
        if (cards is not { Length: > 0 })
        {
            GameLogger.I.LogError("PlayCardVFX: can not play null or empty cards.");
            yield break;
        }
        if (IsOnTop(cards)) yield break;
        foreach (var card in cards)
        {
            var (kind, value) = (card.cardId / 100, card.cardId % 100);
            if (kind is >= 1 and <= 4 && value is >= 3 and <= 15) continue;
            GameLogger.I.LogError($"PlayCardVFX: can not fly invalid card {(kind is >= 1 and <= 4 ? "value" : "kind")}.");
            yield break;
        }
        if (flyAnim && !cards[0].config.IsFromHand && owner?.ViewHolder.View is { } character && character.Exists())
        {
            if (character.Host.ActiveInTree) character.PlayAnim(CharacterAnimType.PlayCard, CharacterAnimType.Idle, true, owner.AvatarController);
            yield return Wait.Seconds(DelayFlyingCard);
            if (!this.Exists()) yield break;
        }
        onCommitAction?.Invoke();
        MovePrevCardsToLowerLayer();
        // Once on their way they land, whatever becomes of the caller.
        yield return GlobalCoroutine.I.StartCoroutine(FlyCardToTable(owner, cardSet, setKind, cards, flyAnim));
    }

    /// <summary>A routine that clears the table.</summary>
    public IEnumerator Cleanup(bool playAnim)
    {
        var round = ++rounds;
        EndEffects();
        if (playAnim)
        {
            var center = TableHole.Rect.AnchoredPosition;
            foreach (var card in AllCards())
            {
                moves.Add(card.Host.TweenAnchoredPosition(center, ConfigCleanupCards.Time), ConfigCleanupCards.Easing);
                moves.Add(Tween.Vector(card, () => card.Data!.ImageEuler, card.SetImageEuler, Vector3.Zero, StraightenTime));
                moves.Add(Tween.Float(card, static () => 1, card.SetAlpha, 0, SweepRest)).SetDelay(ConfigCleanupCards.Time);
            }
            yield return Wait.Seconds(ConfigCleanupCards.Time + SweepRest);
        }
        if (this.Exists() && round == rounds) TakeAllBack();
    }

    /// <summary>Clears the table at once.</summary>
    public void ResetForHotResume()
    {
        rounds++;
        TakeAllBack();
        TableHole.Cleanup();
    }

    protected override List<LoadingComponentInfo> GetInitFuncs() => [new(5, PoolingCards)];

    protected override void OnCreated() => EndEffects();

    float GetBigImpactDelay(bool isSingleHeo) =>
        (isSingleHeo ? ConfigPlayingCard.AdditionScalePause_Heo : ConfigPlayingCard.AdditionScalePause_Special) + ConfigPlayingCard.DelayMovementLowerLayer_Special;

    bool IsOnTop(ConfigPlayCard[] cards) => currentCards.Length == cards.Length
        && Array.TrueForAll(currentCards, shown => Array.Exists(cards, card => card.cardId == shown.Data!.Card!.Identify));

    IEnumerable<CardView> AllCards() => currentCards.Concat(lowerCards.SelectMany(static layer => layer));

    void TakeAllBack()
    {
        moves.Kill();
        pool?.CollectAll();
        lowerCards.Clear();
        currentCards = [];
        EndEffects();
    }

    /// <summary>What flew over the hand lies among the others.</summary>
    void Land()
    {
        if (!AboveHand.Exists()) return;
        foreach (var card in currentCards)
            if (card.Host.Parent == AboveHand) card.Host.SetParent(Container);
    }

    void MovePrevCardsToLowerLayer()
    {
        Land();
        if (currentCards.Length == 0) return;
        if (lowerCards.Count >= MostLowerLayers)
        {
            foreach (var card in lowerCards[0]) pool!.CollectT(card);
            lowerCards.RemoveAt(0);
        }
        foreach (var card in currentCards)
        {
            card.Data!.IsDimColor = true;
            card.Refresh();
        }
        lowerCards.Add(currentCards);
        currentCards = [];
    }

    IEnumerator FlyCardToTable(PlayerViewBase? owner, ICardSet cardSet, SetKind setKind, ConfigPlayCard[] cards, bool flyAnim)
    {
        var round = rounds;
        var config = ConfigPlayingCard;
        var (isHeo, isSpecial) = (cardSet.IsHeo(), cardSet.IsSpecialSet());
        var isSingleHeo = isHeo && setKind == SetKind.Single;
        var isBig = isHeo || isSpecial;
        var liesAside = !isBig && !(setKind == SetKind.Chain && cards.Length > 4) && lowerCards.Count > 0;
        var offset = liesAside && owner != null ? TableHole.GetOffset(owner.LocateOnTable) : Vector2.Zero;
        var pause = isSingleHeo ? config.AdditionScalePause_Heo : isBig ? config.AdditionScalePause_Special : 0;
        var extraScale = isSpecial ? config.AdditionScaleVfx_Special : isHeo ? config.AdditionScaleVfx_Heo : config.AdditionScaleVfx;
        var fallTime = isBig ? config.AdditionScaleTimeVfx_Special : config.AdditionScaleTimeVfx;
        var fallEase = isBig ? config.AdditionScaleEase_Special : config.AdditionScaleEase;
        var impactDelay = isBig ? GetBigImpactDelay(isSingleHeo) : config.DelayMovementLowerLayer;
        IsChop = isSpecial && !isHeo && lowerCards is [.., var beaten] && Array.TrueForAll(beaten, static card => card.Data?.Card?.Value == CardValue.Heo);

        var layout = GetLongHandConfig(setKind)
            ?? new() { Spacing = TableHole.Spacing, SectorRotate = TableHole.SectorRotate, Pivot = CardRotatePivot, ShiftY = ShiftY };
        var isFan = cards.Length > 1;
        var fromMiddle = (cards.Length - 1) / 2f;
        var singleAngle = isSingleHeo || SingleCardAngles.Length == 0 ? 0 : SingleCardAngles[Random.Shared.Next(SingleCardAngles.Length)];
        var center = TableHole.Rect.AnchoredPosition + offset;

        EndEffects();
        var (effect, isChop) = (effects, IsChop);
        // Over the cards that are beaten and below the new ones.
        AnimSpecialBelow.Host.SetAsLastSibling();
        currentCards = new CardView[cards.Length];
        for (var i = 0; i < cards.Length; i++)
        {
            var (id, start) = cards[i];
            var card = currentCards[i] = pool!.ProvideT(flyAnim && start.IsFromHand ? AboveHand : null);
            var data = new CardViewData
            {
                Card = Card.FromId(id),
                ImageEuler = new Vector3(0, 0, isFan ? (fromMiddle - i) * layout.SectorRotate : singleAngle),
                HideCard = flyAnim && start.IsHidenCard,
            };
            card.Data = data;
            card.SetCardObjectPivot(0.5f, isFan ? layout.Pivot : 0.5f);
            card.ShiftObjectY(isFan ? layout.ShiftY : 0);
            var target = center + new Vector2((i - fromMiddle) * layout.Spacing, 0);
            if (!flyAnim)
            {
                (card.Rect.AnchoredPosition, card.Rect.Scale, card.Rect.Rotation) = (target, new Vector2(TableHole.Scale), TableHole.Rotate);
                continue;
            }
            (card.Rect.Position, card.Rect.Scale, card.Rect.Rotation) = (start.Hole.Rect.Position, new Vector2(start.FromScale), start.FromRotate);
            // Thrown cards are fastest when they leave.
            moves.Add(card.Host.TweenAnchoredBow(target, TableHole.Time, Bow), TableHole.Easing);
            var height = MathF.Max(TableHole.Scale + extraScale, start.IsFromHand ? start.FromScale + HandLift : 0);
            var riseTime = isBig ? TableHole.Time : TableHole.Time * RiseShare;
            moves.Add(card.Host.TweenScale(height, riseTime), Ease.OutSine);
            moves.Add(card.Host.TweenScale(TableHole.Scale, TableHole.Time - riseTime + fallTime), fallEase).SetDelay(pause + riseTime);
            // They turn a little too far, and so settle.
            moves.Add(card.Host.TweenRotation(TableHole.Rotate, TableHole.Time + fallTime), Ease.OutBack);
            var lies = data.ImageEuler;
            card.SetImageEuler(Vector3.Zero);
            moves.Add(Tween.Vector(card, () => data.ImageEuler, euler => { if (card.Data == data) card.SetImageEuler(euler); }, lies, TableHole.Time), Ease.OutBack);
            card.PlayToTableVFX(TableHole.Time);
            if (start.IsHidenCard) GlobalCoroutine.I.WaitFor(FaceDelay, () => ShowFace(card, data));
        }
        if (!flyAnim) yield break;
        seenAt = World.Current.Time.Now + (isBig ? impactDelay + TimeToSee_Special : TableHole.Time + TimeToSee);
        AssetSounds.Play(CardLeaveHandSounds[Random.Shared.Next(CardLeaveHandSounds.Length)]);
        GlobalCoroutine.I.WaitFor(impactDelay, () =>
        {
            if (!this.Exists() || round != rounds) return;
            PushLowerLayers(isBig, isSingleHeo, center);
            if (isBig && effect == effects) Burst(isHeo ? cards.Length : 0, isChop, center);
            PlaySound(cards.Length, setKind, isSingleHeo);
        });
        yield return Wait.Seconds(MathF.Max(FaceDelay, TableHole.Time));
        if (this.Exists() && round == rounds) Land();
    }

    static void ShowFace(CardView card, CardViewData data)
    {
        if (!card.Exists() || card.Data != data) return;
        data.HideCard = false;
        card.Refresh();
    }

    /// <param name="twos">How many there are; 0 for a set that beats them.</param>
    void Burst(int twos, bool isChop, Vector2 center)
    {
        Play(AnimSpecialBelow, twos > 0 ? $"2_{twos}" : "special");
        Play(AnimSpecial, twos > 0 ? "2" : isChop ? "chop" : "special");
        if (Shake.Exists()) Shake.Shake(twos > 0 ? ShakeDistance : ShakeDistance_Special);

        void Play(SkeletonGraphic graphic, string animation)
        {
            graphic.Rect.AnchoredPosition = center;
            graphic.Host.SetActive(true);
            Utils.PlayAnimOnceControl(graphic, animation, "", false, () => graphic.Host.SetActive(false), true, true);
        }
    }

    void PlaySound(int count, SetKind setKind, bool isSingleHeo)
    {
        if (isSingleHeo) AssetSounds.Play(SoundNames.TLOnePig);
        else if (setKind == SetKind.Chain) AssetSounds.Play(count == 3 ? SoundNames.TLShortChain : SoundNames.TLLongChain);
        else AssetSounds.Play(CardHitTableSounds[Random.Shared.Next(CardHitTableSounds.Length)]);
    }

    void PushLowerLayers(bool isBig, bool isSingleHeo, Vector2 center)
    {
        var strength = 1f;
        for (var i = lowerCards.Count - 1; i >= Math.Max(0, lowerCards.Count - ConfigPlayingCard.MovementLayerCount); i--, strength *= PushFalloff)
        {
            var layer = lowerCards[i];
            var isBeatenHeo = isSingleHeo && layer is [{ Data.Card.Value: CardValue.Heo }];
            var range = isBeatenHeo ? ConfigPlayingCard.MovementRange_SingleHEO : isBig ? ConfigPlayingCard.MovementRange_Special : ConfigPlayingCard.MovementRange;
            foreach (var card in layer)
            {
                var away = card.Rect.AnchoredPosition - center;
                // A card right below the new ones is pushed towards somebody's side.
                if (away.Length() < 0.00001f) away = Utils.RotateVector(TableHole.GetOffset(Random.Shared.Next(4)), -30, 30);
                if (away.Length() < 0.00001f) continue;
                var push = Vector2.Normalize(away) * MathHelper.Lerp(range.X, range.Y, Random.Shared.NextSingle()) * strength;
                moves.Add(card.Host.TweenAnchoredPosition(card.Rect.AnchoredPosition + push, Pace.Leave), Ease.OutQuad);
            }
        }
    }
}
