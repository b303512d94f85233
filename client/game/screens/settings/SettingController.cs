/*
 * Shows and changes the device's settings and the account's links to login providers. RefreshView
 * copies the stored values into the controls before each appearance, and the handlers attached in
 * OnStarted write changes back. Controls are filled with SetWithoutNotify, so that showing a value
 * doesn't run its handler. A confirmed language change and LogoutAndRestart, which account
 * deletion uses too, both end by loading the start scene.
 */
namespace Tolvix.Game;

/// <summary>Sound, language and the player's account. A new language and a sign-out begin again with the start scene.</summary>
public sealed class SettingController : UIController
{
    const string Linked = "@[State] Verify";
    const string NotLinked = "@[State] Normal";
    /// <summary>
    /// OnSimulatePing writes under this key and RefreshView reads it back.
    /// </summary>
    const string SimulatePingKey = "SIMULATE_PING";

    /// <summary>
    /// The screen created last. It isn't cleared when that screen goes, so it has to be tested with
    /// Exists before use.
    /// </summary>
    static SettingController? _i;

    /// <summary>
    /// Set when the screen appears during a tutorial, used and cleared when it closes.
    /// </summary>
    bool isFromTutorial;

    [Inject] readonly ILocalStore localStore = null!;
    [Inject] readonly ILocalizationManager localization = null!;
    [Inject] readonly IAuthentication auth = null!;
    [Inject] readonly ISystemInfo systemInfo = null!;

    [UIOutlet("@[Button] Facebook")] UIResolver btnFacebookAccount = null!;
    [UIOutlet("@[Button] Google")] UIResolver btnGoogleAccount = null!;
    [UIOutlet("@[Button] Apple")] UIResolver btnAppleAccount = null!;
    [UIOutlet("@[Button] Vostrel")] UIResolver btnVostrelAccount = null!;
    [UIOutlet("@[Button] Logout")] Button btnLogout = null!;
    [UIOutlet("@[Button] RestorePurchase")] Button btnRestorePurchase = null!;
    [UIOutlet("@[Toggle] Music")] Toggle toggleMusic = null!;
    [UIOutlet("@[Toggle] Sound")] Toggle toggleSound = null!;
    /// <summary>
    /// This and the other nullable outlets may be null, so each use tests them first.
    /// </summary>
    [UIOutlet("Vibration", true)] SceneObject? rowVibrate = null;
    [UIOutlet("@[Toggle] Vibrate", true)] Toggle? toggleVibrate = null;
    [UIOutlet("@[Toggle] Keyboard")] Toggle toggleKeyboard = null!;
    [UIOutlet("@[Toggle] FullScreen")] Toggle toggleFullScreen = null!;
    [UIOutlet("@[Toggle] English")] Toggle toggleENG = null!;
    [UIOutlet("@[Toggle] Vietnamese")] Toggle toggleVN = null!;
    [UIOutlet("@[Text] Version")] Label textVersion = null!;
    [UIOutlet("@[Text] PlayerID")] Label textPlayerID = null!;
    [UIOutlet("@[Text] DeviceID")] Label textDeviceID = null!;
    [UIOutlet("@[Input] SimulatePing", true)] TextInput? fieldSimulatePing = null;
    [UIOutlet("@[Toggle] XiDachFake", true)] Toggle? xidachFake = null;

    /// <summary>Shown to testers only.</summary>
    public List<SceneObject> EnableForTesters { get; set; } = [];

    /// <summary>
    /// Read anew at each call, so it follows the account; empty as long as no account data is
    /// there.
    /// </summary>
    static string[] Providers => AccountData.I.Me?.providers ?? [];

    /// <summary>The account was linked; an open settings screen shows it.</summary>
    public static void OnHardLinkChanged()
    {
        if (_i.Exists()) _i.RefreshView();
    }

