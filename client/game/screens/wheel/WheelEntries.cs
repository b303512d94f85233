/*
 * Shows the wheel screen in the gallery on canned server answers, and clicks for the states that
 * need it.
 */
namespace Tolvix.Game;

static class WheelEntries
{
    [GalleryEntry("wheel", "free", "waiting", "golden", "turning", "closed")]
    static void Show(SceneObject stage, string state)
    {
        SampleServer.SignIn();
        var now = GlobalApp.Resolve<ITime>().Timestamp;
        var spins = state == "waiting" ? 0 : 1;
        // "closed" gets no answer from here. "waiting" has no spin and a next time ahead, so the
        // timer text shows.
        if (state != "closed") SampleServer.Serve("api/game/lucky-wheel", new LuckyWheelData { spin = spins, premiumSpin = 2, nextClaimableSpinTime = now + 500_000 });
        SampleServer.Serve("api/game/lucky-wheel/spin", new LuckyWheelSpinData { index = 9, items = [new() { id = ItemIds.Vora, quantity = 3 }] });
        var screen = SampleApp.Show<LuckyWheelController>(stage);
        // Both clicks are ignored until the screen is ready, hence the delay.
        screen.WaitFor(0.8f, () =>
        {
            if (state == "golden") screen.OnClickChangeSkin(false);
            if (state == "turning") screen.OnClickSpin().Forget();
        });
    }
}
