/*
 * Checks how the counts in an invite status split a row of rewards into gifts already taken, ready
 * to take or still locked.
 */
namespace Tolvix.Tests;

public sealed class ReferralTests
{
    [Fact]
    public void Gifts_lie_ready_for_friends_who_came_and_were_not_yet_thanked_for()
    {
        var status = new InviteStatusResponse { rewards_count = 3, claimed_count = 1, config_rewards = [.. Enumerable.Range(0, 5).Select(static _ => new InviteStatusConfig())] };
        var gifts = UICellReferralData.All(status, static _ => { });
        // With 3 earned and 1 claimed, index 0 is done, 1 and 2 are ready, and the last earned
        // one, index 2, is current.
        Assert.Equal(["done", "ready", "ready, latest", "locked", "locked"], gifts.Select(static gift => (gift.isLock ? "locked" : gift.isClaimable ? "ready" : "done") + (gift.isCurrent ? ", latest" : "")));
        Assert.Empty(UICellReferralData.All(null, static _ => { }));
    }
}
