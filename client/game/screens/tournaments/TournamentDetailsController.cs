/*
 * Shows the tourney in DataContext and offers the one action that its times and the player's
 * RegisterState allow. Refresh loads the data, swaps in a fresh object and fills the panels; it
 * runs before the screen appears, after a payment and when OnUpdate, looking about once a second,
 * finds a new phase. Offer decides how the button looks, but OnClickPlayButton decides again at
 * the press, so a change to one must be matched in the other. Registering and rejoining go through
 * Pay, playing through PlayTheGame.
 */
namespace Tolvix.Game;

/// <summary>One tournament: its rules, prizes and results, and the one button that leads on.</summary>
public sealed class TournamentDetailsController : UIController
{
    /// <summary>
    /// In seconds; only a longer pause makes the loaded data count as stale.
    /// </summary>
    const float LongPause = 120;

    float t = 1;
    /// <summary>
    /// The phase that the page was last refreshed for. Null matches no phase, so it makes the next
    /// look in OnUpdate refresh.
    /// </summary>
    TourneyPhase? currTourneyState;
    /// <summary>
    /// Time.Real at the start of the pause, or -1 when there is none.
    /// </summary>
    double paustAt = -1;

    [UIOutlet("@[Button] Play")] UIButton btnPlay = null!;
    [UIOutlet("@[Text] Title")] Label textTitle = null!;
    [UIOutlet("@[Text] Fee")] Label textFee = null!;
    [UIOutlet("@[Text] RejoinFee")] Label textRejoinFee = null!;
    [UIOutlet("Timer")] TournamentTimer timerObj = null!;
    [UIOutlet("RuleTab")] Toggle toggleRule = null!;
    [UIOutlet("RankingTab")] Toggle toggleRankingBoard = null!;
    [UIOutlet("Rules")] TournamentPanelRule panelRule = null!;
    [UIOutlet("Rewards")] TournamentPanelRewards panelReward = null!;
    [UIOutlet("Ranking")] TournamentPanelFinalRank panelRankingBoard = null!;
    [UIOutlet("Podium")] TournamentPodium podium = null!;
    [UIOutlet("@[Button] Admin")] Button buttonOpenAdminPanel = null!;
    [UIOutlet("AdminPanel")] Tournament_AdminPanel adminPanel = null!;

    static TourneyData Tourneys => TourneyData.I;

    static ITime TrustedTime => GlobalApp.Resolve<ITime>();

    static bool IsStaff => GlobalApp.Resolve<IConfigAll>().ConfigTester.IsModerator(AccountData.I.UserId);

    Tourney? Shown => DataContext as Tourney;

    /// <summary>What the button offers: a state of its own, and whether it can be pressed. Nothing hides it.</summary>
    public static (string? State, bool CanPress) Offer(Tourney tourney, long now) => tourney.RegisterState switch
    {
        _ when now < tourney.Time_RegisterAt => ("WaitRegister", false),
        TourneyJoinState.NotJoined when now < tourney.Time_BeginAt => ("Register", true),
        TourneyJoinState.Registered when now < tourney.Time_BeginAt => ("Registered", false),
        _ when now < tourney.Time_BeginAt || now >= tourney.Time_EndAt => (null, false),
        TourneyJoinState.NotJoined => ("NotRegisterPlayingTime", false),
        TourneyJoinState.Registered => now < tourney.Time_AcceptLastCheckInAt ? ("PlayGame", true) : ("NotCheckInPlayingTime", false),
        TourneyJoinState.Active => ("PlayGame", true),
        TourneyJoinState.Eliminated => now < tourney.Time_AcceptLastRejoinAt ? ("Rejoin", true) : ("Eliminated", false),
        _ => (null, false),
    };

    protected override void OnStarted()
    {
        base.OnStarted();
        btnPlay.OnClick += OnClickPlayButton;
        // The button shows only on the rules tab, so each switch of that toggle has to work out
        // its visibility again.
        toggleRule.Changed += _ => PlayButton_UpdateLabel();
        buttonOpenAdminPanel.Clicked += OpenAdminPanel;
    }

    protected override void OnBeforeAppear()
    {
        base.OnBeforeAppear();
        currTourneyState = null;
        buttonOpenAdminPanel.Host.SetActive(IsStaff);
        Refresh(false).Forget();
    }

