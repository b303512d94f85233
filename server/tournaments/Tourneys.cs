namespace Tolvix.Server;

/// <summary>
/// Runs the tournaments: fills them up with the house's own players, seats everybody, shuffles the seats, and pays the
/// best at the end. One that nobody has entered is played out on paper.
/// </summary>
sealed class Tourneys
{
    const int SeatsPerTable = 4;

    /// <summary>How long a last match may go on after the end.</summary>
    const long Patience = 60 * Times.Second;

    const long ShufflePatience = 150 * Times.Second;

    /// <summary>How long a table whose match is over waits for another one to mix with.</summary>
    const long LongestRest = 15 * Times.Second;

    /// <summary>One in so many of the house's own who are out comes back each second.</summary>
    const int Reluctance = 15;

    readonly Ledger ledger;
    readonly TableServices services;
    readonly TienLenSpace space;
    readonly XiDachSpace xiDach;
    readonly List<Round> rounds = [];

    public Tourneys(Ledger ledger, TableServices services, TienLenSpace space, XiDachSpace xiDach)
    {
        (this.ledger, this.services, this.space, this.xiDach) = (ledger, services, space, xiDach);
        services.Alarm.Set(0, Wake);
    }

    /// <summary>A tournament while it is played.</summary>
    sealed class Round(Tourney tourney, TourneyBooks books)
    {
        public Tourney Tourney => tourney;
        public TourneyBooks Books => books;
        public List<TienLenTable> Tables { get; } = [];
        public Dictionary<string, TienLenTable> Seated { get; } = [];
        public long ShuffleAt { get; set; } = tourney.Start + tourney.Plan.Shuffle;

        /// <summary>The tables whose players shall be mixed, each when its match has ended, and until when that may take.</summary>
        public List<TienLenTable> Shuffled { get; set; } = [];

        /// <inheritdoc cref="Shuffled"/>
        public long ShuffledUntil { get; set; }

        /// <summary>Since when one of them waits for others.</summary>
        public long RestingSince { get; set; }
    }

    sealed record Entry(string Player, string State, bool IsPresent, bool IsOwn);

    void Wake()
    {
        var next = long.MaxValue;
        try
        {
            foreach (var plan in TourneyPlan.All)
            {
                var now = services.Clock.Now;
                if (rounds.Find(round => round.Tourney.Plan == plan) is { } running)
                {
                    if (now < running.Tourney.End) Play(running, now);
                    else if (Clear(running, now, running.Tourney.End + Patience)) Finish(running);
                }
                else Begin(plan.At(now), now);
                var tourney = plan.At(now);
                next = Math.Min(next, rounds.Count > 0 ? now + Times.Second : now < tourney.Start ? tourney.Start : now < tourney.End ? tourney.End : tourney.Next);
            }
        }
        catch (ObjectDisposedException)
        {
            // The server is closing.
            return;
        }
        catch (Exception error)
        {
            Log.Exception(error, "Tournaments");
            next = services.Clock.Now + Times.Minute;
        }
        services.Alarm.Set(next, Wake);
    }

    void Begin(Tourney tourney, long now)
    {
        ledger.Do(work => ReturnFees(work, tourney));
        if (now < tourney.Start) return;
        var entries = Entries(tourney);
        if (now >= tourney.End)
        {
            if (entries.Count > 0 || ledger.Do(work => TourneyDesk.Ranking(work, new() { id = tourney.Id }).Length) > 0) return;
            Invite(tourney, TourneyPlan.Players);
            ledger.Do(work =>
            {
                work.Db.Run($"update tourneyEntry set points = abs(random()) % 40 * {TourneyPlan.Bet} where tourney = {tourney.Id}");
                Pay(work, tourney);
            });
        }
        else if (entries.Exists(static entry => !entry.IsOwn))
        {
            Invite(tourney, TourneyPlan.Players - entries.Count);
            rounds.Add(new Round(tourney, new TourneyBooks(ledger, tourney)));
        }
    }

    /// <summary>For who entered a tournament and never came to play, perhaps because the server slept.</summary>
    static void ReturnFees(Work work, Tourney current)
    {
        var family = current.Plan.Category + "-%";
        var isOver = work.Now >= current.End;
        foreach (var (player, fee) in work.Db.List($"""
            delete from tourneyEntry where tourney like {family} and place = 0 and (tourney <> {current.Id} or {isOver}) returning player, fee
            """, static row => (row.Text(0)!, row.Long(1))))
        {
            if (OwnPlayers.Has(work, player)) continue;
            Items.Give(work, player, ItemIds.Gold, fee);
            Till.Add(work, -fee);
        }
    }

