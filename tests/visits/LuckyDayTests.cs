/*
 * Breaks an egg and turns the wheel against a server in its own process, and checks that the
 * player has what the server gave. ChooseEgg opens the basket and picks an egg, and RestartServer
 * kills the server and leads the program back to a quiet screen. Owned reads only what the program
 * has loaded, so the inventory is refreshed through Wait before amounts are compared.
 */
namespace Tolvix.Tests;

/// <summary>A new player, who has an egg, a hammer and a free spin, in the whole program.</summary>
public sealed class LuckyDayTests : ServerProcessTest
{
    static GameApiServices Api => GlobalApp.Resolve<GameApiServices>();

    /// <summary>
    /// Taken from the loaded pack, not from the screen. Without a pack or its eggs this throws, so
    /// the eggs must be loaded first.
    /// </summary>
    static IEnumerable<EggInfo> BrokenEggs => EggData.I.GetCurrentPack()!.eggs!.Where(static egg => egg.status == EggController.EggState.Claimed);

    [Fact]
    public void An_egg_and_a_spin_for_a_video_bring_what_the_server_chose()
    {
        Process.Start();
        Launch();
        EnterAsGuest();
        ChooseEgg();
        Click("@[Button] BreakOne");
        Do("@[Button] Claim");
        Live(() => EggController.I!.Eggs[^1].IsBroken && !Sees("@[Button] Claim"));
        var found = Assert.Single(BrokenEggs).items!.Single();
        Click("@[Button] Close");
        Wait(AccountData.I.RefreshInventory());
        Assert.True(Owned(found.id) > 0);
        Assert.Equal(0, Owned(ItemIds.Hammer));

        // The others wait for the next hammer.
        var basket = EggData.I.GetCurrentPack()!.id;
        Do("@[Button] Eggs");
        Live(static () => EggController.I!.Eggs[^1].IsBroken && !UIManager.I!.IsUIWaitingActive());
        // The basket stays the same after one egg is broken, with four eggs still whole.
        Assert.Equal((basket, 4), (EggData.I.GetCurrentPack()!.id, EggController.I!.Eggs.Count(static egg => egg is { IsBroken: false, IsEmpty: false })));
        Do("@[Button] Close");

        // This spin goes straight to the server and uses up the free one, so that the spin in the
        // window is the one for a video.
        Assert.True(Wait(Api.LuckyWheelSpin(new() { type = LuckyWheelType.NORMAL })).IsSuccess);
        Wait(AccountData.I.RefreshInventory());
        var before = LuckyWheelPrizes.Normal.Select(static prize => Owned(prize.id)).ToArray();
        Do("@[Button] Wheel");
        Live(() => Sees("FreePrizes") && !UIManager.I!.IsUIWaitingActive());
        Click("@[Button] Spin");
        Do("Yes");
        Live(static () => VFXCollectAnyItems.I!.IsPlaying);
        var turned = See("FreePrizes").Parent!.Rect.Rotation.Z;
        // Twelve prizes lie 30 degrees apart. Adding 360 makes a negative remainder positive, and
        // the last remainder turns 12 into 0. So -90 gives 270 / 30 = 9, and 725 gives 365 / 30,
        // rounded to 12, which is prize 0.
        var index = (int)MathF.Round((turned % 360 + 360) / 30) % 12;
        Wait(AccountData.I.RefreshInventory());
        Assert.Equal(before[index] + LuckyWheelPrizes.Normal[index].quantity, Owned(LuckyWheelPrizes.Normal[index].id));
    }

    [Fact]
    public void A_server_that_dies_takes_no_prize_along_and_gives_none_twice()
    {
        Process.Start();
        Launch();
        EnterAsGuest();
        ChooseEgg();
        Click("@[Button] BreakOne");
        RestartServer();
        Wait(EggData.I.Load(true));
        // Either the hammer is still there and no egg is broken, 1 + 0, or it was used, 0 + 1. A
        // sum of 0 would be a lost hammer, 2 a free egg.
        Assert.Equal(1, Owned(ItemIds.Hammer) + BrokenEggs.Count());
        if (Owned(ItemIds.Hammer) > 0) Click("@[Button] BreakOne");
        Live(() => EggController.I!.Eggs[^1].IsBroken || Sees("@[Button] Claim"));
        Assert.Single(BrokenEggs);
    }

    /// <summary>
    /// Gold, Silver and Vora are kept with the account, other things in the inventory, where a
    /// missing item counts as 0.
    /// </summary>
    static long Owned(int id) => id switch
    {
        ItemIds.Gold => AccountData.I.Gold,
        ItemIds.Silver => AccountData.I.Silver,
        ItemIds.Vora => AccountData.I.Vora,
        _ => InventoryData.I.TryGetFirstItemWithId(id, out var item) ? item.itemQuantity : 0,
    };

    void ChooseEgg()
    {
        Do("@[Button] Eggs");
        Live(static () => EggController.I is { } screen && !screen.Eggs[^1].IsEmpty && !UIManager.I!.IsUIWaitingActive());
        Click("Press");
    }

    void RestartServer()
    {
        Process.Kill();
        Process.Start();
        Live(() => Reconnector.I!.IsReconnecting);
        Live(() => !Reconnector.I!.IsReconnecting);
        // This condition also acts: it presses Ok as long as a message shows, so it doesn't matter
        // how many come. It holds when neither a message nor the waiting screen is left.
        Live(() =>
        {
            if (Sees("Ok")) Click("Ok");
            return !Sees("Ok") && !UIManager.I!.IsUIWaitingActive();
        });
        Wait(AccountData.I.RefreshInventory());
    }

    /// <summary>
    /// Done doesn't mean successful. Who needs a success must check the returned result, as the
    /// spin above does.
    /// </summary>
    T Wait<T>(T result) where T : IWaitable
    {
        Live(() => result.IsDone);
        return result;
    }
}
