/*
 * Runs a Tien Len table on a test server with hands written out by the test. The constructor turns
 * the texts into sheets and gives them to the table with the server's ledger, so that its matches
 * move the guests' real gold. The object is also the table's house, through which a test waits for
 * events; Play then moves under the turn that is on.
 */
using Newtonsoft.Json.Linq;
using Tolvix.Server;
using static Tolvix.Protocol.TLMN2Modals;

namespace Tolvix.Tests;

/// <summary>A Tien Len table with real purses and chosen cards.</summary>
sealed class DealtTable : QuietHouse
{
    /// <param name="deals">The hands in the order of the seats, separated by "|"; each deal in turn.</param>
    public DealtTable(TestServer server, string category, long bet, params string[] deals)
    {
        var seats = deals[0].Count(static sign => sign == '|') + 1;
        // Two players sit at places 0 and 2, more of them at 0, 1, 2 and so on.
        var places = seats == 2 ? (int[])[0, 2] : [.. Enumerable.Range(0, seats)];
        var sheets = deals.Select(deal =>
        {
            var sheet = Enumerable.Repeat<int[][]>([], CardSheet.TienLenSeats).ToArray();
            // Places without a hand keep their empty array. A card's number splits into suit and
            // value: 34 becomes [4, 3].
            foreach (var (index, hand) in deal.Split('|').Index()) sheet[places[index]] = [.. Cards.Wire(hand).Select(static card => (int[])[card % 10, card / 10])];
            return sheet;
        }).ToArray();
        var staff = server.Tests.Ledger.Do(OwnPlayers.Any);
        server.Tests.MakeStaff(staff);
        var id = Guid.NewGuid().ToString("N");
        var settings = new TableSettings { category = category, mode = category, betAmount = bet, currency = "gold", name = "", password = "", maxPlayers = seats == 2 ? 2 : 4 };
        Table = new TienLenTable(id, 1, settings, this, new TienLenBooks(server.Tests.Ledger, id), new Random(1),
            TestDeals.For(server.Tests.Ledger, staff, sheets, CardSheet.TienLenSeats, CardSheet.TienLenHand));
    }

    public TienLenTable Table { get; }

    public static async Task<long> Gold(TestPlayer player) => (await player.Ask(new MeWalletRequest())).wallet!.gold;

    public JToken WaitFor(string name) => WaitFor(Table, name);

    /// <summary>The player's own next move; no cards pass.</summary>
    public void Play(TestPlayer player, string cards = "") => Table.Play(player.Id, Table.Describe(true).turn!.id, Cards.Wire(cards));
}
