/*
 * Opens the asset bundles and reports success only once a load has succeeded. Run initializes the
 * resource manager, then compares its latest version hash with the one in the local store: equal
 * hashes, or a mode other than Remote, lead to a plain Load, anything else to Download. In Remote
 * mode a failed plain Load goes on to Download as well. Both paths share Load, which also replaces
 * the reporter behind Progress.
 */
using System.Collections;

namespace Tolvix.Game;

/// <summary>Brings the asset packs up to date, or just opens them when they are.</summary>
sealed class LoadBundleStep : ILoadingStep
{
    [Inject] readonly IResourceManager resourceManager = null!;
    [Inject] readonly IResourceSetting resourceSetting = null!;
    [Inject] readonly ILocalStore localStore = null!;
    [Inject] readonly IConfigAll configAll = null!;
    [Inject] readonly ILocalizationManager texts = null!;

    IProgressReporter reporter = new ProgressReporter();

    public string Name => "Download game assets";

    public string Description => "LOADING_HINT_CHECK_DOWNLOAD_DATA";

    public float Progress => reporter.Progress;

    public int Weight => 30;

    public IEnumerator Run(AsyncAction callback)
    {
        // The step is made with a plain new, so its injected fields are null until here; nothing
        // may use them earlier.
        GlobalApp.Inject(this);
        var opening = resourceManager.Initialize();
        yield return opening;
        if (!opening.IsSuccess)
        {
            callback.Invoke(false, texts.Get("START_FAILED_TO_INIT_RESOURCES"));
            yield break;
        }
        var hash = resourceManager.GetLatestVersionHash();
        if (resourceSetting.Mode != ResourceMode.Remote || hash == localStore.AssetBundleVersion.Value)
        {
            var load = Load();
            yield return load;
            if (load.IsSuccess)
            {
                callback.Invoke(true);
                yield break;
            }
            localStore.AssetBundleVersion.Value = "";
            yield return Tell("START_FAILED_TO_LOAD_DOWNLOADED_ASSETS");
            if (resourceSetting.Mode != ResourceMode.Remote)
            {
                // What came with the program can't be downloaded anew.
                callback.Invoke(false, texts.Get("START_FAILED_TO_INIT_RESOURCES"));
                yield break;
            }
        }
        yield return Download(hash, callback);
    }

    IEnumerator Download(string hash, AsyncAction callback)
    {
        var missing = resourceManager.GetMissingDownloadSize();
        if (missing > 0 && configAll.Bootstrap is { showDownloadDialog: true })
        {
            // Bytes become units of 1048576 with at most two decimals: 1572864 bytes show as 1.5.
            var size = (missing / 1048576.0).ToString("0.##", Utils.Numbers);
            var answer = new AsyncAction();
            yield return UIManager.I!.Show<DownloadAlertController>(UIMode.Overlay)!.AskForDownload(texts.Get("START_ASK_FOR_DOWNLOAD_NEW_ASSETS", size), answer);
            if (!answer.IsSuccess)
            {
                callback.Invoke(false, LoadingScene.Reboot);
                yield break;
            }
        }
        // Tries until a load succeeds, with no limit: after each failure the player has to close
        // the alert first.
        while (true)
        {
            var download = Load();
            // Polled frame by frame instead of yielded as a whole, so that both views can show the
            // current counts.
            while (!download.IsDone)
            {
                StartScene.ShowDownloadingMissingAssetInfo(reporter.Completed, reporter.Total);
                LoadingView.I?.ShowDownloadingMissingAssetInfo(reporter.Completed, reporter.Total);
                yield return null;
            }
            if (download.IsSuccess) break;
            yield return Tell("START_FAILED_TO_DOWNLOAD_NEW_ASSETS_RETRY");
        }
        // Written only after a successful load. Stored earlier, a broken download would count as
        // up to date at the next start.
        localStore.AssetBundleVersion.Value = hash;
        callback.Invoke(true);
    }

    /// <summary>
    /// Each attempt gets a fresh reporter, so Progress and the counts don't carry over from a
    /// failed one.
    /// </summary>
    AsyncAction Load() => configAll.DownloadLatestAssetBundle(reporter = new ProgressReporter());

    static AsyncAction<AlertButton> Tell(string key) => UIAlertController.ShowAlert_LOC(LangCode.TITLE_INFO, key, AlertButton.Ok);
}
