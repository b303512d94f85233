/*
 * Keeps the state of the betting turn and shows it at the table. A turn starts with ShowBetMe or
 * ShowBetThem: both store it through Begin, show the time left and mark the seat that is awaited.
 * From then on OnUpdate refreshes the clock about once a second until Cleanup ends the turn. Money
 * that moves without a turn comes in through OnPoolItemChange. A game derives from this to supply
 * seats, clock, gold and the sending of bets.
 */
namespace Tolvix.Game;

/// <summary>
/// The bets that players make against each other for a pot: the own buttons, what stands beside every seat, and the chips
/// on their way. Each game says how it reaches its table.
/// </summary>
public abstract partial class PlayerBetControllerView : UIResolver, IPlayerBetController
{
    protected const string STATE_HIDE_ALL = "@[State] HideAll";
    protected const string STATE_HIDE = "@[State] Hide";
    protected const string STATE_NORMAL = "@[State] Normal";
    protected const string STATE_MODIFY = "@[State] Modify";
    const string BET_BTN_STATE_FIRST = "@[State] FirstBet";
    const string BET_BTN_STATE_SECOND = "@[State] SecondBet";
    const string BET_BTN_STATE_ALLIN = "@[State] AllInBet";
    const float TextTime = 0.5f;
    /// <summary>
    /// Seconds for which a finished pot may hold up whoever waits for OnPlayerBetSuccess.
    /// </summary>
    const float LongestShow = 2;

    /// <summary>
    /// The id of the text that stands at each seat, one per view. An entry has to go through
    /// CollectText before it is dropped, or nothing here can take its text away any more.
    /// </summary>
    readonly Dictionary<PlayerViewBase, long> holdingVfx = [];
    float onSecondT = 1;
    /// <summary>
    /// Set once a deposit has been shown or a turn has begun; until a reset, further deposits are
    /// not animated.
    /// </summary>
    bool isPlayedPassiveBet;
    /// <summary>
    /// Holds for one pot update, which clears it.
    /// </summary>
    bool isAskingResume;
    bool isPlayedAllInVFX;
    /// <summary>
    /// Stays set after its turn, so IsActiveBetProcessing has to be asked as well. WaitForAnswer
    /// compares it to see whether its turn is still the current one.
    /// </summary>
    IBetInfo? startBet;

    public UIStateCore UIState { get; set; } = null!;

    /// <summary>Where the bag does not say it.</summary>
    [UIOutlet("@[Text] Pool", true)] public Label? TextPool { get; set; }

    [UIOutlet("MoneyBag")] public VFXBetPool VfxMoneyBag { get; set; } = null!;

    /// <summary>Seconds between the last bet and the chips' way into the pot.</summary>
    public float DelayFinishLastBet { get; set; } = 1;

    public bool IsActiveBetProcessing { get; private set; }

    public VFXBetPool Bag => VfxMoneyBag;

    protected abstract GamePool? GamePool { get; }

    protected abstract InGameCharacterTexts? InGameCharacterTexts { get; }

    protected abstract InGameItemFlyVFXConfig? InGameItemFlyVFXConfig { get; }

    /// <summary>Things on their way go with it.</summary>
    protected abstract Component SharedContext { get; }

    /// <summary>
    /// Its timestamp is held against ExpiredAt, in milliseconds.
    /// </summary>
    protected abstract ITime TrustedTime { get; }

    protected abstract long MyCurrentGold { get; }

    protected abstract bool IsReplay { get; }

    static string MyId => AccountData.I.UserId;

    public void Show(bool isShow)
    {
        if (isShow) VfxMoneyBag.PlayInit(false);
        SetState(isShow ? STATE_HIDE : STATE_HIDE_ALL);
    }

    public void AskingResume() => isAskingResume = true;

    public void Cleanup(bool reset)
    {
        // Before the early return, because a match without any betting turn must be able to show
        // its deposits too.
        if (reset) isPlayedPassiveBet = false;
        ClearAllVfxTexts();
        if (startBet == null) return;
        IsActiveBetProcessing = false;
        SetState(STATE_HIDE);
        // When the cards merely go on, the pot's text and the mark of the all-in show are kept.
        if (reset)
        {
            isPlayedAllInVFX = false;
            TextPool?.Text = "";
        }
        TextCountdownBet.Text = "";
    }

    public void ShowAndSetCurrentPot(long currentPot, bool setText)
    {
        VfxMoneyBag.ShowBag();
        TextPool?.Text = Localize("INFO_BET_POOL_VALUE", Utils.FormatMoneyBKM(currentPot));
        // An empty pot changes the label but not the amount in the bag.
        if (currentPot > 0) VfxMoneyBag.SetPot(currentPot, setText);
    }

    public void OnBetPoolUpdated(IPot? pot)
    {
        // A collected pot is shown only when the table resumes. During a turn setText is false.
        if (pot != null && (isAskingResume || !pot.IsCollected)) ShowAndSetCurrentPot(pot.Pot, !IsActiveBetProcessing);
        // Cleared even when there was no pot, so it can't reach a later update.
        isAskingResume = false;
    }

    public void ShowBetMe(IBetInfo info)
    {
        // A replay has nobody to press the buttons, so the own turn is shown like that of another
        // player.
        if (IsReplay)
        {
            ShowBetThem(info);
            return;
        }
        AssetSounds.Play(SoundNames.SoundBetMeStarting);
        // First, since the pot update below asks whether a turn is running and the buttons do
        // nothing without startBet.
        Begin(info);
        SetState(STATE_NORMAL);
        OnBetPoolUpdated(info.Pot);
        OfferBets(info);
        // Shows the time at once instead of at the next full second.
        Tick();
        ShowWaitingBet(info);
    }

