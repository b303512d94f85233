/*
 * Leads the signed-in player's seat through a match. SetPlayer fills the hand, each turn shows or
 * removes the buttons, and a played set leaves the hand either through the local methods or
 * through UseCardSet. EndGame moves a player without cards to the middle, and Cleanup brings the
 * seat back to rest. The field isForward decides where the character and the texts stand and
 * whether the place is called out large, so it is changed only through StepForward, which moves
 * them all together.
 */
using System.Collections;

namespace Tolvix.Game;

/// <summary>The signed-in player's own place: the hand with its cards, and the buttons to play them.</summary>
public sealed partial class TLMN2MyPlayerView : TLMN2PlayerView
{
    const float ForwardScale = 1.25f;

    /// <summary>Where the character's feet are: where the hand lies, or further up on the table.</summary>
    const float RestY = 16;
    const float ForwardY = 235;

    /// <summary>At a table that is less high it stands a little lower, and is smaller.</summary>
    const float UsualHeight = 1080;
    /// <summary>
    /// Both are taken off for each unit of missing height: at 980 the character stands 23 lower, at
    /// 212, and its scale falls from 1.25 to 1.06.
    /// </summary>
    const float LowerByUnit = 0.23f;
    const float SmallerByUnit = 0.0019f;

    bool isForward;

    /// <summary>In the middle there is room for it.</summary>
    protected override bool CallsOutPlace => isForward;

    protected override CanvasGroup? Person => AlphaControl;

    /// <summary>Shines behind the winner.</summary>
    public SceneObject? Rays { get; set; }

    /// <summary>The clock that only the player himself sees.</summary>
    [UIOutlet("Clock")] public VFXClock VfxClock { get; set; } = null!;

    /// <summary>Talking, once the match runs.</summary>
    [UIOutlet("@[Button] Chat", true)] public SceneObject? BtnChatContainer { get; set; }

    public override void SetPlayer(ITLMN2PlayerData player, bool isResume, bool playAppearVfx, bool isDealing)
    {
        base.SetPlayer(player, isResume, playAppearVfx, isDealing);
        FillHand(!isDealing);
        StepForward(false);
        // Needs the filled hand. During a deal the slots are already active, so the character
        // stays hidden although no card has landed yet.
        ShowCharacter(!Held.Any());
    }

    public override void Cleanup(bool resetProfile)
    {
        base.Cleanup(resetProfile);
        EmptyHand();
        StepForward(false);
        TurnOffInputIfNeed(true);
    }

    /// <summary>Who has no cards left celebrates in the middle.</summary>
    public override IEnumerator EndGame(ITLMN2PlayerResult result, ITLMN2ScoreBoardData board, IReadOnlyList<IItem> moneyItems, IItem[] otherRewards)
    {
        BtnSortCard.Host.SetActive(false);
        if (!Held.Any())
        {
            // Has to happen before the base method runs, since that reads CallsOutPlace, and so
            // isForward, to choose how the place is shown.
            StepForward(true);
            ShowPlaceAgain();
        }
        // Follows StepForward, which hides the rays.
        ShowRays(result.Rank == 1);
        return base.EndGame(result, board, moneyItems, otherRewards);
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
        // Also true without a table or a turn; only when the new turn is the player's own does the
        // automatic selection stay.
        if (Player != null && Table?.CurrentTurn?.IsActor(Player.Id) != true) UnselectAutoSelectedCards();
    }

    public override void EndInput()
    {
        base.EndInput();
        // Releases a waiting AskInput, which then reports "none"; without an open request it does
        // nothing.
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
        // A forced turn can't be passed, so no sign is shown and the buttons stay.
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
        // EmptyHand walks over the collected views, so they have to be gathered first.
        CollectCards();
        EmptyHand();
        TurnOffInputIfNeed(true);
        BtnPlay.OnClick += OnClickPlay;
        BtnIgnore.OnClick += OnClickIgnore;
        BtnSuggest.OnClick += OnClickSuggest;
        BtnSortCard.Clicked += OnSortCardButtonClicked;
        // This event and the next one don't belong to the view's own buttons, so OnDestroyed must
        // remove both, or they would go on calling a destroyed view.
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

    void StepForward(bool isForward)
    {
        // Set first, because PlaceTexts reads the field.
        this.isForward = isForward;
        PlaceTexts();
        ViewHolder.Host.TweenAnchoredPosition(new Vector2(0, isForward ? ForwardY - MissingHeight * LowerByUnit : RestY), Pace.Arrive).SetEase(Ease.OutBack);
        ViewHolder.Host.TweenScale(isForward ? ForwardScale - MissingHeight * SmallerByUnit : 1, Pace.Arrive).SetEase(Ease.OutBack);
        ShowRays(false);
    }

    void ShowRays(bool isShown) => Rays?.GetOrAdd<LeavesSoftly>().Show(isShown);

    float MissingHeight => MathF.Max(0, UsualHeight - Rect.Size.Y);

    void EndOwnMove(ITLMN2Turn turn)
    {
        HideCountdown();
        // In a HuongSai turn the buttons are not forced away here; TurnOffInputIfNeed decides
        // about them later.
        if (!turn.IsHuongSaiInput) TurnOffInputIfNeed(true);
    }
}
