/*
 * Pays three kinds of daily gifts, with the calendar week and the day's count of video gifts
 * stored apart. The calendar goes through ThisWeek, which opens a new seven-day run when the old
 * one is over, and Claim pays its earliest unclaimed day. The video row is paid strictly in order,
 * so a single count says which gifts are taken and which is next. AdTickets.Redeem guards what a
 * video pays for and is called before anything is given.
 */
namespace Tolvix.Server;

/// <summary>What waits for a player each day: the login calendar, the kit, and the row of gifts for videos.</summary>
static class DailyGifts
{
    const string Calendar = "calendar";
    const string Videos = "videoGifts";

    /// <summary>A week of the login calendar.</summary>
    static readonly UserDailyItem[] Week =
    [
        new() { id = ItemIds.Gold, quantity = 10_000 }, new() { id = ItemIds.Gold, quantity = 15_000 },
        new() { id = ItemIds.Vora, quantity = 2 }, new() { id = ItemIds.Gold, quantity = 25_000 },
        new() { id = ItemIds.Gold, quantity = 35_000 }, new() { id = ItemIds.Vora, quantity = 3 },
        new() { id = ItemIds.Vora, quantity = 10 },
    ];

    /// <summary>The first gift of the row is free.</summary>
    static readonly ApiItemV2[] Row =
    [
        new() { item_id = ItemIds.Gold, item_quantity = 5_000 }, new() { item_id = ItemIds.Gold, item_quantity = 10_000 },
        new() { item_id = ItemIds.Hammer, item_quantity = 1 }, new() { item_id = ItemIds.Gold, item_quantity = 15_000 },
        new() { item_id = ItemIds.Silver, item_quantity = 20_000 }, new() { item_id = ItemIds.Egg, item_quantity = 1 },
        new() { item_id = ItemIds.Gold, item_quantity = 30_000 }, new() { item_id = ItemIds.Vora, item_quantity = 3 },
    ];

    /// <summary>
    /// Claimed and Given share an index: the day's distance from FirstDay, from 0 to 6.
    /// </summary>
    sealed class Progress
    {
        public long FirstDay;
        public bool[] Claimed = [];

        /// <summary>What was given for the days that are claimed.</summary>
        public Dictionary<int, UserDailyItem[]> Given = [];
    }

    sealed class Taken
    {
        public long Day;
        public int Count;
    }

    public static UserDailyReward Show(Work work, DailyRewardsRequest _) => Describe(work, ThisWeek(work));

    /// <summary>Pays the earliest open day, twice for a video or an active VIP. The answer says what was given.</summary>
    public static UserDailyReward Claim(Work work, DailyRewardClaimRequest request)
    {
        var week = ThisWeek(work);
        // ThisWeek replaces a run of seven days or more, so this stays below 7.
        var today = (int)(Times.DayOf(work.Now) - week.FirstDay);
        // Missed days can be made up one claim at a time. If only the first day is claimed and
        // today is 2, the claims pay days 1 and 2; then 3 is open, which is later than today, and
        // is refused.
        var open = Array.IndexOf(week.Claimed, false);
        if (open < 0 || open > today) throw new Refusal("DAILY_LOGIN_CLAIM_ALREADY", "Come back tomorrow.");
        var doubled = Vip.IsActive(work);
        // A VIP's gift is doubled already, so a ticket sent along isn't used up and doesn't double
        // it again.
        if (!doubled && !string.IsNullOrEmpty(request.adTicketId))
        {
            AdTickets.Redeem(work, AdTicketType.DailyReward, request.adTicketId);
            doubled = true;
        }
        // The gift is stored as it was paid, so the calendar still shows the right amounts when
        // the player's VIP or cards change later.
        week.Given[open] = GiftOf(work, open, doubled);
        Items.Give(work, work.User, week.Given[open]);
        week.Claimed[open] = true;
        work.Save(Calendar, week);
        return Describe(work, week);
    }

    public static ClaimDailyKitResponse ClaimKit(Work work, ClaimDailyKit request)
    {
        AdTickets.Redeem(work, AdTicketType.DailyKit, request.adTicketId);
        // First finds a row, since Redeem refuses a kind that the table lacks.
        var kit = work.Tables.Get<ConfigAds>().Records.First(row => row.Description == AdTicketType.DailyKit);
        ApiItem[] gifts = [new() { id = kit.ItemId, quantity = kit.Amount }];
        Items.Give(work, work.User, gifts);
        return new ClaimDailyKitResponse { id = Guid.NewGuid().ToString("N"), userId = work.User, items = gifts };
    }