    void Invite(Tourney tourney, int count)
    {
        if (count <= 0) return;
        services.OwnPlayers.Settle(Entries(tourney).Count(static entry => entry.IsOwn) + count);
        ledger.Do(work =>
        {
            foreach (var own in work.Db.List($"""
                select player from ownPlayer where player not in (select player from tourneyEntry where tourney = {tourney.Id}) order by random() limit {count}
                """, static row => row.Text(0)!))
                TourneyDesk.Enter(work, tourney, own, TourneyJoinState.Active);
        });
    }

    void Play(Round round, long now)
    {
        var tourney = round.Tourney;
        foreach (var (player, table) in round.Seated.ToArray())
        {
            if (space.IsSeated(table, player)) continue;
            round.Seated.Remove(player);
            ledger.Do(work =>
            {
                if (OwnPlayers.Has(work, player)) return;
                // People come back when they like, and who has lost everything buys back in.
                work.Db.Run($"update tourneyEntry set present = 0 where tourney = {tourney.Id} and player = {player}");
                round.Books.SendOutIfBroke(work, player);
            });
        }
        round.Tables.RemoveAll(table => !round.Seated.ContainsValue(table));

        if (now >= round.ShuffleAt)
        {
            round.ShuffleAt = tourney.NextShuffle(now);
            (round.Shuffled, round.ShuffledUntil, round.RestingSince) = ([.. round.Tables], now + ShufflePatience, now);
        }
        Shuffle(round, now);

        // The house's own take the places of those who registered and didn't come.
        if (now > tourney.LastCheckIn) Invite(tourney, TourneyPlan.Players - Entries(tourney).Count(static entry => entry.State != TourneyJoinState.Registered));
        var entries = Entries(tourney);
        foreach (var entry in entries)
            if (entry is { IsOwn: true, State: TourneyJoinState.Eliminated } && now < tourney.LastRejoin && Random.Shared.Next(Reluctance) == 0) ledger.Do(work => TourneyDesk.ComeBack(work, tourney, entry.Player));
        // Who still plays elsewhere needs neither a table nor company.
        var waiting = entries.FindAll(entry => entry is { State: TourneyJoinState.Active, IsPresent: true } && !round.Seated.ContainsKey(entry.Player) && !space.IsAtTable(entry.Player) && !xiDach.IsAtTable(entry.Player));
        // Nobody sits alone while others have room.
        if (waiting.Count == 0 && round.Tables.Find(table => Count(round, table) == 1) is { } lonely && round.Tables.Exists(table => table != lonely && Count(round, table) < SeatsPerTable)) Leave(round, lonely, false);
        Seat(round, [.. waiting.OrderBy(static _ => Random.Shared.Next())], now > tourney.LastCheckIn ? 0 : entries.Count(static entry => entry.State == TourneyJoinState.Registered));
    }

    /// <param name="late">How many have registered and may still come.</param>
    void Seat(Round round, List<Entry> waiting, int late)
    {
        foreach (var entry in waiting.ToArray())
            if (round.Tables.Find(table => !table.IsHeld && Count(round, table) < SeatsPerTable) is { } table && Seat(round, table, entry)) waiting.Remove(entry);
        // Those who have registered may never come, and who did shall have somebody to play with. The other seats stay free for them.
        if (waiting is [{ IsOwn: false }] && round.Shuffled.Count < 2) Invite(round.Tourney, Math.Clamp(SeatsPerTable - 1 - late, 1, SeatsPerTable - 1));
        if (waiting.Count < 2) return;
        var count = (waiting.Count + SeatsPerTable - 1) / SeatsPerTable;
        var opened = Enumerable.Range(0, count).Select(_ => space.OpenForTourney(new()
        {
            category = TLMN2Category.Tourney, mode = TourneyPlan.Mode, betAmount = TourneyPlan.Bet, currency = "gold", name = "", password = "", maxPlayers = SeatsPerTable,
        }, round.Books)).ToArray();
        round.Tables.AddRange(opened);
        foreach (var (i, entry) in waiting.Index()) Seat(round, opened[i % count], entry);
    }

    bool Seat(Round round, TienLenTable table, Entry entry)
    {
        try
        {
            if (!space.Seat(table, entry.Player)) return false;
        }
        catch (Refusal)
        {
            // The table has closed or filled meanwhile; the next second brings another.
            return false;
        }
        round.Seated[entry.Player] = table;
        if (!entry.IsOwn)
            ledger.Do(work => work.Notify(entry.Player, SocketNotificationType.TourneyMatchAvailable, new TourneyMatchAssigned { tourneyId = round.Tourney.Id, matchId = table.Id, bet = TourneyPlan.Bet }));
        return true;
    }

