namespace Tolvix.Game;

/// <summary>
/// Keeps the news that the services are closed for maintenance until the player is in the lobby with nothing more
/// important on the screen, tells it, and goes back to the start scene.
/// </summary>
public sealed class NetMaintainManager : Component
{
    const double Pause = 0.5;

    static NetMaintainManager? instance;

    NetResponse? maintainObject;
    bool isValidSceneToCatch;
    bool isValidSceneToShow;
    bool isBusy;

    public static NetMaintainManager I
    {
        get
        {
            if (instance.Exists()) return instance;
            var root = new SceneObject("$NetMaintainManager");
            World.Current.Scenes.Persist(root);
            return instance = root.Add<NetMaintainManager>();
        }
    }

    /// <summary>No table is to be opened any more; show the message instead.</summary>
    public bool IsMaintain => maintainObject != null;

    IConnectionScreens Screens => field ??= GlobalApp.Resolve<IConnectionScreens>();
    IAlerts Alerts => field ??= GlobalApp.Resolve<IAlerts>();

    bool IsFree => !Utils.IsInGame() && !Alerts.IsOpen;

    /// <summary>Does nothing without news to tell.</summary>
    public void ShowMaintainMessage()
    {
        if (maintainObject == null || isBusy || !isValidSceneToShow) return;
        maintainObject = null;
        isBusy = true;
        Show().Forget();
    }

    protected override void OnStarted()
    {
        ApiServices.OnServerMaintanance += Catch;
        Screens.Changed += ShowWhenFree;
        SceneInitBroadcaster.OnInitializing += EnterScene;
    }

    protected override void OnDestroyed()
    {
        ApiServices.OnServerMaintanance -= Catch;
        Screens.Changed -= ShowWhenFree;
        SceneInitBroadcaster.OnInitializing -= EnterScene;
    }

    void EnterScene(SceneInitBroadcaster scene)
    {
        isValidSceneToShow = scene.SceneName == GameScenes.HomeScene;
        isValidSceneToCatch = isValidSceneToShow || scene.SceneName == GameScenes.GameScene;
    }

    void Catch(NetResponse answer)
    {
        if (!isValidSceneToCatch) return;
        maintainObject = answer;
        if (isValidSceneToShow) this.WaitFor((float)Pause, ShowWhenFree);
    }

    void ShowWhenFree()
    {
        if (IsMaintain && IsFree) ShowMaintainMessage();
    }

    async Task Show()
    {
        try
        {
            for (var end = World.Current.Time.Now + Pause; World.Current.Time.Now < end;) await World.Current.NextFrame();
            await Alerts.ShowAlert_LOC(LangCode.MAINTAIN_TITLE, LangCode.MAINTAIN_MESSAGE, AlertButton.Ok);
        }
        finally
        {
            isBusy = false;
        }
        Screens.HideAll();
        Screens.Restart(silent: true);
    }
}
