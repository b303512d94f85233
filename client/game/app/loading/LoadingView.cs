/*
 * Listens to the loading manager and draws its progress on the bar that belongs to the running
 * loader. Begin shows the container and chooses a mode: with a known earlier duration a tween
 * drives visualValue, otherwise OnUpdate eases visualValue towards realValue, which Follow keeps
 * current in both modes. End saves or logs the measured duration, returns to real mode and lets
 * Leave hide the container before onDone runs. Silent loads are not shown. A change of the screen
 * stack during a load ends both the tween and the measuring.
 */
using System.Collections;

namespace Tolvix.Game;

/// <summary>
/// Shows how far a load is. A load that has been timed before moves evenly over its usual time; the others, and all in
/// which a screen opens, follow the real progress.
/// </summary>
public sealed class LoadingView : Component
{
    const float Pause = 0.2f;
    /// <summary>
    /// Upper limit in seconds for how long Leave waits for the bar to reach the real value.
    /// </summary>
    const double LongestCatchUp = 1;

    ILoadingManager loadingManager = null!;
    UILoadingProgress? progressBar;
    Tween? tween;
    float visualValue;
    float realValue;
    bool isRealMode = true;
    bool isBind;
    /// <summary>
    /// Below 0 while no load is being timed; End then saves no duration.
    /// </summary>
    double startAt = -1;

    public static LoadingView? I { get; private set; }

    [UIOutlet("Container")] public SceneObject Container { get; set; } = null!;

    /// <summary>A state for each loader's name.</summary>
    [UIOutlet("Container")] public UIStateCore StateManager { get; set; } = null!;

    /// <summary>Below the screens, so that questions can be answered meanwhile.</summary>
    public static void Create(UIManager ui)
    {
        var view = Templates.Instantiate(nameof(LoadingView), ui.Host);
        view.SiblingIndex = ui.Container.SiblingIndex;
    }

    public bool IsActiveAndLoading() => Container.ActiveInTree;

    public void ShowDownloadingMissingAssetInfo(int completed, int total)
    {
        if (progressBar.Exists()) progressBar.ShowDownloadingMissingAssetInfo(completed, total);
    }

    protected override void OnCreated()
    {
        I = this;
        Container.SetActive(false);
        loadingManager = GlobalApp.Resolve<ILoadingManager>();
        loadingManager.OnBeginLoad += Begin;
        loadingManager.OnEndLoad += End;
        loadingManager.OnProgress += Follow;
        loadingManager.OnStepChanged += ShowStep;
    }

    protected override void OnDestroyed()
    {
        // Only its own registration is cleared, so a view created since then stays reachable.
        if (I == this) I = null;
        Bind(false);
        loadingManager.OnBeginLoad -= Begin;
        loadingManager.OnEndLoad -= End;
        loadingManager.OnProgress -= Follow;
        loadingManager.OnStepChanged -= ShowStep;
    }

    protected override void OnUpdate()
    {
        if (!isRealMode || visualValue == realValue) return;
        // Closes a share of the gap that grows with the frame time: at a delta of 0.02 it is a
        // fifth, so from 0 towards 1 the bar goes to 0.2, then 0.36. The clamp keeps a long frame
        // from overshooting.
        visualValue += (realValue - visualValue) * Math.Clamp(World.Current.Time.Delta * 10, 0, 1);
        // Easing alone would hardly ever arrive, and Leave waits for the two values to be equal.
        if (realValue - visualValue < 0.01f) visualValue = realValue;
        ShowValue();
    }

    void Begin(ILoader loader)
    {
        if (loadingManager.Silent) return;
        // Leave may still be running for the load before; it would hide the container during this
        // one.
        StopAllRoutines();
        FollowReality();
        visualValue = realValue = 0;
        progressBar = StateManager.GetComponentOnState<UILoadingProgress>(loader.LName, nameof(UILoadingProgress));
        if (progressBar.Exists()) progressBar.Reset();
        StateManager.EnableObjectsByState(loader.LName);
        Container.SetActive(true);
        startAt = World.Current.Time.Real;
        Bind(true);
        // The clock and the listener are set before this return, so a load without an earlier time
        // is measured too and can supply one for the next.
        if (loader.PrevLoadingTime <= 0) return;
        isRealMode = false;
        // Runs evenly to 1 whatever the real progress is: with an earlier time of 8 seconds the
        // bar is half full after 4. OnUpdate stays idle meanwhile.
        tween = Tween.Float(this, () => visualValue, ShowTimed, 1, loader.PrevLoadingTime).SetEase(Ease.InOutSine);
    }

    void Follow(float progress)
    {
        if (!loadingManager.Silent) realValue = progress;
    }

    void ShowStep(ILoadingStep step)
    {
        if (!loadingManager.Silent && progressBar.Exists()) progressBar.SetDescription(step.Description ?? "");
    }

    void End(ILoader loader, bool isSuccess, string? error, Action? onDone)
    {
        if (startAt >= 0 && isSuccess)
        {
            var duration = (float)(World.Current.Time.Real - startAt);
            if (loader.SaveLoadingTime) LoadingManager.SaveLoadingTime(loader.LName, duration);
            else GameLogger.I.Log($"LoadingView, {loader.LName}, loadingTime: {duration}, ignored");
        }
        startAt = -1;
        Bind(false);
        FollowReality();
        // With nothing on show, as after a silent load, there is nothing to fade out and onDone
        // runs at once.
        if (IsActiveAndLoading()) StartRoutine(Leave(isSuccess, onDone));
        else onDone?.Invoke();
    }

    IEnumerator Leave(bool isSuccess, Action? onDone)
    {
        // A load that failed never gets there.
        var latest = World.Current.Time.Real + (isSuccess ? LongestCatchUp : 0);
        yield return Wait.Until(() => visualValue == realValue || World.Current.Time.Real >= latest);
        if (isSuccess) yield return Wait.RealSeconds(Pause);
        Container.SetActiveSoftly(false);
        onDone?.Invoke();
    }

    /// <summary>People are busy with something else: how long the load takes now says nothing.</summary>
    void OnStackChanged(UIController? top)
    {
        startAt = -1;
        FollowReality();
    }

    void FollowReality()
    {
        tween?.Kill();
        tween = null;
        isRealMode = true;
    }

    void ShowTimed(float value)
    {
        visualValue = value;
        ShowValue();
    }

    void ShowValue()
    {
        if (progressBar.Exists()) progressBar.SetProgress(visualValue);
    }

    void Bind(bool listens)
    {
        // Begin can follow Begin, and OnDestroyed can follow End. The flag keeps the handler on
        // the static event at most once.
        if (listens == isBind) return;
        isBind = listens;
        if (listens) UIManager.OnUIStackChanged += OnStackChanged;
        else UIManager.OnUIStackChanged -= OnStackChanged;
    }
}
