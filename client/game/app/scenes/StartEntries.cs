namespace Vostrel.Game;

static class StartEntries
{
    [GalleryEntry("start", "welcome", "splash", "loading", "touch")]
    static void ShowStart(SceneObject stage, string state)
    {
        SampleApp.Open();
        var scene = Templates.Instantiate(nameof(StartScene), stage, false);
        scene.Get<StartScene>()!.Enabled = false;
        scene.SetActive(true);
        scene.Get<StartScene>()!.ShowSample(state);
    }

    [GalleryEntry("loading", nameof(HomeSceneLoader), nameof(SystemLoader))]
    static void ShowLoading(SceneObject stage, string state)
    {
        var app = SampleApp.Open();
        if (state == nameof(SystemLoader)) ShowStart(stage, "loading");
        if (GlobalApp.Resolve<ILoadingManager>() == null) app.Serve<ILoadingManager>(new SceneObject("Loading", app.Host).Add<LoadingManager>());
        LoadingView.Create(SampleApp.OpenUI(stage));
        GlobalApp.Resolve<ILoadingManager>().Run(new SampleLoader(state));
    }

    [GalleryEntry("timed-alert")]
    static void ShowTimedAlert(SceneObject stage)
    {
        SampleApp.Open();
        SampleApp.Show<UIAutoChoseOptions>(stage, new UIAlertAutoChoseData
        {
            Title = LocalizationManager.I!.Get(LangCode.TITLE_INFO),
            Message = LocalizationManager.I.Get("UPDATE_MESSAGE"),
            Commands = [AlertButton.Yes, AlertButton.No],
            AutoChoseOption = AlertButton.No,
            Timeout = 10,
        });
    }

    /// <summary>Takes a few seconds, as on a slow day.</summary>
    sealed class SampleLoader(string name) : ILoader
    {
        public bool SaveLoadingTime => false;

        public string LName => name;

        public float PrevLoadingTime => 0;

        public ILoadingStep[] GetSteps() =>
            [.. new[] { "LOADING_HINT_CHECK_DOWNLOAD_DATA", "LOADING_HINT_INIT_SOCIAL_NETWORK", "LOADING_HINT_USER_DATA" }.Select(static hint => new SimpleLoadingStep(hint, hint, 1, Pause))];

        static System.Collections.IEnumerator Pause(AsyncAction done)
        {
            yield return Wait.Seconds(2);
            done.Invoke(true);
        }
    }
}
