using System.Collections;

namespace Tolvix.Game;

/// <summary>The cards of a place: face down and counted, until everybody may see them.</summary>
partial class XDPlayerView
{
    protected const int OpeningCards = 2;

    const float SecondsUntilSpecialSet = 0.5f;
    const float SecondsUntilBang = 0.5f;
    const float SecondsBetweenCards = 0.06f;

    readonly List<CardObj> listCardTransforms = [];
    long specialCardSetVFXId = -1;
    long dealerVFXId = -1;
    long showSpecialCardSetCounter;

    /// <summary>Holds the cards that lie open.</summary>
    [UIOutlet("Cards")] public UIResolver CardContainer { get; set; } = null!;

    /// <summary>The cards that lie face down, from the first to the last.</summary>
    public SceneObject[] CardBacks { get; set; } = [];

    [UIOutlet("Points")] public UIResolver TotalPointsObj { get; set; } = null!;

    /// <summary>Blows up with a hand that is worth too much.</summary>
    [UIOutlet("BustBomb", true)] public SkeletonGraphic? ObjBustAnim { get; set; }

    /// <summary>Seconds until it does.</summary>
    public float DelayBustAnim { get; set; } = 0.5f;

    public int MaxCards { get; set; } = 10;

    protected IReadOnlyList<CardObj> CardTransforms => listCardTransforms;

    /// <summary>Cards that have reached the place in this round.</summary>
    protected int FlyedCardCount { get; private set; }

    /// <summary>The cards are about to be dealt.</summary>
    public virtual void OnBeforeDeal() { }

    /// <summary>The player draws, and the card is on its way.</summary>
    public virtual void OnPlayerTakeCard() { }

    public override SupplyHole GetSupplyHole()
    {
        var hole = base.GetSupplyHole();
        if (isScaleLeader) hole.ScaleTo *= LeaderScale;
        return hole;
    }

    /// <summary>Where a card goes that is drawn now.</summary>
    public virtual SupplyHole GetNextCardHole()
    {
        var hole = GetSupplyHole();
        if (Data is { IsLeader: true } && listCardTransforms.Find(static card => !card.Obj.ActiveSelf) is { } free) hole.Targets = [MakeRoom(free)];
        return hole;
    }

    public override void OnCardFlyTo()
    {
        ShowCardCount(FlyedCardCount + 1);
        if (FlyedCardCount == OpeningCards) StartRoutine(ShowSpecialCardSet());
        if (Data is { IsLeader: true } && FlyedCardCount > OpeningCards && !IsMine)
        {
            ShowTheirCards("Leader_OnCardFlyTo");
            ShowTotalPoints();
        }
        ShowBustBombAnimVFX();
    }

    /// <summary>Two hands win at once. They show a moment after their second card has come.</summary>
    public IEnumerator ShowSpecialCardSet()
    {
        if (Data is not { IsGuest: false } player) yield break;
        var count = ++showSpecialCardSetCounter;
        yield return Wait.Seconds(SecondsUntilSpecialSet);
        if (count != showSpecialCardSetCounter || Data != player) yield break;
        player.LogPlayerState("ShowSpecialCardSet");
        if (!GetPoints().IsAutoWin) yield break;
        var isDoubleAces = GetPoints().Kind == XDSetKind.DoubleAces;
        if (!IsMine) ShowTheirCards("Opponent_ShowSpecialCardSet");
        ReplaceSpecialVFXText(isDoubleAces ? VFXTexts.DoubleAces : VFXTexts.Blackjack);
        if (IsMine) AssetSounds.Play(isDoubleAces ? SoundNames.XiDachDoubleAces : SoundNames.XiDachBlackjack);
    }

    protected override List<LoadingComponentInfo> GetInitFuncs() => [new(1, (_, _) => Pooling())];

    /// <summary>Lays the hand open, as far as it is known.</summary>
    protected void ShowTheirCards(string context)
    {
        if (Data is not { IsGuest: false } player) return;
        player.LogPlayerState($"ShowTheirCards {context}");
        OpponentSupplyHole?.SetActive(false);
        for (var i = 0; i < player.Cards?.Count && i < listCardTransforms.Count; i++)
        {
            var card = listCardTransforms[i].View.Host;
            var wasOpen = card.ActiveInTree;
            ShowCard(i);
            if (wasOpen) continue;
            // They are turned over one after the other.
            card.Rect.Rotation = new Vector3(0, 90, 0);
            card.TweenRotation(Vector3.Zero, Pace.Leave).SetDelay(i * SecondsBetweenCards).SetEase(Ease.OutQuad);
        }
    }