    public static DailyAdsRewardResponse ShowVideoGifts(Work work, DailyAdsRewardRequest _)
    {
        // The count is also the index of the next gift: with 3 claimed, 0 to 2 are taken, 3 is
        // claimable and the rest must wait.
        var claimed = ClaimedVideoGifts(work);
        return new DailyAdsRewardResponse
        {
            end_at = Times.StartOfDay(Times.DayOf(work.Now) + 1),
            rewards = [.. Row.Select((gift, index) => new DailyAdsRewardInfo
            {
                index = index,
                is_claimed = index < claimed,
                claimable = index == claimed,
                free = index == 0,
                rewards = [gift],
            })],
        };
    }

    public static DailyAdsRewardClaimResponse ClaimVideoGift(Work work, DailyAdsRewardClaimRequest request)
    {
        var next = ClaimedVideoGifts(work);
        if (next == Row.Length) throw new Refusal("DAILY_ADS_ITEM_CLAIMED", "You have everything for today.");
        // Gift 0 needs no ticket; for the others Redeem throws before anything is given or
        // counted.
        if (next > 0) AdTickets.Redeem(work, AdTicketType.DailyAdsReward, request.ad_ticket_id);
        Items.Give(work, work.User, [Row[next]]);
        work.Save(Videos, new Taken { Day = Times.DayOf(work.Now), Count = next + 1 });
        return new DailyAdsRewardClaimResponse { rewards = [Row[next]] };
    }

    /// <summary>
    /// A count from another day reads as 0, which starts the row again without a reset.
    /// </summary>
    static int ClaimedVideoGifts(Work work) =>
        work.Load<Taken>(Videos) is var taken && taken.Day == Times.DayOf(work.Now) ? taken.Count : 0;

    static Progress ThisWeek(Work work)
    {
        var week = work.Load<Progress>(Calendar);
        var today = Times.DayOf(work.Now);
        // A run that starts on day 100 lasts through day 106, and day 107 opens a new one. Weeks
        // follow the player, not the calendar, and since only Claim saves the new run, its first
        // day keeps moving with today until the first claim.
        return today - week.FirstDay < Week.Length ? week : new Progress { FirstDay = today, Claimed = new bool[Week.Length] };
    }

    /// <summary>The calendar's gift, and what the player's cards add to each.</summary>
    static UserDailyItem[] GiftOf(Work work, int day, bool doubled)
    {
        // The doublings multiply: 10,000 gold with a video and the X2DailyLogin card becomes
        // 40,000. The extra Vora is doubled only by that card, so both Vora cards give 35, or 70
        // with it, whether or not a video was watched.
        var times = Items.Owns(work, work.User, ItemIds.X2DailyLogin) ? 2 : 1;
        var vora = (Items.Owns(work, work.User, ItemIds.Vora10Login) ? 10 : 0) + (Items.Owns(work, work.User, ItemIds.Vora25Login) ? 25 : 0);
        var gift = new UserDailyItem { id = Week[day].id, quantity = Week[day].quantity * (doubled ? 2 : 1) * times };
        return vora == 0 ? [gift] : [gift, new() { id = ItemIds.Vora, quantity = vora * times }];
    }

    /// <summary>
    /// Days not yet claimed show the gift without the doubling for a video or VIP. The current
    /// index is today's, which can be later than the earliest open day.
    /// </summary>
    static UserDailyReward Describe(Work work, Progress week) => new()
    {
        id = $"{work.User}:{week.FirstDay}",
        userId = work.User,
        fromTime = Times.StartOfDay(week.FirstDay),
        toTime = Times.StartOfDay(week.FirstDay + Week.Length),
        state = [.. Week.Select((_, day) => new UserDailyState { items = week.Given.GetValueOrDefault(day) ?? GiftOf(work, day, false), isClaimed = week.Claimed[day] })],
        currentStateIndex = (int)(Times.DayOf(work.Now) - week.FirstDay),
    };
}
