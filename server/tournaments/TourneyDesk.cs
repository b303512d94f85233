/*
 * Answers what players and staff ask about tournaments, nearly all of it from the tourneyEntry
 * table, one row per player and tournament. No row means not joined; Register writes one as
 * registered, CheckIn makes it active, and Rejoin revives one that TourneyBooks has eliminated.
 * Requests that change an entry find their tournament through Known, which refuses unknown ids,
 * and check state, bans and times before they write. State and Points are also what TourneyBooks
 * goes by at the tables.
 */
namespace Tolvix.Server;

/// <summary>Where players enter tournaments, come back to them, and read how they stand.</summary>
static class TourneyDesk
{
    const string PointsTool = "point.update";

    public static Dictionary<string, TourneyResponse> List(Work work, TourneyListGet _) =>
        TourneyPlan.All.ToDictionary(static plan => plan.Category, plan => Describe(work, plan.At(work.Now)));

    /// <summary>
    /// A category that no plan has, or none at all, ends in the same refusal as an unknown id.
    /// </summary>
    public static TourneyResponse One(Work work, TourneyGet request) =>
        Describe(work, (Array.Find(TourneyPlan.All, plan => plan.Category == request.category) ?? throw NotFound()).At(work.Now));

    public static TourneyRegisterResponse Register(Work work, TourneyRegister request)
    {
        var tourney = Known(work, request.id);
        // Asked twice, it has happened once.
        if (State(work, tourney, work.User) != TourneyJoinState.NotJoined) return new TourneyRegisterResponse();
        // Comes after the early answer above, so a ban doesn't turn a repeated request into an
        // error.
        Bans.Check(work, work.User, UserBanCode.BAN_MATCH_JOIN);
        // The first moment of registration counts, the moment of the start doesn't; from then on
        // CheckIn is open.
        if (work.Now < tourney.Registration || work.Now >= tourney.Start) throw new Refusal("TOURNEY_NOT_OPEN_REGISTER", "Nobody is registered now.");
        // Entries count whatever their state, so somebody eliminated still holds his place. Rejoin
        // needs no such check, for it updates a row and adds none.
        if (work.Db.Value<long>($"select count(*) from tourneyEntry where tourney = {tourney.Id}") >= TourneyPlan.MostPlayers) throw new Refusal("TOURNEY_FULL", "Every place is taken.");
        Items.Take(work, work.User, ItemIds.Gold, tourney.Plan.Fee);
        // Asked after the other checks, so that whoever is refused above doesn't use up a place of
        // his address. The key holds the tournament's id, so each tournament counts separately.
        if (!work.Limits.TourneyPlaces.Take($"{tourney.Id} {work.From}", work.Now)) throw new Refusal("TOURNEY_FULL_FOR_NETWORK", "Every place for one address is taken. The server's option --people allows more.");
        Till.Add(work, tourney.Plan.Fee);
        Enter(work, tourney, work.User, TourneyJoinState.Registered);
        return new TourneyRegisterResponse();
    }

    public static EmptyResponse CheckIn(Work work, TourneyCheckIn request)
    {
        var tourney = Known(work, request.id);
        var state = State(work, tourney, work.User);
        if (state == TourneyJoinState.NotJoined) throw new Refusal("TOURNEY_NOT_JOINED_TO_CHECKIN", "Register first.");
        if (state == TourneyJoinState.Eliminated) throw new Refusal("TOURNEY_ELIMINATED_TO_CHECKIN", "You are out.");
        if (work.Now < tourney.Start) throw new Refusal("TOURNEY_EARLY_CHECKIN", "The doors are closed.");
        Bans.Check(work, work.User, UserBanCode.BAN_MATCH_JOIN);
        // The deadline binds only who is merely registered; an active player may check in again
        // later. The very moment of LastCheckIn is still in time.
        if (state == TourneyJoinState.Registered && work.Now > tourney.LastCheckIn) throw new Refusal("TOURNEY_LATE_CHECK_IN", "The doors are closed again.");
        work.Db.Run($"update tourneyEntry set state = {TourneyJoinState.Active}, present = 1 where tourney = {tourney.Id} and player = {work.User}");
        return new EmptyResponse();
    }

