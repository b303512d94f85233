/*
 * Plays one guest through 28 days and keeps its own account of the gold. Whatever a reply says was
 * given is added to an expected sum, and the wallet must equal that sum after every day and at the
 * end. Each day has a login gift, matches and quests, then a second try at all of it shortly
 * before midnight that must give nothing. After the days come the levels of the battle pass and
 * the letter for the ranked season.
 */
namespace Tolvix.Tests;

public sealed class FourWeeksTests
{
    [Fact]
    public async Task Whoever_comes_every_day_for_four_weeks_gets_everything_once_and_on_its_day()
    {
        await using var server = await TestServer.Start();
        // A season is a month, and February is too short.
        do server.BeginSeason();
        while (server.Tests.Now.Month == 2);
        var guest = await server.Guest();
        // Played before the gold is first read, so whatever they may pay at once is part of the
        // starting sum. Their season's reward comes by letter at the end.
        foreach (var _ in Enumerable.Range(0, 3)) server.Tests.PlayRanked(guest.Id, 60);
        var expected = await Gold(guest);
        for (var day = 0; day < 28; day++)
        {
            var gift = await guest.Ask(new DailyRewardClaimRequest());
            // The week of gifts starts over after seven days: day 7 shows index 0 again.
            Assert.Equal(day % 7, gift.currentStateIndex);
            expected += Sum(gift.state![day % 7].items!);

            server.Tests.PlayMatches(guest.Id, 4, 2);
            expected += await ClaimAll(guest);
            // Shortly before midnight it is still the same day.
            server.Tests.MoveClock(TimeSpan.FromHours(11.9));
            Assert.Equal("DAILY_LOGIN_CLAIM_ALREADY", await guest.Refused(new DailyRewardClaimRequest()));
            Assert.Equal(0, await ClaimAll(guest));
            // 11.9 + 0.2 hours cross midnight, and with the 11.9 below they make exactly 24. So
            // every round begins at the same time of day, about noon.
            server.Tests.MoveClock(TimeSpan.FromHours(0.2));
            // Past midnight the wins of the day before no longer count.
            Assert.Equal(0, (await guest.Ask(new QuestsRequest())).Single(static quest => quest.title == "QUEST_TITLE_WIN").currentScore);
            server.Tests.MoveClock(TimeSpan.FromHours(11.9));
            Assert.Equal(expected, await Gold(guest));
        }

        // A video brings the last few points.
        var season = await guest.Ask(new BattlePassClaimExpRequest { ad_ticket_id = (await guest.Ask(new AdTicketRequestV2 { type = AdTicketType.DailyBattlePass })).id });
        // Four weeks of play and this one video must fill the whole pass, leaving no level with
        // points to go.
        Assert.All(season.levels!, static level => Assert.Equal(0, level.remaining_exp));
        foreach (var level in season.levels!) expected += Sum(await guest.Ask(new BattlePassClaimRequest { type = BattlePassType.Normal, level = level.level }));
        Assert.Equal(expected, await Gold(guest));

        // The ranked season ends with the month; its rewards come by mail, once.
        server.Tests.MoveClock(TimeSpan.FromMilliseconds(season.remaining_ms) + TimeSpan.FromHours(1));
        // The second request must not send the letter again.
        for (var i = 0; i < 2; i++) await guest.Ask(new RankedV1Request());
        var letter = Assert.Single((await guest.Ask(new MailsGetRequest { limit = 50 })).items!, static mail => mail.title == "MAIL_SEASON_TITLE");
        await guest.Ask(new MailClaimRequest { id = letter.id });
        // The letter's gold is in the wallet only after the claim, so it is added here and not
        // when the letter arrives.
        expected += Sum(letter.items!);
        Assert.Equal(expected, await Gold(guest));
    }

    static async Task<long> Gold(TestPlayer player) => (await player.Ask(new MeWalletRequest())).wallet!.gold;

    /// <summary>
    /// Gifts hold other things too, but the sum follows gold alone.
    /// </summary>
    static long Sum(IEnumerable<IItem> items) => items.Where(static item => item.GetId() == ItemIds.Gold).Sum(static item => item.GetQuantity());

    /// <summary>Finishes the day's quests with videos, and takes all that is done, the chest last. Gives the gold.</summary>
    static async Task<long> ClaimAll(TestPlayer player)
    {
        // Counted before anything is claimed, to be compared with the claims at the end. On a
        // second call in one day it is 0, and so is the gold.
        var open = (await player.Ask(new QuestsRequest())).Count(static quest => quest is { category: QuestCategory.Daily, status: not QuestStatus.Claimed });
        // The chest can't be finished by a video; it is done when the others are.
        foreach (var quest in (await player.Ask(new QuestsRequest())).Where(static quest => quest is { category: QuestCategory.Daily, status: QuestStatus.Active } && quest.title != "QUEST_ALL_QUEST"))
            await player.Ask(new QuestCompleteRequest { id = quest.id, adTicketId = (await player.Ask(new GetAdTicket { type = AdTicketType.DailyQuest })).id });
        long gold = 0;
        var claimed = 0;
        // The quests are asked for again after each pass, because claiming some can complete
        // others, such as the chest. The loop ends when none is left to claim.
        for (var quests = await Done(); quests.Length > 0; quests = await Done())
        {
            foreach (var quest in quests)
            {
                gold += Sum((await player.Ask(new QuestClaimRequest { id = quest.id })).items!);
                // Other quests may be done as well and their gold counts, but only the day's own
                // are compared with the count above.
                if (quest.limitType == "Day") claimed++;
            }
        }
        Assert.Equal(open, claimed);
        return gold;

        async Task<UserQuest[]> Done() => [.. (await player.Ask(new QuestsRequest())).Where(static quest => quest.status == QuestStatus.Completed)];
    }
}
