using static Tolvix.Protocol.TLMN2Modals;

namespace Tolvix.Server;

/// <summary>Five matches of two players for one pot. Everybody pays into it before each match, and they bet before the last one.</summary>
sealed class PotSeries
{
    public const int LastMatch = 4;

    public string Id { get; } = Guid.NewGuid().ToString("N");

    /// <summary>The present match, from 0.</summary>
    public int Match { get; set; }

    public long Pot { get; set; }

    public bool IsClaimed { get; set; }

    /// <summary>What was paid at the last deal, and what the pot has paid out.</summary>
    public List<BetMoneyFlow> Passive { get; } = [];

    /// <summary>What was bet.</summary>
    public List<BetMoneyFlow> Active { get; } = [];

    public Betting? Betting { get; set; }

    /// <summary>The matches that have ended, as replays read them.</summary>
    public List<object> Recorded { get; } = [];

    /// <summary>All money that has moved.</summary>
    public List<MergedMoneyFlow> Flows { get; } = [];

    public GameEndData? LastEnd { get; set; }
}

/// <summary>Two players bet: each answer goes along, goes higher, or gives the pot away. Amounts are totals.</summary>
sealed class Betting(string first, string second, long least, long most)
{
    const int MostRaises = 4;

    readonly Dictionary<string, long> totals = new() { [first] = 0, [second] = 0 };

    public string Actor { get; private set; } = first;

    public string? Folded { get; private set; }

    public bool IsOver { get; private set; }

    public long Least { get; } = Math.Min(least, most);

    public long Most { get; } = most;

    public List<SatPhatPockerBetHistoryItem> History { get; } = [];

    public IReadOnlyDictionary<string, long> Totals => totals;

    /// <summary>What has to be answered; 0 for who begins.</summary>
    public long ToAnswer => totals.Values.Max();

    public string[] Allowed => ToAnswer == 0
        ? [TLMN2BetAction.Bet, TLMN2BetAction.Raise, TLMN2BetAction.AllIn, TLMN2BetAction.Fold]
        : ToAnswer < Most && History.Count < MostRaises ? [TLMN2BetAction.Call, TLMN2BetAction.Raise, TLMN2BetAction.AllIn, TLMN2BetAction.Fold] : [TLMN2BetAction.Call, TLMN2BetAction.Fold];

    public void Act(string player, string? action, long amount, long start, long end)
    {
        if (IsOver || player != Actor) throw new Refusal("error.not_your_turn", "It isn't your bet.");
        var allowed = Allowed;
        // Who has to put in everything to go along does just that.
        if (action == TLMN2BetAction.AllIn && ToAnswer == Most) action = TLMN2BetAction.Call;
        if (!allowed.Contains(action)) throw new Refusal("error.bet_not_allowed", "You can't bet like that now.");
        var total = action switch
        {
            TLMN2BetAction.Fold => totals[player],
            TLMN2BetAction.Call => ToAnswer,
            TLMN2BetAction.Bet => Least,
            TLMN2BetAction.AllIn => Most,
            _ => Math.Min(amount, Most),
        };
        if (action == TLMN2BetAction.Raise && total <= Math.Max(ToAnswer, Least - 1)) throw new Refusal("error.bet_too_low", "That is no raise.");
        totals[player] = total;
        History.Add(new SatPhatPockerBetHistoryItem
        {
            playerId = player, startTimestamp = start, endTimestamp = end, action = action, allowActions = allowed,
            amount = action == TLMN2BetAction.Fold ? 0 : total, total = total,
        });
        if (action == TLMN2BetAction.Fold) Folded = player;
        IsOver = action is TLMN2BetAction.Fold or TLMN2BetAction.Call;
        Actor = totals.Keys.Single(other => other != player);
    }
}
