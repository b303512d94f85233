using System.Collections;
using System.ComponentModel;

namespace Tolvix.Game;

/// <summary>
/// The lobby, where everything else begins. It lies below the screens: it hides while one of them fills the window, and
/// renews itself whenever the last one has closed.
/// </summary>
public sealed class LobbyController : UIController
{
    const float AppearDelay = 0.2f;
    const double LongestWaitForArt = 2;

    /// <summary>Enough to be drawn, so that its pictures get loaded, and too little to be seen.</summary>
    const float Unseen = 0.003f;

    /// <summary>These play music of their own.</summary>
    static readonly string[] screensWithMusic = ["EggController", "XDGameSpawner", "TLMN2GameSpawner", "LuckyWheelController"];

    LobbyAnimator? lobbyAnimator;

    /// <summary>The last screen has closed, and the lobby has renewed itself.</summary>
    public static event Action? onBackToLobbyRoot;

    /// <summary>There while the lobby is open.</summary>
    public static LobbyController? I { get; private set; }

    [UIOutlet("@[Button] QuickPlay")] public Button BtnQuickPlay { get; set; } = null!;

    [UIOutlet("@[Button] Avatar")] public Button BtnAvatar { get; set; } = null!;

    [UIOutlet("@[Button] Friend")] public Button BtnFriend { get; set; } = null!;

    /// <summary>Gold for watching a video.</summary>
    [UIOutlet("@[Button] Ads", true)] public Button? BtnAds { get; set; }

    [UIOutlet("@[Button] DailyAds", true)] public SceneObject? BtnDailyAds { get; set; }

    /// <summary>There while a season runs, and shows how far the player is.</summary>
    [UIOutlet("@[Button] BattlePass", true)] public UIResolver? BtnBattlepass { get; set; }

    /// <summary>There while a member has gifts to collect.</summary>
    [UIOutlet("VipGifts", true)] public SceneObject? VipGifts { get; set; }

    /// <summary>How the player feels.</summary>
    [UIOutlet("@[Text] Bio", true)] public Label? TextBio { get; set; }

    [UIOutlet("@[Text] Level", true)] public Label? TextLevel { get; set; }

    /// <summary>Hides the lobby until it is ready.</summary>
    public CanvasGroup AlphaControl => field ??= Host.GetOrAdd<CanvasGroup>();

    /// <summary>Learns that the scene is ready.</summary>
    public SceneInitBroadcaster? HomeSceneBroadcaster { get; set; }

    static ISkinManager SkinManager => GlobalApp.Resolve<ISkinManager>();

    IFeatureDataManager DataManager => field ??= GlobalApp.Resolve<IFeatureDataManager>();

    /// <summary>Opens a screen by its name, for templates.</summary>
    public static void OpenScreen(string controllerName)
    {
        if (UIManager.I?.Show(controllerName) == null) UIToast.I?.Show_LOC(LangCode.code_feature_under_development);
    }

    public static void OpenTienLen() => ManualMatchMakingController.OpenTienLen();

    public static void OpenBattlePass() => RoyalPassController.Open();

    public static void OpenXiDach() => ManualMatchMakingController.OpenXiDach();

    /// <summary>The daily presents and the free gold are for those who are no VIPs.</summary>
    public void UpdateButtons()
    {
        var isVip = VIPData.I.HasVipAndActive();
        if (BtnDailyAds.Exists()) BtnDailyAds.SetActive(!isVip);
        if (BtnAds.Exists()) BtnAds.Host.SetActive(!isVip);
        VipGifts?.SetActive(VIPData.I.VIP?.rewards!.Any(static reward => reward.status == VipRewardStatus.claimable) == true);
        if (!BtnBattlepass.Exists()) return;
        BtnBattlepass.Host.SetActive(BattlePassData.I.HasRunningSession());
        BattlePassData.GetNextLevelProgress(out var nextLevel, out var progress, out var points);
        BtnBattlepass.FindSubView<Slider>("@[Slider] progress")?.Value = progress;
        BtnBattlepass.FindSubView<Label>("@[Slider] progressText")?.Text = points;
        BtnBattlepass.FindSubView<Label>("@[Text] nextLevel")?.Text = $"{nextLevel}";
    }

    /// <summary>After a table: offers free gold to whoever has lost everything.</summary>
    public void CheckOutOfGold()
    {
        if (AccountData.I.Gold == 0 && !VIPData.I.HasVipAndActive() && UIManager.I?.Show<EarnGoldPopupController>(UIMode.Overlay) is { } popup)
            popup.onWatchAdCompelete = UpdateButtons;
    }

    protected override void OnCreated()
    {
        I = this;
        base.OnCreated();
        lobbyAnimator = Get<LobbyAnimator>();
        lobbyAnimator?.Enabled = false;
        AlphaControl.Opacity = Unseen;
        BtnAvatar.Clicked += OnClickAvatar;
    }

    protected override void OnStarted()
    {
        base.OnStarted();
        HomeSceneBroadcaster?.RaiseFinished(true);
        PlayMusic();
        BtnFriend.Clicked += OnClickOpenFriendController;
        BtnQuickPlay.Clicked += OnClickQuickPlay;
        BtnAds?.Clicked += OnClickAds;
        AccountData.I.PropertyChanged += I_PropertyChanged;
        UIManager.OnUIStackChanged += I_OnUIStackChanged;
        UIManager.OnHideAllControllers += I_OnHideAllControllers;
        DataManager.OnFeatureDataChanged += DataManager_OnFeatureDataChanged;
        UpdateButtons();
        ResumeOrAppear();
        ShowBio();
        ShowLevel();
        RankData.I.Load();
        QuestData.I.LazyInitOnNewDate();
        WebglUtils.I?.InitializeWebglInput();
    }

