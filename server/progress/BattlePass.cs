/*
 * Keeps each player's progress through a monthly pass and pays its gifts. Points come in through
 * AddPoints, ClaimForVideo or BuyLevel and only add to a running total; which levels are open is
 * worked out from that total each time, not stored. Claim and ClaimSpecial check the total, mark
 * the gift as taken, save and then pay. Every path reads through Read, which swaps last month's
 * progress for an empty one, so the ticket, the points and the taken gifts all end with the month.
 */
namespace Tolvix.Server;

/// <summary>
/// The season pass, a calendar month. Points lead from level to level; each has a gift for everybody and one for those who
/// bought the season's ticket. What is collected beyond the last level buys special gifts.
/// </summary>
static class BattlePass
{
    /// <summary>The ticket as an item. It counts for the season in which it is bought.</summary>
    public const int Ticket = 70;

    const string Feature = "battlePass";
    /// <summary>
    /// Level n alone takes 100 + 15 * (n - 1) points: 100, 115, 130 and so on up to 535. Level 3 is
    /// therefore reached at 345 points in total and level 30 at 9,525.
    /// </summary>
    const int Levels = 30;
    const int SpecialCost = 500;
    const int MostSpecials = 10;
    const int VoraForLevel = 20;

    /// <summary>So long before the end levels can't be bought any more.</summary>
    const long ClosedBeforeEnd = 30 * Times.Minute;

    /// <summary>
    /// The row repeats over the levels: level 7 has index (7 - 1) % 6 = 0 and gives the first gift
    /// again.
    /// </summary>
    static readonly (int Item, long Quantity)[] free =
    [
        (ItemIds.Gold, 10_000), (ItemIds.Egg, 1), (ItemIds.Gold, 15_000), (ItemIds.Silver, 5_000), (ItemIds.Hammer, 1), (ItemIds.Gold, 20_000),
    ];

    /// <summary>
    /// Repeats every five levels, and a level with clothes uses up its turn. Levels 3, 8, 13 and 18
    /// all fall on the three hammers, so those are given only at levels 23 and 28.
    /// </summary>
    static readonly (int Item, long Quantity)[] premium =
    [
        (ItemIds.Vora, 10), (ItemIds.Gold, 30_000), (ItemIds.Hammer, 3), (ItemIds.Vora, 15), (ItemIds.HammerVIP, 1),
    ];

    /// <summary>The season's clothes and its frame, by level. They take the place of the usual gift.</summary>
    static readonly Dictionary<int, int> clothes = new() { [3] = 1060022, [8] = 1010090, [13] = 1060041, [18] = 1100021, [24] = 1010081, [30] = 1060042 };

    /// <summary>
    /// ClaimSpecial and Describe put these very objects into their answers, so nothing may change
    /// them after they are made.
    /// </summary>
    static readonly BattlePassRewardItem[][] specials =
    [
        [Gift(ItemIds.Gold, 100_000)], [Gift(ItemIds.Vora, 15)], [Gift(ItemIds.Egg, 3), Gift(ItemIds.Hammer, 3)], [Gift(ItemIds.HammerVIP, 2)],
    ];

    sealed class Progress
    {
        public long Season;
        /// <summary>
        /// Exp is the total since the season began, not the points within a level, and claiming a
        /// gift spends none of it.
        /// </summary>
        public int Exp, Specials;
        public bool HasTicket;

        /// <summary>The levels whose gifts were taken, by track.</summary>
        public HashSet<int> Normal = [], Premium = [];
    }

    public static BattlePassResponse Show(Work work, BattlePassRequest _) => Describe(work, Read(work, work.User));

    public static BattlePassRewardItem[] Claim(Work work, BattlePassClaimRequest request)
    {
        var progress = Read(work, work.User);
        if (request.level is < 1 or > Levels) throw new Refusal("BATTLE_PASS_LEVEL_NOT_FOUND", "There is no such level.");
        var isFree = request.type == BattlePassType.Normal;
        if (!isFree && request.type != BattlePassType.Premium) throw Refusal.BadInput("There is no such track.");
        if (!isFree && !progress.HasTicket) throw new Refusal("BATTLE_PASS_TICKET_IS_NOT_ACTIVE", "That is for those who have the season's ticket.");
        if (progress.Exp < Needed(request.level)) throw new Refusal("BATTLE_PASS_LEVEL_NOT_CLAIMABLE", "You haven't reached that level yet.");
        // Add both checks and marks, so it comes after all other refusals; each track has its own
        // set, and a level can be claimed once in each.
        if (!(isFree ? progress.Normal : progress.Premium).Add(request.level)) throw new Refusal("BATTLE_PASS_LEVEL_CLAIMED", "You have that gift already.");
        work.Save(Feature, progress);
        BattlePassRewardItem[] gifts = [isFree ? FreeGift(request.level) : PremiumGift(request.level)];
        Items.Give(work, work.User, gifts);
        return gifts;
    }

    public static BattlePassRewardItem[] ClaimSpecial(Work work, BattlePassClaimSpecialRequest _)
    {
        var progress = Read(work, work.User);
        if (!progress.HasTicket) throw new Refusal("BATTLE_PASS_TICKET_IS_NOT_ACTIVE", "That is for those who have the season's ticket.");
        if (progress.Specials >= MostSpecials) throw new Refusal("BATTLE_PASS_MAX_CLAIMABLE_REACHED", "You have all special gifts.");
        // Points aren't deducted, so each special gift raises the bar by 500 instead: the first
        // needs 9,525 + 500 = 10,025 points, the tenth 14,525.
        if (progress.Exp < Needed(Levels) + (progress.Specials + 1) * SpecialCost) throw new Refusal("BATTLE_PASS_NOT_ENOUGH_SPECIAL_POINTS", "You need more points.");
        progress.Specials++;
        work.Save(Feature, progress);
        // Drawn evenly from all the sets, so the same one can come up again.
        var gifts = specials[work.Random.Next(specials.Length)];
        Items.Give(work, work.User, gifts);
        return gifts;
    }

