using static Tolvix.Protocol.TLMN2Modals;

namespace Tolvix.Game;

public partial class TLMN2TableData
{
    /// <summary>Money moves only on the table: in a replay, and where points are played for.</summary>
    bool IsOnlyShown => Settings.IsReplay || Settings.IsTourney();

    public void UpdateWalletCache()
    {
        if (!Settings.IsReplay) TakeWallets(Source.players!.Values);
    }

    /// <summary>What is known of the others may be from before a match that the user has missed.</summary>
    public void UpdateOthersWallets() => TakeOthersWallets(Source.players!.Values);

    void TakeOthersWallets(IEnumerable<PlayerData> players)
    {
        if (!IsOnlyShown) TakeWallets(players.Where(static player => player.id != AccountData.I.UserId));
    }

    void TakeWallets(IEnumerable<PlayerData> players)
    {
        foreach (var player in players)
        {
            if (player.wallet is not { } wallet) continue;
            if (player.Profile?.Wallet is { } shown) (shown.gold, shown.vora, shown.silver) = (wallet.gold, wallet.vora, wallet.silver);
            if (IsOnlyShown) continue;
            if (player.id == AccountData.I.UserId) AccountData.I.SetWallet(wallet);
            PublicProfileCache.UpdateProfileWalletCache(player.id, wallet);
        }
    }

    /// <summary>What the deal has cost. Into a pot the money is seen to go, so the balances change only by that until then.</summary>
    void ShowStakes(TableData dealt)
    {
        if (Settings.IsReplay) return;
        if (Settings.Category != TLMN2Category.SatPhat) UpdateWalletCache();
        else CountPot((dealt.satphat?.potPassiveMoneyFlows ?? []).Where(static flow => flow.toId == PotId));
        var stamina = Settings.Category switch { TLMN2Category.Ranked => StaminaData.Ranked, TLMN2Category.SatPhat => StaminaData.SatPhat, _ => null };
        if (stamina != null && MainPlayer != null) StaminaData.I.SetStamina(stamina, MainPlayer.Stamina);
    }

    /// <summary>What the pot was worth belongs to somebody.</summary>
    void CountPayout() => CountPot((Source.satphat?.potPassiveMoneyFlows ?? []).Where(static flow => flow.fromId == PotId));

    /// <summary>Flows to and from the pot say what the player has afterwards.</summary>
    void CountPot(IEnumerable<BetMoneyFlow> flows)
    {
        foreach (var flow in flows)
        {
            var player = flow.fromId == PotId ? flow.toId : flow.fromId;
            if (Find(player)?.Profile?.Wallet is { } shown) shown.gold = flow.netAmount;
            if (IsOnlyShown) continue;
            if (player == AccountData.I.UserId) AccountData.I.SetGold(flow.netAmount, true);
            PublicProfileCache.UpdateProfileGoldCache(player, flow.netAmount);
        }
    }

    void ApplyMoney(Dictionary<string, ItemChangeGroup> changes)
    {
        foreach (var (userId, group) in changes)
            if (Find(userId)?.Profile is { } profile)
                ItemChangeApplier.FromItemChanges(userId, [.. group.Changes], IsOnlyShown).ApplyChanges_Exclusive_Elo(profile);
    }

    void ApplyPlayerRewards(ITLMN2PlayerData player, IItem[] items)
    {
        if (items.Length == 0 || player is not { Id: { } id, Profile: { } profile }) return;
        ItemChangeApplier.FromItems(id, items, IsOnlyShown).ApplyChanges_Exclusive_Elo(profile);
        // Experience is real everywhere.
        if (Settings.IsTourney() && id == AccountData.I.UserId) LevelData.I.MarkDirty();
    }
}