    /// <summary>
    /// Mixes the players of tables that have ended a match, two at a time or more. Matches take very different times, so who has waited for
    /// a while, or is the last, gets another seat among the same people.
    /// </summary>
    void Shuffle(Round round, long now)
    {
        var left = round.Shuffled;
        left.RemoveAll(table => !round.Tables.Contains(table));
        if (left.Count == 0) return;
        foreach (var table in left) table.IsHeld = true;
        var resting = left.FindAll(static table => table.IsAtRest);
        if (resting.Count == 0) round.RestingSince = now;
        // A last one alone would have nobody to mix with.
        else if (resting.Count == left.Count || (resting.Count > 1 && left.Count - resting.Count > 1) || now >= round.RestingSince + LongestRest)
        {
            left.RemoveAll(table => resting.Contains(table) && Leave(round, table, false));
            round.RestingSince = now;
        }
        if (now < round.ShuffledUntil) return;
        foreach (var table in left) space.GoOn(table);
        left.Clear();
    }

    /// <summary>Empties the tables after the end, when all matches are over or the time is up. True when all are empty.</summary>
    bool Clear(Round round, long now, long deadline)
    {
        foreach (var table in round.Tables) table.IsHeld = true;
        var isLate = now >= deadline;
        if (!isLate && round.Tables.Exists(static table => !table.IsAtRest)) return false;
        foreach (var table in round.Tables.ToArray()) Leave(round, table, isLate);
        return round.Tables.Count == 0;
    }

    bool Leave(Round round, TienLenTable table, bool atOnce)
    {
        if (!space.Dissolve(table, atOnce)) return false;
        round.Tables.Remove(table);
        foreach (var player in round.Seated.Where(seat => seat.Value == table).Select(static seat => seat.Key).ToArray()) round.Seated.Remove(player);
        return true;
    }

    void Finish(Round round)
    {
        rounds.Remove(round);
        ledger.Do(work => Pay(work, round.Tourney));
    }

    static int Count(Round round, TienLenTable table) => round.Seated.Values.Count(seated => seated == table);

    List<Entry> Entries(Tourney tourney) => ledger.Do(work => work.Db.List($"""
        select tourneyEntry.player, state, present, ownPlayer.player is not null from tourneyEntry
        left join ownPlayer on ownPlayer.player = tourneyEntry.player where tourney = {tourney.Id} and place = 0
        """, static row => new Entry(row.Text(0)!, row.Text(1)!, row.Bool(2), row.Bool(3))));

    /// <summary>Gives everybody who came a place, and the best their prizes. Who left all moves to the clock comes last and wins nothing.</summary>
    static void Pay(Work work, Tourney tourney)
    {
        var family = tourney.Plan.Category + "-%";
        // Who never came gets his fee back, and the house's own pay none.
        var fees = work.Db.Value<long>($"""
            select coalesce(sum(fee), 0) from tourneyEntry where tourney = {tourney.Id} and state <> {TourneyJoinState.Registered} and player not in (select player from ownPlayer)
            """);
        var players = work.Db.List($"""
            select player, played or player in (select player from ownPlayer) as plays from tourneyEntry
            where tourney = {tourney.Id} and place = 0 and state <> {TourneyJoinState.Registered}
            order by plays desc, state = {TourneyJoinState.Eliminated}, points desc, out desc
            """, static row => (Player: row.Text(0)!, Plays: row.Bool(1)));
        foreach (var (index, (player, plays)) in players.Index())
        {
            var prize = plays ? TourneyDesk.Prize(tourney.Plan, index + 1, fees) : [];
            work.Db.Run($"update tourneyEntry set place = {index + 1}, rewards = {Json.Write(prize)} where tourney = {tourney.Id} and player = {player}");
            if (plays) Deeds.Count(work, player, Deed.Tournament);
            if (index == 0 && plays) Deeds.Count(work, player, Deed.TournamentWin);
            // With a prize every few minutes the house's own would soon be the richest in town.
            if (OwnPlayers.Has(work, player)) continue;
            Items.Give(work, player, prize);
            Till.Add(work, -prize.Where(static item => item.item_id == ItemIds.Gold).Sum(static item => item.item_quantity));
            work.Notify(player, SocketNotificationType.TourneyEnded, new TourneyEndedPayload { tourneyId = tourney.Id });
        }
        work.Db.Run($"delete from tourneyEntry where tourney like {family} and tourney <> {tourney.Id} and place > 0");
    }
}
