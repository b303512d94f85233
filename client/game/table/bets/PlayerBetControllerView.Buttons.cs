/*
 * Turns the player's clicks into a bet for the current turn and sends it. OfferBets prepares
 * buttons and amounts when a turn begins; after that the buttons either submit at once or open the
 * slider, whose steps stand for amounts in betSegments. All clicks that bet end in WaitForAnswer,
 * which lets one request run at a time and frees the buttons after an answer or a timeout. The
 * turn itself is startBet, kept by the other half of the class, and without it nothing is sent.
 */
using System.Collections;

namespace Tolvix.Game;

/// <summary>The own bet: to answer, to raise by steps, or to fold.</summary>
partial class PlayerBetControllerView
{
    /// <summary>
    /// Amounts by slider step, rising, the last being the most that may be bet. Empty until the
    /// first own turn, and GoldToSegment needs it filled.
    /// </summary>
    long[] betSegments = [];
    long initBet;
    /// <summary>
    /// What was shown last. It can lie between two steps, since x1 and x2 set exact amounts.
    /// </summary>
    long currentBet;
    /// <summary>
    /// Cleared with each own turn, so the slider goes back to its first step once per turn and not
    /// at each opening.
    /// </summary>
    bool isOpenedModifyBet;
    bool isSubmitingBet;

    [UIOutlet("BetClock", true)] public ClockCountdown? ClockBet { get; set; }

    [UIOutlet("@[Text] Remain")] public Label TextCountdownBet { get; set; } = null!;

    [UIOutlet("@[Text] SameBet")] public Label TextSameBetValue { get; set; } = null!;

    [UIOutlet("@[Text] ModifiedBet")] public Label TextModifiedBet { get; set; } = null!;

    [UIOutlet("@[Text] HalfMax")] public Label TextHalfMaxBet { get; set; } = null!;

    [UIOutlet("@[Text] Max")] public Label TextMaxBet { get; set; } = null!;

    [UIOutlet("@[Text] x1", true)] public Label? TextX1Bet { get; set; }

    [UIOutlet("@[Text] x2", true)] public Label? TextX2Bet { get; set; }

    [UIOutlet("@[Button] Fold")] public UIButton BtnCancelBet { get; set; } = null!;

    /// <summary>Bets what is proposed.</summary>
    [UIOutlet("@[Button] SameBet")] public UIButton BtnSameBet { get; set; } = null!;

    /// <summary>Opens the slider.</summary>
    [UIOutlet("@[Button] Modify")] public UIButton BtnModifyBet { get; set; } = null!;

    [UIOutlet("@[Button] Submit")] public UIButton BtnSubmitModifyBet { get; set; } = null!;

    [UIOutlet("@[Button] x1")] public UIButton BtnModifyTo_x1Bet { get; set; } = null!;

    [UIOutlet("@[Button] x2")] public UIButton BtnModifyTo_x2Bet { get; set; } = null!;

    [UIOutlet("@[Button] AllIn")] public UIButton BtnModifyTo_AllInBet { get; set; } = null!;

    [UIOutlet("@[Button] Plus")] public UIButton BtnModify_PlusBet { get; set; } = null!;

    [UIOutlet("@[Button] Minus")] public UIButton BtnModify_MinusBet { get; set; } = null!;

    [UIOutlet("BetSlider")] public Slider BarModifyBet { get; set; } = null!;

    /// <summary>They fill the slider up to its knob.</summary>
    public SceneObject[] BarCoins { get; set; } = [];

    /// <summary>
    /// Read once at the start for the range of the slider and again in each turn for the amounts,
    /// so it has to be set before the start and then left alone.
    /// </summary>
    public int MaxBetSegments { get; set; } = 10;

    /// <summary>Milliseconds for which the server may think about a bet.</summary>
    public int TIMEOUT_WAITING_PLAYER_BET_RESPONSE { get; set; } = 2000;

    int Step => (int)BarModifyBet.Value;

    int LastStep => betSegments.Length - 1;

    /// <summary>The amount of a step of the slider.</summary>
    public long SegmentToGold(int step) => step >= 0 && step < betSegments.Length ? betSegments[step] : 0;

    /// <summary>The highest step that does not cost more.</summary>
    public int GoldToSegment(long gold) => gold >= betSegments[^1] ? LastStep : Math.Max(0, Array.FindLastIndex(betSegments, amount => amount <= gold));

