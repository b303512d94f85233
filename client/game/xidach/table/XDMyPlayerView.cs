/*
 * Extends a place at the table with what the signed-in user alone gets: open cards, a clock, a
 * chat button and the questions. The table's events arrive as overrides that mostly let
 * XDPlayerView do its part first and then add to it. Words about the hand are held here under an
 * id of their own, while words about the outcome go to the base class. Cleanup ends both and
 * withdraws whatever a question still shows.
 */
using System.Collections;

namespace Tolvix.Game;

/// <summary>The signed-in user's own place: the open hand, the clock, and the questions that the table asks.</summary>
public sealed partial class XDMyPlayerView : XDPlayerView
{
    /// <summary>
    /// Keeps the sound for the user's turn to one per round, though OnBeginTurn may come again;
    /// OnBeforeDeal and Cleanup arm it anew.
    /// </summary>
    bool firstBeginTurn = true;
    bool isShowBustTextVfx;
    long mySpecialWinVFXId = -1;
    /// <summary>
    /// Number of the latest request for words about the hand. A delayed callback compares its own
    /// number and gives up if a newer request, a draw or Cleanup has raised this one.
    /// </summary>
    long bustTexts;

    /// <summary>Talking. It hides from who only waits.</summary>
    [UIOutlet("@[Button] Chat", true)] public SceneObject? BtnChat { get; set; }

    /// <summary>Frames a hand that is worth too much.</summary>
    [UIOutlet("@BustFrame")] public SceneObject BustFrame { get; set; } = null!;

    [UIOutlet("Clock")] public VFXClock VfxClock { get; set; } = null!;

    protected override CanvasGroup? Person => AlphaControl;

    public override IEnumerator Construct(IXDPlayerData data, bool newTable)
    {
        BtnChat?.SetActive(!data.IsGuest);
        return base.Construct(data, newTable);
    }

    public override void Cleanup()
    {
        bustTexts++;
        base.Cleanup();
        // The base has just called ReplaceSpecialVFXText with null, which here clears only the
        // outcome, so the words about the hand are stopped separately.
        InGameCharacterTexts?.StopEffect(mySpecialWinVFXId);
        mySpecialWinVFXId = -1;
        HideQuestions();
        BustFrame.SetActive(false);
        VfxClock.Hide();
        firstBeginTurn = true;
        isShowBustTextVfx = false;
    }

    /// <summary>The cards know their places before they come.</summary>
    public override void OnBeforeDeal()
    {
        HideBets();
        firstBeginTurn = true;
        for (var i = 0; i < Data!.Cards!.Count && i < CardTransforms.Count; i++) MakeRoom(CardTransforms[i]);
    }

    public override SupplyHole GetSupplyHole() => new()
    {
        IsMyHole = true,
        Targets = [.. CardTransforms.Select(static card => card.Obj)],
        ScaleTo = ScaleCardTo,
        RotateBy = RotateCardBy,
        OnFlyedTo = OnCardFlyTo,
    };

    public override SupplyHole GetNextCardHole()
    {
        var hole = GetSupplyHole();
        // The drawn card must be in Data.Cards already: with three cards the target is slot 2.
        // Cards beyond the last slot share that slot.
        var next = Math.Min(Data!.Cards!.Count, CardTransforms.Count) - 1;
        hole.Targets = [MakeRoom(CardTransforms[next])];
        return hole;
    }

    public override void OnCardFlyTo()
    {
        // The base raises FlyedCardCount, so it must run first. For the second card the count is
        // then 2, ShowCard opens index 1 and the points appear.
        base.OnCardFlyTo();
        if (FlyedCardCount > CardTransforms.Count) Log.Error($"MyPlayerView.OnCardFlyTo: invalid card index: {FlyedCardCount - 1} but length: {CardTransforms.Count}");
        ShowCard(FlyedCardCount - 1);
        if (FlyedCardCount >= OpeningCards) ShowTotalPoints();
        if (FlyedCardCount == XDUtils.MaxCards && GetPoints().Kind == XDSetKind.Charlie) AssetSounds.Play(SoundNames.XiDachCharlie);
    }

    public override void OnBeginTurn(long startAt, long expiredAt)
    {
        BtnChat?.SetActive(true);
        if (firstBeginTurn) AssetSounds.Play(SoundNames.XiDachBeginTurn);
        firstBeginTurn = false;
        base.OnBeginTurn(startAt, expiredAt);
        // Must follow the base call, whose EndCountdown switches the turn mark off.
        ShowTurn(IsInTurn(expiredAt));
        if (IsInTurn(expiredAt)) ShowClock(expiredAt);
        else VfxClock.Hide();
    }

    public override void OnPlayerPassTurn(IXDPlayerData? nextPlayer)
    {
        base.OnPlayerPassTurn(nextPlayer);
        VfxClock.Hide();
    }

    public override void OnPlayerTakeCard() => VfxClock.Hide();

    protected override void OnStarted()
    {
        base.OnStarted();
        ListenToAnswers();
    }

    protected override void Resume(IXDPlayerData player)
    {
        base.Resume(player);
        for (var i = 0; i < player.Cards?.Count; i++) ShowCard(i);
        ShowTotalPoints();
    }

    /// <summary>What the hand is and what it has brought show side by side.</summary>
    protected override void ReplaceSpecialVFXText(VFXTexts? text)
    {
        if (text is not (VFXTexts.DoubleAces or VFXTexts.Blackjack or VFXTexts.Charlie or VFXTexts.Bust))
        {
            // A draw says all there is to say.
            if (text == VFXTexts.Draw)
            {
                bustTexts++;
                InGameCharacterTexts?.StopEffect(mySpecialWinVFXId);
                mySpecialWinVFXId = -1;
            }
            BustFrame.SetActive(false);
            base.ReplaceSpecialVFXText(text);
            return;
        }
        // It bursts together with the bomb, but only once.
        var isFirstBust = text == VFXTexts.Bust && !isShowBustTextVfx;
        isShowBustTextVfx |= isFirstBust;
        var count = ++bustTexts;
        // The first bust waits for the bomb, later ones do not. If the round ends during that
        // wait, the second request shows its words without the delay and the first finds a newer
        // count and drops out.
        this.WaitFor(isFirstBust ? DelayBustAnim : 0, () =>
        {
            if (count != bustTexts) return;
            InGameCharacterTexts?.StopEffect(mySpecialWinVFXId);
            mySpecialWinVFXId = Hold(text.Value);
            BustFrame.SetActive(text == VFXTexts.Bust);
        });
    }

    void ShowClock(long expiredAt)
    {
        // Timestamps are in milliseconds and the clock takes seconds: 12,500 left gives 12.5. A
        // time already past starts nothing.
        if (expiredAt > trustedTime.Timestamp) VfxClock.Show((expiredAt - trustedTime.Timestamp) * 0.001f, true);
    }
}
