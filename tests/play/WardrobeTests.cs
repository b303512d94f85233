using Tolvix.Game;

namespace Tolvix.Tests;

public sealed class WardrobeTests : ProgramTest
{
    const int VioletDress = 1060003;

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
        Play(1);
        Assert.True(Sees("New"));
        Do("Save");
        Do("@[Button] Close");
        Assert.False(InventoryData.I.HasNewSkins());
    }
}
