/*
 * Claims a guest's daily gifts from the top: the first is free, the second needs an ad ticket, and
 * the third is refused when it comes with that same ticket.
 */
namespace Tolvix.Tests;

public sealed class DailyAdsTests : PlayTest
{
    [Fact]
    public void Gifts_for_videos_are_taken_in_their_order_and_each_ticket_pays_once()
    {
        Assert.True(Await(Authentication.Login(LoginMode.GuestCreate, null, null)).IsSuccess);
        var gifts = DailyAdsData.I;
        Assert.True(Await(gifts.Load()).IsSuccess);
        var rows = gifts.GetRewardList();
        Assert.Equal([false, true, true], rows.Take(3).Select(static row => row.IsLocked()));

        Assert.True(rows[0].IsFree());
        Assert.Equal(rows[0].GetRewards()[0].GetQuantity(), Assert.Single(Await(gifts.ClaimReward(rows[0], null)).Result!).GetQuantity());
        // The rows aren't fetched again: a claim changes the objects already handed out. Claiming
        // the first unlocks the second, while the third stays locked.
        Assert.Equal([true, false, false], rows.Take(3).Select(static row => row.IsClaimed()));
        Assert.Equal([false, false, true], rows.Take(3).Select(static row => row.IsLocked()));

        var ticket = Await(GlobalApp.Resolve<GameApiServices>().AdTicketRequestV2(new() { type = AdTicketType.DailyAdsReward })).Result!.Object!.id;
        Assert.False(Await(gifts.ClaimReward(rows[1], null)).IsSuccess);
        Assert.True(Await(gifts.ClaimReward(rows[1], ticket)).IsSuccess);
        // The ticket was spent on the second row, so this claim must fail and leave the row
        // unclaimed.
        Assert.False(Await(gifts.ClaimReward(rows[2], ticket)).IsSuccess);
        Assert.False(rows[2].IsClaimed());
    }
}
