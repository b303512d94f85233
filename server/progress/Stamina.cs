/*
 * Energy is stored per player as a value and a time, one pair for each kind, and nothing runs in
 * the background. Recovered works out on reading how many points have come back since that time.
 * Change is where a new amount is saved, whether bought with Vora, earned with an ad ticket or
 * spent on a match. Active VIPs and the server's own players pass IsEnough and pay nothing in
 * Spend.
 */
namespace Tolvix.Server;

/// <summary>Two kinds of energy that come back by themselves, a point every few minutes up to the cap.</summary>
static class Stamina
{
    const string Feature = "stamina";
    const long Cap = 100;
    const long SecondsForPoint = 300;
    const long VoraForRefill = 5;

    sealed class Energy
    {
        /// <summary>
        /// A new energy is full. At is the moment up to which recovery has been counted, not the
        /// time of the last change.
        /// </summary>
        public long Value = Cap, At;
    }

    public static StaminaV1Response State(Work work, StaminaV1Request request) =>
        Describe<StaminaV1Response>(work, Kind(request.stamina_type));

    public static BuyStaminaV1Response Buy(Work work, BuyStaminaV1 request)
    {
        var kind = Kind(request.stamina_type);
        Items.Take(work, work.User, ItemIds.Vora, VoraForRefill);
        // Change sets no upper limit, so a refill may pass the cap: 95 and 20 make 115.
        Change(work, work.User, kind, Gain(kind));
        return Describe<BuyStaminaV1Response>(work, kind);
    }

    public static ClaimStaminaV1Response Claim(Work work, ClaimStaminaV1Request request)
    {
        var kind = Kind(request.stamina_type);
        AdTickets.Redeem(work, kind == StaminaType.Rank ? AdTicketType.DailyStamina : AdTicketType.DailyStamina2, request.ad_ticket_id);
        Change(work, work.User, kind, Gain(kind));
        return Describe<ClaimStaminaV1Response>(work, kind);
    }

    /// <summary>Adds or, with a negative amount, takes; refuses when there isn't enough.</summary>
    public static void Change(Work work, string player, string kind, long by)
    {
        var energies = work.Load<Dictionary<string, Energy>>(player, Feature);
        // Recovery comes before the check, so points regained since the last save can be spent.
        var energy = Recovered(work, energies, kind);
        if (energy.Value + by < 0) throw new Refusal("api.stamina.insufficient", "You are out of energy.");
        energy.Value += by;
        // A kind met for the first time isn't in the dictionary yet, so changing the object alone
        // would not store it.
        energies[kind] = energy;
        work.Save(player, Feature, energies);
    }

    /// <summary>Active VIPs always have enough for a match, and so do the server's own players.</summary>
    public static bool IsEnough(Work work, string player, string kind, int cost) => Of(work, player, kind) >= cost || IsFree(work, player);

    /// <summary>Takes the energy that a match costs, and says how much that was.</summary>
    public static int Spend(Work work, string player, string kind, int cost)
    {
        // The returned 0 tells the caller that nothing was taken.
        if (IsFree(work, player)) return 0;
        Change(work, player, kind, -cost);
        return cost;
    }

    static bool IsFree(Work work, string player) => Vip.IsActive(work, Player.Find(work, player)) || OwnPlayers.Has(work, player);

    /// <summary>
    /// What is recovered here isn't saved. The next read works it out again from the same stored
    /// time.
    /// </summary>
    public static long Of(Work work, string player, string kind) => Recovered(work, work.Load<Dictionary<string, Energy>>(player, Feature), kind).Value;

    static Energy Recovered(Work work, Dictionary<string, Energy> energies, string kind)
    {
        if (!energies.TryGetValue(kind, out var energy)) return new Energy { At = work.Now };
        var points = (work.Now - energy.At) / (SecondsForPoint * Times.Second);
        if (points <= 0) return energy;
        // The cap limits recovery only: 98 and 5 points make 100, while 115 from a refill stays
        // 115.
        energy.Value = Math.Max(energy.Value, Math.Min(Cap, energy.Value + points));
        // The time moves by whole points, so a remainder isn't lost: after 750 seconds, 2 points
        // are added and 150 seconds count towards the next. It moves at full energy too, so
        // waiting there saves nothing up.
        energy.At += points * SecondsForPoint * Times.Second;
        return energy;
    }

    static T Describe<T>(Work work, string kind) where T : StaminaV1Response, new()
    {
        var energy = Recovered(work, work.Load<Dictionary<string, Energy>>(Feature), kind);
        return new T
        {
            user_id = work.User,
            stamina_type = kind,
            value = energy.Value,
            last_refreshed_at = energy.At,
            is_vip = Vip.IsActive(work),
            config = new Stamina2Config { vora_cost = VoraForRefill, stamina_gain_from_vora = Gain(kind), recover_interval = SecondsForPoint },
        };
    }

    /// <summary>
    /// Buying and claiming give this same amount, and Describe tells it to the client.
    /// </summary>
    static long Gain(string kind) => kind == StaminaType.SatPhat ? 25 : 20;

    static string Kind(string? type) => type is StaminaType.Rank or StaminaType.SatPhat ? type : throw Refusal.BadInput("There is no such energy.");
}
