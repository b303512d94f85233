namespace Tolvix.Game;

/// <summary>Begins anew with the start scene: after a sign-out, a ban, another language, maintenance.</summary>
public sealed class StartSceneLoader() : Loader(0, false)
{
    public override string LName => nameof(StartSceneLoader);

    protected override void RegisterSteps() => AddStep(new SceneLoadingStep(GameScenes.StartScene, 3, 0));
}
