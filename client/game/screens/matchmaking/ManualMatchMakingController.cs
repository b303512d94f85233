namespace Tolvix.Game;

/// <summary>
/// Where players choose a game and its stakes, and are then led to a table. Its data is a text: "XiDach" opens with that
/// game, any other with the one played last. Without a text it begins with Tien Len.
/// </summary>
public sealed class ManualMatchMakingController : UIController
{
    const int XiDachIdx = 4;
    const string XiDach = "XiDach";
    const string ToggleChoice = "toggle";

    /// <summary>An evening of sat phat is longer than one match.</summary>
    const int SatPhatMatches = 5;

    static readonly GameMode[] modes = [GameMode.Basic, GameMode.CardCount, GameMode.Annihilation, GameMode.NhatAnTat];

    Toggle[] arrToggles = [];

    [UIOutlet("@[Toggle] 1234")] Toggle toggle_1234 = null!;
    [UIOutlet("@[Toggle] CardCount")] Toggle toggleCardCount = null!;
    [UIOutlet("@[Toggle] Solo")] Toggle toggleSolo = null!;
    [UIOutlet("@[Toggle] NhatAnTat")] Toggle toggleNhatAnTat = null!;
    [UIOutlet("@[Toggle] Xizach")] Toggle toogleXiDach = null!;
    [UIOutlet("@[Button] Play")] Button buttonPlayNow = null!;
    [UIOutlet("@BetSlider")] UIBetSlider tlmnBetSlider = null!;
    [UIOutlet("@BetSlider_XiDach")] UIBetSliderXiDach xdBetSlider = null!;
    [UIOutlet("@UISatPhatStamina")] UISatPhatStamina uiStamina = null!;

    /// <summary>Whether the first way to play may be chosen. Its tables are those of the last one.</summary>
    public bool enable_1234 { get; set; }

    static MatchMakingSaveChoices Choices => MatchMakingSaveChoices.I;

    static ConfigConstants Constants => GlobalApp.Resolve<IConfigAll>().ConfigConstants;

    static bool IsTutorial => UIManager.I!.IsTutorialProcessing();

    /// <summary>Opens with Tien Len, as it was played last.</summary>
    public static void OpenTienLen() => UIManager.I?.Show<ManualMatchMakingController>(dataContext: Choices.Get(ToggleChoice) == XiDachIdx ? null : "");

    public static void OpenXiDach() => UIManager.I?.Show<ManualMatchMakingController>(dataContext: XiDach);

    /// <summary>For who is too poor to be led to any table: shows those that fit, or where gold comes from.</summary>
    /// <param name="wanted">What it would have taken.</param>
    public static void OpenForLittle(long wanted)
    {
        var lowest = UIBetSlider.GetRanges().First().from;
        if (Constants.CheckGoldJoinMatch(GameMode.NhatAnTat, AccountData.I.Gold, lowest, out var needed))
        {
            UIToast.I?.Show(LocalizationManager.I!.Get("QUICK_PLAY_CHOOSE_TABLE", Utils.FormatMoneyBKM(wanted)));
            OpenTienLen();
        }
        else EarnGoldPopupController.ShowFor(needed);
    }

    public void OnClickPlayNow()
    {
        Choices.Save();
        if (tlmnBetSlider.Host.ActiveSelf) PlayTienLen();
        else PlayXiDach();
    }

    /// <summary>Offers to watch a table with the chosen stakes.</summary>
    public void OnClickWatch()
    {
        if (tlmnBetSlider.GetTLMNBetRange() is not { } range) return;
        var (mode, gold) = FindMode(range);
        UIManager.I!.Show<EarnGoldMatchMakingController>(dataContext: new EarnGoldMatchMakingData
        {
            minUserGold = gold, mode = mode, isTlmn2 = true, tlmn2Category = ManualMatchMakingModeToCategory(mode), tlmn2MinBet = range.from, tlmn2MaxBet = range.to,
        });
    }