    protected override void OnDeactivated() => lobbyAnimator?.Enabled = false;

    protected override void OnDestroyed()
    {
        if (I == this) I = null;
        base.OnDestroyed();
        AccountData.I.PropertyChanged -= I_PropertyChanged;
        UIManager.OnUIStackChanged -= I_OnUIStackChanged;
        UIManager.OnHideAllControllers -= I_OnHideAllControllers;
        DataManager.OnFeatureDataChanged -= DataManager_OnFeatureDataChanged;
    }

    static void PlayMusic() => GlobalApp.Resolve<ISoundManager>()?.PlayMusic(SoundNames.MusicLobby);

    static void OnClickAvatar() => ProfileController.ShowProfileController();

    static void OnClickOpenFriendController() => FriendController.I?.Show();

    static void OnClickQuickPlay() => GlobalApp.Resolve<ITableDoors>()?.QuickPlay();

    static void OnClickAds()
    {
        if (AdsData.I.GetRemainingAdsForType(AdTicketType.DailyKit) > 0) UIManager.I?.Show<EarnGoldPopupController>(UIMode.Overlay);
        else UIAlertController.ShowAlert_LOC(LangCode.TITLE_ALERT, "ADS_LIMIT", AlertButton.Ok);
    }

    /// <summary>A player who left a table in the middle of a match is brought back to it. Of two, Xi Dach comes first.</summary>
    void ResumeOrAppear()
    {
        var tables = GlobalApp.Resolve<ITableDoors>();
        if (HomeSceneLoader.LastXDMatch is { Length: > 0 })
        {
            HomeSceneLoader.LastXDMatch = null;
            AlphaControl.Opacity = 1;
            tables?.ResumeXiDach();
        }
        else if (HomeSceneLoader.LastTLN2Match is { } match)
        {
            HomeSceneLoader.LastTLN2Match = null;
            AlphaControl.Opacity = 1;
            if (match.CanResume(AccountData.I.UserId)) tables?.ResumeTienLen();
            else AutoPopupManager.MarkAsDefaultGameLauched();
        }
        else
        {
            GlobalCoroutine.I.StartCoroutine(Appear());
            if (TutorialController.ShowMustToDoneTutorial()) return;
            AutoPopupManager.MarkAsDefaultGameLauched();
            RestorePurchases().Forget();
        }
    }

    /// <summary>Brings what was paid for when the program, or the server, ended before it was delivered.</summary>
    async Task RestorePurchases()
    {
        if (GlobalApp.Resolve<IPaymentService>() is not { HasOpenPurchase: true } payments) return;
        while (this.Exists() && !payments.IsReady) await World.Current.NextFrame();
        if (this.Exists() && (await payments.RestorePendingPurchase()).restored.Length > 0) await AccountData.I.RefreshInventory();
    }

    /// <summary>All at once, rather than one picture after the other.</summary>
    IEnumerator Appear()
    {
        yield return Wait.Seconds(AppearDelay);
        var latest = World.Current.Time.Real + LongestWaitForArt;
        while (!Sprites.IsReady && World.Current.Time.Real < latest) yield return null;
        if (!this.Exists()) yield break;
        AlphaControl.Opacity = 1;
        lobbyAnimator?.Enabled = true;
    }

    void I_OnUIStackChanged(UIController? topController)
    {
        if (!this.Exists() || UIManager.I is not { } screens) return;
        if (topController == null || !screensWithMusic.Any(name => screens.GetOnStack(name, out _) != null)) PlayMusic();
        Host.SetActive(!screens.HasFullScreenUIOnStack());
        if (topController != null) return;
        UpdateButtons();
        BattlePassData.I.Load();
        LevelData.I.Load();
        VIPData.I.Load();
        onBackToLobbyRoot?.Invoke();
        SkinManager.UnloadUnusedSkins(InventoryData.I.GetUserEquipedSkins(false));
        AssetSounds.I?.UnloadPhase(SoundPhase.Gacha, SoundPhase.LuckyWheel);
    }

    /// <summary>Mostly another scene follows at once, and then there is nothing to come back to.</summary>
    void I_OnHideAllControllers() => GlobalCoroutine.I.WaitForFrames(1, () =>
    {
        if (UIManager.I?.GetTopController() == null) I_OnUIStackChanged(null);
    });

    void I_PropertyChanged(object? sender, PropertyChangedEventArgs change)
    {
        if (change.PropertyName == "EmojiStatus") ShowBio();
    }

    void DataManager_OnFeatureDataChanged(FeatureData feature)
    {
        // Levels rise at the tables, while the lobby is away.
        if (feature is LevelData) ShowLevel();
        if (!Host.ActiveInTree) return;
        if (feature is VIPData or BattlePassData) UpdateButtons();
    }

    void ShowBio() => TextBio?.Text = AccountData.I.StatusOrQuestion;

    void ShowLevel() => TextLevel?.Text = LocalizationManager.I!.Get("LEVEL_USER_LEVEL_TEXT", LevelData.I.GetCurrentLevel);
}
