/*
 * Each player has one row per season in the table ranked, and rank, medal and rewards are derived
 * from its elo through the ladder. Played updates the row after a match and pays for ranks reached
 * for the first time; Claim pays the daily gift. When a season is over, SendRewards mails what its
 * final elo earned, and Medals lists those whose letter holds nothing unclaimed. The server's own
 * players get invented results in LetOwnPlayersClimb, which Best runs before it sorts. Find
 * returns null for a player without a row in the current season.
 */
namespace Tolvix.Server;

/// <summary>
/// The ranked season, a calendar month. A hundred points lead to the next rank; the two highest ranks have no end.
/// Who has not played in a season has no rank in it.
/// </summary>
static class Ranked
{
    /// <summary>
    /// Ranks 1 to 19 span 100 points each, rank 20 runs from 1900 to 2399, and rank 21 starts at
    /// 2400.
    /// </summary>
    const int PointsForRank = 100;
    const int Grandmaster = 20;
    const int Legend = 21;
    const int LegendElo = 2400;
    const int MatchesForGift = 10;
    /// <summary>
    /// Letters carry this prefix with the season number as their source, and the query in Medals
    /// rebuilds the same text to find them. Both must keep the same form.
    /// </summary>
    const string SeasonPrefix = "season-";

    /// <summary>What a match brings or takes on average.</summary>
    const int WonPoints = 18, LostPoints = 12;

    /// <summary>
    /// The same array is shown to clients in the season's settings and handed out by Claim.
    /// </summary>
    static readonly ApiItemV2[] gift = [new() { item_id = ItemIds.Gold, item_quantity = 50_000 }, new() { item_id = ItemIds.Vora, item_quantity = 2 }];

    /// <summary>Medals from the lowest rank up, each with how many ranks show it.</summary>
    static readonly (int Medal, int Ranks)[] medals = [(8008, 3), (8007, 3), (8006, 3), (8005, 3), (8004, 3), (8003, 4), (8002, 1), (8001, 1)];

    /// <summary>
    /// It must come after the medals, which its initialiser reads. The rank with id n sits at index
    /// n - 1, and slices and lookups below depend on that. The medal counts must add up to Legend:
    /// 5 × 3 + 4 + 1 + 1 = 21.
    /// </summary>
    static readonly RankedConfigLevel[] ladder = [.. medals.SelectMany(static group => Enumerable.Repeat(group.Medal, group.Ranks)).Select(static (medal, index) => Rank(index + 1, medal))];

    /// <param name="Best">The highest rank reached, whose reward has been given.</param>
    sealed record Standing(int Elo, int Best, int Wins, int Losses, int Chain, long Day, int Matches, long Claimed);

    public static RankedV1Response Season(Work work, RankedV1Request _)
    {
        // Seasons are numbered without a break, but names repeat each year: season 13 is named
        // RANK_SEASON_1 again.
        var (season, start, end) = Season(work.Now);
        // Letters for past seasons go out when the player opens the current one; they don't wait
        // on a timer.
        SendRewards(work);
        return new RankedV1Response
        {
            ranked_tournament = new RankedTournament
            {
                id = Id(season),
                name = $"RANK_SEASON_{(season - 1) % 12 + 1}",
                start_at = Times.Text(start),
                end_at = Times.Text(end - 1),
                active = true,
                settings = new RankedTournamentSetting { daily_rewards = gift, ranks = ladder },
                season = season,
            },
            ranked_tournament_user = Describe<RankedTournamentUser>(work),
        };
    }

    /// <summary>The day's gift for those who played enough.</summary>
    public static RankedClaimV1Response Claim(Work work, RankedClaimV1Request _)
    {
        var standing = Find(work, work.User);
        // Matches from an earlier day don't count, as MatchesToday returns 0 for them.
        if (standing == null || MatchesToday(work, standing) < MatchesForGift) throw new Refusal("RANK_FAILD_TO_CLAIM_NOT_REACH", "Play some more ranked matches first.");
        if (GiftDay(standing.Claimed) == GiftDay(work.Now)) throw new Refusal("RANK_FAILD_TO_CLAIM_DAILY_ALREADY", "Today's gift is yours already.");
        Items.Give(work, work.User, gift);
        // The full time is stored, not the day, since Describe also shows it as text. The row
        // surely exists, because a missing standing was refused above.
        work.Db.Run($"update ranked set claimed = {work.Now} where player = {work.User} and season = {Season(work.Now).Number}");
        return Describe<RankedClaimV1Response>(work);
    }

