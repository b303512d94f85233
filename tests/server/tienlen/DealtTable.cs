using Newtonsoft.Json.Linq;
using Tolvix.Server;
using static Tolvix.Protocol.TLMN2Modals;

namespace Tolvix.Tests;

/// <summary>
/// A Tien Len table with real purses and chosen cards, whose time passes when a test says so. Nobody comes by himself.
/// </summary>
sealed class DealtTable : ITableHouse
{
    readonly List<(string Player, string Name, JToken Data)> said = [];

    /// <param name="deals">The hands in the order of the seats, separated by "|"; each deal in turn.</param>
    public DealtTable(TestServer server, string category, long bet, params string[] deals)
    {
        var seats = deals[0].Count(static sign => sign == '|') + 1;
        var places = seats == 2 ? (int[])[0, 2] : [.. Enumerable.Range(0, seats)];
        var sheets = deals.Select(deal =>
        {
            var sheet = Enumerable.Repeat<int[][]>([], CardSheet.TienLenSeats).ToArray();
            foreach (var (index, hand) in deal.Split('|').Index()) sheet[places[index]] = [.. Cards.Wire(hand).Select(static card => (int[])[card % 10, card / 10])];
            return sheet;
        }).ToArray();
        var staff = server.Tests.Ledger.Do(OwnPlayers.Any);
        server.Tests.MakeStaff(staff);
        var id = Guid.NewGuid().ToString("N");
        Settings = new() { category = category, mode = category, betAmount = bet, currency = "gold", name = "", password = "", maxPlayers = seats == 2 ? 2 : 4 };
        Table = new TienLenTable(id, 1, Settings, this, new TienLenBooks(server.Tests.Ledger, id), new Random(1),
            TestDeals.For(server.Tests.Ledger, staff, sheets, CardSheet.TienLenSeats, CardSheet.TienLenHand));
    }

    public TienLenTable Table { get; }

    public TableSettings Settings { get; }

    public long Now { get; private set; } = 1_000_000;

    public static async Task<long> Gold(TestPlayer player) => (await player.Ask(new MeWalletRequest())).wallet!.gold;

    /// <summary>Lets time pass until the table says that, and gives what it says to the first who sits there.</summary>
    public JToken WaitFor(string name)
    {
        for (var before = said.Count; Table.NextAt is { } next; before = said.Count)
        {
            Now = Math.Max(Now, next);
            Table.OnTime();
            if (said.Skip(before).FirstOrDefault(one => one.Name == name) is { Name: not null } found) return found.Data;
        }
        throw new TimeoutException(name);
    }

    /// <summary>The player's own next move; no cards pass.</summary>
    public void Play(TestPlayer player, string cards = "") => Table.Play(player.Id, Table.Describe(true).turn!.id, Cards.Wire(cards));

    public void Tell(GameTable table, IEnumerable<string> players, string name, object envelope) =>
        said.AddRange(players.Select(player => (player, name, JToken.Parse(WireJson.Write(envelope))["data"]!)));

    public OwnPlayer? Invite(GameTable table, int item, long purse) => null;

    public void Left(GameTable table, string player) { }
}
