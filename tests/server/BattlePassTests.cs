/*
 * Takes one guest through a whole battle pass season on a test server whose clock and items are
 * set by hand, from the first level to the start of the next season. The steps build on each
 * other: amounts are worked out from the first answer's levels and the points gathered so far, so
 * a step can't be moved or dropped without changing the sums after it.
 */
namespace Tolvix.Tests;

public sealed class BattlePassTests
{
    [Fact]
    public async Task A_season_goes_to_its_last_level_pays_each_gift_once_and_begins_anew()
    {
        await using var server = await TestServer.Start();
        server.BeginSeason();
        var guest = await server.Guest();
        var start = await guest.Ask(new BattlePassRequest());

        var step = start.levels![0].exp_required;
        // One point short of the first level, so the claim must fail; the single point given next
        // reaches it exactly.
        server.Tests.Give(guest.Id, ItemIds.BattlePassPoint, step - 1);
        Assert.Equal("BATTLE_PASS_LEVEL_NOT_CLAIMABLE", await guest.Refused(Level(1, BattlePassType.Normal)));
        server.Tests.Give(guest.Id, ItemIds.BattlePassPoint, 1);
        var gold = (await guest.Ask(new MeWalletRequest())).wallet!.gold;
        await guest.Ask(Level(1, BattlePassType.Normal));
        Assert.Equal("BATTLE_PASS_LEVEL_CLAIMED", await guest.Refused(Level(1, BattlePassType.Normal)));
        Assert.Equal(gold + 10_000, (await guest.Ask(new MeWalletRequest())).wallet!.gold);
        Assert.Equal("BATTLE_PASS_TICKET_IS_NOT_ACTIVE", await guest.Refused(Level(1, BattlePassType.Premium)));

        var vora = (await guest.Ask(new MeWalletRequest())).wallet!.vora;
        var bought = await guest.Ask(new BattlePassBuyPointsRequest());
        // Buying fills up the second level exactly, leaving 0 to gain, and costs the price named
        // in the same answer.
        Assert.Equal((0, vora - bought.complete_now_vora_required), (bought.levels![1].remaining_exp, (await guest.Ask(new MeWalletRequest())).wallet!.vora));
        var video = await guest.Ask(new AdTicketRequestV2 { type = AdTicketType.DailyBattlePass });
        Assert.Equal(bought.total_exp + 50, (await guest.Ask(new BattlePassClaimExpRequest { ad_ticket_id = video.id })).total_exp);
        Assert.Equal("STAMINA_INVALID_AD_TICKET", await guest.Refused(new BattlePassClaimExpRequest { ad_ticket_id = video.id }));

        server.Tests.Give(guest.Id, 70, 1);
        // Fills the total to the sum of all levels plus 1,000, allowing for what was bought and
        // the 50 from the video. The surplus pays for two special gifts but not for a third.
        server.Tests.Give(guest.Id, ItemIds.BattlePassPoint, start.levels.Sum(static level => level.exp_required) - bought.total_exp - 50 + 1_000);
        foreach (var level in start.levels) await guest.Ask(Level(level.level, BattlePassType.Premium));
        Assert.Equal("BATTLE_PASS_LEVEL_NOT_FOUND", await guest.Refused(Level(31, BattlePassType.Premium)));
        for (var i = 0; i < 2; i++) Assert.NotEmpty(await guest.Ask(new BattlePassClaimSpecialRequest()));
        Assert.Equal("BATTLE_PASS_NOT_ENOUGH_SPECIAL_POINTS", await guest.Refused(new BattlePassClaimSpecialRequest()));

        var end = await guest.Ask(new BattlePassRequest());
        Assert.All(end.levels!, static level => Assert.True(level.premium_rewards!.claimed));
        // Stops 20 minutes before the end. The expected -10 minutes mean that the limit lies 30
        // minutes before it: 20 - 30. The tolerance of 5 s covers the time that the test itself
        // takes.
        server.Tests.MoveClock(TimeSpan.FromMilliseconds(end.remaining_ms) - TimeSpan.FromMinutes(20));
        // Clients say how long before the end that is, also when it is over.
        Assert.Equal(TimeSpan.FromMinutes(-10).TotalMilliseconds, (await guest.Ask(new BattlePassRequest())).complete_now_remaining_ms, 5_000.0);
        server.Tests.MoveClock(TimeSpan.FromMinutes(20));
        var next = await guest.Ask(new BattlePassRequest());
        Assert.Equal((0, false, false), (next.total_exp, next.is_vip, next.levels![0].normal_rewards!.claimed));
    }

    static BattlePassClaimRequest Level(int level, string track) => new() { level = level, type = track };
}
