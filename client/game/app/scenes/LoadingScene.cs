using System.Collections;

namespace Tolvix.Game;

/// <summary>Stands between two scenes. It is the only way to change the scene, and whoever comes last wins.</summary>
public sealed class LoadingScene : Component
{
    /// <summary>A loader that fails with this message starts the program anew without a question.</summary>
    public const string Reboot = "reboot";

    static ILoader? currLoaderType;
    static bool silent;
    static Routine? running;

    /// <param name="silent">Shows no progress.</param>
    public static void Load(ILoader loader, bool silent)
    {
        running?.Stop();
        GlobalApp.Resolve<ILoadingManager>().Cancel();
        LeaveScreens();
        (currLoaderType, LoadingScene.silent) = (loader, silent);
        World.Current.Scenes.Load(GameScenes.LoadingScene);
    }

    /// <summary>Runs a loader until it succeeds. When it fails, the player decides between another try and a new start.</summary>
    public static IEnumerator RunLoading(ILoader loader, bool silent)
    {
        while (true)
        {
            var load = GlobalApp.Resolve<ILoadingManager>().Run(loader, silent);
            yield return load;
            if (load.IsSuccess) yield break;
            if (load.Message != Reboot)
            {
                var texts = GlobalApp.Resolve<ILocalizationManager>();
                var question = UIAlertController.ShowAlert(
                    texts.Get(LangCode.TITLE_ERROR), $"{texts.Get("code_error_loading")}: {texts.Get(load.Message ?? "")}", AlertButton.Yes, AlertButton.No);
                yield return question;
                if (question.Result != AlertButton.No) continue;
            }
            GlobalApp.Resolve<IFeatureDataManager>().ResetAll();
            LeaveScreens();
            World.Current.Scenes.Load(GameScenes.BootScene);
            yield break;
        }
    }

    protected override void OnStarted()
    {
        if (currLoaderType is not { } loader) return;
        currLoaderType = null;
        // The loader replaces this scene, and its end is awaited all the same.
        running = GlobalCoroutine.I.StartCoroutine(RunLoading(loader, silent));
    }

    static void LeaveScreens()
    {
        UIManager.I?.ForgetWaiting();
        UIManager.I?.HideAll();
    }
}
