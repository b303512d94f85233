/*
 * Runs the ranked season screen from three shared singletons: RankData for the season, StaminaData
 * for the entry cost and AccountData for gold and inventory. Each appearance starts Fetch, which
 * loads stamina and season and then draws either RefreshView or DefaultViewState. Both set t to 0,
 * so the next OnUpdate rewrites the countdown, which afterwards ticks once a second. The two
 * buttons reload the season through Renew before they check anything, because the state on screen
 * may be stale by the time of the click.
 */
using System.ComponentModel;

namespace Tolvix.Game;

/// <summary>The ranked season: where the player stands in it, the day's gift, and the way to a ranked table.</summary>
public sealed class RankController : UIController
{
    /// <summary>
    /// Width of one rank's score bar below Grandmaster: a relative score of 60 fills 60 / 100 = 0.6
    /// of it.
    /// </summary>
    const int PointsForRank = 100;
    /// <summary>
    /// Target shown only by DefaultViewState; with a season the target comes from
    /// Ranks.TargetDailyMatches().
    /// </summary>
    const int DailyMatches = 10;

    /// <summary>From here on ranks have no end.</summary>
    const int Grandmaster = 20;

    /// <summary>
    /// Seconds until the countdown text is written again; setting it to 0 forces that on the next
    /// OnUpdate.
    /// </summary>
    float t;
    /// <summary>
    /// Set by PlayGame and cleared by the next Fetch, which then reloads the inventory because a
    /// match may have changed it.
    /// </summary>
    bool isPlayingGame;
    int lbCount;
    /// <summary>
    /// The value of lbCount when a failed load last got as far as its alert. It starts at -1, below
    /// lbCount's 0, so the first failure isn't held back.
    /// </summary>
    int lastLbCount = -1;

    [UIOutlet("@[Text] Title")] Label textSessionName = null!;
    [UIOutlet("@[Text] Dates")] Label textTimeFromTo = null!;
    [UIOutlet("@[Text] Remaining")] Label textRemainTime = null!;
    [UIOutlet("Remaining")] SceneObject remaining = null!;
    [UIOutlet("@[Text] Matches")] Label textPlayMatchForGifts = null!;
    [UIOutlet("@[Slider] Matches")] Slider progressMatches = null!;
    [UIOutlet("@[Button] Claim")] Button btnClaimGift = null!;
    [UIOutlet("GiftReady")] SceneObject giftReady = null!;
    [UIOutlet("GiftFigure", true)] SkeletonGraphic? btnClaimGiftAnim = null;
    [UIOutlet("@[Text] Rank")] Label textMyRank = null!;
    [UIOutlet("@[Text] Score")] Label textScore = null!;
    [UIOutlet("@[Slider] Score")] Slider progressScore = null!;
    [UIOutlet("Medal")] UIItemId iconRank = null!;
    [UIOutlet("@[Text] WinRate")] Label textWinRate = null!;
    [UIOutlet("@[Text] WinChain")] Label textWinChain = null!;
    [UIOutlet("@Stamina")] UIRankStamina uiStamina = null!;
    [UIOutlet("Stake")] Label textStake = null!;
    [UIOutlet("@[Button] Play")] Button btnPlay = null!;
    [UIOutlet("Boards")] RankingBoards boards = null!;

    /// <summary>Seconds from the gift's opening until what was in it shows.</summary>
    public float TimeDelayPlayGiftClaimAnimation { get; set; } = 0.2f;

    static RankData Ranks => RankData.I;

    static ILocalizationManager Texts => LocalizationManager.I!;

    static ConfigConstants Constants => GlobalApp.Resolve<IConfigAll>().ConfigConstants;

    static long Bet => Constants.GetLong(ConstantEnums.RankedBetAmount, 100_000);

    static int SmallMedalDefault => Constants.GetInt(ConstantEnums.DefaultRankMedal) + InventoryConst.DELTAL_RANK_MEDAL_SMALL;

    protected override void OnStarted()
    {
        base.OnStarted();
        btnClaimGift.Clicked += () => ClickClaim().Forget();
        btnPlay.Clicked += () => PlayGame().Forget();
        // AccountData.I and the static lobby event outlive this screen, so OnDestroyed has to
        // remove both handlers or they would go on calling a destroyed screen.
        AccountData.I.PropertyChanged += I_PropertyChanged;
        LobbyController.onBackToLobbyRoot += OnBackToLobbyRoot;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        AccountData.I.PropertyChanged -= I_PropertyChanged;
        LobbyController.onBackToLobbyRoot -= OnBackToLobbyRoot;
    }

