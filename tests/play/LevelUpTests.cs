/*
 * Gives a guest enough experience to leave level 1 and claims the gifts that are offered over the
 * lobby.
 */
namespace Tolvix.Tests;

public sealed class LevelUpTests : ProgramTest
{
    [Fact]
    public void A_level_is_celebrated_over_the_lobby_and_brings_its_gifts()
    {
        Launch();
        EnterAsGuest();
        var gold = (long)AccountData.I.Gold;
        Assert.False(Sees("@[Button] Claim"));
        Server.Tests.AddExp(AccountData.I.UserId, 300);
        Do("@[Button] Claim");
        Live(() => AccountData.I.Gold > gold);
        // The flying gifts have to land too before the lobby is used again.
        Live(() => !Sees("@[Button] Claim") && VFXCollectAnyItems.I is { IsPlaying: false });
        Assert.Equal($"Level {LevelData.I.GetCurrentLevel}", Read("@[Text] Level"));
        Assert.True(LevelData.I.GetCurrentLevel > 1);
        // Can only be pressed if nothing covers the lobby any more.
        Do("@[Button] Setting");
    }
}
