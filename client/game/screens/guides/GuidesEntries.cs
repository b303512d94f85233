/*
 * Shows each guide popup in the gallery over the night scene, signed in to the sample server, with
 * the state as the name of the controller to open.
 */
namespace Tolvix.Game;

static class GuidesEntries
{
    [GalleryEntry("guides", "BattlePassGuideController", "LevelGuideController", "LuatChoiDauHangController", "LuatChoiGiaiDauController", "LuatChoiMatchingController", "LuatChoiVongQuayController", "KhoBauController", "XiDachGuideController", "SVIPGuideController", "CustomGameController", "KeysGuideController")]
    static void Show(SceneObject stage, string state)
    {
        SampleServer.SignIn();
        Templates.Instantiate("NightScene", stage);
        SampleApp.OpenUI(stage).Show(state);
    }
}