    protected override void OnUpdate()
    {
        t -= World.Current.Time.Delta;
        if (t >= 0 || Shown is not { } tourney) return;
        // Adding one instead of setting one keeps the overshoot: -0.02 becomes 0.98, so long
        // frames don't make the looks drift.
        t++;
        PlayButton_UpdateLabel();
        // Refresh stores the new phase before its first await, so the next look doesn't start a
        // second load for the same change.
        if (currTourneyState != Tourneys.GetToruenyState(tourney)) Refresh(tourney.IsEnded).Forget();
    }

    protected override void OnPause(bool isPaused)
    {
        var now = World.Current.Time.Real;
        // A pause from 1000 to 1130 lasted 130 seconds, so the data is marked dirty and the next
        // look in OnUpdate refreshes. A shorter pause, or a page out of sight, changes nothing.
        if (!isPaused && paustAt >= 0 && now - paustAt > LongPause && Host.ActiveInTree)
        {
            currTourneyState = null;
            Tourneys.MarkDirty();
        }
        paustAt = isPaused ? now : -1;
    }

    async Task Refresh(bool force)
    {
        if (Shown is not { } tourney) return;
        currTourneyState = Tourneys.GetToruenyState(tourney);
        await Tourneys.Load(force);
        // The page may be gone after the await. A forced refresh is also dropped when the page is
        // out of sight; an unforced one goes on, as it may have begun before the page was active.
        if (!this.Exists() || force && !Host.ActiveInTree) return;
        // The next one of the kind has another page.
        if (Tourneys.FindByType(tourney.Type) is { } fresh && fresh.Id == tourney.Id && fresh != tourney)
        {
            // The load may have put a new object in the old one's place. The phase is taken again
            // from it, or OnUpdate could see a change and refresh once more.
            DataContext = tourney = fresh;
            currTourneyState = Tourneys.GetToruenyState(tourney);
        }
        // Read once, so that the tabs and the ranking agree even if the tourney ends meanwhile.
        var isEnded = tourney.IsEnded;
        textTitle.Text = LocalizationManager.I!.Get($"TOURNEY_NAME_{tourney.Type}");
        textFee.Text = Utils.FormatMoneyBKM(tourney.Setting.register_price!.GetValue());
        textRejoinFee.Text = Utils.FormatMoneyBKM(tourney.Setting.rejoin_price!.GetValue());
        timerObj.SetData(tourney);
        toggleRankingBoard.Host.SetActive(isEnded);
        (isEnded ? toggleRankingBoard : toggleRule).IsOn = true;
        panelReward.SetData(tourney);
        panelRule.SetData(tourney);
        podium.SetPrizes(tourney);
        PlayButton_UpdateLabel();
        // Left to the end, so that waiting for the ranking doesn't hold up the rest of the page.
        if (isEnded) await panelRankingBoard.SetData(tourney, podium);
    }

    void PlayButton_UpdateLabel()
    {
        if (Shown is not { } tourney) return;
        // Offer tries its cases from the top. With registration at 100, the beginning at 200 and
        // the end at 500, a player who hasn't joined gets Register at 150 and a disabled
        // NotRegisterPlayingTime at 300; from 500 on the state is null and the button hides.
        var (state, canPress) = Offer(tourney, TrustedTime.Timestamp);
        btnPlay.Host.SetActive(state != null && toggleRule.IsOn);
        btnPlay.Interactable = canPress;
        if (state != null) btnPlay.State = $"@[State] {state}";
    }

    void OnClickPlayButton()
    {
        if (Shown is not { } tourney) return;
        // The time is taken anew, because the button may have been drawn up to about a second ago
        // and a deadline may have passed since.
        var now = TrustedTime.Timestamp;
        if (now < tourney.Time_RegisterAt) UIToast.I?.Show_LOC("TOURNEY_NOT_OPEN_REGISTER");
        else if (now < tourney.Time_BeginAt)
        {
            if (tourney.RegisterState == TourneyJoinState.Registered) UIToast.I?.Show_LOC("TOURNEY_ALREADY_REGISTER");
            else Pay(tourney.Setting.register_price!, "REGISTER", () => Tourneys.Register(tourney.Id)).Forget();
        }
        else if (now >= tourney.Time_EndAt) UIToast.I?.Show_LOC("TOURNEY_ALRAEDY_ENDED");
        else if (tourney.RegisterState == TourneyJoinState.Eliminated) Pay(tourney.Setting.rejoin_price!, "REJOIN", () => Tourneys.Rejoin(tourney.Id)).Forget();
        else if (tourney.RegisterState != TourneyJoinState.NotJoined) PlayTheGame(tourney).Forget();
    }

