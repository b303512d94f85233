/*
 * Walks from the lobby through a video to more gold and on to silver, with the server as a process
 * that has to be started before Launch asks for its address.
 */
namespace Tolvix.Tests;

/// <summary>From the lobby to more money, in the whole program.</summary>
public sealed class PurseTests : ServerProcessTest
{
    [Fact]
    public void A_video_brings_gold_and_gold_becomes_silver()
    {
        Process.Start();
        Launch();
        EnterAsGuest();
        var (gold, silver) = ((long)AccountData.I.Gold, (long)AccountData.I.Silver);
        Do("@[Button] Ads");
        Live(() => Sees("Purse"));
        Do("@[Button] Ads");
        Live(() => Sees("@[Slider] Left"));
        // Leaving the video early and confirming it must bring no gold.
        Press(Microsoft.Xna.Framework.Input.Keys.Escape);
        Do("Ok");
        Assert.Equal(gold, (long)AccountData.I.Gold);
        Do("@[Button] Ads");
        Live(() => AccountData.I.Gold > gold);
        // The balance is read again once the flying items have come to rest.
        Live(() => !VFXCollectAnyItems.I!.IsPlaying);
        gold = AccountData.I.Gold;
        Do("@[Button] Silver");
        Do("@[Button] Convert");
        Do("Yes");
        Live(() => AccountData.I.Silver > silver);
        // Gold changes into silver one to one, so the sum stays the same.
        Assert.Equal(gold + silver, (long)AccountData.I.Gold + (long)AccountData.I.Silver);
    }
}
