/*
 * Runs the daily prize wheel. Spin pays with the day's free turn or a golden ticket, SpinForVideo
 * with an ad ticket, and both end in Turn, which picks and gives the prize and saves the state.
 * Each request starts from Today, which resets the free count in memory when the day has changed;
 * that reset is stored only once a spin reaches Turn.
 */
namespace Tolvix.Server;

/// <summary>Twelve prizes on each side of the wheel: one spin a day is free, a few more cost a video, golden ones a ticket.</summary>
static class LuckyWheel
{
    const string Feature = "wheel";
    const int FreeSpins = 1;
    const long BetweenVideos = 10 * Times.Minute;

    sealed class Spins
    {
        public long Day, LastVideo;
        public int Free;
    }

    public static LuckyWheelData Show(Work work, GetLuckyWheel _) => Describe<LuckyWheelData>(work, Today(work));

    public static LuckyWheelSpinData Spin(Work work, LuckyWheelSpin request)
    {
        var spins = Today(work);
        switch (request.type)
        {
            // The conditions belong to the cases, so a used-up free spin or a missing ticket falls
            // through to the refusal below.
            case LuckyWheelType.NORMAL when spins.Free < FreeSpins:
                spins.Free++;
                return Turn(work, spins, LuckyWheelPrizes.Normal);
            case LuckyWheelType.PREMIUM when Items.Owns(work, work.User, ItemIds.LuckyWheelPremium):
                Items.Take(work, work.User, ItemIds.LuckyWheelPremium, 1);
                return Turn(work, spins, LuckyWheelPrizes.Golden);
            default:
                throw new Refusal("api.lucky_wheel.spin_insufficient", "No spins left.");
        }
    }

    public static LuckyWheelSpinData SpinForVideo(Work work, LuckyWheelAdsSpin request)
    {
        var spins = Today(work);
        // The wait is checked before the ad ticket is redeemed, so coming too early doesn't use it
        // up. Active VIPs skip the wait, yet their spin still sets LastVideo.
        if (!Vip.IsActive(work) && work.Now < spins.LastVideo + BetweenVideos)
            throw new Refusal("LUCKY_WHEEL_WAITING_FOR_ADS_INTERVAL", "The next free spin isn't ready yet.");
        AdTickets.Redeem(work, AdTicketType.DailyLuckyWheel, request.adTicketId);
        spins.LastVideo = work.Now;
        return Turn(work, spins, LuckyWheelPrizes.Normal);
    }

    static LuckyWheelSpinData Turn(Work work, Spins spins, IReadOnlyList<ApiItem> prizes)
    {
        var index = work.Random.Next(prizes.Count);
        Items.Give(work, work.User, [prizes[index]]);
        Deeds.Count(work, work.User, Deed.Spin);
        work.Save(Feature, spins);
        // Described after the prize is given, so a ticket won on this very spin is already
        // counted.
        var result = Describe<LuckyWheelSpinData>(work, spins);
        result.index = index;
        result.items = [new ApiItemExtend { id = prizes[index].id, quantity = prizes[index].quantity }];
        return result;
    }

    /// <summary>
    /// The next spin time is -1 when no wheel ad tickets remain; otherwise it may lie in the past,
    /// which means the wait is over.
    /// </summary>
    static T Describe<T>(Work work, Spins spins) where T : LuckyWheelData, new() => new()
    {
        id = work.User,
        userId = work.User,
        spin = FreeSpins - spins.Free,
        premiumSpin = (int)Items.Count(work, work.User, ItemIds.LuckyWheelPremium),
        nextClaimableSpinTime = AdTickets.Remaining(work).GetValueOrDefault(AdTicketType.DailyLuckyWheel) > 0 ? spins.LastVideo + BetweenVideos : -1,
    };

    static Spins Today(Work work)
    {
        var spins = work.Load<Spins>(Feature);
        var today = Times.DayOf(work.Now);
        // LastVideo outlives the day: a video five minutes before the day turns still holds back
        // the next one for five minutes after it.
        return spins.Day == today ? spins : new Spins { Day = today, LastVideo = spins.LastVideo };
    }
}