    /// <param name="what">The part of the text keys that says what is paid for.</param>
    async Task Pay(TourneyPrice fee, string what, Func<AsyncAction> act)
    {
        // The word in what completes four text keys: REGISTER gives TOURNEY_REGISTER_TITLE,
        // TOURNEY_REGISTER_MESSAGE, TOURNEY_SUCCESSED_TO_REGISTER and TOURNEY_FAILED_TO_REGISTER.
        // A new kind of payment needs all four.
        try
        {
            var dialog = UIManager.I!.Show<ConfirmPriceController>(UIMode.Overlay, new ConfirmPriceController.Modal(null, fee, $"TOURNEY_{what}_TITLE", $"TOURNEY_{what}_MESSAGE"))!;
            if (!await dialog.WaitForConfirmation()) return;
            var paid = await Busy.While(act());
            if (!paid.IsSuccess)
            {
                await ShowErrorFee(paid.CodeStr ?? "", fee);
                return;
            }
            UIToast.I?.Show_LOC($"TOURNEY_SUCCESSED_TO_{what}");
            await Refresh(false);
        }
        catch (Exception exception)
        {
            // The callers don't await this task, so an exception is logged and told to the player
            // here.
            Log.Exception(exception);
            UIToast.I?.Show_LOC($"TOURNEY_FAILED_TO_{what}");
        }
    }

    static async Task ShowErrorFee(string code, TourneyPrice fee)
    {
        // Only a lack of money gets a question, with the fee filled in and a way to the shop;
        // another code is itself used as the text key.
        if (code is not ("TOURNEY_NOT_ENOUGH_VORA" or "TOURNEY_NOT_ENOUGH_GOLD"))
        {
            UIToast.I?.Show_LOC(code);
            return;
        }
        var texts = LocalizationManager.I!;
        if (await UIAlertController.Confirm(texts.Get(LangCode.TITLE_INFO), texts.Get(code, Utils.FormatNumber(fee.GetValue()))))
            ShopController.OpenShopWithTab("concurrency");
    }

    /// <summary>Comes to the door; the server then shows the way to a table.</summary>
    async Task PlayTheGame(Tourney tourney)
    {
        // A ban alone doesn't stop the player, only a count that has reached the limit: 3 of 3 is
        // turned away, 2 of 3 is not.
        if (Tourneys.IsBanned(tourney, out var count, out var limit) && count >= limit)
        {
            UIToast.I?.Show_LOC("TOYRNEY_BACK_BANNED");
            return;
        }
        try
        {
            // One cover spans the standing, the check-in and the points; the first that fails says
            // why and returns, and the using block lifts the cover on each way out.
            using (Busy.Cover())
            {
                var standing = await Tourneys.TourneyGetMe(tourney.Id, false);
                if (!standing.IsSuccess)
                {
                    UIToast.I?.Show_LOC("TOURNEY_NOT_FOUND_MY_INFO");
                    return;
                }
                var checkIn = await Tourneys.CheckIn(tourney.Id);
                if (!checkIn.IsSuccess)
                {
                    UIToast.I?.Show_LOC(checkIn.GetLangCode("TOURNEY_CANT_CHECKIN"));
                    return;
                }
                // Taken from the standing fetched before the check-in. The tourney's points, not
                // the player's gold, are measured against the current bet.
                var points = ((ITourneyProfile)standing.Result!).Points;
                if (!GlobalApp.Resolve<IConfigAll>().ConfigConstants.CheckGoldJoinMatch(TLMNMode.ToEnum(tourney.Setting.mode), points, tourney.CurrentBet, out _))
                {
                    UIToast.I?.Show_LOC("TOURNEY_NOT_ENOUGH_POINTS");
                    return;
                }
            }
            UIToast.I?.Show_LOC("TOURNEY_SEAT_COMES");
            await Tourneys.TourneyGetMe(tourney.Id, false);
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
            UIToast.I?.Show_LOC("TOURNEY_PLAY_EXCEPTION");
        }
    }

    void OpenAdminPanel()
    {
        // Asked again at the press, in addition to hiding the button in OnBeforeAppear.
        if (!IsStaff) return;
        // The first case that fits supplies the reason, shown as plain text. Without a reason
        // Shown can't be null, which the call to Open relies on.
        var reason = Shown switch
        {
            null => "Tourney is null",
            { RegisterState: TourneyJoinState.NotJoined } => "Tourney not joined",
            { IsPlaying: false } => "Tourney is not playing",
            _ => null,
        };
        if (reason != null) UIToast.I?.Show(reason);
        else adminPanel.Open(Shown!).Forget();
    }
}