    void BindButtons()
    {
        (BarModifyBet.Min, BarModifyBet.Max, BarModifyBet.WholeNumbers) = (0, MaxBetSegments - 1, true);
        BtnCancelBet.OnClick += () => Submit(0, TLMN2BetAction.Fold);
        BtnSameBet.OnClick += () => Submit(initBet);
        BtnModifyBet.OnClick += OpenSlider;
        BtnSubmitModifyBet.OnClick += () =>
        {
            // Taken from the step, because opening the slider doesn't touch currentBet: without
            // this, an unmoved slider would send the proposed bet instead of the first step.
            currentBet = SegmentToGold(Step);
            if (Step == LastStep) Submit(currentBet, TLMN2BetAction.AllIn);
            else Submit(currentBet);
        };
        BtnModifyTo_x1Bet.OnClick += () => SubmitAmount(startBet?.MinBet ?? 0);
        BtnModifyTo_x2Bet.OnClick += () => SubmitAmount(2 * (startBet?.MinBet ?? 0));
        BtnModifyTo_AllInBet.OnClick += () =>
        {
            // ShowAmount is also called outright, so currentBet is right whether or not this
            // assignment raises Changed. The bet goes out a frame later, with what currentBet
            // holds by then.
            BarModifyBet.Value = LastStep;
            ShowAmount(SegmentToGold(LastStep));
            this.WaitForFrames(1, () => Submit(currentBet, TLMN2BetAction.AllIn));
        };
        BtnModify_PlusBet.OnClick += () => BarModifyBet.Value++;
        BtnModify_MinusBet.OnClick += () => BarModifyBet.Value--;
        BarModifyBet.Changed += _ =>
        {
            AssetSounds.Play(SoundNames.SoundSliderCheckPoint);
            ShowAmount(SegmentToGold(Step));
        };
    }

    /// <summary>Prepares the own buttons for a turn.</summary>
    void OfferBets(IBetInfo info)
    {
        (isOpenedModifyBet, isSubmitingBet) = (false, false);
        var mine = info.GetTotalBet(static id => id == MyId);
        var theirs = info.GetTotalBet(static id => id != MyId);
        // The last part asks whether calling takes everything: with a last bet of 500, 200 already
        // bet and 300 gold left, 500 - 200 >= 300 forces it.
        var isAllInForced = mine is { IsAllIn: true } || theirs is { IsAllIn: true } || info.LastBet >= 1 && info.LastBet - (mine?.TotalBet ?? 0) >= MyCurrentGold;
        BtnModifyBet.SetStateAndInteractable(info.CanRaiseMore(MyId));
        BtnModifyBet.Host.SetActive(!isAllInForced);
        // The bet to match, or the least one if nobody has bet yet.
        initBet = info.LastBet != 0 ? info.LastBet : info.MinBet;
        // The click still sends initBet; WaitForAnswer works out the all-in flag anew from the
        // amount.
        BtnSameBet.State = isAllInForced ? BET_BTN_STATE_ALLIN : info.LastBet != 0 ? BET_BTN_STATE_SECOND : BET_BTN_STATE_FIRST;
        TextSameBetValue.Text = Localize(info.LastBet != 0 ? "BET_SAME_BET_BUTTON_VALUE" : "BET_FIRST_BET_BUTTON_VALUE", Utils.FormatMoneyBKM(initBet));
        // Has to come before the texts below, which read the segments.
        MakeSegments(info.MaxBet(MyId));
        TextMaxBet.Text = Utils.FormatMoneyBKM(betSegments[^1]);
        // With 10 segments this is index 4, the fifth step. A single segment would give -1, hence
        // the lower bound.
        TextHalfMaxBet.Text = Utils.FormatMoneyBKM(betSegments[Math.Max(0, MaxBetSegments / 2 - 1)]);
        TextX1Bet?.Text = Utils.FormatMoneyBKM(info.MinBet);
        TextX2Bet?.Text = Utils.FormatMoneyBKM(2 * info.MinBet);
        currentBet = initBet;
        UpdateBarCoins();
    }

