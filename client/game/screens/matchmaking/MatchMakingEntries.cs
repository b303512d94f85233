/*
 * Opens the match-making screen in one of its sample states, with membership and remembered
 * choices set beforehand because the screen reads them as it appears.
 */
namespace Tolvix.Game;

static class MatchMakingEntries
{
    [GalleryEntry("match-making", "tienlen", "satphat", "xidach", "watch", "vip")]
    static void Show(SceneObject stage, string state)
    {
        SampleServer.SignIn();
        SampleApp.OpenUI(stage);
        if (state == "xidach") _ = new XDDataFake(new Random(3));
        if (VIPData.I.VIP is { } vip) (vip.configVipId, vip.expireTime) = state == "vip" ? (5, long.MaxValue) : (0, 0);
        // 2 is sat phat; 0 becomes 1 unless enable_1234 is set.
        MatchMakingSaveChoices.I.Set("toggle", state == "satphat" ? 2 : 0);
        MatchMakingSaveChoices.I.Set("tlmn_1", 1);
        MatchMakingSaveChoices.I.Set("tlmn_2", 6);
        var screen = UIManager.I!.Show<ManualMatchMakingController>(dataContext: state == "xidach" ? "XiDach" : "")!;
        if (state == "watch") screen.OnClickWatch();
    }
}