    protected void ShowCard(int index)
    {
        if (index >= listCardTransforms.Count || Data?.Cards is not { } cards || index >= cards.Count) return;
        var card = listCardTransforms[index];
        card.Obj.SetActive(true);
        card.View.Data = new CardViewData { Card = cards[index] };
        card.View.Host.SetActive(true);
    }

    protected void ShowTotalPoints()
    {
        var (points, kind, _) = GetPoints();
        ShowPoints(kind is XDSetKind.Generic or XDSetKind.Charlie || kind == XDSetKind.Bust && points <= XDUtils.MaxPoints ? points : null);
        if (kind == XDSetKind.Charlie) ReplaceSpecialVFXText(VFXTexts.Charlie);
        else if (kind == XDSetKind.Bust && points > XDUtils.MaxPoints) ReplaceSpecialVFXText(VFXTexts.Bust);
    }

    protected void ShowCardCount(int count)
    {
        FlyedCardCount = count;
        TextCardCount?.Text = count > 0 ? $"{count}" : "";
        ObjCardCount?.SetActive(count > 0);
        for (var i = 0; i < CardBacks.Length; i++) CardBacks[i].SetActive(i < count);
    }

    /// <summary>Words about the hand stay over it until others take their place. A stranger's leave no room for words about the dealer.</summary>
    protected virtual void ReplaceSpecialVFXText(VFXTexts? text)
    {
        InGameCharacterTexts?.StopEffect(specialCardSetVFXId);
        specialCardSetVFXId = -1;
        if (Data is { IsMainPlayer: false } && dealerVFXId >= 0) ReplaceDealerVFXText(null);
        if (text is not { } words) return;
        BetMoneyObj.Host.SetActive(false);
        specialCardSetVFXId = Hold(words);
    }

    /// <param name="autoCollectTime">Seconds; they stay without.</param>
    protected void ReplaceDealerVFXText(VFXTexts? text, float? autoCollectTime = null)
    {
        InGameCharacterTexts?.StopEffect(dealerVFXId);
        dealerVFXId = -1;
        if (text is not { } words || Data is { IsMainPlayer: false } && specialCardSetVFXId >= 0) return;
        dealerVFXId = Hold(words, autoCollectTime);
    }

    protected long Hold(VFXTexts text, float? seconds = null) =>
        GetCharacterTextHole(text) is { } hole ? InGameCharacterTexts?.PlayEffectAtTarget(false, hole, text, seconds != null, seconds ?? -1, false) ?? -1 : -1;

    /// <summary>Makes the others in the row move aside. The card itself shows when it has come.</summary>
    protected SceneObject MakeRoom(CardObj card)
    {
        card.Obj.SetActive(true);
        card.View.Host.SetActive(false);
        Layout.Rebuild(CardContainer.Host);
        return card.Obj;
    }

    IEnumerator Pooling()
    {
        listCardTransforms.Clear();
        var template = CardContainer.FindSubView("@[Obj] CardTemplate")!;
        listCardTransforms.Add(new(template));
        while (listCardTransforms.Count < MaxCards) listCardTransforms.Add(new(template.Clone(template.Parent)));
        foreach (var card in listCardTransforms) card.Obj.SetActive(false);
        yield break;
    }

    void CleanupHand()
    {
        showSpecialCardSetCounter++;
        foreach (var card in listCardTransforms)
        {
            card.Obj.SetActive(false);
            card.View.Host.SetActive(false);
        }
        OpponentSupplyHole?.SetActive(true);
        TotalPointsObj.Host.SetActive(false);
        ObjBustAnim?.Host.SetActive(false);
    }

    void ShowPoints(int? points)
    {
        TotalPointsObj.Host.SetActive(points != null);
        if (points != null) TotalPointsObj.FindSubView<Label>("@[Text] Points")!.Text = LocalizationManager.I!.Get("XIDACH_TEXT_POINTS", points);
    }

    void ShowBustBombAnimVFX()
    {
        if (ObjBustAnim is not { Host.ActiveSelf: false } bomb || FlyedCardCount <= OpeningCards || !IsMine && Data is not { IsLeader: true }) return;
        if (GetPoints() is not { Kind: XDSetKind.Bust, Points: > XDUtils.MaxPoints }) return;
        var round = showSpecialCardSetCounter;
        this.WaitFor(DelayBustAnim, () =>
        {
            if (round != showSpecialCardSetCounter) return;
            bomb.Host.SetActive(true);
            bomb.PlayOnce("fly", "beHit", false, null, true, true);
            this.WaitFor(SecondsUntilBang, static () => AssetSounds.Play(SoundNames.HitBoom));
        });
    }

    /// <summary>A place in the row of open cards.</summary>
    protected sealed record CardObj(SceneObject Obj)
    {
        public CardView View { get; } = Obj.GetInChildren<CardView>(true)!;
    }
}
