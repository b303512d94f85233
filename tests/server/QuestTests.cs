/*
 * Checks how quests count, complete and pay, from the day's own to those that last a lifetime.
 * Time and matches are mostly made up through server.Tests, while claims, tickets and wallets go
 * through the same requests a player sends. The daily test runs from noon to past midnight and on
 * to the next day, so its steps depend on their order. Find and Today read the quest list afresh
 * on each call, which is why quests are looked up again after something has happened.
 */
using Newtonsoft.Json.Linq;
using static Tolvix.Protocol.TLMN2Modals;

namespace Tolvix.Tests;

public sealed class QuestTests
{
    /// <summary>
    /// The clock starts at noon in UTC+7. Counting from 36 hours rather than 12 keeps the step
    /// forward: at 15:00 it is 21 hours, to noon of the following day, where 12 would give minus 3.
    /// </summary>
    [Fact]
    public async Task A_day_s_quests_count_what_happened_pay_once_and_end_at_midnight()
    {
        await using var server = await TestServer.Start();
        var guest = await server.Guest();
        // Noon in Vietnam.
        server.Tests.MoveClock(TimeSpan.FromHours(36) - server.Tests.Now.ToOffset(TimeSpan.FromHours(7)).TimeOfDay);
        Assert.Equal(QuestStatus.Completed, (await Find(guest, "VISIT")).status);
        var win = await Find(guest, "WIN");
        Assert.Equal("QUEST_CLAIM_UNFINISHED", await guest.Refused(new QuestClaimRequest { id = win.id }));
        // Three wins and one loss, so the WIN quest stands at 3 while four matches earn points.
        server.Tests.PlayMatches(guest.Id, 3, 1);
        Assert.Equal((QuestStatus.Completed, 3L), ((await Find(guest, "WIN")).status, (await Find(guest, "WIN")).currentScore));

        // Read before the claim, so that the difference is the quest's reward alone, and the
        // refused second claim is shown to have paid nothing.
        var gold = await Gold(guest);
        Assert.Equal(QuestStatus.Claimed, (await guest.Ask(new QuestClaimRequest { id = win.id })).status);
        Assert.Equal("api.quest.claimed", await guest.Refused(new QuestClaimRequest { id = win.id }));
        Assert.Equal(gold + 5_000, await Gold(guest));
        // Four matches and the quest.
        Assert.Equal(3 * 20 + 10 + 60, (await guest.Ask(new BattlePassRequest())).total_exp);

        var dach = await Find(guest, "XI_DACH");
        Assert.Equal("STAMINA_INVALID_AD_TICKET", await guest.Refused(new QuestCompleteRequest { id = dach.id, adTicketId = "" }));
        // A ticket finishes this quest without a game of that kind being played.
        await Complete(guest, dach);
        server.Tests.PlayMatches(guest.Id, 0, 1);
        Assert.Equal(QuestStatus.Completed, (await Find(guest, "PLAY")).status);
        foreach (var quest in await Today(guest))
            if (quest.status == QuestStatus.Active) await Complete(guest, quest);
        // By now the other daily quests are completed but not all claimed. That is not enough for
        // ALL, which becomes claimable only after the loop below.
        Assert.Equal("QUEST_CLAIM_UNFINISHED", await guest.Refused(new QuestClaimRequest { id = (await Find(guest, "ALL")).id }));
        foreach (var quest in await Today(guest))
            if (quest.status == QuestStatus.Completed) await guest.Ask(new QuestClaimRequest { id = quest.id });
        var all = await Find(guest, "ALL");
        // Read anew, since the claims in the loop may have paid gold as well.
        gold = await Gold(guest);
        await guest.Ask(new QuestClaimRequest { id = all.id });
        Assert.Equal(gold + 20_000, await Gold(guest));

        // Twelve hours after noon is midnight. Yesterday's id is no longer found, and WIN begins
        // again from 0 under a new one.
        server.Tests.MoveClock(TimeSpan.FromHours(12));
        Assert.Equal("api.quest.not_found", await guest.Refused(new QuestClaimRequest { id = all.id }));
        Assert.Equal((QuestStatus.Active, 0L), ((await Find(guest, "WIN")).status, (await Find(guest, "WIN")).currentScore));

        // The day after, the way to the reward for coming is marked at once, beside the one for the first victory.
        server.Tests.MoveClock(TimeSpan.FromDays(1));
        await using var lobby = await guest.Connect();
        await guest.Ask(new RedDotsRequest());
        JToken? quests;
        // Notifications without a quest count are passed over until one carries it.
        while ((quests = (await lobby.Next("notification")).SelectToken("payload.quest")) == null) { }
        Assert.Equal(2, (int)quests);
    }

