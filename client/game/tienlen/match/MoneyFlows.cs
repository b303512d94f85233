/*
 * Replays money transfers as running balances per player: a flow first credits its receiver with
 * the after-tax amount, then debits its payer with the before-tax amount, and a player's balance
 * starts from the wallet in the profile.
 */
namespace Tolvix.Game;

public static class MoneyFlows
{
    /// <summary>What flows do to each player, with the balances after every step. Players without a profile are left out.</summary>
    public static Dictionary<string, ItemChangeGroup> ToItemChanges(IEnumerable<IMoneyFlow>? flows, int itemId, Func<string, IPublicProfile?> profileOf)
    {
        var groups = new Dictionary<string, ItemChangeGroup>();
        foreach (var flow in flows ?? [])
        {
            Add(flow.ToId, flow.AfterTax, flow.FromId);
            Add(flow.FromId, -flow.BeforeTax, flow.FromId);
        }
        return groups;

        void Add(string? userId, long delta, string? source)
        {
            if (string.IsNullOrEmpty(userId)) return;
            if (!groups.TryGetValue(userId, out var group))
            {
                if (profileOf(userId) is not { } profile) return;
                var balance = itemId == ItemIds.Silver ? profile.Wallet?.silver : profile.Wallet?.gold;
                groups[userId] = group = new() { CurrentQuantity = balance ?? 0 };
            }
            // From a balance of 100, deltas of -150 and then +30 record balances of 0 and 30: the
            // balance stops at zero, while the recorded delta stays whole.
            group.CurrentQuantity = Math.Max(0, group.CurrentQuantity + delta);
            group.Changes.Add(new ItemChangeDefault(itemId, group.CurrentQuantity, delta, userId, source ?? ""));
        }
    }
}
