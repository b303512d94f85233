/*
 * Run drives the whole start as one coroutine and waits for its stages in turn, since later ones
 * need what earlier ones bring: login needs the server's answer, and the configuration stage needs
 * the signed-in user. The bootstrap, login and configuration stages loop or hold until they can go
 * on, so Run itself checks no results. Nested routines that must not return wait forever instead.
 * The static fields outlast a single scene: one finds the open scene, the other remembers the
 * switch to the fallback network settings.
 */
using System.Collections;

namespace Tolvix.Game;

/// <summary>
/// Leads from a fresh start to the door of the lobby: asks the server whether the game is open, has the terms accepted,
/// signs in, connects, loads, and waits for a tap. Whatever can't go on says why and tries again.
/// </summary>
public sealed partial class StartScene : UIResolver
{
    const string TermsKey = "KEY_TERM_AND_SERVICE";
    /// <summary>
    /// In seconds. The start goes on after that even without a trusted clock.
    /// </summary>
    const double LongestWaitForClock = 2;

    /// <summary>
    /// The scene that is open now, for static callers that have no reference to it.
    /// </summary>
    static StartScene? instance;

    /// <summary>Holds until the program ends: the server is not asked twice to send its players elsewhere.</summary>
    static bool fallbackBootstrap;

    [Inject] readonly IAuthentication authentication = null!;
    [Inject] readonly GameApiServices apiServices = null!;
    [Inject] readonly IConfigAll configAll = null!;
    [Inject] readonly ILocalStore localStore = null!;
    [Inject] readonly ILocalizationManager localization = null!;
    [Inject] readonly INetworkApiConfig netConfig = null!;
    [Inject] readonly IAnalyticsManager analytics = null!;
    [Inject] readonly IAppflyerService appflyer = null!;
    [Inject] readonly ITime trustedTime = null!;
    [Inject] readonly ILoadingManager loadingManager = null!;
    [Inject] readonly IFeatureDataManager featureData = null!;

    [UIOutlet("States")] UIStateCore stateManager = null!;
    [UIOutlet("Hints")] UIStateCore hintStateManager = null!;
    [UIOutlet("Splash")] SplashScreen splash = null!;
    [UIOutlet("Version")] Label textVersion = null!;
    [UIOutlet("Touch")] Button touchButton = null!;

    bool isTouch;

    /// <summary>Where players of this region find the new version, instead of the store. Empty: the store's page counts for all.</summary>
    public string LinksPage { get; set; } = "";

    public static void QuitGame() => ProgramWindow.Close();

    protected override void OnCreated()
    {
        instance = this;
        GlobalApp.Inject(this);
    }

    protected override void OnStarted()
    {
        // Without a login, nothing kept for an earlier player may show up for the next one.
        if (!authentication.IsLogin)
        {
            UIManager.I?.ForgetPlayer();
            AutoPopupManager.ForgetPlayer();
        }
        Prepare();
        // The lobby goes on with it.
        GlobalApp.Resolve<ISoundManager>().PlayMusic(SoundNames.MusicLobby);
        StartRoutine(Run());
    }

    protected override void OnDestroyed()
    {
        // When this scene is loaded again, the new one may already have registered itself; the old
        // one must not erase it.
        if (instance == this) instance = null;
        UnfollowLoading();
    }

    /// <summary>One of the pictures that players see here, at rest.</summary>
    internal void ShowSample(string state)
    {
        // Has to come first: it fills the hint texts and empties the label that is set below.
        Prepare();
        stateManager.EnableObjectsByState(state is "loading" or "touch" ? "HintCmp" : "SplashScreen");
        hintStateManager.EnableObjectsByState(state == "touch" ? "Touch" : "Loading");
        hint.Text = arrText[1];
        splash.Splashes[0].SetActive(state == "splash");
    }

    void Prepare()
    {
        textVersion.Text = localization.Get("GAME_VERSION", BuildInfo.FullVersion);
        PrepareHints();
        // Adds a handler with each call, so it is meant to be called once per scene.
        touchButton.Clicked += () => isTouch = true;
    }