    protected override void OnCreated()
    {
        // Fills the [Inject] fields, which RefreshView and the handlers rely on.
        GlobalApp.Inject(this);
        base.OnCreated();
        _i = this;
        textVersion.Text = BuildInfo.FullVersion;
        btnAppleAccount.Host.SetActive(false);
    }

    protected override void OnStarted()
    {
        base.OnStarted();
        toggleMusic.Changed += isOn => localStore.MusicOn.Value = isOn;
        toggleSound.Changed += isOn => localStore.SoundOn.Value = isOn;
        if (toggleVibrate.Exists()) toggleVibrate.Changed += isOn => localStore.VibrateOn.Value = isOn;
        toggleKeyboard.Changed += static isOn => UICustomKeyboard.IsWanted = isOn;
        // The handler flips the window's mode and ignores the toggle's value. Code that only wants
        // to show the mode must therefore set the toggle silently.
        toggleFullScreen.Changed += static _ => ProgramWindow.ToggleFullScreen();
        toggleENG.Changed += isOn => OnLanguageChanged(isOn, Language.English_Us);
        toggleVN.Changed += isOn => OnLanguageChanged(isOn, Language.Vietnamese);
        // The link method is passed on without being called, so that Link can first check whether
        // the account has this provider already.
        btnFacebookAccount.Get<Button>()!.Clicked += () => Link(LoginProviderType.Facebook, "FACEBOOK", auth.LinkFacebook).Forget();
        btnGoogleAccount.Get<Button>()!.Clicked += () => Link(LoginProviderType.Google, "GOOGLE", auth.LinkGoogle).Forget();
        btnAppleAccount.Get<Button>()!.Clicked += () => Link(LoginProviderType.Apple, "APPLE", auth.LinkApple).Forget();
        btnVostrelAccount.Get<Button>()!.Clicked += OnClickVostrelAccount;
        btnLogout.Clicked += () => OnClickLogout().Forget();
        btnRestorePurchase.Clicked += static () => OnClickRestorePendingPurchase().Forget();
        if (fieldSimulatePing.Exists()) fieldSimulatePing.EditEnded += OnSimulatePing;
        if (xidachFake.Exists()) xidachFake.Changed += OnXiDachFake;
    }

    /// <summary>The key works here too.</summary>
    protected override void OnUpdate()
    {
        base.OnUpdate();
        // The window's mode can change without this toggle, so it is compared at each update. With
        // a notification the handler would flip the window straight back.
        if (toggleFullScreen.IsOn != ProgramWindow.IsFullScreen) toggleFullScreen.SetWithoutNotify(ProgramWindow.IsFullScreen);
    }

    protected override void OnBeforeAppear()
    {
        base.OnBeforeAppear();
        // Once true it stays so until the screen closes, even if it appears again after the
        // tutorial has stopped processing.
        isFromTutorial |= TutorialController.IsProcessing;
        RefreshView();
    }

    /// <summary>Who was sent here by a lesson goes back to the others.</summary>
    public override void OnClosed()
    {
        // Runs a frame later and only if the lobby is there and nothing is loading. The callback
        // is static and uses nothing of this screen, so clearing the flag below doesn't affect it.
        if (isFromTutorial) GlobalCoroutine.I.WaitForFrames(1, static () =>
        {
            if (LobbyController.I.Exists() && LoadingView.I?.IsActiveAndLoading() != true) TutorialDirectionController.ReturnTo();
        });
        isFromTutorial = false;
    }

