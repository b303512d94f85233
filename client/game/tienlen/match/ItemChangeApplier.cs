namespace Tolvix.Game;

/// <summary>
/// Gives one player what a match brought, in the profile that the table shows, in everybody's copy of it, and in the account when it is
/// the signed-in user. Only money and experience count.
/// </summary>
public class ItemChangeApplier
{
    readonly Dictionary<int, long> data = [];
    readonly string? owner;

    /// <summary>Whether the values are to be added; otherwise they are the new balances.</summary>
    readonly bool isAdding;

    protected ItemChangeApplier(string? owner, IEnumerable<IItem> items, bool isAdding)
    {
        (this.owner, this.isAdding) = (owner, isAdding);
        foreach (var item in items)
            data[item.GetId()] = item.GetQuantity() + (isAdding ? data.GetValueOrDefault(item.GetId()) : 0);
    }

    /// <param name="isReplay">Changes nothing but the given profile.</param>
    public static ItemChangeApplier FromItemChanges(string? ownerId, IItemChange[]? itemChanges, bool isReplay) => Make(ownerId, itemChanges, false, isReplay);

    /// <inheritdoc cref="FromItemChanges"/>
    public static ItemChangeApplier FromItems(string? ownerId, IItem[]? items, bool isReplay) => Make(ownerId, items, true, isReplay);

    /// <summary>The rank has its own way.</summary>
    public void ApplyChanges_Exclusive_Elo(IPublicProfile profile)
    {
        if (string.IsNullOrEmpty(owner) || owner == SocketMessage.SYS || owner != profile.UserId) return;
        if (profile.Wallet is { } wallet)
        {
            wallet.gold = Renew(ItemIds.Gold, wallet.gold);
            wallet.silver = Renew(ItemIds.Silver, wallet.silver);
            wallet.exp = Renew(ItemIds.Exp, wallet.exp);
        }
        UpdateCache(profile);
    }

    protected virtual void UpdateCache(IPublicProfile profile)
    {
        PublicProfileCache.UpdateProfileCache(profile);
        var account = AccountData.I;
        if (profile.UserId == account.UserId)
        {
            if (data.ContainsKey(ItemIds.Gold)) account.SetGold(Renew(ItemIds.Gold, account.Gold), false);
            if (data.ContainsKey(ItemIds.Silver)) account.SetSilver(Renew(ItemIds.Silver, account.Silver), false);
            if (data.ContainsKey(ItemIds.Exp)) LevelData.I.MarkDirty();
        }
        PublicProfileCache.UpdateMyCache();
    }

    static ItemChangeApplier Make(string? ownerId, IItem[]? items, bool isAdding, bool isReplay) =>
        isReplay ? new ReplayItemChangeApplier(ownerId, items ?? [], isAdding) : new ItemChangeApplier(ownerId, items ?? [], isAdding);

    long Renew(int itemId, long current) => data.TryGetValue(itemId, out var value) ? isAdding ? current + value : value : current;

    sealed class ReplayItemChangeApplier(string? owner, IEnumerable<IItem> items, bool isAdding) : ItemChangeApplier(owner, items, isAdding)
    {
        protected override void UpdateCache(IPublicProfile profile) { }
    }
}