    IEnumerator Run()
    {
        stateManager.EnableObjectsByState("SplashScreen");
        // Not awaited: the pictures play while the server is being asked, and the last one stays
        // until the state changes to the hints.
        StartRoutine(splash.Play());
        yield return DoBootstrapLoop();
        if (Preferences.GetInt(TermsKey) != 1)
        {
            yield return TermOfServiceController.Ask();
            // Saved at once, so that the terms aren't asked again if the program ends during a
            // later stage.
            Preferences.SetInt(TermsKey, 1);
            Preferences.Save();
        }
        yield return DoLoginLoop();
        yield return OpenSockets();
        yield return DoInitGameConfig();
        appflyer.Initialize();
        // This scene can run several times in one run of the program, for example through
        // StartAgain.
        if (!analytics.IsStarted) yield return analytics.Start();
        PushNotificationData.I.InitializeIfNeed(false);
        yield return featureData.RaiseEvent(DataEvent.StartSceneLoaded);
        Preferences.Save();
        RemoteData.I.StartIntervalSync();
        AccountData.I.StartNewDateChecking();

        stateManager.EnableObjectsByState("HintCmp");
        // Subscribed before the load begins, so that its first step isn't missed.
        FollowLoading();
        // Runs the loader from within this scene. LoadingScene.Load would replace the scene, and
        // the hints with it.
        yield return LoadingScene.RunLoading(new SystemLoader(0, false), false);
        UnfollowLoading();

        hintStateManager.EnableObjectsByState("Touch");
        World.Current.Keyboard.Focus(touchButton);
        // Forgets earlier clicks; otherwise one made during loading would skip the wait below.
        isTouch = false;
        yield return Wait.Until(() => isTouch);
        LoadingScene.Load(new HomeSceneLoader(LoadingManager.GetLoadingTimeAvg(nameof(HomeSceneLoader)), true), false);
    }

    IEnumerator DoBootstrapLoop()
    {
        var latest = World.Current.Time.Real + LongestWaitForClock;
        yield return Wait.Until(() => trustedTime.IsTrusted || World.Current.Time.Real >= latest);
        while (true)
        {
            // Gives up a frame in every round, so that repeated requests can't block the program.
            yield return null;
            var call = apiServices.BootstrapRequest(new() { version = BuildInfo.FullVersion, platform = "android" });
            yield return call;
            // Two kinds of failure end up here. A call that got through but was refused shows the
            // text of its code; one that didn't shows the server's address. After either, the
            // server is searched for anew before the next request.
            if (!call.IsApiSuccess(out var answer, out _, out var code))
            {
                // Nobody there: the address may be wrong, so players get to read it.
                var message = call.IsSuccess ? localization.Get(code) : localization.Get("START_SERVER_SILENT", netConfig.RootUrl);
                yield return Tell(localization.Get(LangCode.TITLE_INFO), message);
                yield return BootScene.FindServer(GameApp.I!);
            }
            else if (answer is { useFallbackNetConfig: true } && !fallbackBootstrap)
            {
                // Set before asking again. If the next answer also wants the fallback, it is
                // treated as an ordinary answer, so the loop can't switch forever.
                fallbackBootstrap = true;
                netConfig.SetFallbackConfig();
            }
            else
            {
                // Only an answer without maintenance or a forced update leaves the loop. After a
                // missing answer or maintenance the player confirms the notice and the server is
                // asked again.
                configAll.Bootstrap = answer;
                if (answer == null) yield return Tell(localization.Get(LangCode.TITLE_ERROR), localization.Get("code_failed_to_get_game_config"));
                else if (answer.isMaintained) yield return Tell(localization.Get(LangCode.MAINTAIN_TITLE), localization.Get(LangCode.MAINTAIN_MESSAGE));
                else if (answer.isForcedUpdate) yield return LeaveForUpdate(answer);
                else yield break;
            }
        }
    }

    IEnumerator LeaveForUpdate(BootstrapResponse answer)
    {
        yield return Tell(localization.Get("FORCE_UPDATE_TITLE"), localization.Get("FORCE_UPDATE_MESSAGE"));
        // The links page needs both a value and a player in that region; otherwise the server's
        // link counts. If that is empty too, no page is opened and the program just closes.
        var page = LinksPage != "" && Utils.IsGameRunningInVietnam() ? LinksPage : answer.updateLink;
        if (!string.IsNullOrEmpty(page)) Device.OpenLink(page);
        // Closing may take some frames. The endless wait after it keeps the bootstrap loop from
        // asking the server again meanwhile.
        QuitGame();
        while (true) yield return null;
    }

