/*
 * Loads the spin counts, switches between two sides, asks the server for a spin and plays out its
 * answer. Each appearance starts in OnBeforeAppear, which resets the flags, and goes on in
 * OnAfterAppear, which starts RefreshLuckyWheel; that sets isReady at its end. OnClickSpin then
 * gets its request from SpinFree or SpinPremium, and OnPostSpin turns the wheel to the index in
 * the answer. isReady and isSpining hold back spins, purchases and changes of side, while isFree
 * says which side is up and outlasts one appearance.
 */
using System.Collections;

namespace Tolvix.Game;

/// <summary>
/// The lucky wheel: a side with free spins, more of which cost a video, and a golden one whose spins are bought. The server
/// chooses where it stops.
/// </summary>
public sealed class LuckyWheelController : UIController, IEventListener<PaymentButton.PaymentButtonArgs>
{
    const string STATE_FREE = "@[State] STATE_FREE";
    const string STATE_VIP = "@[State] STATE_VIP";

    bool isFree = true;
    bool isSpining;
    bool isReady;
    /// <summary>
    /// Seconds left until OnUpdate renews the timer text.
    /// </summary>
    float timeRefreshClock = 1;
    /// <summary>
    /// From back to front, filled in OnCreated because the outlets can't be read in a field
    /// initializer.
    /// </summary>
    AnimInfo[] arr = [];

    [Inject] readonly GameApiServices api = null!;
    [Inject] readonly ITime trustedTime = null!;

    [UIOutlet("Back")] AnimInfo background = null!;
    [UIOutlet("Front")] AnimInfo foreground = null!;
    [UIOutlet("Wheel")] SpinAnimInfo spin = null!;
    [UIOutlet("@[Button] Spin")] UIButton buttonSpin = null!;
    [UIOutlet("@[Button] Free")] UIButton buttonFree = null!;
    [UIOutlet("@[Button] Golden")] UIButton buttonVip = null!;
    [UIOutlet("@[Text] GoldenSpins")] Label textVipCount = null!;
    [UIOutlet("FreePrizes")] SceneObject rewardSlotsFree = null!;
    [UIOutlet("GoldenPrizes")] SceneObject rewardSlotsVIP = null!;
    [UIOutlet("@[Text] NextSpin")] Label nextTimeAdsText = null!;
    [UIOutlet("Sides")] UIStateCore uiState = null!;
    [UIOutlet("@[Button] Buy")] PaymentButton purchasePremiumButton = null!;

    CanvasGroup AlphaControl => field ??= Host.GetOrAdd<CanvasGroup>();

    public bool IsValid => this.Exists();

    /// <summary>
    /// Null until a fetch has brought data, and again once the screen disappears, so readers must
    /// expect null.
    /// </summary>
    LuckyWheelData? Data => DataContext as LuckyWheelData;

    /// <summary>Not while it turns.</summary>
    public override void HideThis()
    {
        if (!isSpining) base.HideThis();
    }

    public override bool HandleBack() => isSpining;

    /// <summary>More golden spins were bought.</summary>
    public void OnInvoke(PaymentButton.PaymentButtonArgs value)
    {
        // A purchase made with another button, or while this screen is hidden, changes nothing
        // here.
        if (!Host.ActiveInTree || value.Button != purchasePremiumButton) return;
        // Holds back spins, changes of side and further purchases until the new count has arrived.
        isReady = false;
        RefreshLuckyWheel(false).Forget();
    }

    protected override void OnCreated()
    {
        GlobalApp.Inject(this);
        arr = [background, spin, foreground];
        base.OnCreated();
    }

    protected override void OnStarted()
    {
        base.OnStarted();
        buttonSpin.OnClick += () => OnClickSpin().Forget();
        buttonFree.OnClick += () => OnClickChangeSkin(true);
        buttonVip.OnClick += () => OnClickChangeSkin(false);
        purchasePremiumButton.OnPurchased.AddListener(this);
        // The code only matters when the purchase is refused. Not ready goes first: a screen that
        // is ready but turning gives false with the spinning code.
        purchasePremiumButton.Condition = () => new(isReady && !isSpining, isReady ? "LUCKY_WHELL_PURCHASE_IS_SPINNING" : "LUCKY_WHEEL_PURCHASE_NOT_READY");
        ShowSide();
    }

    protected override void OnBeforeAppear()
    {
        base.OnBeforeAppear();
        // The parts that are reset below stay unseen until OnAfterAppear raises the opacity a
        // frame later.
        AlphaControl.Opacity = 0;
        foreach (var part in arr) part.ResetWhenAppear();
        ShowPrizes(false);
        nextTimeAdsText.Host.SetActive(false);
        textVipCount.Text = "";
        isReady = isSpining = false;
        if (AssetSounds.I is { } sounds) GlobalCoroutine.I.StartCoroutine(sounds.PreloadPhase(SoundPhase.LuckyWheel));
    }

    protected override void OnAfterAppear()
    {
        base.OnAfterAppear();
        GlobalApp.Resolve<ISoundManager>()?.PlayMusic(SoundNames.LuckyWheelBg);
        AssetSounds.Play(SoundNames.LuckyWheelAppear);
        this.WaitForFrames(1, () => AlphaControl.Opacity = 1);
        RefreshLuckyWheel(true).Forget();
    }

