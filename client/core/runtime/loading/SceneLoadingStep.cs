/*
 * Starts loading a scene and follows two sources of progress, the load itself and the scene's own
 * SceneInitBroadcaster, which it knows by name. The step succeeds once the load has ended and the
 * scene has reported success; an error from either makes it fail.
 */
using System.Collections;

namespace Tolvix.Core;

/// <summary>Opens a scene and waits until the scene says that it is ready.</summary>
public sealed class SceneLoadingStep(string sceneName, int weight, float sceneInitWeightPct = 0.5f) : ILoadingStep
{
    /// <summary>
    /// At least a tenth of the progress stays with the load itself.
    /// </summary>
    readonly float initShare = Math.Clamp(sceneInitWeightPct, 0, 0.9f);

    public string Name { get; } = $"Loading scene {sceneName}...";

    public string? Description { get; private set; } = $"Loading scene {sceneName}...";

    public float Progress { get; private set; }

    public int Weight => weight;

    public IEnumerator Run(AsyncAction callback)
    {
        var load = World.Current.Scenes.Load(ScenePath());
        SceneInitBroadcaster? scene = null;
        SceneInitBroadcaster.OnInitializing += Follow;
        try
        {
            do
            {
                Update();
                yield return null;
            }
            while (!load.IsDone);
            if (load.Error != null) callback.Invoke(false, load.Error.Message);
            Update();
            while (!callback.IsDone) yield return null;
        }
        finally
        {
            // The event is static, so a handler left behind would outlive the step.
            SceneInitBroadcaster.OnInitializing -= Follow;
        }

        void Follow(SceneInitBroadcaster changed)
        {
            if (changed.SceneName != sceneName) return;
            scene = changed;
            if (scene.Description != "") Description = scene.Description;
            Update();
        }

        // The scene may call itself ready before its load has ended, or long after.
        void Update()
        {
            // With equal shares, a finished load and a scene at 0.4 give 0.5 + 0.2 = 0.7.
            Progress = load.Progress * (1 - initShare) + (scene?.Progress ?? 0) * initShare;
            if (load.IsDone && scene is { IsDone: true }) callback.Invoke(scene.IsSuccess, scene.ErrorMessage);
        }
    }

    string ScenePath()
    {
        // The plain name serves for scenes outside bundles, in BuildIn mode, or when there is no
        // setting.
        if (!GameScenes.IsBundleScene(sceneName) || GlobalApp.Resolve<IResourceSetting>() is not { Mode: not ResourceMode.BuildIn }) return sceneName;
        return GlobalApp.Resolve<IResourceManager>().Get(sceneName)?.GetScenePath() ?? sceneName;
    }
}