    IEnumerator DoLoginLoop()
    {
        // A device with an earlier login first tries to sign in without a dialog. The dialog comes
        // up when there was none or when that attempt fails.
        var isKnown = localStore.LastLogin.Value != "";
        if (isKnown)
        {
            var login = authentication.Login(LoginMode.Guest, null, null);
            yield return login;
            isKnown = login.IsSuccess;
        }
        if (!isKnown) yield return UIManager.I!.Show<UILoginController>(UIMode.Overlay)!.DoLoginLoop();
        // A banned player is held here and never reaches the sockets. StartAgain leads out by
        // loading the start scene anew.
        if (AccountData.I.IsValid && NotificationData.I.IsBannedFeature(UserBanCode.BAN_ALL, true, StartAgain, out _))
            while (true) yield return null;
        // Still no login after the dialog means that the program closes.
        if (authentication.IsLogin) yield break;
        QuitGame();
        while (true) yield return null;

        static void StartAgain(bool isBanned)
        {
            if (isBanned) LoadingScene.Load(new StartSceneLoader(), true);
        }
    }

    IEnumerator OpenSockets()
    {
        var opening = AccountData.I.DoOpenSocketLoop(0, 0.1f);
        yield return opening;
        if (opening.IsSuccess) yield break;
        DiscordAnalytic.SendAnalytic(nameof(StartScene), [opening.CodeStr ?? ""]);
        UIAlertController.ShowAlert_LOC(LangCode.TITLE_ALERT, "SOCKET_FAILED_TO_OPEN", AlertButton.Ok);
    }

    IEnumerator DoInitGameConfig()
    {
        // Comes first, because the constants and the tester list read below are part of this
        // configuration.
        yield return Insist(() => configAll.DownloadLatestConfig(null), "START_FAILED_TO_DOWNLOAD_CONFIG");
        // BootScene switched both formats on. A constant that is missing counts as 1 and leaves
        // its format on; any other value turns it off.
        SocketMessage.ENABLE_BINARY = configAll.ConfigConstants.GetInt(ConstantEnums.EnableBinarySerializer, 1) == 1;
        SocketMessage.ENABLE_JSON = configAll.ConfigConstants.GetInt(ConstantEnums.EnableJsonSerializer, 1) == 1;
        yield return Insist(localization.RestoreLastSetting, "START_FAILED_TO_RESTORE_LANG");
        // A later account must not inherit it.
        localStore.IsModerator.Value = configAll.ConfigTester.IsModerator(AccountData.I.UserId);
        // Reads the moderator flag, so it has to follow the line that sets it.
        BootScene.LoadReporter();
        ApplyChatFilter();
    }

    public void ApplyChatFilter()
    {
        var phones = configAll.ConfigConstants.GetString(ConstantEnums.ChatFilterPhonePattern, "");
        var words = configAll.ConfigConstants.GetString(ConstantEnums.ChatFilterKeywordPattern, "");
        try
        {
            // An empty keyword setting is passed on as null and never parsed, since empty text is
            // no JSON array.
            ChatTextDetector.I.SetKeywords(phones, string.IsNullOrEmpty(words) ? null : WireJson.Read<string[]>(words));
        }
        catch (Exception exception) when (exception is Newtonsoft.Json.JsonException or ArgumentException)
        {
            // Who keeps a server may want none.
            Log.Warn($"There is no chat filter: {exception.Message}");
        }
    }

    /// <summary>Repeats it until it succeeds, with a notice in between.</summary>
    static IEnumerator Insist(Func<AsyncAction> work, string failureKey)
    {
        while (true)
        {
            // Called anew in each round: a finished action keeps its failed result, so a retry
            // needs a fresh one.
            var attempt = work();
            yield return attempt;
            if (attempt.IsSuccess) yield break;
            yield return UIAlertController.ShowAlert_LOC(LangCode.TITLE_INFO, failureKey, AlertButton.Ok);
        }
    }

    static AsyncAction<AlertButton> Tell(string title, string message) => UIAlertController.ShowAlert(title, message, AlertButton.Ok);
}