    public override bool CanShowAnew => !isSpining;

    protected override void OnBeforeDisappear()
    {
        base.OnBeforeDisappear();
        // A spin marks the account dirty, whether it succeeds or fails, and the inventory catches
        // up here as the screen goes.
        if (AccountData.I.IsDirty) AccountData.I.RefreshInventory().Forget();
        DataContext = null;
    }

    protected override void OnUpdate()
    {
        // The clock runs only while there is data, as the null check ends the condition before the
        // subtraction. With 0.1 left, a frame of 0.25 seconds brings it to -0.15, so the text is
        // renewed and the clock starts again at 1.
        if (Data == null || (timeRefreshClock -= (float)World.Current.Time.Delta) > 0) return;
        timeRefreshClock = 1;
        UpdateTimer();
    }

    static void Tell(string code) => UIAlertController.ShowAlert_LOC(LangCode.TITLE_ALERT, code, AlertButton.Ok).Forget();

    /// <summary>
    /// The request starts before the animation, so both run at once and the wait is only as long as
    /// the slower one. The prizes show when the animation is over, even if the answer is still on
    /// its way.
    /// </summary>
    async Task RefreshLuckyWheel(bool isAppear)
    {
        var fetch = Fetch();
        if (isAppear) await ActionRoutine.RunOn(this, Appear());
        ShowPrizes(true);
        await fetch;
        // The screen may have been closed during either wait; its view and flags are then left
        // alone.
        if (!this.Exists() || !Host.ActiveInTree) return;
        UpdateView();
        // Set whether or not the fetch brought data. While Data is null the spin button stays off,
        // but the sides can still be changed.
        isReady = true;
    }

    IEnumerator Appear()
    {
        foreach (var part in arr) part.ShowSkin(isFree);
        // Max calls Appear on each part, so this one expression starts the animations and finds
        // the longest. Lengths of 0.4, 1.2 and 0.6 give a wait of 1.2 seconds.
        yield return Wait.Seconds(arr.Max(static part => part.Appear()));
    }

    async Task Fetch()
    {
        var call = await Busy.While(api.GetLuckyWheel(new(), retry: VisualConst.GetPatialRetryTimes(), retryDelaySeconds: VisualConst.GetPatialRetryDelayInSeconds()));
        if (!call.TryGet(out var wheel, out var code)) Tell(code);
        DataContext = wheel;
    }

    /// <summary>
    /// Shows the prizes of the current side alone, so it must run again after isFree changes.
    /// </summary>
    void ShowPrizes(bool isShown)
    {
        rewardSlotsFree.SetActiveSoftly(isShown && isFree);
        rewardSlotsVIP.SetActiveSoftly(isShown && !isFree);
    }

    void UpdateView()
    {
        UpdateTimer();
        buttonSpin.Interactable = Data != null;
        textVipCount.Text = Data == null ? "" : LocalizationManager.I!.Get("LUCKY_WHEEL_PREMIUM_COUNT", Data.premiumSpin);
    }

    /// <summary>
    /// The first arm that fits wins, so their order counts. The golden side and a free spin in hand
    /// hide the text before any time is looked at, and a negative time means no more videos rather
    /// than one long past. With no spin left, a next time of 900 and a clock at 400, the text shows
    /// 500 formatted.
    /// </summary>
    void UpdateTimer()
    {
        var text = Data switch
        {
            null => LocalizationManager.I!.Get("LUCKY_WHEEL_NOT_AVAILABLE"),
            _ when !isFree => "",
            { spin: > 0 } => "",
            { nextClaimableSpinTime: < 0 } => LocalizationManager.I!.Get("LUCKY_WHEEL_NO_MORE_ADS"),
            { nextClaimableSpinTime: var next } when next > trustedTime.Timestamp => LocalizationManager.I!.Get("LUCKY_WHEEL_NEXT_ADS_INTERVAL", Utils.FormatTimeSpan(next - trustedTime.Timestamp)),
            _ => "",
        };
        nextTimeAdsText.Text = text;
        nextTimeAdsText.Host.SetActive(text != "");
    }

    public void OnClickChangeSkin(bool isFree)
    {
        if (!isReady || isSpining || this.isFree == isFree) return;
        // Taken while the old side is still on screen, before isFree and the parts change.
        UIManager.I?.Afterimage.Take();
        this.isFree = isFree;
        foreach (var part in arr) part.ShowSkin(isFree);
        ShowSide();
        UpdateView();
        ShowPrizes(true);
    }

    void ShowSide()
    {
        uiState.EnableObjectsByState(isFree ? STATE_FREE : STATE_VIP);
        buttonFree.SetState(isFree);
        buttonVip.SetState(!isFree);
    }

