/*
 * Plays two stories about clothes in the running program. Each signs in as a guest, whom the test
 * server then gives something. One follows the mark on new clothes until it is gone, the other
 * checks that a crown for VIPs can be chosen in the shop but not bought.
 */
using Tolvix.Game;

namespace Tolvix.Tests;

public sealed class WardrobeTests : ProgramTest
{
    const int VioletDress = 1060003, MarketKingsCrown = 1010080;

    [Fact]
    public void Who_hears_of_new_clothes_on_the_profile_finds_them_marked()
    {
        Launch();
        EnterAsGuest();
        Assert.False(InventoryData.I.HasNewSkins());
        Server.Tests.Give(AccountData.I.UserId, VioletDress, 1);
        var refresh = AccountData.I.RefreshInventory();
        Live(() => refresh.IsDone);
        Do("@[Button] Avatar");
        Live(() => Sees("NewSkins"));
        Do("@[Button] Clothes Detail");
        Live(() => Sees("New"));
        // A mark that vanished by itself after a moment would be caught here, before Save and
        // Close.
        Play(1);
        Assert.True(Sees("New"));
        Do("Save");
        Do("@[Button] Close");
        Assert.False(InventoryData.I.HasNewSkins());
    }

    [Fact]
    public void Nobody_is_sold_what_only_vips_can_wear()
    {
        Launch();
        EnterAsGuest();
        Server.Tests.Give(AccountData.I.UserId, ItemIds.Vora, 1000);
        Do("@[Button] Shop");
        Press(() => World.Roots.SelectMany(static root => root.GetAllInChildren<ToggleSkinCategory>()).FirstOrDefault(static shelf => shelf.Filter == ShopSkinPanel.Filter.Hot)?.Host);
        Choose<UICellShopSkinItemData>(static cell => cell.Id == MarketKingsCrown);
        Await("Only active VIPs can wear this.");
        Assert.False(ShopSkinPanel.I!.ButtonPrice.Interactable);
    }
}
