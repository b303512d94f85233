/*
 * Follows a guest through three places where a video pays: the daily gifts, the season's points
 * and the energy for ranked play. Each value is read before its video and compared afterwards, and
 * Watch spans the video from its appearance to its end. The gifts and points also wait for the
 * collecting animation before the page is closed.
 */
namespace Tolvix.Tests;

/// <summary>What a player without money gets for watching videos.</summary>
public sealed class VideoVisitTests : ProgramTest
{
    [Fact]
    public void Videos_bring_the_day_s_next_gift_points_of_the_season_and_new_energy()
    {
        Launch();
        EnterAsGuest();
        Do("@[Button] DailyAds");
        Rest();
        var gifts = DailyAdsData.I.GetRewardList();
        // The first is free, and opens the second.
        Choose<UICellDailyAdsData>(static cell => cell.Index == 0);
        Live(() => gifts[0].IsClaimed() && !VFXCollectAnyItems.I!.IsPlaying);
        Choose<UICellDailyAdsData>(static cell => cell.Index == 1);
        Watch();
        Live(() => gifts[1].IsClaimed() && !VFXCollectAnyItems.I!.IsPlaying);
        Assert.False(gifts[2].IsClaimed());
        Do("@[Button] Close");

        Do("@[Button] BattlePass");
        Rest();
        var points = BattlePassData.I.Response!.total_exp;
        Do("@[Button] Ads");
        Watch();
        Live(() => BattlePassData.I.Response!.total_exp == points + 50 && !VFXCollectAnyItems.I!.IsPlaying);
        Do("@[Button] Close");

        Do("Ranked");
        Rest();
        var energy = StaminaData.I.Stamina_Rank;
        // The bar is found by its type, and those that are not active in the tree are passed over.
        Press(static () => World.Current.Roots.SelectMany(static root => root.GetAllInChildren<UIStaminaBase>()).FirstOrDefault(static bar => bar.Host.ActiveInTree)?.Host);
        Do("@[Button] Ads");
        Watch();
        Live(() => StaminaData.I.Stamina_Rank == energy + 20);
    }

    void Watch()
    {
        // Without this wait the next one would hold at once, before the video has opened.
        Live(() => Sees("AdsVideo"));
        Live(() => !Sees("AdsVideo"));
    }
}
