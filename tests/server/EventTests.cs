/*
 * Checks the points and gifts of timed events, and the gifts for single deeds that share their
 * claim request. The clock is first moved into a fresh event, so that the scores start from zero.
 */
namespace Tolvix.Tests;

public sealed class EventTests
{
    [Fact]
    public async Task Victories_bring_ten_points_a_day_and_each_gift_is_given_once()
    {
        await using var server = await TestServer.Start();
        var guest = await server.Guest();
        var moon = (await guest.Ask(new EventRequest()))[0];
        // An hour past the end of the running event the next one has only begun, and the day
        // change below still falls within it.
        server.Tests.MoveClock(DateTimeOffset.FromUnixTimeMilliseconds(moon.toTime) - server.Tests.Now + TimeSpan.FromHours(1));
        server.Tests.PlayMatches(guest.Id, 12);
        var next = (await guest.Ask(new EventRequest()))[0];
        // Twelve matches were played but only ten points count, in the day's score and in the
        // whole.
        Assert.Equal((moon.toTime, 10L, 10L), (next.fromTime, next.currentScore, next.metadata!.todayScore));
        Assert.Equal(["completed", "active", "locked", "locked", "locked"], next.checkpoints!.Select(static stall => stall.status));
        Assert.Equal("api.not_found", await guest.Refused(new EventClaimRequest { id = moon.id }));
        Assert.Equal("claimed", (await guest.Ask(new EventClaimRequest { id = next.id })).checkpoints![0].status);
        Assert.Equal("EVENT_ALREADY_CLAIMED", await guest.Refused(new EventClaimRequest { id = next.id }));
        Assert.Equal("EVENT_LOCKED", await guest.Refused(new EventClaimRequest { id = next.id, checkpointIndex = 1 }));
        server.Tests.MoveClock(TimeSpan.FromDays(1));
        // A new day counts afresh: 10 + 5 = 15 points are enough for the second gift, which was
        // locked before.
        server.Tests.PlayMatches(guest.Id, 5);
        await guest.Ask(new EventClaimRequest { id = next.id, checkpointIndex = 1 });

        Assert.Equal("EVENT_LOCKED", await guest.Refused(new EventClaimRequest { id = "link" }));
        await guest.Ask(new EventClaimRequest { id = "share" });
        // The gift for sharing doesn't come back, even four weeks later.
        server.Tests.MoveClock(TimeSpan.FromDays(28));
        Assert.Equal("EVENT_ALREADY_CLAIMED", await guest.Refused(new EventClaimRequest { id = "share" }));
    }
}