    /// <summary>Points for a video.</summary>
    public static BattlePassResponse ClaimForVideo(Work work, BattlePassClaimExpRequest request)
    {
        AdTickets.Redeem(work, AdTicketType.DailyBattlePass, request.ad_ticket_id);
        // Video can't be null here: without a row for this kind nothing remains to redeem, and
        // Redeem has already refused.
        AddPoints(work, work.User, Video(work)!.Amount);
        return Describe(work, Read(work, work.User));
    }

    /// <summary>Buys what is missing to the next level.</summary>
    public static BattlePassResponse BuyLevel(Work work, BattlePassBuyPointsRequest _)
    {
        var progress = Read(work, work.User);
        // The lowest level still out of reach. Levels start at 1, so the default of 0 can only
        // mean that all are reached.
        var next = Enumerable.Range(1, Levels).FirstOrDefault(level => Needed(level) > progress.Exp);
        if (next == 0) throw new Refusal("BATTLE_PASS_LEVEL_NOT_FOUND", "You have reached the last level.");
        if (work.Now >= Times.MonthOf(work.Now).End - ClosedBeforeEnd) throw new Refusal("BATTLE_PASS_LEVELS_CLOSED", "The season is nearly over.");
        Items.Take(work, work.User, ItemIds.Vora, VoraForLevel);
        // Lifts the total exactly to the next level, for the same price however little is missing.
        // At 150 points level 2 is next, so the total becomes 215 and 65 points are bought.
        progress.Exp = Needed(next);
        work.Save(Feature, progress);
        return Describe(work, progress);
    }

    public static void AddPoints(Work work, string player, long points)
    {
        var progress = Read(work, player);
        // The sum is made as a long and capped before the cast, so a large gift of points can't
        // turn the int negative.
        progress.Exp = (int)Math.Min(int.MaxValue / 2, progress.Exp + points);
        // Saved under the given player, who needn't be work.User.
        work.Save(player, Feature, progress);
    }

    public static void Activate(Work work, string player)
    {
        var progress = Read(work, player);
        progress.HasTicket = true;
        work.Save(player, Feature, progress);
    }

    static Progress Read(Work work, string player)
    {
        var season = Times.MonthOf(work.Now).Number;
        var progress = work.Load<Progress>(player, Feature);
        // The fresh progress isn't saved here; last month's stays stored until a caller saves
        // something.
        return progress.Season == season ? progress : new Progress { Season = season };
    }

    /// <summary>What a level alone takes.</summary>
    static int Step(int level) => 100 + 15 * (level - 1);

    /// <summary>What it takes from the start of the season.</summary>
    static int Needed(int level) => Enumerable.Range(1, level).Sum(Step);

    static ConfigAdsRecord? Video(Work work) => work.Tables.Get<ConfigAds>().Records.FirstOrDefault(static row => row.Description == AdTicketType.DailyBattlePass);

    static BattlePassRewardItem Gift(int item, long quantity) => new() { item_id = item, item_quantity = quantity };

    static BattlePassRewardItem FreeGift(int level) => Gift(free[(level - 1) % free.Length].Item, free[(level - 1) % free.Length].Quantity);

    static BattlePassRewardItem PremiumGift(int level) =>
        clothes.TryGetValue(level, out var skin) ? Gift(skin, 1) : Gift(premium[(level - 1) % premium.Length].Item, premium[(level - 1) % premium.Length].Quantity);

    static BattlePassResponse Describe(Work work, Progress progress)
    {
        // The time left for buying levels is counted to 30 minutes before the end, so it is
        // negative in the last half hour. In the same answer is_vip tells of the season's ticket,
        // not of an active VIP.
        var (_, start, end) = Times.MonthOf(work.Now);
        return new BattlePassResponse
        {
            total_exp = progress.Exp, is_vip = progress.HasTicket,
            start_at = Times.Text(start), end_at = Times.Text(end), remaining_ms = end - work.Now, complete_now_remaining_ms = end - ClosedBeforeEnd - work.Now,
            levels = [.. Enumerable.Range(1, Levels).Select(level =>
            {
                var missing = Math.Max(0, Needed(level) - progress.Exp);
                return new BattlePassLevelResponse
                {
                    level = level, exp_required = Step(level), remaining_exp = missing,
                    normal_rewards = Reward(FreeGift(level), progress.Normal.Contains(level), missing == 0),
                    premium_rewards = Reward(PremiumGift(level), progress.Premium.Contains(level), missing == 0 && progress.HasTicket),
                };
            })],
            special_rewards_item_cost = SpecialCost, special_rewards_item_id = ItemIds.HiddenBoxPurple, special_rewards_json = specials,
            special_rewards_max_claims = MostSpecials, remaining_special_claims = MostSpecials - progress.Specials,
            max_ads_claim = Video(work)?.LimitTimes ?? 0, complete_now_vora_required = VoraForLevel,
        };

        static BattlePassLevelReward Reward(BattlePassRewardItem gift, bool isClaimed, bool isOpen) => new() { items = [gift], claimed = isClaimed, claimable = isOpen && !isClaimed };
    }
}
