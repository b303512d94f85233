namespace Vostrel.Game;

/// <summary>The signed-in player's own place: the hand with its cards, and the buttons to play them.</summary>
public sealed partial class TLMN2MyPlayerView : TLMN2PlayerView
{
    /// <summary>The clock that only the player himself sees.</summary>
    [UIOutlet("Clock")] public VFXClock VfxClock { get; set; } = null!;

    /// <summary>Talking, once the match runs.</summary>
    [UIOutlet("@[Button] Chat", true)] public SceneObject? BtnChatContainer { get; set; }

    public override void SetPlayer(ITLMN2PlayerData player, bool isResume, bool playAppearVfx, bool isDealing)
    {
        base.SetPlayer(player, isResume, playAppearVfx, isDealing);
        FillHand(!isDealing);
        ShowCharacter(!player.IsPlaying);
    }

    public override void Cleanup(bool resetProfile)
    {
        base.Cleanup(resetProfile);
        EmptyHand();
    }

    public override void SetPromotePlayer()
    {
        base.SetPromotePlayer();
        BtnSortCard.Host.SetActive(false);
    }

    public override void OnTurnChange()
    {
        base.OnTurnChange();
        TurnOffInputIfNeed(false);
        if (Player != null && Table?.CurrentTurn?.IsActor(Player.Id) != true) UnselectAutoSelectedCards();
    }

    public override void EndInput()
    {
        base.EndInput();
        Resolve(None, null);
        TurnOffInputIfNeed(false);
    }

    public override void UseCardSet(ICardSet playedSet)
    {
        base.UseCardSet(playedSet);
        TakeFromHand(playedSet);
    }

    public void OnMyPlayerPlayCards_Locally(ITLMN2Turn turn, ICardSet cardSet)
    {
        ShowCardCount(Math.Max(0, Player!.CardCount - cardSet.Count));
        TakeFromHand(cardSet);
        EndOwnMove(turn);
    }

    public void OnMyPlayerPassTurn_Locally(ITLMN2Turn turn)
    {
        if (turn.IsForceTakenInput(Player!.Id)) return;
        if (turn.IsHuongSaiInput) ShowHuongSaiIndicator();
        else PlayOnce(VFXTexts.Pass);
        EndOwnMove(turn);
    }

    public override void StartCountdown(long expiredAt, float remainingTime)
    {
        base.StartCountdown(expiredAt, remainingTime);
        VfxClock.Show(remainingTime, true);
    }

    public override void HideCountdown()
    {
        base.HideCountdown();
        VfxClock.Hide();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        CollectCards();
        EmptyHand();
        TurnOffInputIfNeed(true);
        BtnPlay.OnClick += OnClickPlay;
        BtnIgnore.OnClick += OnClickIgnore;
        BtnSuggest.OnClick += OnClickSuggest;
        BtnSortCard.Clicked += OnSortCardButtonClicked;
        MouseUpDownDetector.onMouseUpDown += OnMouseUpDown;
        World.Current.CanvasSizeChanged += LayOutNow;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        MouseUpDownDetector.onMouseUpDown -= OnMouseUpDown;
        World.Current.CanvasSizeChanged -= LayOutNow;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        ShowPreview();
    }

    void EndOwnMove(ITLMN2Turn turn)
    {
        HideCountdown();
        if (!turn.IsHuongSaiInput) TurnOffInputIfNeed(true);
    }
}