    public static TourneyRejoinResponse Rejoin(Work work, TourneyRejoin request)
    {
        var tourney = Known(work, request.id);
        var state = State(work, tourney, work.User);
        // Answers before the fee is taken, so a repeated request isn't charged twice.
        if (state == TourneyJoinState.Active) return new TourneyRejoinResponse();
        if (state != TourneyJoinState.Eliminated) throw new Refusal("TOURNEY_NOT_ELIMINATED", "You aren't out.");
        Bans.Check(work, work.User, UserBanCode.BAN_MATCH_JOIN);
        // Both must hold: the tournament is being played, and LastRejoin hasn't come. Unlike at
        // check-in, the last moment itself is already too late.
        if (!tourney.IsPlayed(work.Now) || work.Now >= tourney.LastRejoin) throw new Refusal("TOURNEY_NOT_IN_PLAYING_TIME", "It is too late for that.");
        Items.Take(work, work.User, ItemIds.Gold, tourney.Plan.Fee);
        Till.Add(work, tourney.Plan.Fee);
        ComeBack(work, tourney, work.User);
        return new TourneyRejoinResponse();
    }

    /// <summary>
    /// Rows without a place above 0 are left out, so the list is empty until places have been
    /// given. An unknown id also gives an empty list, for it isn't looked up.
    /// </summary>
    public static TourneyLocalRank[] Ranking(Work work, TourneyTopRanking request) => [.. work.Db.List($"""
        select place, player, points, rewards from tourneyEntry where tourney = {request.id} and place > 0 order by place limit 100
        """, row => new TourneyLocalRank
    {
        rank = row.Int(0), user_id = row.Text(1), points = row.Long(2), rewards = Json.Read<ApiItemV2[]>(Json.Parse(row.Text(3)!)), tourney_id = request.id,
    })];

    /// <summary>Staff try things out with points of their choice.</summary>
    public static TourneyToolResponse Tool(Work work, TourneyTool request)
    {
        StaffOnly.Check(work, work.User);
        // The pattern also turns away a missing payload. Points may be anything from 0 to one less
        // than 2 to the 40th.
        if (request.type != PointsTool || request.payload is not { points: >= 0 and < 1L << 40 } wish) throw Refusal.BadInput("There is no such tool.");
        var tourney = Known(work, wish.tourneyId);
        // No row changed means that the player has no entry. The state stays as it is: an active
        // player given too few points goes out when SendOutIfBroke next runs for him.
        if (work.Db.Run($"update tourneyEntry set points = {wish.points} where tourney = {tourney.Id} and player = {wish.userId}") == 0) throw NotFound();
        return new TourneyToolResponse();
    }

    /// <summary>Who asks that wants to play: whoever has left the tables gets a seat again.</summary>
    public static RpcTourneyMeResponse Me(Work work, TourneyMeInput request)
    {
        var tourney = Known(work, request.tourneyId);
        // Only active entries are marked; others still get their standing, but no seat through
        // this.
        work.Db.Run($"update tourneyEntry set present = 1 where tourney = {tourney.Id} and player = {work.User} and state = {TourneyJoinState.Active}");
        return Standing(work, tourney, work.User);
    }

    public static RpcTourneyFindManyProfiles Profiles(Work work, TourneyFindProfilesInput request)
    {
        var tourney = Known(work, request.tourneyId);
        // The cut comes before duplicates are dropped, so it limits the ids read as well as the
        // queries, one for each id left.
        return new RpcTourneyFindManyProfiles
        {
            players = [.. (request.userIds ?? []).Take(TourneyPlan.MostPlayers).Distinct().Select(id => new RpcTourneyProfile { id = id, points = Points(work, tourney, id) })],
        };
    }

    /// <summary>Among those who came; who only registered gets no place at the end either.</summary>
    public static RpcTourneyMeResponse Standing(Work work, Tourney tourney, string player)
    {
        var points = Points(work, tourney, player);
        // The rank is one more than the number of entries with strictly more points, so equals
        // share it: 900, 700, 700 and 400 give 1, 2, 2 and 4. Eliminated players count in both
        // numbers.
        return new RpcTourneyMeResponse
        {
            points = points,
            rankCurrent = 1 + (int)work.Db.Value<long>($"select count(*) from tourneyEntry where tourney = {tourney.Id} and points > {points} and state <> {TourneyJoinState.Registered}"),
            rankTotal = (int)work.Db.Value<long>($"select count(*) from tourneyEntry where tourney = {tourney.Id} and state <> {TourneyJoinState.Registered}"),
            betInit = TourneyPlan.Bet, betCurrent = TourneyPlan.Bet, betNext = TourneyPlan.Bet, nextShuffleTime = tourney.NextShuffle(work.Now), endTime = tourney.End,
        };
    }