    public void ShowBetThem(IBetInfo info)
    {
        Begin(info);
        SetState(STATE_HIDE);
        Tick();
        ShowWaitingBet(info);
    }

    public void ClearAllVfxTexts()
    {
        foreach (var (view, id) in holdingVfx) CollectText(view, id);
        holdingVfx.Clear();
    }

    public abstract void OnPoolItemChange(IReadOnlyList<IItemChange> poolItems);

    protected abstract PlayerViewBase? GetPlayerView(string? id);

    protected abstract IEnumerable<PlayerViewBase> GetAllPlayerViews();

    /// <param name="uniqueKey">Of the turn that it answers.</param>
    /// <param name="tlmn2Action">What it is called: bet, call, raise, allin or fold.</param>
    protected abstract AsyncAction DoSubmitBet(long bet, bool isAllIn, string? uniqueKey, string tlmn2Action);

    /// <param name="set5Count">The match of the series, from 1.</param>
    protected void OnPoolItemChange(IReadOnlyList<IItemChange> poolItems, int set5Count)
    {
        foreach (var change in poolItems)
        {
            var (isIn, isOut) = (IsPot(change.GetOwner()), IsPot(change.GetSource()));
            // Money that moves between two players, or from pot to pot, is not shown here.
            if (isIn == isOut) continue;
            if (isOut) StartRoutine(VfxMoneyBag.PlayWin(GetPlayerView(change.GetOwner()), change.GetDelta()));
            else if (!isPlayedPassiveBet)
            {
                // Set inside the loop, so of four deposits in one list the first is animated and
                // the other three are not.
                isPlayedPassiveBet = true;
                AssetSounds.Play(SoundNames.SoundBetPassive);
                StartRoutine(VfxMoneyBag.PlayBet(set5Count, GetPlayerView(change.GetSource()), change.GetDelta(), false));
            }
        }
    }

    protected override void OnStarted()
    {
        TextPool?.Text = "";
        TextCountdownBet.Text = "";
        BindButtons();
    }

    protected override void OnUpdate()
    {
        onSecondT -= World.Current.Time.Delta;
        if (onSecondT > 0) return;
        // Adds a second instead of starting again at 1, which keeps the overshoot: -0.02 becomes
        // 0.98. After a long frame it ticks on the following frames until it has caught up.
        onSecondT++;
        Tick();
    }

    /// <summary>
    /// Upper and lower case are the same, and null is no pot.
    /// </summary>
    static bool IsPot(string? name) => name?.ToLowerInvariant() is "pool" or "pot";

    static string Localize(string key, string parameter) => GlobalApp.Resolve<ILocalizationManager>().Get(key, parameter);

    void SetState(string state) => UIState.EnableObjectsByState(state);

    void Begin(IBetInfo info)
    {
        isPlayedPassiveBet = true;
        startBet = info;
        IsActiveBetProcessing = true;
    }

    void Tick()
    {
        // -1 means that no turn is running. The text is then empty, and the clock gets 0, as -1 /
        // 1000 is 0 in whole numbers. With 4999 left, both show 4.
        var left = startBet == null || !IsActiveBetProcessing ? -1 : startBet.ExpiredAt - TrustedTime.Timestamp;
        TextCountdownBet.Text = left < 0 ? "" : Localize("INFO_BET_REMAIN_TIME", $"{left / 1000}s");
        ClockBet?.SetCountdown((int)(left / 1000));
    }

    void ShowWaitingBet(IBetInfo info)
    {
        UpdatePlayerTotalBet([info.GetTotalBet(static id => id == MyId), info.GetTotalBet(static id => id != MyId)]);
        if (GetPlayerView(info.ActorId) is not { } view) return;
        // A seat that already holds a text keeps it, so a repeated call doesn't stack a second
        // one.
        if (!holdingVfx.ContainsKey(view)) holdingVfx[view] = view.PlayVFXText(VFXTexts.BetWaiting, false, 0, false);
        // A turn that has already expired starts with 0 seconds, not with a negative time.
        view.StartCountdown(info.ExpiredAt, Math.Max(0, info.ExpiredAt - TrustedTime.Timestamp) / 1000f);
    }

    /// <summary>Without any, nothing is shown anywhere.</summary>
    void UpdatePlayerTotalBet(IEnumerable<IPlayerTotalBet?>? bets)
    {
        // -1 is the sign for no amount; a bet of 0 is passed on as it is.
        if (bets == null)
            foreach (var view in GetAllPlayerViews()) view.ShowBetMoney(-1, false);
        else
            foreach (var bet in bets)
                if (bet != null) GetPlayerView(bet.UserId)?.ShowBetMoney(bet.TotalBet, bet.IsAllIn);
    }

    void PlayVfxTextAtPlayer(PlayerViewBase view, VFXTexts text)
    {
        // Goes over a copy, as entries are removed on the way.
        foreach (var (other, id) in holdingVfx.ToArray())
        {
            // Texts of other players stay. Collected are those of this view, of views that are
            // gone or have no profile, and of another view with the same user, so a player who
            // changed views doesn't keep two.
            if (other != view && other.Exists() && other.Profile is { } profile && profile.UserId != view.Profile?.UserId) continue;
            CollectText(other, id);
            holdingVfx.Remove(other);
        }
        holdingVfx[view] = view.PlayVFXText(text, false, 0, false);
    }

    void CollectText(PlayerViewBase view, long id)
    {
        // A destroyed view can't take its text back, so the effect is stopped by its id where the
        // texts are kept, if the table has them.
        if (view.Exists()) view.CollectVFXText(id);
        else InGameCharacterTexts?.StopEffect(id);
    }
}
