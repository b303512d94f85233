namespace Tolvix.Game;

/// <summary>The gift for the friend of that number.</summary>
public sealed class UICellReferralData(InviteStatusResponse status, InviteStatusConfig config, int index)
{
    /// <summary>The gift was pressed.</summary>
    public Action<UICellReferralData>? onCellClick;

    public readonly IItem[] rewards = config.link_account?.items ?? [];

    /// <summary>The friend has come, and the gift is still there.</summary>
    public readonly bool isClaimable = index < status.rewards_count && index >= status.claimed_count;

    /// <summary>So many friends have not come yet.</summary>
    public readonly bool isLock = index >= status.rewards_count;

    /// <summary>For the latest friend who came.</summary>
    public readonly bool isCurrent = index + 1 == status.rewards_count;

    public readonly int index = index;

    public readonly InviteStatusConfig config = config;

    public static UICellReferralData[] All(InviteStatusResponse? status, Action<UICellReferralData> onCellClick) =>
        [.. (status?.config_rewards ?? []).Select((config, index) => new UICellReferralData(status!, config, index) { onCellClick = onCellClick })];
}