    protected override void OnCreated()
    {
        arrToggles = [toggle_1234, toggleCardCount, toggleSolo, toggleNhatAnTat, toogleXiDach];
        base.OnCreated();
    }

    protected override void OnStarted()
    {
        base.OnStarted();
        buttonPlayNow.Clicked += OnClickPlayNow;
        foreach (var (i, toggle) in arrToggles.Index()) toggle.Changed += isOn => { if (isOn) OnToggled(i); };
    }

    protected override void OnBeforeAppear()
    {
        base.OnBeforeAppear();
        try
        {
            StaminaData.I.Load();
            if (DataContext is XiDach) Choices.Set(ToggleChoice, XiDachIdx);
            var chosen = DataContext is string ? Choices.Get(ToggleChoice) : 0;
            if (chosen == 0 && !enable_1234) chosen = 1;
            Choices.Set(ToggleChoice, chosen);
            // Whoever comes back from another screen finds what they chose here.
            DataContext = "";
            foreach (var (i, toggle) in arrToggles.Index()) toggle.IsOn = i == chosen;
            ShowSlider(chosen == XiDachIdx ? XiDachIdx : Math.Max(0, Array.FindIndex(arrToggles, static toggle => toggle.IsOn)));
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
            UIToast.I?.Show("Failed to get config bet");
        }
    }

    protected override void OnBeforeDisappear()
    {
        base.OnBeforeDisappear();
        Choices.Save();
    }

    static string ManualMatchMakingModeToCategory(GameMode mode) => mode switch
    {
        GameMode.CardCount => TLMN2Category.DemLa,
        GameMode.Annihilation => TLMN2Category.SatPhat,
        _ => TLMN2Category.NhatAnTat,
    };

    void OnToggled(int index)
    {
        Choices.Set(ToggleChoice, index);
        ShowSlider(index);
    }

    void ShowSlider(int index)
    {
        tlmnBetSlider.Host.SetActive(index != XiDachIdx);
        xdBetSlider.Host.SetActive(index == XiDachIdx);
        if (index == XiDachIdx) xdBetSlider.OnBeforeAppear("xd");
        else tlmnBetSlider.OnBeforeAppear($"tlmn_{index}");
    }

    /// <summary>The chosen way to play, and the gold that its tables ask for.</summary>
    (GameMode Mode, long Gold) FindMode(BetRange range)
    {
        var chosen = IsTutorial ? 1 : Array.FindIndex(arrToggles, 0, XiDachIdx, static toggle => toggle.IsOn && toggle.Host.ActiveInTree);
        if (chosen < 0) return (GameMode.Basic, 0);
        Constants.CheckGoldJoinMatch(modes[chosen], 0, range.from, out var needed);
        return (modes[chosen], needed);
    }

    void PlayTienLen()
    {
        if (tlmnBetSlider.GetTLMNBetRange() is not { } range) return;
        var (mode, gold) = FindMode(range);
        var category = ManualMatchMakingModeToCategory(mode);
        if (category == TLMN2Category.SatPhat && !VIPData.I.HasVipAndActive() && StaminaData.I.Stamina_SatPhat < SatPhatMatches * Constants.GetInt(ConstantEnums.StaminaSatPhatCost, 5))
            uiStamina.FindMoreStamina(true);
        else if (AccountData.I.Gold < gold)
            EarnGoldPopupController.ShowFor(gold);
        else if (Constants.CheckTLMN2Impl(category))
        {
            TLMN2GameSpawner.MatchMaking(category, range.from, range.to, isReadonly: false, gold, isRanked: false, IsTutorial);
            TutorialStepBase.InvokeManualCompletionEvent(TutorialCompletionKeys.TUT_MATCH_NORMAL_PLAY_COMPLETION);
        }
        else
            UIToast.I?.Show_LOC("legacy_feature");
    }

    void PlayXiDach()
    {
        xdBetSlider.GetXiDachBetLevel(out var money, out var tier);
        if (AccountData.I.Gold < money) EarnGoldPopupController.ShowFor(money);
        else XDGameSpawner.PlayGame(new XDBet(money, 0), tier);
    }
}