    [Fact]
    public async Task A_lifetime_s_quests_go_on_from_day_to_day_and_videos_finish_none()
    {
        await using var server = await TestServer.Start();
        var guest = await server.Guest();
        // Seven days with eight matches each make 56 matches and 49 wins. That fills PLAY_50 but
        // leaves WIN_50 one short. The clock is not moved after the last day, so the claims fall
        // on the seventh.
        for (var day = 0; day < 7; day++)
        {
            Assert.Equal(day + 1, (await Find(guest, "VISIT_7")).currentScore);
            server.Tests.PlayMatches(guest.Id, 7, 1);
            if (day < 6) server.Tests.MoveClock(TimeSpan.FromDays(1));
        }
        foreach (var name in (string[])["VISIT_7", "FIRST_WIN", "PLAY_50"]) await guest.Ask(new QuestClaimRequest { id = name });
        Assert.Equal([6001, 6002, 6006], (await guest.Ask(new UserMedalsRequest())).Select(static medal => medal.medal_id).Order());
        Assert.Equal(QuestStatus.Active, (await Find(guest, "WIN_50")).status);
        // The ticket is a proper one for daily quests, so the refusal comes from the quest being a
        // lifetime one that is not yet won.
        var ticket = await guest.Ask(new GetAdTicket { type = AdTicketType.DailyQuest });
        Assert.Equal("QUEST_CLAIM_UNFINISHED", await guest.Refused(new QuestCompleteRequest { id = "WIN_50", adTicketId = ticket.id }));
    }

    [Fact]
    public async Task Quests_see_what_players_do_in_the_lobby_and_at_the_tables()
    {
        await using var server = await TestServer.Start();
        var guest = await server.Guest();
        await using (var lobby = await guest.Connect())
        {
            var room = (string)(await lobby.Ask("chat.join", new { type = "room", targetId = "GLOBAL_test" }))["data"]!["channelId"]!;
            // Two of the three messages are ordinary talk. The online status between them does not
            // count, hence the score of 2 below.
            foreach (var type in (string[])[ChatModel.TYPE_GLOBAL, ChatModel.TYPE_ONLINE_STATUS, ChatModel.TYPE_GLOBAL])
                await lobby.Ask("chat.send", new { channelId = room, content = new { Message = "Hi", Type = type } });
            Assert.Equal(1, (int)(await lobby.Next("notification"))["payload"]!["quest"]!);
        }
        Assert.Equal((QuestStatus.Completed, 2), ((await Find(guest, "TALK")).status, (await Find(guest, "TALK")).currentScore));
        await guest.Ask(new LuckyWheelSpin { type = LuckyWheelType.NORMAL });
        await guest.Ask(new PurchaseInternalItemRequest { itemId = ItemIds.Hammer, quantity = 1 });
        var friend = await server.Guest();
        await friend.Ask(new AddFriend { friend_id = guest.Id });
        await guest.Ask(new AcceptFriend { friend_id = friend.Id });
        foreach (var name in (string[])["SPIN_7", "BUY_5", "BEFRIEND_3"]) Assert.Equal(1, (await Find(guest, name)).currentScore);

        // Taken before the match, so that the rise can be compared with the points shown at its
        // end.
        var points = (await guest.Ask(new BattlePassRequest())).total_exp;
        await using var client = await TienLenClient.Connect(server, guest);
        await client.Send("joinNormalTable", new JoinNormalTableInput { category = "nhatantat", minBet = 1000, maxBet = 2000 });
        var end = await TienLenClient.Play(client);
        // Who wins is left open: PLAY must stand at 1 either way, WIN at 1 only if the guest won.
        Assert.Equal((1, end.scoreboard!.winnerId == guest.Id ? 1 : 0), ((await Find(guest, "PLAY")).currentScore, (await Find(guest, "WIN")).currentScore));
        var shown = end.rewards!.Single(reward => reward.playerId == guest.Id && reward.itemId == ItemIds.BattlePassPoint);
        Assert.Equal(points + shown.quantity, (await guest.Ask(new BattlePassRequest())).total_exp);
    }

    static async Task<long> Gold(TestPlayer player) => (await player.Ask(new MeWalletRequest())).wallet!.gold;

    /// <summary>
    /// Gets a new ticket for each quest and expects the answer itself to report the quest as
    /// completed.
    /// </summary>
    static async Task Complete(TestPlayer player, UserQuest quest)
    {
        var ticket = await player.Ask(new GetAdTicket { type = AdTicketType.DailyQuest });
        Assert.Equal(QuestStatus.Completed, (await player.Ask(new QuestCompleteRequest { id = quest.id, adTicketId = ticket.id })).status);
    }

    /// <summary>Without the one for all of them.</summary>
    static async Task<UserQuest[]> Today(TestPlayer player) =>
        Array.FindAll(await player.Ask(new QuestsRequest()), static quest => quest.category == QuestCategory.Daily && quest.title != "QUEST_ALL_QUEST");

    /// <summary>
    /// Lifetime quests are found by their exact id, daily ones by name and hyphen. The hyphen keeps
    /// "WIN" from matching "WIN_50". Single throws if none or more than one fits.
    /// </summary>
    static async Task<UserQuest> Find(TestPlayer player, string name) =>
        (await player.Ask(new QuestsRequest())).Single(quest => quest.id == name || quest.limitType == "Day" && quest.id!.StartsWith(name + "-", StringComparison.Ordinal));
}