    /// <summary>Even steps up to the most that may be bet. Where that is hardly anything, several steps are the same.</summary>
    void MakeSegments(long most)
    {
        // Before rounding, 1005 in 10 segments gives 100 to 900 and then 1005, so the last step
        // takes the remainder. A most of 3 gives 1, 2 and then 3 for all the rest; 0 counts as 1.
        most = Math.Max(1, most);
        if (betSegments.Length != MaxBetSegments) betSegments = new long[MaxBetSegments];
        var step = Math.Max(1, most / MaxBetSegments);
        for (var i = 0; i < LastStep; i++) betSegments[i] = Utils.SmartRoundMoney(Math.Min(most, (i + 1) * step));
        betSegments[^1] = Utils.SmartRoundMoney(most);
    }

    void OpenSlider()
    {
        if (!BtnModifyBet.Interactable || startBet == null) return;
        // Comes before the check, so a second click in the same turn shows the slider again where
        // it was left.
        SetState(STATE_MODIFY);
        if (isOpenedModifyBet) return;
        isOpenedModifyBet = true;
        BtnSameBet.State = startBet.LastBet != 0 ? BET_BTN_STATE_SECOND : BET_BTN_STATE_FIRST;
        BarModifyBet.SetWithoutNotify(0);
        TextModifiedBet.Text = Utils.FormatMoneyBKM(SegmentToGold(0));
        UpdateBarCoins();
    }

    void ShowAmount(long amount)
    {
        currentBet = amount;
        TextModifiedBet.Text = Utils.FormatMoneyBKM(amount);
        UpdateBarCoins();
    }

    void SubmitAmount(long amount)
    {
        // Without notifying, as the handler of Changed would replace the exact amount by that of
        // the step. With steps of 100, 200 and 300, an amount of 250 puts the knob at 200 but
        // still bets 250.
        BarModifyBet.SetWithoutNotify(GoldToSegment(amount));
        ShowAmount(amount);
        this.WaitForFrames(1, () => Submit(currentBet));
    }

    void UpdateBarCoins()
    {
        // Divides first, so it counts whole coins per step: 30 coins and 10 segments make 3 per
        // step, and step 4 shows 15. The first step shows a single coin.
        var shown = Step < 1 ? 1 : BarCoins.Length / MaxBetSegments * (Step + 1);
        foreach (var (index, coin) in BarCoins.Index()) coin.SetActive(index < shown);
    }

    void Submit(long amount)
    {
        if (startBet is not { } info) return;
        Submit(amount, ActionFor(info, amount));
    }

    /// <summary>
    /// With a least bet of 100 in a first bet, 100 is a bet and 250 a raise. Later the last bet is
    /// the measure, and matching it is a call.
    /// </summary>
    static string ActionFor(IBetInfo info, long amount) =>
        amount != (info.IsFirstBet ? info.MinBet : info.LastBet) ? TLMN2BetAction.Raise : info.IsFirstBet ? TLMN2BetAction.Bet : TLMN2BetAction.Call;

    void Submit(long amount, string action)
    {
        if (isSubmitingBet) UIToast.I?.Show_LOC("PLAYER_BET_SUBMIT_BUSY");
        else if (startBet is { } info) StartRoutine(WaitForAnswer(info, amount, action));
    }

    IEnumerator WaitForAnswer(IBetInfo info, long amount, string action)
    {
        isSubmitingBet = true;
        var total = info.GetTotalBet(static id => id == MyId)?.TotalBet ?? 0;
        // The amount includes what the player has already bet in it, so only the difference is
        // held against the gold. The key ties the answer to the turn for which it was given.
        var result = DoSubmitBet(amount, amount >= betSegments[^1] || amount - total >= MyCurrentGold, info.UniqueKey, action);
        // Real time, from milliseconds to seconds. Passing it only ends the waiting here; the
        // request is not cancelled.
        var deadline = World.Current.Time.Real + TIMEOUT_WAITING_PLAYER_BET_RESPONSE / 1000.0;
        while (!result.IsDone && World.Current.Time.Real < deadline) yield return null;
        // A new turn has begun meanwhile, with its own bets.
        if (startBet == info) isSubmitingBet = false;
        if (!result.IsDone) UIToast.I?.Show_LOC("PLAYER_BET_SUBMIT_FAILED");
        else if (!result.IsSuccess) UIToast.I?.Show_LOC(result.GetLangCode("PLAYER_BET_SUBMIT_FAILED"));
    }
}