    /// <summary>
    /// The fee is kept in the row, where ComeBack adds to it. The caller makes sure that there is
    /// no entry yet, as Register does through State.
    /// </summary>
    public static void Enter(Work work, Tourney tourney, string player, string state) => work.Db.Run($"""
        insert into tourneyEntry (tourney, player, state, points, fee, present)
        values ({tourney.Id}, {player}, {state}, {TourneyPlan.StartingPoints}, {tourney.Plan.Fee}, {(state == TourneyJoinState.Active ? 1 : 0)})
        """);

    /// <summary>
    /// Points start afresh instead of being added to what was left, while fees add up: one entry
    /// and two returns make three fees.
    /// </summary>
    public static void ComeBack(Work work, Tourney tourney, string player) => work.Db.Run($"""
        update tourneyEntry set state = {TourneyJoinState.Active}, points = {TourneyPlan.StartingPoints}, fee = fee + {tourney.Plan.Fee}, present = 1
        where tourney = {tourney.Id} and player = {player}
        """);

    public static long Points(Work work, Tourney tourney, string player) => work.Db.Value<long>($"select points from tourneyEntry where tourney = {tourney.Id} and player = {player}");

    public static string State(Work work, Tourney tourney, string player) =>
        work.Db.Value<string>($"select state from tourneyEntry where tourney = {tourney.Id} and player = {player}") ?? TourneyJoinState.NotJoined;

    /// <summary>
    /// Spaces around the id are ignored. Callers get a tournament or a refusal, never null.
    /// </summary>
    static Tourney Known(Work work, string? id) => TourneyPlan.Find(id?.Trim(), work.Now) ?? throw NotFound();

    static Refusal NotFound() => new("TOURNEY_NOT_FOUND", "There is no such tournament.");

    /// <summary>
    /// Participation is that of whoever asks, so answers differ between players. Prizes are worked
    /// out with 0 fees and show only the fixed part; the pot's share is given as a percentage
    /// beside them.
    /// </summary>
    static TourneyResponse Describe(Work work, Tourney tourney)
    {
        var plan = tourney.Plan;
        var price = new TourneyPrice { gold = plan.Fee };
        return new TourneyResponse
        {
            id = tourney.Id, code = tourney.Id, category = plan.Category, participation = State(work, tourney, work.User),
            register_timestamp = tourney.Registration / Times.Second, start_timestamp = tourney.Start / Times.Second, end_timestamp = tourney.End / Times.Second,
            next_tourney_timestamp = tourney.Next / Times.Second, prevent_join_timestamp = tourney.LastCheckIn / Times.Second, prevent_rejoin_timestamp = tourney.LastRejoin / Times.Second,
            settings = new TourneySetting
            {
                bet_amount = TourneyPlan.Bet, max_participants = TourneyPlan.MostPlayers, min_participants = TourneyPlan.Players, mode = TourneyPlan.Mode, starting_points = TourneyPlan.StartingPoints,
                register_price = price, rejoin_price = price, shuffle_rounds = 1,
                total_rewards = new TourneyTotalReward { initial_pot = new TourneyPrice { gold = plan.Prizes.Sum(static prize => prize.Gold) }, player_percentage = TourneyPlan.Pot },
                rewards = [.. plan.Prizes.Select((_, index) => new TourneyReward { rank = index + 1, items = Prize(plan, index + 1, 0), pot_percentage = TourneyPlan.PotShares.ElementAtOrDefault(index) })],
            },
        };
    }

    /// <param name="fees">All that was paid to take part; a share of it is added.</param>
    public static ApiItemV2[] Prize(TourneyPlan plan, int place, long fees)
    {
        // Places count from 1. One beyond the list gives zeros here.
        var (gold, vora) = plan.Prizes.ElementAtOrDefault(place - 1);
        // Reckoned from left to right. With fees of 1000, a pot of 50 percent and a share of 40
        // percent, 500 go into the pot and 200 are added to the fixed gold.
        var total = gold + fees * TourneyPlan.Pot / 100 * TourneyPlan.PotShares.ElementAtOrDefault(place - 1) / 100;
        // Items with nothing in them are dropped, so a place without a prize gets an empty array.
        return [.. new ApiItemV2[] { new() { item_id = ItemIds.Gold, item_quantity = total }, new() { item_id = ItemIds.Vora, item_quantity = vora } }.Where(static item => item.item_quantity > 0)];
    }
}