    protected override void OnBeforeAppear()
    {
        base.OnBeforeAppear();
        // Called with 0 gold only to get the needed amount for the stake text; whether the player
        // can really pay is checked in PlayGame.
        Constants.CheckGoldJoinMatch(GameMode.Basic, 0, Bet, out var needed);
        textStake.Text = Texts.Get("RANK_STAKE", Utils.FormatMoneyBKM(Bet), Utils.FormatMoneyBKM(needed));
        Fetch().Forget();
    }

    protected override void OnUpdate()
    {
        if (t <= 0)
        {
            t = 1;
            ShowRemainingTime();
        }
        t -= World.Current.Time.Delta;
    }

    void I_PropertyChanged(object? sender, PropertyChangedEventArgs change)
    {
        // A hidden screen needs no redraw here, since OnBeforeAppear fetches again when it comes
        // back.
        if (Host.ActiveInTree) RefreshView();
    }

    void OnBackToLobbyRoot() => lbCount++;

    /// <summary>
    /// Loads stamina before the season, then draws. The player may close the screen during any
    /// await, hence the Exists check before the view is touched.
    /// </summary>
    async Task Fetch()
    {
        await Busy.While(async () =>
        {
            await StaminaData.I.Load();
            await Ranks.Load();
        }, "RANK_FAILED_TO_GET");
        if (isPlayingGame)
        {
            await AccountData.I.RefreshInventory();
            isPlayingGame = false;
        }
        if (!this.Exists()) return;
        // Alerts are off because this method reports failures itself; the boards still say theirs
        // in place of the rows.
        boards.Load("", RankingboardData.Ranked, false).Forget();
        if (Ranks.State == DataState.Loaded)
        {
            RefreshView();
            // The view is drawn even when the season isn't running, and the alert then gives the
            // reason from GetRankedState.
            if (Ranks.GetRankedState(out var reason) != RankedTournamentState.Running) await UIAlertController.ShowAlertAsync_LOC(LangCode.TITLE_INFO, reason!, AlertButton.Ok);
            return;
        }
        DefaultViewState();
        // Once is enough until the player has been in the lobby again.
        if (lbCount == lastLbCount) return;
        lastLbCount = lbCount;
        if (Ranks.LastCodeStr is { Length: > 0 } code) await UIAlertController.TellFailure(code);
    }

    /// <summary>
    /// Redraws everything from data already loaded and starts no request. A season that has ended
    /// still shows its results; only None and NotStarted fall back to DefaultViewState.
    /// </summary>
    void RefreshView()
    {
        if (Ranks.GetRankedState(out _) is RankedTournamentState.None or RankedTournamentState.NotStarted)
        {
            DefaultViewState();
            return;
        }
        // Without an entry of their own the player counts as rank 0 with score 0.
        var mine = Ranks.GetMyRanked(true);
        var rank = mine?.ConfigRankId ?? 0;
        var score = mine?.RelativeElo ?? 0;
        var isEndless = rank >= Grandmaster;
        t = 0;
        textSessionName.Text = Texts.Get("RANK_SESSION_NAME", Ranks.GetRankSeasonId());
        textTimeFromTo.Text = $"{Ranks.GetStartDate():dd/MM/yyyy} - {Ranks.GetEndDate():dd/MM/yyyy}";
        ShowMatches(Ranks.TodayMatches(), Ranks.TargetDailyMatches());
        textMyRank.Text = Texts.Get($"RANK_TITLE_{rank}");
        // From Grandmaster on there is no next rank to reach, so the plain score replaces "score
        // of 100" and the bar stays full.
        textScore.Text = isEndless ? Utils.FormatNumber(score) : Texts.Get("RANK_SCORE_TARGET", score, PointsForRank);
        progressScore.Value = isEndless ? 1 : score / (float)PointsForRank;
        // The medal that the bar leads to; the highest rank shows its own.
        var medal = Ranks.GetConfig(rank + 1, false) ?? Ranks.GetConfig(rank, true);
        // Config medals and the default one are shifted by the same offset to get the small
        // picture; the default serves when neither rank has a config.
        iconRank.SetItem(medal == null ? SmallMedalDefault : medal.Medal + InventoryConst.DELTAL_RANK_MEDAL_SMALL, 0, false);
        // The rate is a fraction: 0.575 becomes 57.5 after scaling and rounding to two decimals.
        textWinRate.Text = $"{MathF.Round(Ranks.GetWinRate() * 100, 2).ToString(Utils.Numbers)}%";
        textWinChain.Text = $"{Ranks.GetWinChain()}";
        uiStamina.Refresh();
        ShowGift();
    }

