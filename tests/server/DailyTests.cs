/*
 * Checks the gifts that return with the calendar: the daily login, the videos, the wheel, the
 * levels and the ranked ladder with its medals. Each test starts a server of its own, signs in a
 * guest and talks to it by requests as a client would. What no client can do, such as moving the
 * clock, giving items or playing matches, goes through server.Tests. Expected gold is a difference
 * from a wallet that was read before, so that read has to come first. Refusals are compared by
 * their code, and what follows them shows that they used nothing up.
 */
namespace Tolvix.Tests;

public sealed class DailyTests
{
    [Fact]
    public async Task Each_day_has_its_gift_and_a_video_doubles_it_once()
    {
        await using var server = await TestServer.Start();
        var guest = await server.Guest();
        var gold = (await guest.Ask(new MeWalletRequest())).wallet!.gold;
        var ticket = (await guest.Ask(new GetAdTicket { type = AdTicketType.DailyReward })).id;
        await guest.Ask(new DailyRewardClaimRequest { adTicketId = ticket });
        // Without a video the first day pays 10,000, as the next test shows, so 20,000 is that
        // gift doubled.
        Assert.Equal(gold + 20_000, (await guest.Ask(new MeWalletRequest())).wallet!.gold);
        Assert.Equal("DAILY_LOGIN_CLAIM_ALREADY", await guest.Refused(new DailyRewardClaimRequest()));

        server.Tests.MoveClock(TimeSpan.FromDays(1));
        // The ticket was spent the day before. Its refusal must leave today's gift unclaimed, or
        // the claim on the next line would fail too.
        Assert.Equal("STAMINA_INVALID_AD_TICKET", await guest.Refused(new DailyRewardClaimRequest { adTicketId = ticket }));
        var week = await guest.Ask(new DailyRewardClaimRequest { adTicketId = "" });
        // The index counts from zero: on the second day it is 1, while two days are marked as
        // claimed.
        Assert.Equal((1, 2), (week.currentStateIndex, week.state!.Count(day => day.isClaimed)));
        // One day and six more make seven since the first claim, so a new week is shown, with
        // nothing claimed in it.
        server.Tests.MoveClock(TimeSpan.FromDays(6));
        Assert.DoesNotContain((await guest.Ask(new DailyRewardsRequest())).state!, day => day.isClaimed);
    }

    [Fact]
    public async Task Cards_that_were_bought_pay_with_each_daily_gift_while_they_last()
    {
        await using var server = await TestServer.Start();
        var guest = await server.Guest();
        var before = (await guest.Ask(new MeWalletRequest())).wallet!;
        server.Tests.Give(guest.Id, ItemIds.Vora25Login, 1);
        Assert.Equal([(ItemIds.Gold, 10_000), (ItemIds.Vora, 25)], await Claim());
        server.Tests.MoveClock(TimeSpan.FromDays(1));
        foreach (var card in (int[])[ItemIds.Vora10Login, ItemIds.X2DailyLogin]) server.Tests.Give(guest.Id, card, 1);
        // The cards add up before they are doubled: (25 + 10) × 2 = 70. The card from the day
        // before still pays, without being given again.
        Assert.Equal([(ItemIds.Gold, 30_000), (ItemIds.Vora, 70)], await Claim());
        var after = (await guest.Ask(new MeWalletRequest())).wallet!;
        // The wallet has to agree with what the replies promised: 10,000 + 30,000 gold, and 25 +
        // 70 of the other.
        Assert.Equal((40_000, 95), (after.gold - before.gold, after.vora - before.vora));
        // Thirty days outlast the cards, and the gift is bare gold again.
        server.Tests.MoveClock(TimeSpan.FromDays(30));
        Assert.Equal([(ItemIds.Gold, 10_000)], await Claim());

        // Days are claimed in order, so the last one marked as claimed is today's. The pairs are
        // compared in the order in which the server lists them, with the gold first.
        async Task<(int, long)[]> Claim() =>
            [.. (await guest.Ask(new DailyRewardClaimRequest())).state!.Last(static day => day.isClaimed).items!.Select(static item => (item.id, item.quantity))];
    }

