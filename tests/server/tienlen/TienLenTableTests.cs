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
        var changes = end.moneyFlows!.Sum(flow => flow.toId == client.Id ? flow.afterTax : flow.fromId == client.Id ? -flow.beforeTax : 0);
        Assert.NotEqual(0, changes);
        Assert.Equal(before + changes, (await guest.Ask(new MeWalletRequest())).wallet!.gold);

        var recorded = Assert.Single(await guest.Ask(new MatchHistoryRequest { page = 1, per_page = 20, user_id = client.Id }));
        Assert.True(recorded.IsTlmn2);
        Assert.NotNull((await guest.Ask(new MatchSaveDataRequest { id = recorded.id })).match_data);

        // And again, without a word.
        await client.PlayToTheEnd();
        await client.Send("requestLeaveTable", new { });
    }
}
