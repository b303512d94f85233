/*
 * Puts the start scene, the loading view, the age gate and several alerts on a stage, so that each
 * can be looked at without going through the real start. An entry first opens SampleApp, directly
 * or through ShowStart, and only then uses localization or services. The state picks the picture
 * or the text. ShowProblem uses ShowStart as its backdrop, ShowLoading does so for one state, and
 * SampleLoader imitates a load with timed pauses.
 */
namespace Tolvix.Game;

static class StartEntries
{
    [GalleryEntry("start", "splash", "loading", "touch")]
    static void ShowStart(SceneObject stage, string state)
    {
        SampleApp.Open();
        var scene = Templates.Instantiate(nameof(StartScene), stage, false);
        // Switched off before the scene becomes active, so that ShowSample sets the picture and
        // not the sequence in Run. ShowSample in turn needs the services that OnCreated injects.
        scene.Get<StartScene>()!.Enabled = false;
        scene.SetActive(true);
        scene.Get<StartScene>()!.ShowSample(state);
    }

    [GalleryEntry("loading", nameof(HomeSceneLoader), nameof(SystemLoader), nameof(GameSceneLoader))]
    static void ShowLoading(SceneObject stage, string state)
    {
        var app = SampleApp.Open();
        if (state == nameof(SystemLoader)) ShowStart(stage, "loading");
        // Registers a manager only when none can be resolved, so one that is already there is
        // kept.
        if (GlobalApp.Resolve<ILoadingManager>() == null) app.Serve<ILoadingManager>(new SceneObject("Loading", app.Host).Add<LoadingManager>());
        LoadingView.Create(SampleApp.OpenUI(stage));
        GlobalApp.Resolve<ILoadingManager>().Run(new SampleLoader(state));
    }

    [GalleryEntry("start-problem", "silent", "server", "maintenance", "update", "damaged", "full", "loading", "ban")]
    static void ShowProblem(SceneObject stage, string state)
    {
        ShowStart(stage, "splash");
        SampleApp.OpenUI(stage);
        var texts = LocalizationManager.I!;
        var (title, message) = state switch
        {
            "silent" => (LangCode.TITLE_INFO, texts.Get("START_SERVER_SILENT", "http://192.168.1.20:5080")),
            "server" => (LangCode.TITLE_ERROR, texts.Get("START_FAILED_TO_OPEN_SERVER")),
            "maintenance" => (LangCode.MAINTAIN_TITLE, texts.Get(LangCode.MAINTAIN_MESSAGE)),
            "update" => ("FORCE_UPDATE_TITLE", texts.Get("FORCE_UPDATE_MESSAGE")),
            "damaged" => (LangCode.TITLE_INFO, texts.Get("START_SETTINGS_DAMAGED")),
            "full" => (LangCode.TITLE_ALERT, texts.Get("START_SETTINGS_NOT_SAVED", "/home/linh/.local/share/Tolvix/profiles/player")),
            "loading" => (LangCode.TITLE_ERROR, $"{texts.Get("code_error_loading")}: {texts.Get("START_FAILED_TO_INIT_RESOURCES")}"),
            _ => (LangCode.TITLE_ALERT, texts.Get("BAN_REASON_FORMAT", texts.Get("api.user.banned"), "02:00:00")),
        };
        // Only the failed load offers a choice, as LoadingScene.RunLoading does. The title is
        // still a text key at this point, while the message is already finished text.
        UIAlertController.ShowAlert(texts.Get(title), message, state == "loading" ? [AlertButton.Yes, AlertButton.No] : [AlertButton.Ok]);
    }

    [GalleryEntry("age-gate")]
    static void ShowAgeGate(SceneObject stage)
    {
        SampleApp.Open();
        Templates.Instantiate("NightMarket", stage);
        // Nothing calls Ask here, so the gate holds no pending question and its buttons answer
        // nobody.
        Templates.Instantiate(nameof(AgeGate), stage);
    }

    [GalleryEntry("timed-alert", "update", "next-pot")]
    static void ShowTimedAlert(SceneObject stage, string state)
    {
        SampleApp.Open();
        // Both states share this question; only the message and the controller that shows it
        // differ.
        var question = new UIAlertAutoChoseData
        {
            Title = LocalizationManager.I!.Get(LangCode.TITLE_INFO),
            Message = LocalizationManager.I.Get(state == "next-pot" ? "ASKING_START_NEW_SET5" : "UPDATE_MESSAGE"),
            Commands = [AlertButton.Yes, AlertButton.No],
            AutoChoseOption = AlertButton.No,
            Timeout = 10,
        };
        if (state == "next-pot") SampleApp.Show<SoloAskToContinueController>(stage, question);
        else SampleApp.Show<UIAutoChoseOptions>(stage, question);
    }

    /// <summary>Takes a few seconds, as on a slow day.</summary>
    sealed class SampleLoader(string name) : ILoader
    {
        /// <summary>
        /// LName is the name of a real loader, and these pauses say nothing about how long that one
        /// takes.
        /// </summary>
        public bool SaveLoadingTime => false;

        public string LName => name;

        public float PrevLoadingTime => 0;

        /// <summary>
        /// Three steps of two seconds each, so about six seconds when they run one after the other.
        /// </summary>
        public ILoadingStep[] GetSteps() =>
            [.. new[] { "LOADING_HINT_CHECK_DOWNLOAD_DATA", "LOADING_HINT_INIT_SOCIAL_NETWORK", "LOADING_HINT_USER_DATA" }.Select(static hint => new SimpleLoadingStep(hint, hint, 1, Pause))];

        static System.Collections.IEnumerator Pause(AsyncAction done)
        {
            yield return Wait.Seconds(2);
            // Reports success; without it the step would never be finished.
            done.Invoke(true);
        }
    }
}
