/*
 * Loads the game scene's resource before SceneLoadingStep opens that scene; the 0 and false given
 * to Loader make LoadingView follow the real progress and save no duration.
 */
namespace Tolvix.Game;

/// <summary>Opens the scene with the empty table.</summary>
public sealed class GameSceneLoader() : Loader(0, false)
{
    public override string LName => nameof(GameSceneLoader);

    protected override void RegisterSteps()
    {
        AddStep(new SimpleLoadingStep("Preload the game scene", "Preload the game scene...", 5, static () => GlobalApp.Resolve<IResourceManager>().Load(null, GameScenes.GameScene)));
        AddStep(new SceneLoadingStep(GameScenes.GameScene, 10, 0.5f));
    }
}