    [Fact]
    public async Task Videos_pay_as_often_as_the_table_allows()
    {
        await using var server = await TestServer.Start();
        var guest = await server.Guest();
        // The number of rounds is read from the server, so the table may change without this test.
        // A round gets a ticket and spends it at once, and the refusal after the loop comes when
        // one more ticket is asked for, not when a gift is claimed.
        for (var left = (await guest.Ask(new MeRequest())).metadata!.adTicket!["daily_kit"]; left > 0; left--)
            await guest.Ask(new ClaimDailyKit { adTicketId = (await guest.Ask(new GetAdTicket { type = "daily_kit" })).id });
        Assert.Equal("ADS_NO_MORE_TICKETS", await guest.Refused(new GetAdTicket { type = "daily_kit" }));

        // The first of the row is free, the next one isn't.
        await guest.Ask(new DailyAdsRewardClaimRequest());
        Assert.Equal("STAMINA_INVALID_AD_TICKET", await guest.Refused(new DailyAdsRewardClaimRequest()));
        await guest.Ask(new DailyAdsRewardClaimRequest { ad_ticket_id = (await guest.Ask(new AdTicketRequestV2 { type = "daily_ads_grind" })).id });
        // Three claims were sent and one was refused, so two gifts are marked.
        Assert.Equal(2, (await guest.Ask(new DailyAdsRewardRequest())).rewards!.Count(gift => gift.is_claimed));

        // A new guest has one normal spin and no premium one: the second normal spin and the very
        // first premium spin are refused alike.
        await guest.Ask(new LuckyWheelSpin { type = "normal" });
        Assert.Equal("api.lucky_wheel.spin_insufficient", await guest.Refused(new LuckyWheelSpin { type = "normal" }));
        Assert.Equal("api.lucky_wheel.spin_insufficient", await guest.Refused(new LuckyWheelSpin { type = "premium" }));
    }

    [Fact]
    public async Task Level_gifts_are_collected_once()
    {
        await using var server = await TestServer.Start();
        var guest = await server.Guest();
        await using var socket = await guest.Connect();
        // The socket is connected before this, as the news of the new level is awaited on it. 300
        // points lead straight to level 3, past level 2.
        server.Tests.AddExp(guest.Id, 300);
        Assert.Equal(3, (int)(await socket.Next("notification"))["payload"]!["level"]!);
        // One claim takes the gifts of both levels gained. Level 1, where everybody starts, has
        // none here.
        Assert.Equal([2, 3], (await guest.Ask(new UserLevelClaimRequest())).rewards!.Select(reward => reward.level));
        // Claiming again isn't refused as with the daily gift; the answer is merely empty.
        Assert.Empty((await guest.Ask(new UserLevelClaimRequest())).rewards!);
    }