    /// <summary>Counts a match that has ended.</summary>
    /// <param name="points">Won, or lost when negative; nobody falls below none.</param>
    /// <returns>The rewards of the ranks that were reached for the first time.</returns>
    public static ApiItemV2[] Played(Work work, string player, int points)
    {
        // The first match of a season starts from zeros, with Best at 0, below the lowest rank.
        var before = Find(work, player) ?? new Standing(0, 0, 0, 0, 0, 0, 0, 0);
        // Zero points count as a loss and break the chain of wins.
        var hasWon = points > 0;
        var elo = Math.Max(0, before.Elo + points);
        var rank = RankAt(elo).rank_id;
        // The slice holds the ranks above the old best up to the new one: from best 2 to rank 4 it
        // is ladder[2..4], ranks 3 and 4. After a fall and a climb back, it is empty. The first
        // match reaches rank 1 even if lost, and so pays that rank's reward.
        ApiItemV2[] rewards = [.. ladder[before.Best..Math.Max(before.Best, rank)].SelectMany(static reached => reached.rankup_rewards!)];
        Items.Give(work, player, rewards);
        // The values are new totals worked out above, so a conflict overwrites the old ones. The
        // columns claimed and rewarded are not named, so an existing row keeps them.
        work.Db.Run($"""
            insert into ranked (player, season, elo, best, wins, losses, chain, day, matches)
            values ({player}, {Season(work.Now).Number}, {elo}, {Math.Max(before.Best, rank)}, {before.Wins + (hasWon ? 1 : 0)}, {before.Losses + (hasWon ? 0 : 1)},
                    {(hasWon ? before.Chain + 1 : 0)}, {GiftDay(work.Now)}, {MatchesToday(work, before) + 1})
            on conflict (player, season) do update set elo = excluded.elo, best = excluded.best, wins = excluded.wins, losses = excluded.losses,
                chain = excluded.chain, day = excluded.day, matches = excluded.matches
            """);
        return rewards;
    }

    /// <summary>What others see; null without a rank.</summary>
    public static UserSingleRankedTournament? Of(Work work, string player) =>
        Find(work, player) is { } standing ? Place(new UserSingleRankedTournament(), standing) : null;

    /// <summary>Who stands highest in the season.</summary>
    public static List<string> Best(Work work, int count)
    {
        // Without this, the own players would be sorted by the standing of the last day they were
        // brought up to date.
        LetOwnPlayersClimb(work);
        return work.Db.List($"select player from ranked where season = {Season(work.Now).Number} order by elo desc, wins desc limit {count}", static row => row.Text(0)!);
    }

    /// <summary>Sends what the player's last seasons ended with.</summary>
    public static void SendRewards(Work work)
    {
        var season = Season(work.Now).Number;
        // The letter goes by the elo the season ended with, not by the best rank reached in it.
        foreach (var (ended, elo) in work.Db.List($"select season, elo from ranked where player = {work.User} and season < {season} and rewarded = 0", static row => (row.Int(0), row.Int(1))))
            Mailbox.Send(work, work.User, "MAIL_SEASON_TITLE", "MAIL_SEASON_CONTENT",
                [.. RankAt(elo).final_rewards!.Select(static reward => new UserMailItem { id = reward.item_id, quantity = reward.item_quantity })], Id(ended));
        // It marks the same rows that were read above, so the next call sends nothing for them.
        work.Db.Run($"update ranked set rewarded = 1 where player = {work.User} and season < {season}");
    }

    /// <summary>One for each season whose letter's gift has been taken.</summary>
    public static List<(int Medal, int Season)> Medals(Work work) => work.Db.List($"""
        select elo, season from ranked where player = {work.User} and rewarded = 1
            and not exists (select 1 from mail where player = {work.User} and source = {SeasonPrefix} || season and status <> 'claimed')
        order by season
        """, static row => (RankAt(row.Int(0)).medal, row.Int(1)));

    /// <summary>The first one was January 2025.</summary>
    static (int Number, long Start, long End) Season(long now)
    {
        // Months are counted as year × 12 plus a month from 0, so January 2025 is 24300 and gives
        // season 1, and February 2026 gives 14.
        var (month, start, end) = Times.MonthOf(now);
        return ((int)month - 2025 * 12 + 1, start, end);
    }

    static string Id(int season) => $"{SeasonPrefix}{season}";

    /// <summary>
    /// Rewards grow with the id: rank 5 brings 50,000 gold when reached, and 250,000 gold, 5 Vora
    /// and its medal at the season's end.
    /// </summary>
    static RankedConfigLevel Rank(int id, int medal) => new()
    {
        rank_id = id,
        name = $"RANK_TITLE_{id}",
        medal = medal,
        from_elo = id == Legend ? LegendElo : (id - 1) * PointsForRank,
        to_elo = id switch { Legend => int.MaxValue, Grandmaster => LegendElo - 1, _ => id * PointsForRank - 1 },
        rankup_rewards = [new() { item_id = ItemIds.Gold, item_quantity = 10_000 * id }],
        final_rewards =
        [
            new() { item_id = ItemIds.Gold, item_quantity = 50_000 * id }, new() { item_id = ItemIds.Vora, item_quantity = id }, new() { item_id = medal, item_quantity = 1 },
        ],
    };

