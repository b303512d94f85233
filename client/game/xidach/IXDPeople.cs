namespace Tolvix.Game;

/// <summary>What a table needs to know of people outside it, and tells about them.</summary>
public interface IXDPeople
{
    /// <summary>What the user may bet with.</summary>
    long Gold { get; }

    /// <summary>In the order of the ids; null for whoever has none.</summary>
    AsyncAction<IPublicProfile?[]> GetProfiles(params string[] userIds);

    /// <summary>A game has changed the player's money.</summary>
    void OnSettled(IXDPlayerData player);
}

/// <summary>The account and the profiles that all screens share.</summary>
sealed class XDPeople : IXDPeople
{
    public long Gold => AccountData.I.Gold;

    public AsyncAction<IPublicProfile?[]> GetProfiles(params string[] userIds) => PublicProfileCache.LightApiUsers.TryGetAsync(userIds);

    public void OnSettled(IXDPlayerData player)
    {
        if (player.Profile?.Wallet is not { } wallet) return;
        PublicProfileCache.UpdateProfileWalletCache(player.Id, wallet);
        if (!player.IsMainPlayer) return;
        AccountData.I.SetGold(wallet.gold, true);
        AccountData.I.MarkDirty();
    }
}
