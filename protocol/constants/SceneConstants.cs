namespace Tolvix.Protocol;

/// <summary>Scene names of the engine.</summary>
public static class GameScenes
{
    public const string BootScene = nameof(BootScene);
    public const string StartScene = nameof(StartScene);
    public const string LoadingScene = nameof(LoadingScene);
    public const string HomeScene = nameof(HomeScene);
    public const string GameScene = nameof(GameScene);

    /// <summary>The scenes that come from downloaded asset packs.</summary>
    public static string[] GetBundleScenes() => [HomeScene, GameScene];

    public static bool IsBundleScene(string name) => name is HomeScene or GameScene;
}
