/*
 * Changes the hint line while the system load runs. PrepareHints fills the fixed texts, then
 * FollowLoading subscribes to the loading manager and starts the rotation. ShowStep and
 * ShowProgress only store text; OnUpdate writes it to the label when the countdown has run out, so
 * news can appear up to one interval late.
 */
namespace Tolvix.Game;

/// <summary>The line that tells what is going on while the game loads.</summary>
partial class StartScene
{
    [UIOutlet("Hint")] Label hint = null!;

    readonly string[] arrText = ["", "", ""];
    string currentLoadingText = "";
    string prefixDownloadingAssets = "";
    string prefixLoadingProgress = "";
    float t;
    int timeCounter;
    bool isSystemLoading;

    /// <summary>Seconds between two hints.</summary>
    public float ChangeTextCountdown { get; set; } = 2;

    /// <summary>Files that are still to be downloaded. Nothing happens when the start scene is not open.</summary>
    public static void ShowDownloadingMissingAssetInfo(int completed, int total)
    {
        if (!instance.Exists()) return;
        var isDone = completed == total;
        instance.currentLoadingText = isDone ? "" : instance.localization.Get("START_DOWNLOAD_MISSING_ASSET_COUNT", completed, total);
        // With 3 of 12 files this is " (3/12)". OnUpdate only checks whether it is empty, to stay
        // on the download text while files are missing.
        instance.prefixDownloadingAssets = isDone ? "" : $" ({completed}/{total})";
    }

    protected override void OnUpdate()
    {
        if (!isSystemLoading) return;
        t -= World.Current.Time.Delta;
        if (t >= 0) return;
        t = ChangeTextCountdown;
        // Counts 0 to 3 show first text, current step, second text, third text. From 4 on, about
        // eight seconds in at the default interval, the third text stays with the progress behind
        // it, unless files are being downloaded.
        hint.Text = timeCounter switch
        {
            0 => arrText[0],
            1 => currentLoadingText,
            2 => arrText[1],
            > 3 when prefixDownloadingAssets != "" => currentLoadingText,
            > 3 => arrText[2] + prefixLoadingProgress,
            _ => arrText[2],
        };
        timeCounter++;
    }

    void PrepareHints()
    {
        // A missing text becomes an empty hint, not a visible key.
        for (var i = 0; i < arrText.Length; i++) arrText[i] = localization.TryGet($"LOADING_HINT_{i}", out var text) ? text : "";
        hintStateManager.EnableObjectsByState("Loading");
        hint.Text = "";
    }

    void FollowLoading()
    {
        loadingManager.OnStepChanged += ShowStep;
        loadingManager.OnProgress += ShowProgress;
        (t, timeCounter, isSystemLoading) = (0, 0, true);
    }

    void UnfollowLoading()
    {
        // OnDestroyed comes here too, even if nothing was injected. Unsubscribing a second time
        // does no harm.
        if (loadingManager == null) return;
        loadingManager.OnStepChanged -= ShowStep;
        loadingManager.OnProgress -= ShowProgress;
    }

    void ShowStep(ILoadingStep step) => currentLoadingText = localization.Get(step.Description ?? "");

    /// <summary>
    /// In tenths: 0.46 becomes " (5/10)".
    /// </summary>
    void ShowProgress(float progress) => prefixLoadingProgress = $" ({MathF.Round(progress * 10)}/10)";
}
