using System.Collections;

namespace Tolvix.Game;

/// <summary>
/// The first scene of a run, and the last resort when a load fails: reads what this device remembers, finds the server
/// and goes on to the start scene.
/// </summary>
public sealed class BootScene : Component
{
    [Inject] readonly ILocalStore localStore = null!;
    [Inject] readonly ILocalizationManager texts = null!;
    [Inject] readonly IFirebaseService firebaseService = null!;

    /// <summary>Staff see in the log what the program does, and nobody else.</summary>
    public static void LoadReporter()
    {
        var isModerator = GlobalApp.Resolve<ILocalBaseStore>().IsModerator.Value;
        GlobalApp.Resolve<INetworkApiConfig>().ConfigLog(isModerator, false, isModerator);
        GameLogger.I.Enable(isModerator);
        Reporter.Offer(isModerator);
    }

    protected override void OnStarted()
    {
        GlobalApp.Inject(this);
        StartRoutine(Boot(GameApp.I!));
    }

    IEnumerator Boot(GameApp app)
    {
        (SocketMessage.ENABLE_JSON, SocketMessage.ENABLE_BINARY) = (true, true);
        Log.Info($"System Memory: {Device.MemoryMegabytes}");
        var reload = localStore.ReloadAll();
        yield return reload;
        // It makes itself heard as the player's settings say, and plays the clicks from now on.
        GlobalApp.Resolve<ISoundManager>();
        AssetSounds.I?.GetSound(SoundNames.ButtonClick, true);
        if (app.Options.Language is { } chosen) localStore.CurrentLanguage.Value = (long)chosen;
        yield return texts.RestoreLastSetting();
        if (!reload.IsSuccess || Preferences.WasDamaged) yield return UIAlertController.ShowAlert_LOC(LangCode.TITLE_INFO, "START_SETTINGS_DAMAGED", AlertButton.Ok);
        if (!Preferences.Save()) yield return UIAlertController.ShowAlert(texts.Get(LangCode.TITLE_ALERT), texts.Get("START_SETTINGS_NOT_SAVED", Preferences.Folder), AlertButton.Ok);
        if (app.Options.BusyProfile is { } busy)
        {
            var other = UIAlertController.ShowAlert(texts.Get(LangCode.TITLE_INFO), texts.Get("START_PROFILE_BUSY", busy, app.Options.Profile), AlertButton.Yes, AlertButton.No);
            yield return other;
            if (other.Result == AlertButton.No) StartScene.QuitGame();
        }
        yield return FindServer(app);
        firebaseService.Initialize();
        LoadingScene.Load(new StartSceneLoader(), true);
    }

    /// <summary>Asks until there is one.</summary>
    public static IEnumerator FindServer(GameApp app)
    {
        while (true)
        {
            var search = app.FindServer();
            while (!search.IsCompleted) yield return null;
            if (search.IsCompletedSuccessfully) yield break;
            var error = search.Exception!.GetBaseException();
            Log.Exception(error, "The server did not start");
            if (error is DamagedServerException damaged)
            {
                var texts = LocalizationManager.I!;
                var anew = UIAlertController.ShowAlert(texts.Get(LangCode.TITLE_ERROR), texts.Get("START_SERVER_DAMAGED", damaged.File), AlertButton.Yes, AlertButton.No);
                yield return anew;
                if (anew.Result == AlertButton.Yes) damaged.PutAside();
                else StartScene.QuitGame();
                continue;
            }
            yield return UIAlertController.ShowAlert_LOC(LangCode.TITLE_ERROR, "START_FAILED_TO_OPEN_SERVER", AlertButton.Ok);
        }
    }
}
