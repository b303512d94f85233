/*
 * Lifts a guest's experience, makes sure the shop banner then wants to pop up, buys the pack and
 * checks that the wish is gone.
 */
using Tolvix.Game;

namespace Tolvix.Tests;

public sealed class AdvertisementTests : ProgramTest
{
    const int MarketPack = 22;

    [Fact]
    public void A_pack_doesnt_advertise_itself_to_who_has_just_bought_it()
    {
        Launch();
        EnterAsGuest();
        Server.Tests.AddExp(AccountData.I.UserId, 1_000);
        Do("@[Button] Claim");
        Assert.True(UIManager.I!.TryGetAny(nameof(ShopBannerAutoPopupController), out var banner));
        // Without this the last check would also pass for a banner that never wanted to show.
        Assert.True(Await(banner.IsDirtyForAutoPopup()));
        GlobalApp.Resolve<IPaymentService>().Purchase(MarketPack, false, []).Forget();
        Do("@[Button] Pay");
        Do("No");
        Assert.False(Await(banner.IsDirtyForAutoPopup()));
    }
}
