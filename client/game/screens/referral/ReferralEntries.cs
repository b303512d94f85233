/*
 * Opens the referral screen in the gallery, with invited friends served beforehand unless the
 * state is "nothing". ServeFriends is internal so that other entries can serve the same answer.
 */
namespace Tolvix.Game;

static class ReferralEntries
{
    [GalleryEntry("referral", "screen", "nothing")]
    static void Show(SceneObject stage, string state)
    {
        SampleServer.SignIn();
        if (state != "nothing") ServeFriends();
        // Makes the account as new as can be, written in the round-trip format that doesn't depend
        // on the culture.
        AccountData.I.Me?.createTime = GlobalApp.Resolve<ITime>().Now.ToString("O", System.Globalization.CultureInfo.InvariantCulture);
        SampleApp.Show<ReferralRewardController>(stage);
    }

    /// <summary>Three friends have come, and one gift waits.</summary>
    internal static void ServeFriends() => SampleServer.Serve("v1/invite-friends/status", new InviteStatusResponse
    {
        rewards_count = 3, claimed_count = 2, referral_url = "http://localhost/invite/27180281",
        config_rewards = [Gift(ItemIds.Gold, 50_000), Gift(ItemIds.Hammer, 2), Gift(ItemIds.Vora, 10), Gift(ItemIds.Egg, 1), Gift(ItemIds.Gold, 200_000), Gift(ItemIds.HammerVIP, 1), Gift(ItemIds.Vora, 30), Gift(ItemIds.Gold, 500_000)],
    });

    /// <summary>
    /// Each gift holds a single item and no picture id, so cells show the item itself.
    /// </summary>
    static InviteStatusConfig Gift(int id, long quantity) => new() { link_account = new() { items = [new() { item_id = id, item_quantity = quantity }] } };
}