    void RefreshView()
    {
        // With a notification, merely opening the screen would ask whether to change the language.
        toggleENG.SetWithoutNotify(localization.CurrentLanguage == Language.English_Us);
        toggleVN.SetWithoutNotify(localization.CurrentLanguage == Language.Vietnamese);
        toggleMusic.SetWithoutNotify(localStore.MusicOn.Value);
        toggleSound.SetWithoutNotify(localStore.SoundOn.Value);
        if (toggleVibrate.Exists()) toggleVibrate.SetWithoutNotify(localStore.VibrateOn.Value);
        // Without a vibrator the whole row is hidden.
        rowVibrate?.SetActive(Vibration.HasVibrator());
        toggleKeyboard.SetWithoutNotify(UICustomKeyboard.IsWanted);
        toggleFullScreen.SetWithoutNotify(ProgramWindow.IsFullScreen);

        textPlayerID.Text = localization.Get("SETTING_PLAYER_ID", AccountData.I.Me?.shortId.Value);
        textDeviceID.Text = localization.Get("SETTING_DEVICE_ID", systemInfo.DeviceMark);
        // Whoever plays now counts, not the one for whom the screen was made.
        var isTester = GlobalApp.Resolve<IConfigAll>().ConfigTester.IsTester(AccountData.I.UserId);
        foreach (var tool in EnableForTesters) tool.SetActive(isTester);
        if (fieldSimulatePing.Exists()) fieldSimulatePing.SetWithoutNotify($"{Preferences.GetInt(SimulatePingKey)}");
        if (xidachFake.Exists()) xidachFake.SetWithoutNotify(Preferences.GetInt(XDDataFake.Switch) == 1);

        GameLogger.I.Log($"LoginProviders: {string.Join(", ", Providers)}");
        // Either of the two Facebook providers marks this button as linked.
        ShowLinked(btnFacebookAccount, LoginProviderType.Facebook, LoginProviderType.FacebookInstant);
        ShowLinked(btnGoogleAccount, LoginProviderType.Google);
        ShowLinked(btnAppleAccount, LoginProviderType.Apple);
        ShowLinked(btnVostrelAccount, LoginProviderType.Vostrel);
        if (WebglUtils.I is not { IsFbInstant: true }) return;
        // Within Facebook Instant the other logins and the sign-out are hidden; nothing here shows
        // them again.
        foreach (var elsewhere in new[] { btnGoogleAccount.Host, btnAppleAccount.Host, btnVostrelAccount.Host, btnLogout.Host }) elsewhere.SetActive(false);
    }

    /// <summary>
    /// One provider in common is enough. An account with Google alone marks the Google button and
    /// leaves the others at NotLinked.
    /// </summary>
    static void ShowLinked(UIResolver button, params string[] providers) => button.State = Providers.Intersect(providers).Any() ? Linked : NotLinked;

    void OnLanguageChanged(bool isOn, Language language)
    {
        // A toggle also reports being switched off; only the language switched on is asked about.
        if (isOn) AskForLanguage(language).Forget();
    }

    async Task AskForLanguage(Language language)
    {
        if (await UIAlertController.Confirm_LOC(LangCode.TITLE_ALERT, "SETTING_CHANGE_LANGUAGE_ALERT"))
        {
            await ApplyLangageAndRestart(language);
            return;
        }
        // After a refusal the declined language is switched off and the other one on: declining
        // English sets English to false and Vietnamese to true. Done silently, or the toggle
        // switched back on would ask again.
        toggleENG.SetWithoutNotify(language != Language.English_Us);
        toggleVN.SetWithoutNotify(language != Language.Vietnamese);
    }

    async Task ApplyLangageAndRestart(Language lang)
    {
        localization.CurrentLanguage = lang;
        // Awaited, so that the change is applied before the start scene loads.
        await Busy.While(localization.ApplyChanged(false));
        LoadingScene.Load(new StartSceneLoader(), true);
    }

