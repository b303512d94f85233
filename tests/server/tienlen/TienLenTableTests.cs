using Vostrel.Core;
using static Vostrel.Rules.TLMN2Modals;

namespace Tolvix.Tests;

public sealed class TienLenTableTests
{
    [Theory]
    [InlineData("nhatantat")]
    [InlineData("demla")]
    public async Task A_person_who_wants_to_play_soon_has_played_and_the_money_adds_up(string category)
    {
        await using var server = await TestServer.Start();
        var guest = await server.Guest();
        await using var client = await TienLenClient.Connect(server, guest);
        var joined = await client.Send<JoinNormalTableOutput>("joinNormalTable", new JoinNormalTableInput { category = category, minBet = 1000, maxBet = 2000 });
        Assert.Equal((client.Id, "initial"), (joined.player!.id, joined.table!.state));
        await client.Next("joinTable");
        await client.Next("countDownToStart");

        var before = (await guest.Ask(new MeWalletRequest())).wallet!.gold;
        var end = await client.PlayToTheEnd();
        var changes = client.Chops + end.moneyFlows!.Sum(client.Change);
        Assert.NotEqual(0, changes);
        Assert.Equal(before + changes, (await guest.Ask(new MeWalletRequest())).wallet!.gold);

        var recorded = Assert.Single(await guest.Ask(new MatchHistoryRequest { page = 1, per_page = 20, user_id = client.Id }));
        Assert.True(recorded.IsTlmn2);
        Assert.NotNull((await guest.Ask(new MatchSaveDataRequest { id = recorded.id })).match_data);

        // And again, without a word.
        await client.PlayToTheEnd();
        await client.Send("requestLeaveTable", new { });
    }

    [Fact]
    public async Task Two_play_five_matches_for_a_pot_and_bet_before_the_last()
    {
        await using var server = await TestServer.Start();
        var guest = await server.Guest();
        await using var client = await TienLenClient.Connect(server, guest);
        var gold = (await guest.Ask(new MeWalletRequest())).wallet!.gold;
        await client.Send("joinNormalTable", new JoinNormalTableInput { category = "satphat", minBet = 1000, maxBet = 2000 });
        long change = 0;
        for (var match = 0; match < 5; match++)
        {
            var end = await client.PlayToTheEnd();
            var flows = end.moneyFlows!.Concat(client.Pot!.potPassiveMoneyFlows!).Concat(client.Pot.potActiveMoneyFlows!);
            change += client.Chops + flows.Sum(client.Change);
            Assert.Equal((match, match == 4), (client.Pot.matchIndex, client.Pot.pot!.status == "claimed"));
        }
        Assert.Equal(gold + change, (await guest.Ask(new MeWalletRequest())).wallet!.gold);
        Assert.Single(await guest.Ask(new MatchHistoryRequest { page = 1, per_page = 20 }));
        await client.Next("playerContinueDecision");
        await client.Send("playerContinueDecision", new SatPhatNextSet5Input { continuePlaying = true });
        await client.Next("gameStarted");
    }
}
