/*
 * Purchases add to a score, the score sets a tier, and each purchase that leaves the player with a
 * tier adds days to the card. AddPurchase stores all three and notifies the player. State lists
 * the rewards open to the tier and derives each status from the saved claim days and from whether
 * the card is still active. Claim gives those that State calls claimable, so the rules for
 * claiming live in State alone.
 */
namespace Tolvix.Server;

/// <summary>The VIP card: money spent at the store raises its tier and lengthens its life.</summary>
static class Vip
{
    const string Feature = "vip";
    const long MoneyForPoint = 1000;
    const long DaysForPurchase = 30;

    sealed class Claims
    {
        /// <summary>The service's day on which a reward was claimed last, by reward.</summary>
        public Dictionary<string, long> Days = [];
    }

    /// <summary>
    /// The tier stays stored after the card runs out, so it has to be checked together with the end
    /// time.
    /// </summary>
    public static bool IsActive(Work work, Player player) => player.Vip >= 1 && player.VipUntil > work.Now;

    public static bool IsActive(Work work) => IsActive(work, Player.Find(work, work.User));

    public static VIPResponse State(Work work, VIPRequest _) => State(work);

    /// <summary>Rewards that were claimed before are passed over.</summary>
    public static VIPResponse Claim(Work work, VIPClaim request)
    {
        var claims = work.Load<Claims>(Feature);
        // Statuses are settled before the first reward is given, and each name occurs once in the
        // list, so an id repeated in the request gives its reward once.
        foreach (var reward in State(work).rewards!.Where(reward => request.ids?.Contains(reward.id) == true && reward.status == VipRewardStatus.claimable))
        {
            Items.Give(work, work.User, reward.items!);
            claims.Days[reward.id!] = Times.DayOf(work.Now);
        }
        // It has to be saved before State, which loads the claims again for the answer.
        work.Save(Feature, claims);
        return State(work);
    }

    /// <param name="money">What was paid, in VND.</param>
    public static void AddPurchase(Work work, long money)
    {
        var player = Player.Find(work, work.User);
        // The division rounds down for each purchase: 25,900 gives 25 points.
        var score = work.Db.Value<long>($"select vipScore from player where id = {player.Id}") + money / MoneyForPoint;
        // The last row within the score wins, so records must ascend by FromScore. Below the first
        // threshold the tier is 0.
        var tier = work.Tables.Get<ConfigVip>().Records.LastOrDefault(record => record.FromScore <= score)?.Id ?? 0;
        // Days are added to the later of the present end and now: with 10 days left it becomes 40,
        // and a lapsed card gets 30 from today.
        var until = tier == 0 ? 0 : Math.Max(player.VipUntil, work.Now) + DaysForPurchase * Times.Day;
        work.Db.Run($"update player set vipScore = {score}, vip = {tier}, vipUntil = {until} where id = {player.Id}");
        if (tier > 0) work.Notify(player.Id, SocketNotificationType.UserVIP, new NotificationUserVipPayload { configVipId = tier, type = tier > player.Vip ? "VIP_UP" : "VIP_EXTEND" });
    }

    static VIPResponse State(Work work)
    {
        var player = Player.Find(work, work.User);
        var claims = work.Load<Claims>(Feature);
        var active = IsActive(work, player);
        // Rewards of type VIP_UP are listed for all tiers up to the player's, the others for the
        // current tier only.
        var today = Times.DayOf(work.Now);
        // A reward of several items is several rows under one name.
        var rewards = work.Tables.Get<ConfigVipReward>().Records
            .Where(row => row.RewardType == VipRewardType.VIP_UP ? row.ConfigVipId <= player.Vip : row.ConfigVipId == player.Vip)
            .GroupBy(row => row.RefName)
            .Select(rows =>
            {
                var first = rows.First();
                // For VIP_UP any earlier claim counts, so it is given once. Other rewards compare
                // the day and open again tomorrow.
                var claimed = claims.Days.TryGetValue(rows.Key, out var day) && (first.RewardType == VipRewardType.VIP_UP || day == today);
                return new VipRewardItem
                {
                    id = rows.Key,
                    configVipId = first.ConfigVipId,
                    type = first.RewardType,
                    status = claimed ? VipRewardStatus.claimed : active ? VipRewardStatus.claimable : VipRewardStatus.expired,
                    items = [.. rows.Select(row => new ApiItem { id = row.ItemId, quantity = row.ItemQuantity })],
                };
            });
        return new VIPResponse
        {
            id = player.Id,
            userId = player.Id,
            configVipId = player.Vip,
            currentScore = work.Db.Value<long>($"select vipScore from player where id = {player.Id}"),
            expireTime = player.VipUntil,
            rewards = [.. rewards],
        };
    }
}