    /// <summary>
    /// The name completes the text keys: GOOGLE gives AUTH_LINK_GOOGLE_ALREADY or
    /// AUTH_LINK_GOOGLE_SUCCESS. The provider is what the account's list is searched for.
    /// </summary>
    async Task Link(string provider, string name, Func<AsyncAction> link)
    {
        if (Providers.Contains(provider))
        {
            UIToast.I?.Show_LOC($"AUTH_LINK_{name}_ALREADY");
            return;
        }
        var linking = await Busy.While(link());
        if (!linking.IsSuccess)
        {
            // The code from the failed call serves as the text key; only when it is empty does the
            // provider's general message take its place.
            UIToast.I?.Show_LOC(string.IsNullOrEmpty(linking.CodeStr) ? $"AUTH_FAILED_TO_LOGIN_{name}" : linking.CodeStr);
            return;
        }
        // The buttons are drawn from AccountData, so the reload is awaited before the redraw.
        await Busy.While(AccountData.I.RefreshInventory());
        // Goes through the static field and its Exists test, since this screen may have been
        // destroyed during the calls.
        OnHardLinkChanged();
        UIToast.I?.Show_LOC($"AUTH_LINK_{name}_SUCCESS");
    }

    static void OnClickVostrelAccount()
    {
        // This provider doesn't pass through Link: its own overlay takes over.
        if (Providers.Contains(LoginProviderType.Vostrel)) UIToast.I?.Show_LOC("AUTH_LINK_VOSTREL_ALREADY");
        else UIManager.I!.Show<UILoginVostrelLinkController>(UIMode.Overlay);
    }

    static async Task OnClickLogout()
    {
        // An empty name and the device login don't count as a link. An account with only these, or
        // with no provider at all, gets the stricter question about loss.
        var isLinked = Providers.Any(static provider => provider is not ("" or LoginProviderType.Device));
        var agrees = isLinked
            ? await UIAlertController.Confirm_LOC(LangCode.TITLE_ALERT, "SETTING_LOGOUT_LINK_MSG")
            : await UIAlertController.ConfirmLoss_LOC(LangCode.TITLE_ALERT, "SETTING_LOGOUT_UNLINK_MSG");
        if (agrees) await LogoutAndRestart();
    }

    /// <summary>However the sign-out goes, the start scene decides what comes next.</summary>
    internal static async Task LogoutAndRestart()
    {
        // Static and with its own lookup of the service, so it also works for a caller that has no
        // settings screen. The result isn't examined.
        await Busy.While(GlobalApp.Resolve<IAuthentication>().Logout(true));
        await World.Current.NextFrame();
        LoadingScene.Load(new StartSceneLoader(), false);
    }

    static async Task OnClickRestorePendingPurchase()
    {
        var payments = GlobalApp.Resolve<IPaymentService>();
        // Who is told that the shop isn't ready needs no other news.
        var wasReady = payments.IsReady;
        await Busy.While(async () =>
        {
            var result = await payments.RestorePendingPurchase();
            // Needed only if a purchase was restored, and awaited so that the inventory is
            // reloaded before the toast.
            if (result.restored.Length > 0) await AccountData.I.RefreshInventory();
            // Restored purchases take precedence: with one restored and two still pending, the
            // toast reports the restored one. Pending ones are mentioned only if none was
            // restored.
            if (wasReady) UIToast.I?.Show_LOC(result.restored.Length > 0 ? "SHOP_RESTORED_PENDING_TRANSACTION" : result.pending.Length > 0 ? "SHOP_FAILED_TO_RESTORE_TRANSACTION" : "SHOP_NO_PENDING_TRANSACTION");
        }, "SHOP_EXCEPTION_WHEN_RESTORE_PENDING_TRANSACTION");
    }

    void OnSimulatePing(string text)
    {
        // Only text that reads as an int is stored.
        if (int.TryParse(text, out var ping)) Preferences.SetInt(SimulatePingKey, ping);
        else fieldSimulatePing!.SetWithoutNotify("0");
    }

    static void OnXiDachFake(bool isOn)
    {
        // Stored as 1 or 0, and RefreshView shows the toggle as on for 1 only.
        Preferences.SetInt(XDDataFake.Switch, isOn ? 1 : 0);
        UIAlertController.ShowAlert("Alert", "Please restart the game to apply change.", AlertButton.Ok);
    }
}
