/*
 * Opens the level screen in the gallery at a chosen level, with 140 experience more than it needs,
 * written to the sample response before showing.
 */
namespace Tolvix.Game;

static class LevelEntries
{
    [GalleryEntry("levels", "4", "12", "60")]
    static void Show(SceneObject stage, string state)
    {
        SampleServer.SignIn();
        SampleApp.OpenUI(stage);
        var level = int.Parse(state);
        var mine = LevelData.I.Response!;
        (mine.level, mine.exp) = (level, LevelData.I.configLevel.Map.TryGet(level, out var record) ? record.Exp + 140 : 0);
        UIManager.I!.Show<LevelController>();
    }
}
