using static Tolvix.Protocol.TLMN2Modals;

namespace Tolvix.Game;

public partial class TLMN2TableData
{
    /// <summary>Money moves only on the table: in a replay, and where points are played for.</summary>
    bool IsOnlyShown => Settings.IsReplay || Settings.IsTourney();

    public void UpdateWalletCache()
    {
        if (Settings.IsReplay) return;
        foreach (var player in Source.players!.Values)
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
        else foreach (var flow in (dealt.satphat?.potPassiveMoneyFlows ?? []).Where(static flow => flow.toId == PotId))
        {
            if (Find(flow.fromId)?.Profile?.Wallet is { } shown) shown.gold = flow.netAmount;
            if (flow.fromId == AccountData.I.UserId) AccountData.I.SetGold(flow.netAmount, true);
            PublicProfileCache.UpdateProfileGoldCache(flow.fromId, flow.netAmount);
        }
        var stamina = Settings.Category switch { TLMN2Category.Ranked => StaminaData.Ranked, TLMN2Category.SatPhat => StaminaData.SatPhat, _ => null };
        if (stamina != null && MainPlayer != null) StaminaData.I.SetStamina(stamina, MainPlayer.Stamina);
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