    [Fact]
    public async Task Ranked_matches_climb_the_ladder_and_pay_each_day_and_season()
    {
        await using var server = await TestServer.Start();
        // Starting with a fresh season leaves room for the day changes below before the season
        // ends.
        server.BeginSeason();
        var guest = await server.Guest();
        var start = await guest.Ask(new RankedV1Request());
        Assert.Equal((21, 0), (start.ranked_tournament!.settings!.ranks!.Length, start.ranked_tournament_user!.ConfigRankId));
        Assert.Equal("RANK_FAILD_TO_CLAIM_NOT_REACH", await guest.Refused(new RankedClaimV1Request()));

        var gold = (await guest.Ask(new MeWalletRequest())).wallet!.gold;
        // Points can't fall below zero: they go 0, 60, 120, 90, 120 and stay there, where a plain
        // sum would give 115. Three of the ten matches brought points, and those are the wins.
        foreach (var points in (int[])[-5, 60, 60, -30, 30, 0, 0, 0, 0, 0]) server.Tests.PlayRanked(guest.Id, points);
        var mine = await guest.Ask(new RankedClaimV1Request());
        Assert.Equal((120, 2, 20, 10, 3), (mine.elo, mine.ConfigRankId, mine.public_elo, mine.today_matches, mine.wins));
        // The first two ranks, once each, and the day's gift.
        Assert.Equal(gold + 10_000 + 20_000 + 50_000, (await guest.Ask(new MeWalletRequest())).wallet!.gold);
        Assert.Equal("RANK_FAILD_TO_CLAIM_DAILY_ALREADY", await guest.Refused(new RankedClaimV1Request()));
        // Clients open this gift at midnight UTC.
        var day = DateTimeOffset.FromUnixTimeMilliseconds((await guest.Ask(new TrustedTimeRequest())).time).TimeOfDay;
        // Leads to half past midnight UTC, whatever the time is now. At 15:00, for example, the
        // clock moves by 9.5 hours.
        server.Tests.MoveClock(TimeSpan.FromHours(24.5) - day);
        Assert.Equal(0, (await guest.Ask(new RankedV1Request())).ranked_tournament_user!.today_matches);
        // The count of matches is back at zero, so ten more are played before the day's gift is
        // claimed again. They bring no points, and the rank stays as it was.
        for (var i = 0; i < 10; i++) server.Tests.PlayRanked(guest.Id, 0);
        await guest.Ask(new RankedClaimV1Request());
        // It is now 17:30 UTC, still the same UTC day, although midnight has passed in UTC+7. A
        // day counted by that zone would wrongly open the gift again.
        server.Tests.MoveClock(TimeSpan.FromHours(17));
        Assert.Equal("RANK_FAILD_TO_CLAIM_DAILY_ALREADY", await guest.Refused(new RankedClaimV1Request()));
        Assert.Equal(2, (await (await server.Guest()).Ask(new FindUserSingle { user_id = guest.Id })).ranked_tournament!.ConfigRankId);

        // No month is longer than 31 days, so the season is over wherever in it the clock stood.
        server.Tests.MoveClock(TimeSpan.FromDays(31));
        // Asked twice, since a season that is closed a second time would send a second letter, and
        // Assert.Single below would fail.
        for (var i = 0; i < 2; i++) Assert.Equal(0, (await guest.Ask(new RankedV1Request())).ranked_tournament_user!.elo);
        var mail = Assert.Single((await guest.Ask(new MailsGetRequest { limit = 10 })).items!, mail => mail.title == "MAIL_SEASON_TITLE");
        Assert.Equal(100_000, mail.items![0].quantity);
    }

    [Fact]
    public async Task Every_ranked_season_brings_a_medal_of_its_own_that_others_see_when_it_is_worn()
    {
        await using var server = await TestServer.Start();
        var guest = await server.Guest();
        for (var season = 0; season < 2; season++)
        {
            // The match comes before the new season begins, so that it counts for the one about to
            // end; that end brings the letter.
            server.Tests.PlayRanked(guest.Id, 60);
            server.BeginSeason();
            // In the second round the first letter is still in the box, but claimed, and the
            // status leaves it out.
            var letter = Assert.Single((await guest.Ask(new MailsGetRequest { limit = 10 })).items!, static mail => mail is { title: "MAIL_SEASON_TITLE", status: not "claimed" });
            Assert.Equal(8008, letter.items![^1].id);
            // A medal is owned only once its letter is claimed: there are 0 in the first round and
            // 1 in the second, although the next letter has already come.
            Assert.Equal(season, (await guest.Ask(new UserMedalsRequest())).Length);
            await guest.Ask(new MailClaimRequest { id = letter.id });
        }
        var medals = await guest.Ask(new UserMedalsRequest());
        // The running season has no medal yet. If it is number 7, the two that ended are 5 and 6,
        // giving 8008_5 and 8008_6.
        var last = (await guest.Ask(new RankedV1Request())).ranked_tournament!.season - 1;
        Assert.Equal([$"8008_{last - 1}", $"8008_{last}"], medals.Select(static medal => medal.equip_id));
        // The bare item number doesn't say which season's medal is meant, so it can't be worn.
        Assert.Equal("MEDAL_FAILED_TO_EQUIP", await guest.Refused(new UserMedalsEquip { equip_ids = ["8008", "", "", "", ""] }));
        await guest.Ask(new UserMedalsEquip { equip_ids = ["", medals[0].equip_id, "", "", ""] });
        // The medal was put in the second of five places, yet others get just the one id, without
        // the empty places.
        Assert.Equal([medals[0].equip_id!], (await (await server.Guest()).Ask(new FindUserSingle { user_id = guest.Id })).metadata!.medals!);
    }
}