    /// <summary>
    /// The ladder ascends from 0, so any elo that isn't negative finds a rank. A negative one would
    /// throw, which is why both writers clamp at 0.
    /// </summary>
    static RankedConfigLevel RankAt(int elo) => ladder.Last(rank => rank.from_elo <= elo);

    /// <summary>The server's own players have matches of their own, also on days when nobody else plays.</summary>
    static void LetOwnPlayersClimb(Work work)
    {
        var (season, start, _) = Season(work.Now);
        // A player without a row is treated as having last played on the eve of the season, so the
        // days since its start are made up for.
        var (today, eve) = (GiftDay(work.Now), Times.DayOf(start) - 1);
        var resting = work.Db.List($"""
            select ownPlayer.player, strength, coalesce(elo, 0), coalesce(best, 0), coalesce(day, {eve}) from ownPlayer
            left join ranked on ranked.player = ownPlayer.player and season = {season} where coalesce(day, {eve}) < {today}
            """, static row => (Player: row.Text(0)!, Strength: row.Int(1), Elo: row.Int(2), Best: row.Int(3), Day: row.Long(4)));
        foreach (var one in resting)
        {
            // One draw of 2 to 9 matches a day applies to all the days missed: three days with a
            // draw of 4 make 12 matches.
            var matches = (int)(today - one.Day) * work.Random.Next(2, 10);
            // The share won is at least 40 percent, and its upper end grows by 5 for each point of
            // strength. Of 20 matches at 45 percent, 9 are won, which moves the elo by 9 × 18 - 11
            // × 12 = 30.
            var won = matches * work.Random.Next(40, 55 + 5 * one.Strength) / 100;
            var elo = Math.Max(0, one.Elo + won * WonPoints - (matches - won) * LostPoints);
            var best = Math.Max(one.Best, RankAt(elo).rank_id);
            // Wins and losses are added on conflict, unlike in Played, because these numbers cover
            // only the days made up. Storing today's day keeps the player out of the query until
            // tomorrow.
            work.Db.Run($"""
                insert into ranked (player, season, elo, best, wins, losses, chain, day, matches) values ({one.Player}, {season}, {elo}, {best}, {won}, {matches - won}, 0, {today}, 0)
                on conflict (player, season) do update set elo = excluded.elo, best = excluded.best, wins = wins + excluded.wins, losses = losses + excluded.losses, day = excluded.day, matches = 0
                """);
        }
    }

    /// <summary>
    /// The columns are read by position, so their order must match the parameters of Standing.
    /// </summary>
    static Standing? Find(Work work, string player) => work.Db.First(
        $"select elo, best, wins, losses, chain, day, matches, claimed from ranked where player = {player} and season = {Season(work.Now).Number}",
        row => new Standing(row.Int(0), row.Int(1), row.Int(2), row.Int(3), row.Int(4), row.Long(5), row.Int(6), row.Long(7)));

    /// <summary>Clients open this gift at midnight UTC, other than the rest of what a day brings.</summary>
    static long GiftDay(long time) => time / Times.Day;

    /// <summary>
    /// The stored count belongs to the stored day, so a new day needs no reset: an older day simply
    /// reads as 0.
    /// </summary>
    static int MatchesToday(Work work, Standing standing) => standing.Day == GiftDay(work.Now) ? standing.Matches : 0;

    static T Describe<T>(Work work) where T : RankedTournamentUser, new()
    {
        var season = Season(work.Now).Number;
        var user = new T
        {
            id = $"{work.User}:{season}",
            user_id = work.User,
            ranked_tournament_id = Id(season),
            config = new RankedTournamentUserConfig { target_daily_matches = MatchesForGift },
        };
        // Without a match this season, only the ids and the daily target are filled in.
        if (Find(work, work.User) is not { } standing) return user;
        user.today_matches = MatchesToday(work, standing);
        // Rank rewards are given as soon as a rank is reached, so the best rank is also the last
        // one claimed.
        user.last_claimed_rank = standing.Best;
        user.last_claimed_daily = standing.Claimed == 0 ? "" : Times.Text(standing.Claimed);
        (user.wins, user.losses, user.win_chain, user.total_games) = (standing.Wins, standing.Losses, standing.Chain, standing.Wins + standing.Losses);
        // Both places that write a row count at least one match in it, so the total isn't zero
        // here.
        user.win_rate = standing.Wins / (float)user.total_games;
        user.lose_rate = 1 - user.win_rate;
        return Place(user, standing);
    }

    static T Place<T>(T user, Standing standing) where T : UserSingleRankedTournament
    {
        var rank = RankAt(standing.Elo);
        user.elo = standing.Elo;
        user.current_rank = rank;
        user.is_challenger = rank.rank_id >= Grandmaster;
        // These are the points within the rank: 1234 shows as 34. The two highest ranks both count
        // from 1900, so 2450 shows as 550 and the number doesn't drop when Legend is reached.
        user.public_elo = standing.Elo - Math.Min(rank.from_elo, ladder[Grandmaster - 1].from_elo);
        return user;
    }
}
