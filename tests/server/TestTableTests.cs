/*
 * Checks that staff can fix part of a deal at a test table, that others can't, and that such a
 * match leaves wallet and history alone. One client tries as a guest, then as staff with malformed
 * sheets and finally with a good one, and plays that match to its end.
 */
using static Tolvix.Protocol.TLMN2Modals;

namespace Tolvix.Tests;

/// <summary>Tables where staff have chosen the cards.</summary>
public sealed class TestTableTests
{
    /// <summary>A few cards for some seats; the rest is left to chance.</summary>
    static readonly int[][][] sheet = [[[1, 3], [2, 3], [1, 4], [4, 9]], [[3, 3]], [], [[4, 3]]];

    [Fact]
    public async Task Staff_alone_choose_the_cards_and_nobody_pays_for_it()
    {
        await using var server = await TestServer.Start();
        var guest = await server.Guest();
        await using var client = await TienLenClient.Connect(server, guest);
        var wish = new CreateTestTableInput { category = "casual", mode = "1234", betAmount = 1000, currency = "silver", name = "Thử", maxPlayers = 4, sheets = [sheet] };
        Assert.Equal("api.auth.forbidden", await client.Refused("createCasualTable", wish));
        server.Tests.MakeStaff(client.Id);
        // In turn: no seats, two seats for four players, one card given to two seats, a first
        // number of 5, a missing seat, and a card with only one number.
        foreach (var wrong in (int[][][][])[[], [[], []], [[[1, 3]], [[1, 3]], [], []], [[[5, 3]], [], [], []], [null!, [], [], []], [[[1]], [], [], []]])
        {
            wish.sheets = [wrong];
            Assert.Equal(ApiCode.ClientError, await client.Refused("createCasualTable", wish));
        }
        wish.sheets = [sheet];
        var table = (await client.Send<CreateTableOutput>("createCasualTable", wish)).table!;
        Assert.DoesNotContain((await client.Send<ListCasualTablesOutput>("listCasualTables", new { })).tables!, listed => listed.id == table.id);

        // The three other seats fill up without the test sending anybody.
        for (var others = 0; others < 3; others++) await client.Next("joinTable");
        var before = await guest.Ask(new MeWalletRequest());
        await client.Send("startGame", new { });
        var seen = await client.Send<TableInfo>("tableInfo", new { });
        var cards = seen.cards!.Single(hand => hand.id == client.Id).cards!;
        Assert.Equal(13, cards.Length);
        // A card [a, b] on the sheet is b * 10 + a in the hand, so [1, 3] is 31 and [4, 9] is 94.
        // The other nine cards are chance.
        Assert.Superset(new HashSet<int> { 31, 32, 41, 94 }, cards.ToHashSet());
        // 33 and 34 were promised to the second and fourth seats, so chance may not deal them
        // here.
        Assert.DoesNotContain(33, cards);
        Assert.DoesNotContain(34, cards);
        client.Take(seen);
        await TienLenClient.Play(client);
        Assert.Equal(before.wallet!.silver, (await guest.Ask(new MeWalletRequest())).wallet!.silver);
        Assert.Empty(await guest.Ask(new MatchHistoryRequest { page = 1, per_page = 20 }));
    }
}
