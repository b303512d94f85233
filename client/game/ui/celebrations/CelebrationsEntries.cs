/*
 * Sets up a scene with a signed-in sample user and plays one effect straight from the manager's
 * list, past its queue and the effect's Condition.
 */
namespace Tolvix.Game;

static class CelebrationsEntries
{
    [GalleryEntry("celebrations", "level", "rank-up", "rank-down")]
    static void Show(SceneObject stage, string state)
    {
        SampleServer.SignIn();
        RankData.I.Load(true);
        Templates.Instantiate("NightScene", stage);
        SampleApp.OpenUI(stage);
        var effects = Templates.Instantiate(nameof(OverlayVFXManager), stage).Get<OverlayVFXManager>()!.Vfxs;
        // Order in Vfxs matters: level first, rank second. The 12 only has to be non-null, since
        // the level effect reads its level from LevelData.
        var (effect, data) = state == "level" ? (effects[0], (object)12) : (effects[1], new VFXRankUpDown.VFXRankUpDownArgs { isUp = state == "rank-up", newRankId = 7 });
        effect.StartRoutine(effect.PlayVFX(data));
    }
}
