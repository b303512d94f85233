using Newtonsoft.Json.Linq;
using Tolvix.Server;
using static Tolvix.Protocol.TLMN2Modals;

namespace Tolvix.Tests;

/// <summary>A house for Tien Len tables that keeps its money on paper and its players in the room.</summary>
sealed class PaperHouse(Random random) : ITableHouse, ITienLenBooks
{
    const long Purse = 10_000_000;
    const int Tax = 5;

    readonly Dictionary<string, long> purses = [];
    long pot, taxes;

    /// <summary>Gets all that is said to a player, as it travels.</summary>
    public Action<string, string>? Told { get; set; }

    public Queue<string> Invited { get; } = [];

    /// <summary>Ahead of the real time, so that no client takes a turn for over.</summary>
    public long Now { get; set; } = DateTimeOffset.UtcNow.ToUnixTimeMilliseconds();

    public int Matches { get; private set; }

    /// <summary>Those that nobody has looked at yet.</summary>
    public Queue<MatchRecord> Records { get; } = [];

    /// <summary>All the money there is, wherever it lies; it never changes while nobody comes.</summary>
    public long Missing => purses.Count * Purse - purses.Values.Sum() - pot - taxes;

    public long MoneyOf(string player)
    {
        purses.TryAdd(player, Purse);
        return purses[player];
    }

    public void Tell(GameTable table, IEnumerable<string> players, string name, object envelope)
    {
        var text = WireJson.Write(envelope);
        foreach (var player in players) Told?.Invoke(player, text);
    }

    public OwnPlayer Invite(GameTable table, int item, long purse)
    {
        var player = new OwnPlayer($"own{purses.Count}", random.Next(OwnPlayer.Strongest + 1), 1, 0.3);
        Invited.Enqueue(player.Id);
        return player;
    }

    public void Left(GameTable table, string player) { }

    public long Needed(TableSettings table) => table.betAmount * 10;

    public Tolvix.Server.Purse Admit(TableSettings table, string player) => new(WalletOf(player), 100);

    public IReadOnlyDictionary<string, Tolvix.Server.Purse> Open(TableSettings table, IReadOnlyList<string> players) =>
        players.ToDictionary(static player => player, player => Admit(table, player));

    public MergedMoneyFlow[] Pay(TableSettings table, IEnumerable<Debt> debts) => [.. debts.Select(debt =>
    {
        var paid = Math.Min(debt.Amount, purses[debt.From]);
        var tax = paid * Tax / 100;
        purses[debt.From] -= paid;
        purses[debt.To] += paid - tax;
        taxes += tax;
        return new MergedMoneyFlow { fromId = debt.From, toId = debt.To, beforeTax = paid, tax = tax, afterTax = paid - tax };
    })];

    public void BreakOff(bool withEnergy) { }

    public long Offer(IReadOnlyCollection<string> players, long most) => Math.Min(most, players.Min(MoneyOf));

    public BetMoneyFlow[] Stake(IReadOnlyCollection<string> players, long amount) => amount <= 0 ? [] : [.. players.Select(player =>
    {
        purses[player] -= amount;
        pot += amount;
        return new BetMoneyFlow { fromId = player, toId = PotId, beforeTax = amount, afterTax = amount, netAmount = purses[player], potAmount = pot };
    })];

    public BetMoneyFlow PayPot(string winner)
    {
        var won = pot;
        pot = 0;
        purses[winner] += won;
        return new BetMoneyFlow { fromId = PotId, toId = winner, beforeTax = won, afterTax = won, netAmount = purses[winner] };
    }

    public MatchResult Close(TableSettings table, ScoreboardData scoreboard, IEnumerable<Debt> debts)
    {
        Matches++;
        return new MatchResult(Pay(table, debts), [], []);
    }

    /// <summary>Written down at once: the next deal clears the table's notes.</summary>
    public void Record(MatchRecord match) => Records.Enqueue(match with { Dealt = match.Dealt.ToDictionary(), Penalties = [.. match.Penalties], Data = JToken.Parse(WireJson.Write(match.Data)) });

    UserWallet WalletOf(string player) => new() { gold = MoneyOf(player), silver = MoneyOf(player) };
}
