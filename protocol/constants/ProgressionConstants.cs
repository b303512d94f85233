/*
 * Lists the words for quests, the lucky wheel, the battle pass and VIP rewards, all matched as
 * exact strings. Where nameof supplies the value, renaming the member changes the string too.
 */
namespace Tolvix.Protocol;

public static class QuestStatus
{
    public const string Active = "active";
    public const string Completed = "completed";
    /// <summary>
    /// Finishing and collecting are separate states: "completed" is not yet "claimed".
    /// </summary>
    public const string Claimed = "claimed";
}

public static class QuestCategory
{
    public const string Daily = "daily";
    public const string LifeTime = "lifetime";
    public const string Tourney = "tourney";
}

public static class LuckyWheelType
{
    public const string NORMAL = "normal";
    public const string PREMIUM = "premium";
}

public static class BattlePassType
{
    public const string Normal = "normal";
    public const string Premium = "premium";
}

public static class VipRewardType
{
    public const string NONE = nameof(NONE);
    public const string VIP_UP = nameof(VIP_UP);
    public const string VIP_DAILY = nameof(VIP_DAILY);
    public const string VIP_DAILY_TICKET = nameof(VIP_DAILY_TICKET);
}

public static class VipRewardStatus
{
    /// <summary>
    /// The lower-case member names are deliberate in effect: nameof turns them directly into the
    /// values.
    /// </summary>
    public const string expired = nameof(expired);
    public const string claimable = nameof(claimable);
    public const string claimed = nameof(claimed);
}