    /// <summary>While there is no season.</summary>
    void DefaultViewState()
    {
        t = 0;
        textSessionName.Text = Texts.Get("RANK_NO_RUNNING_SESSION");
        textTimeFromTo.Text = "";
        ShowMatches(0, DailyMatches);
        textMyRank.Text = Texts.Get("RANK_TITLE_0");
        textScore.Text = textWinChain.Text = "0";
        textWinRate.Text = "0%";
        progressScore.Value = 0;
        iconRank.SetItem(SmallMedalDefault, 0, false);
        uiStamina.Refresh();
        giftReady.SetActive(false);
        Utils.PlayAnimControl(btnClaimGiftAnim, "off", true);
    }

    /// <summary>
    /// The text caps the count at the target, so 12 matches of 10 read as 10. The cast keeps the
    /// division from being done in integers: 6 of 10 gives 0.6, not 0.
    /// </summary>
    void ShowMatches(int played, int target)
    {
        textPlayMatchForGifts.Text = Texts.Get("RANK_MATCH_COUNT_FOR_GIFTS", Math.Min(played, target), target);
        progressMatches.Value = (float)played / target;
    }

    void ShowGift()
    {
        var isReady = Ranks.CanClaimDailyMatchesToday(Ranks.TargetDailyMatches(), out _);
        giftReady.SetActive(isReady);
        Utils.PlayAnimControl(btnClaimGiftAnim, isReady ? "idle" : "off", true);
    }

    void ShowRemainingTime()
    {
        var isRunning = Ranks.GetRankedState(out _) == RankedTournamentState.Running;
        remaining.SetActive(isRunning);
        // Outside a running season the rest is 0; the Math.Max below covers the moment when the
        // end has passed but the state hasn't been loaded again.
        var rest = isRunning ? Ranks.GetEndTimestamp() - GlobalApp.Resolve<ITime>().Timestamp : 0;
        textRemainTime.Text = Texts.Get("RANK_REMAINING_TIME_TLMN2", Utils.FormatTimeSpan((long)Math.Max(0, rest)));
    }

    /// <summary>While the screen was open, a day or a season may have ended.</summary>
    async Task Renew()
    {
        await Busy.While(Ranks.Load());
        if (this.Exists() && Ranks.State == DataState.Loaded) RefreshView();
    }

    async Task PlayGame()
    {
        await Renew();
        if (Ranks.GetRankedState(out var reason) != RankedTournamentState.Running)
        {
            UIToast.I?.Show_LOC(reason!);
            return;
        }
        // An active VIP skips the stamina check; others who have less than the cost are led to the
        // stamina offer and no match is started.
        if (!VIPData.I.HasVipAndActive() && StaminaData.I.Stamina_Rank < Constants.GetInt(ConstantEnums.StaminaRankCost))
        {
            uiStamina.FindMoreStamina(true);
            return;
        }
        // Set ahead of the gold check, so the inventory is also reloaded after a visit to the
        // popup for earning gold.
        isPlayingGame = true;
        if (Constants.CheckGoldJoinMatch(GameMode.Basic, AccountData.I.Gold, Bet, out var needed)) TLMN2GameSpawner.MatchMaking(TLMN2Category.Ranked, Bet, Bet, false, needed, true);
        else EarnGoldPopupController.ShowFor(needed);
    }

    async Task ClickClaim()
    {
        await Renew();
        // Checked on the data Renew has just loaded, so a day that ended while the screen was open
        // is refused here with a reason instead of being sent as a claim.
        if (!Ranks.CanClaimDailyMatchesToday(Ranks.TargetDailyMatches(), out var reason))
        {
            UIToast.I?.Show_LOC(reason!);
            return;
        }
        var claim = await Busy.While(Ranks.ClaimDailyRewards());
        if (!claim.IsSuccess)
        {
            UIToast.I?.Show_LOC(claim.GetCodeStrFallback(LangCode.UNKNOWN_ERROR));
            return;
        }
        // The badge goes at once, without waiting for the inventory reload at the end.
        giftReady.SetActive(false);
        if (btnClaimGiftAnim.Exists())
        {
            btnClaimGiftAnim.PlayOnce("open", "off", clear: true, toSetupPose: true);
            // The figure opens first and the items fly out a moment later; without a figure there
            // is nothing to wait for and they fly at once.
            this.WaitFor(TimeDelayPlayGiftClaimAnimation, () => VFXCollectAnyItems.Play(claim.Result ?? []));
        }
        else VFXCollectAnyItems.Play(claim.Result ?? []);
        await AccountData.I.RefreshInventory();
    }
}
