using System.Collections;

namespace Tolvix.Game;

/// <summary>
/// Opens a few screens by itself when the player arrives in the lobby, each when the one before was closed: first what the
/// push message asked for that opened the program, then what has something to show and was not shown too often today.
/// Whoever opens something else has begun the evening, and is left alone until the next arrival.
/// </summary>
public sealed class AutoPopupManager : Component
{
    static bool defaultGameLauched;

    AutoPopupSavedList saveList = null!;
    PushNotificationOpenPopup_Payload? pendingNotificationPopup;
    bool isOnValidScene;
    bool isOpening;
    bool isDelaying;
    bool isPlayDelay;
    bool isShowedOnLauch;
    int showThisTimeCount;
    int currIdx;

    public static AutoPopupManager? I { get; private set; }

    /// <summary>A tutorial that must be played comes first; nothing opens by itself from then on.</summary>
    public bool IsTutorialProcessing { get; set; }

    public string AutoPopupForScene { get; set; } = GameScenes.HomeScene;

    public int DelayInMilisecondsAfterLauchScene { get; set; }

    /// <summary>Otherwise only the first arrival waits.</summary>
    public bool DelayEverySceneLauch { get; set; } = true;

    /// <summary>The most important first.</summary>
    public List<AutoPopupInfo> AutoPopups { get; set; } = [];

    public int MaxShowAtOnce { get; set; }

    /// <summary>Only the first arrival of the run counts.</summary>
    public bool OnlyShowOnLauchApp { get; set; } = true;

    /// <summary>At least so long between two showings of the same.</summary>
    public long ShowIntervalMiliseconds { get; set; }

    static ILocalStore Store => GlobalApp.Resolve<ILocalStore>();

    static ITime TrustedTime => GlobalApp.Resolve<ITime>();

    /// <summary>Called at every arrival in the lobby.</summary>
    public static void Initialize()
    {
        if (I.Exists())
        {
            I.isPlayDelay = false;
            return;
        }
        var host = Templates.Instantiate(nameof(AutoPopupManager));
        World.Current.Scenes.Persist(host);
        I!.pendingNotificationPopup = PushNotificationData.I?.InitPayload?.GetPopup();
    }

    /// <summary>The next player arrives for the first time, too.</summary>
    public static void ForgetPlayer()
    {
        if (I.Exists()) I.Host.Destroy();
    }

    /// <summary>The lobby has started, so the screen that a push message asked for may come.</summary>
    public static void MarkAsDefaultGameLauched() => defaultGameLauched = true;

    protected override void OnCreated()
    {
        I = this;
        saveList = AutoPopupSavedList.Load(Store, TrustedTime);
        SceneInitBroadcaster.OnInitializing += FollowScene;
        UIManager.OnUIStackChanged += FollowScreens;
    }

    protected override void OnDestroyed()
    {
        if (I == this) I = null;
        SceneInitBroadcaster.OnInitializing -= FollowScene;
        UIManager.OnUIStackChanged -= FollowScreens;
    }

    void FollowScene(SceneInitBroadcaster scene)
    {
        isOnValidScene = scene.SceneName == AutoPopupForScene;
        if (!isOnValidScene || !scene.IsDone) return;
        StopAllRoutines();
        StartRoutine(Arrive());
    }

    IEnumerator Arrive()
    {
        isDelaying = true;
        if (!isPlayDelay || DelayEverySceneLauch)
        {
            isPlayDelay = true;
            var end = World.Current.Time.Real + DelayInMilisecondsAfterLauchScene / 1000.0;
            yield return Wait.Until(() => World.Current.Time.Real >= end || defaultGameLauched && pendingNotificationPopup != null);
        }
        yield return Wait.While(static () => LoadingView.I is { } loading && loading.IsActiveAndLoading());
        isDelaying = false;
        if (OnlyShowOnLauchApp && isShowedOnLauch)
        {
            isOnValidScene = false;
            yield break;
        }
        isShowedOnLauch = true;
        showThisTimeCount = MaxShowAtOnce;
        yield return ShowNextIfCan();
    }

    void FollowScreens(UIController? top)
    {
        if (top is not (null or UIAlert) && !isOpening) isOnValidScene = false;
        if (top == null && isOnValidScene) StartRoutine(ShowLater());

        IEnumerator ShowLater()
        {
            yield return null;
            if (!isDelaying) yield return ShowNextIfCan();
        }
    }

    async Task ShowNextIfCan()
    {
        if (!CanShow()) return;
        if (pendingNotificationPopup is { } asked && defaultGameLauched)
        {
            pendingNotificationPopup = null;
            isOpening = true;
            try
            {
                if (await asked.Show()) showThisTimeCount--;
            }
            finally
            {
                isOpening = false;
            }
            return;
        }
        if (showThisTimeCount <= 0) return;
        for (var i = currIdx < AutoPopups.Count ? currIdx : 0; i < AutoPopups.Count; i++)
        {
            var popup = AutoPopups[i];
            var shown = saveList.Get(popup.ControllerName, popup.Sufix);
            if (shown.countToday >= popup.TimesPerDay || TrustedTime.Timestamp - shown.lastShowAt <= ShowIntervalMiliseconds) continue;
            if (!await HasSomethingToShow(popup.ControllerName)) continue;
            // The screen may have thought about it for long.
            if (!this.Exists() || !CanShow()) return;
            showThisTimeCount--;
            currIdx = i + 1;
            isOpening = true;
            UIManager.I!.Show(popup.ControllerName, popup.Mode, popup.DataContext);
            isOpening = false;
            saveList.MarkAsShow(Store, TrustedTime, popup.ControllerName, popup.Sufix);
            return;
        }
    }

    bool CanShow() => !IsTutorialProcessing && isOnValidScene && UIManager.I is { } screens && screens.GetTopController() == null && UIBoardOrderControl.I is not { HasOpenPanel: true }
        && OverlayVFXManager.I is not { IsPlaying: true };

    internal static async Task<bool> HasSomethingToShow(string controllerName)
    {
        try
        {
            return UIManager.I is { } screens && screens.TryGetAny(controllerName, out var screen) && await screen.IsDirtyForAutoPopup();
        }
        catch (Exception exception)
        {
            Log.Exception(exception, $"{controllerName} can't say whether it has something to show");
            return false;
        }
    }
}