    public async Task OnClickSpin()
    {
        if (isSpining || !isReady || Data is not { } wheel) return;
        var request = isFree ? await SpinFree(wheel) : SpinPremium(wheel);
        // Null means that SpinFree or SpinPremium has already told the player why, or that the
        // player declined. The screen can also be gone by now, since a video may have played in
        // between.
        if (request == null || !this.Exists()) return;
        var call = await Busy.While(request);
        // A success without a result is handled as a failure.
        if (call.TryGet(out var result, out var code) && result != null) await OnPostSpin(result);
        else
        {
            Tell(code);
            // The server may have given a prize although its answer got lost.
            AccountData.I.MarkDirty();
        }
    }

    AsyncAction<Response<LuckyWheelSpinData>>? SpinPremium(LuckyWheelData wheel)
    {
        if (wheel.premiumSpin > 0) return api.LuckyWheelSpin(new() { type = LuckyWheelType.PREMIUM });
        UIToast.I?.Show_LOC("api.lucky_wheel.spin_insufficient");
        return null;
    }

    /// <summary>The day's free spin, or one for a video. Members watch none.</summary>
    async Task<AsyncAction<Response<LuckyWheelSpinData>>?> SpinFree(LuckyWheelData wheel)
    {
        if (wheel.spin > 0) return api.LuckyWheelSpin(new() { type = LuckyWheelType.NORMAL });
        // Comes before the check for members, so a negative time stops them too.
        if (wheel.nextClaimableSpinTime < 0)
        {
            UIToast.I?.Show_LOC("LUCKY_WHEEL_NO_MORE_ADS_SPIN");
            return null;
        }
        // Stands before the check of the clock, so members skip the waiting time as well as the
        // video.
        if (VIPData.I.HasVipAndActive()) return api.LuckyWheelAdsSpin(new() { adTicketId = "vip" });
        if (trustedTime.Timestamp < wheel.nextClaimableSpinTime)
        {
            UIToast.I?.Show_LOC("LUCKY_WHEEL_WAITING_FOR_ADS_INTERVAL");
            return null;
        }
        if (!await UIAlertController.Confirm_LOC(LangCode.TITLE_INFO, "LUCKY_WHEEL_ASK_FOR_ADS_SPIN")) return null;
        var video = await AdsData.I.ShowRewardVideo(AdTicketType.DailyLuckyWheel, false, false);
        // The result of the video is the ticket that the server gets with the request for the
        // spin.
        if (video.IsSuccess) return api.LuckyWheelAdsSpin(new() { adTicketId = video.Result });
        UIToast.I?.Show_LOC(video.GetCodeStrFallback("LUCKY_WHEEL_FAILED_TO_SHOW_ADS"));
        return null;
    }

    async Task OnPostSpin(LuckyWheelSpinData result)
    {
        // The prize is the player's from now on, whatever becomes of this screen.
        AccountData.I.MarkDirty();
        LevelData.I.MarkDirty();
        GlobalApp.Resolve<ISoundManager>()?.PauseMusic(false);
        // Keeps HideThis from closing the screen and blocks a second spin until the wheel has
        // stopped.
        isSpining = true;
        await ActionRoutine.RunOn(this, DoSpin(result.index));
        isSpining = false;
        // The next spin may be asked for while this one's prize still flies.
        if (this.Exists() && Host.ActiveInTree)
        {
            DataContext = result;
            UpdateView();
        }
        // From here on nothing needs the screen: wallet, prize and event follow even if it was
        // closed.
        await AccountData.I.RefreshMeWallet();
        await AnimateRewards(result.items ?? []);
        GlobalCoroutine.I.StartCoroutine(GlobalApp.Resolve<IFeatureDataManager>().RaiseEvent(DataEvent.LuckyWheel));
    }

    IEnumerator DoSpin(int index)
    {
        foreach (var part in arr) part.OnSpinStart();
        yield return spin.Spin(index);
        // Evaluated only after the wheel has come to rest. As in Appear, Max calls OnSpinStop on
        // each part and yields the longest time to wait.
        yield return Wait.Seconds(arr.Max(static part => part.OnSpinStop()));
    }

    /// <summary>
    /// Adds up the prizes by item, so each id flies once with its total. A prize with an
    /// altQuantity counts under its altId, and its own id goes into duplicates. Id 5 with quantity
    /// 0 and 100 of altId 1, next to 50 of id 1, gives a sum of 150 for id 1 and 5 as a duplicate.
    /// </summary>
    static Task AnimateRewards(ApiItemExtend[] prizes)
    {
        var sums = new Dictionary<int, long>();
        var duplicates = new HashSet<int>();
        foreach (var prize in prizes)
        {
            if (prize.altQuantity > 0)
            {
                sums[prize.altId] = sums.GetValueOrDefault(prize.altId) + prize.altQuantity;
                duplicates.Add(prize.id);
            }
            if (prize.quantity > 0) sums[prize.id] = sums.GetValueOrDefault(prize.id) + prize.quantity;
        }
        // Turns the callback at the end of the effect into a task that OnPostSpin can await.
        var shown = new AsyncAction();
        VFXCollectAnyItems.Play([.. sums.Select(static sum => new ApiItem { id = sum.Key, quantity = sum.Value })], () => shown.Invoke(true), true, true, duplicates);
        return shown.WaitAsync();
    }
}
