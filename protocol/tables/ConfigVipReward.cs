/*
 * Groups the VIP rewards by tier at the first look-up and answers from that dictionary until
 * DropLookups clears it.
 */
using System.Diagnostics.CodeAnalysis;

namespace Tolvix.Protocol;

/// <summary>
/// The required column is ItemId: a row without one joins the record above, whose fields are read
/// from its first row only.
/// </summary>
public sealed class ConfigVipReward() : CsvConfigBase<ConfigVipRewardRecord>(headerRowCount: 1, requiredColumn: 6, isProtected: true)
{
    Dictionary<int, RewardList>? map;

    /// <summary>The rewards of one tier.</summary>
    public bool TryGetRewards(int configVipId, [MaybeNullWhen(false)] out RewardList output)
    {
        // Within a tier the rewards keep the order of the file. A tier without rewards has no
        // entry, so the look-up gives false and null. Callers share the lists.
        map ??= Records.GroupBy(static record => record.ConfigVipId)
            .ToDictionary(static tier => tier.Key, static tier => new RewardList { ConfigVipId = tier.Key, Rewards = [.. tier] });
        return map.TryGetValue(configVipId, out output);
    }

    protected override void DropLookups() => map = null;
}

public sealed class RewardList
{
    public int ConfigVipId;
    public List<ConfigVipRewardRecord> Rewards = [];
}

public sealed class ConfigVipRewardRecord : CsvConfigRow
{
    [Column(0)] public int Id;
    [Column(1)] public string RefName = "";
    [Column(2)] public int ConfigVipId;
    /// <summary>A <see cref="VipRewardType"/>.</summary>
    [Column(3)] public string RewardType = "";
    [Column(4)] public string RefItemName = "";
    [Column(5)] public long ItemQuantity;
    [Column(6)] public int ItemId;
    [Column(7)] public int ParentId;
}
