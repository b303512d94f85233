/*
 * Takes what clients send about Tien Len, finds the table it concerns and runs the request there.
 * Answer picks the case by the event's name: players who sit go to their own table, while others
 * are matched, look on, or enter by id, with a password if need be. Tables arise in three ways:
 * Open makes one from checked settings, OpenForTourney makes one with a tournament's books, and
 * Known opens a standing table when somebody first asks for it. Each gets its books when it is
 * built, and these decide where its money goes. Tournaments and the house's own players come in
 * through the public methods instead of Answer.
 */
using Newtonsoft.Json.Linq;
using static Tolvix.Protocol.TLMN2Modals;

namespace Tolvix.Server;

/// <summary>Finds and opens Tien Len tables and hands them what players do.</summary>
sealed class TienLenSpace(Ledger ledger, TableServices services) : TableSpace<TienLenTable>(ledger, services)
{
    const long HighestSilverBet = 1_000_000_000;
    /// <summary>
    /// The unit of a quick match: each full LeastForQuickPlay of gold allows one of these as the
    /// bet.
    /// </summary>
    const long LowestGoldBet = 1000;
    const int LongestText = 50;
    const long LeastForQuickPlay = 45_000;

    /// <summary>For who stands before the tables.</summary>
    readonly TienLenBooks books = new(ledger, "");

    /// <summary>
    /// For tables whose cards were laid out beforehand, in place of books on the stake table.
    /// </summary>
    readonly TienLenTestBooks testBooks = new(ledger);
    readonly TableTalk talk = new(ledger, services);
    /// <summary>
    /// Raised with Interlocked, as tables may be opened at the same time. The first gets 1001, so
    /// no number collides with those of the standing tables, which are 1 to 4.
    /// </summary>
    int lastNumber = 1000;

    /// <summary>Friends' tables where players of the house's own wait, so that nobody finds the list empty. They open when somebody looks in.</summary>
    readonly ListCasualTableOutput[] standing =
    [
        Standing(1, "Bàn Trà Đá", TLMN2Mode.Normal, 100, 4, 2), Standing(2, "Nhất Ăn Tất", TLMN2Mode.NhatAnTat, 500, 4, 3),
        Standing(3, "Đếm Lá Cuối Tuần", TLMN2Mode.DemLa, 100, 4, 2), Standing(4, "Tay Đôi", TLMN2Mode.NhatAnTat, 1000, 2, 1),
    ];

    /// <summary>
    /// What is returned is the reply to the client; a Refusal thrown on the way carries the code
    /// and words for what can't be done. Cases that only change the table answer with an empty
    /// object.
    /// </summary>
    protected override object Answer(SocketSession session, string name, JToken data)
    {
        var player = session.UserId;
        switch (name)
        {
            case TLMN2Event.TableInfo:
                // Asked before AtOwn, so that somebody without a table gets this code of its own.
                if (TableOf(player) == null) throw new Refusal("no_unfinished_table", "You have no unfinished game.");
                return AtOwn(session, table => table.Look(player));
            case TLMN2Event.QuickPlay:
                return Match(session, QuickMatch(player));
            case TLMN2Event.JoinNormalTable or TLMN2Event.JoinRankedTable:
                return Match(session, Read<JoinNormalTableInput>(data));
            case TLMN2Event.ViewNormalTable:
                return View(session, Read<JoinNormalTableInput>(data));
            case TLMN2Event.CreateCasualTable:
                return Create(session, Read<CreateTestTableInput>(data));
            case TLMN2Event.ListCasualTables:
                // CasualTables sorts by number from the lowest, so the reversed list begins with
                // the newest and ends with the standing ones.
                return new ListCasualTablesOutput { tables = [.. CasualTables().Reverse()] };
            case TLMN2Event.FindCasualTableByNumber:
                var number = Read<FindCasualTableByNumberInput>(data).numberId;
                // An unknown number isn't refused; the reply then holds a null table.
                return new FindCasualTableByNumberOutput { table = CasualTables().FirstOrDefault(table => table.numberId == number) };
            case TLMN2Event.ViewCasualTable:
                var view = Read<ViewCasualTableInput>(data);
                // Known may open a standing table here, so even looking at one from the list can
                // bring it to life.
                return Watch(session, Known(view.tableId), view.password);
            case TLMN2Event.JoinSpecificTable:
                var join = Read<JoinSpecificTableInput>(data);
                // Initializers run in the order they are written: Join comes first, so the
                // description already includes the new seat.
                return EnterClosed(session, Known(join.tableId), table => new JoinSpecificTableOutput { player = table.Join(player, join.password), table = table.Describe(true) });
            case TLMN2Event.StartGame:
                return AtOwn(session, table =>
                {
                    table.Start(player);
                    return new GameStarted_Response { table = table.Describe(true) };
                });
            case TLMN2Event.PlayCard:
                var play = Read<PlayCardsInput>(data);
                return AtOwn(session, table => table.Play(player, play.turnId, play.cards ?? []));
            case TLMN2Event.KickPlayer:
                return AtOwn(session, table => table.Kick(player, Read<KickPlayerInput>(data).playerId));
            case TLMN2Event.RequestLeaveTable:
                return AtOwn(session, table => new { leaveImmediately = table.RequestLeave(player) });
            case TLMN2Event.CancelLeaveTable:
                return AtOwn(session, table => table.CancelLeave(player));
            case TLMN2Event.PokerBetAction:
                var bet = Read<SatPhatBetActionInput>(data);
                AtOwn(session, table => table.Bet(player, bet.action, bet.amount));
                return new { };
            case TLMN2Event.PlayerContinueDecision:
                var decision = Read<SatPhatNextSet5Input>(data);
                AtOwn(session, table => table.Decide(player, decision.continuePlaying));
                return new { };
            case TLMN2Event.IdleCheck:
                AtOwn(session, table => table.AnswerIdleCheck(player, Read<Misc_IdleCheck_Input>(data).stillPlaying));
                return new { };
            case TLMN2Event.Chat:
                var said = Read<Misc_Chat>(data);
                // The table gets the text that Check returns, not what was sent, and gets nothing
                // if Check refuses.
                said.content = talk.Check(player, said.chatType, said.content);
                AtOwn(session, table => table.Chat(player, said));
                return new { };
            default:
                throw new Refusal(Refusal.NotSupported, $"\"{name}\" isn't answered here.");
        }
    }

    /// <summary>Passwords are short, so nobody may try them all.</summary>
    T EnterClosed<T>(SocketSession session, TienLenTable table, Func<TienLenTable, T> act)
    {
        // Wrong tries are counted per table and origin of the connection, not per user, so another
        // account from the same place shares the count.
        var guess = $"{table.Id} {session.Link.From}";
        return Enter(session, table, entered =>
        {
            // Asked before the password is looked at, so once the tries are used up even the right
            // one has to wait. Whoever the table isn't closed to is never held up here.
            if (entered.IsClosedTo(session.UserId) && !Services.Limits.Guesses.IsLeft(guess, Now)) throw new Refusal("error.too_many_passwords", "Too many wrong passwords. Wait a minute.");
            try
            {
                return act(entered);
            }
            catch (Refusal refusal) when (refusal.Code == TienLenTable.WrongPassword)
            {
                // Only a wrong password uses up a try. Other refusals, such as for lack of money,
                // pass by the filter uncounted, and the client gets the refusal in both cases.
                Services.Limits.Guesses.Spend(guess, Now);
                throw;
            }
        });
    }

    /// <summary>Brings one of the house's own players to the table of a friend who sits there. False when he has no time.</summary>
    public bool Visit(string player, string host, string? tableId, string? password)
    {
        // The host must sit at the very table that was named, as he may have moved on since he
        // asked.
        if (TableOf(host) is not { } table || table.Id != tableId) throw new Refusal(NoTable, "You aren't there yourself.");
        // Asks for a guest with twice what the table requires, so 10,000 silver where 5,000 is
        // needed. Null means that the player can't be had, and the table isn't touched.
        if (Services.OwnPlayers.Call(player, ItemIds.Silver, books.Needed(table.Settings) * 2) is not { } guest) return false;
        return Bring(table, guest.Id, visited => visited.Welcome(guest, password));
    }

    /// <summary>Opens a table of a tournament, which sees to its players itself.</summary>
    public TienLenTable OpenForTourney(TableSettings settings, ITienLenBooks tourney)
    {
        // The tournament's own books take the place of TienLenBooks, so money at this table goes
        // by its rules. The number comes from the same count as for other tables.
        var table = new TienLenTable(Guid.NewGuid().ToString("N"), Interlocked.Increment(ref lastNumber), settings, this, tourney, Services.NewRandom());
        Open(table);
        return table;
    }

    /// <summary>Gives somebody a seat at a tournament's table, where people then find themselves. False when they are elsewhere.</summary>
    public bool Seat(TienLenTable table, string player)
    {
        OwnPlayer? own = null;
        // One of the house's own players has to be called first and may be busy. For a person the
        // first half is false, so Call is skipped and own stays null.
        if (Ledger.Do(work => OwnPlayers.Has(work, player)) && (own = Services.OwnPlayers.Call(player, ItemIds.Gold, 0)) == null) return false;
        return Bring(table, player, seated => seated.Place(player, own));
    }

    /// <summary>Ends a tournament's table as soon as nobody plays there, or at once. Nobody is told: the tournament tells them where to go.</summary>
    public bool Dissolve(TienLenTable table, bool atOnce)
    {
        // Stays true if AtOpen doesn't run the action, so a table that is already closed counts as
        // dissolved.
        var isOver = true;
        AtOpen(table, dissolved => isOver = dissolved.Dissolve(atOnce));
        return isOver;
    }

    /// <summary>Lets a table play that was held.</summary>
    public void GoOn(TienLenTable table) => AtOpen(table, static held => held.GoOn());

    public bool IsSeated(TienLenTable table, string player) => TableOf(player) == table;

    /// <summary>A seat where somebody waits already, or at a table of one's own.</summary>
    JoinNormalTableOutput Match(SocketSession session, JoinNormalTableInput wish)
    {
        // The wish is checked before any table is looked for, so a bad one is refused even where a
        // table would fit.
        var (player, settings) = (session.UserId, SettingsFor(wish));
        return EnterAny(session, table => Fits(table, wish), () => Open(settings), table =>
        {
            // Joins before describing, so that the reply shows the player's own seat and cards.
            var seat = table.Join(player);
            var seen = table.DescribeFor(player);
            return new JoinNormalTableOutput { player = seat, table = seen.table, cards = seen.cards };
        });
    }

    JoinNormalTableOutput View(SocketSession session, JoinNormalTableInput wish)
    {
        var settings = SettingsFor(wish);
        // A table in play is preferred, since there is something to see; then any that fits, and
        // only then is a new one opened. Nobody gets a seat this way.
        var playing = Tables.FirstOrDefault(table => table.IsPlaying && Fits(table, wish)) ?? Tables.FirstOrDefault(table => Fits(table, wish));
        var seen = Watch(session, playing ?? Open(settings), null);
        return new JoinNormalTableOutput { table = seen.table, cards = seen.cards };
    }

    ViewCasualTableOutput Watch(SocketSession session, TienLenTable table, string? password) => EnterClosed(session, table, watched =>
    {
        // Comes before the description, so a refusal here ends the request before anything of the
        // table is shown.
        watched.Watch(session.UserId, password);
        var seen = watched.DescribeFor(session.UserId);
        return new ViewCasualTableOutput { table = seen.table, cards = seen.cards, guestsIds = seen.table!.guestsIds };
    });

    /// <summary>
    /// Checks the whole wish before a table is opened, so a refused one leaves nothing behind. Only
    /// casual tables in three modes can be made this way.
    /// </summary>
    CreateTableOutput Create(SocketSession session, CreateTestTableInput wish)
    {
        if (wish.category != TLMN2Category.Casual || wish.mode is not (TLMN2Mode.Normal or TLMN2Mode.DemLa or TLMN2Mode.NhatAnTat))
            throw new Refusal("error.create_casual_table_invalid_category", "Friends don't play that.");
        if (wish.maxPlayers is not (2 or 4)) throw new Refusal("CREATE_TABLE_WRONG_MAX_PLAYER", "Two or four play.");
        // Both ends are allowed: friends may play for nothing, and for exactly the highest bet.
        if (wish.betAmount is < 0 or > HighestSilverBet) throw new Refusal("CREATE_TABLE_WRONG_MONEY", "Nobody plays for that.");
        // Tidied before it is tested, and written back into the wish, so the checks below and the
        // settings see the same name.
        wish.name = PlayerNames.OneLine(wish.name ?? "");
        if (wish.name == "") throw new Refusal("CREATE_TABLE_MATCH_NAME_EMPTY", "The table needs a name.");
        // A missing password passes, because comparing a null length gives false.
        if (wish.name.Length > LongestText || wish.password?.Length > LongestText) throw Refusal.BadInput("That is too long.");
        var deals = wish.sheets == null ? null : TestDeals.For(Ledger, session.UserId, wish.sheets, CardSheet.TienLenSeats, CardSheet.TienLenHand);
        Ledger.Do(work => Bans.Check(work, session.UserId, UserBanCode.BAN_MATCH_CREATE));
        var settings = new TableSettings();
        // Currency and password are set after the wish is copied, so friends' tables play for
        // silver whatever the client sent.
        settings.Migrate(wish);
        (settings.currency, settings.password) = ("silver", wish.password ?? "");
        // The creator joins like anybody else, with the password just set.
        return Enter(session, Open(settings, deals), table => new CreateTableOutput { player = table.Join(session.UserId, settings.password), table = table.Describe(true) });
    }

    /// <summary>As much as the player can lose without regret.</summary>
    JoinNormalTableInput QuickMatch(string player)
    {
        var gold = Ledger.Do(work =>
        {
            Escrow.RequireFree(work, player, ItemIds.Gold, LeastForQuickPlay);
            return Items.Spendable(work, player, ItemIds.Gold);
        });
        if (gold < LeastForQuickPlay) throw new Refusal("code_not_enough_gold_to_play", "That isn't enough gold.");
        // Whole steps only: 1,234,567 gold holds 45,000 27 times, which gives 27,000. The check
        // above makes sure of at least 1,000, so the logarithm below is defined.
        var bet = gold / LeastForQuickPlay * LowestGoldBet;
        var step = (long)Math.Pow(10, Math.Floor(Math.Log10(bet)));
        // Keeps the first digit and zeroes the rest: with a step of 10,000, 27,000 becomes 20,000.
        // Round bets bring more players to the same tables.
        bet = Math.Min(bet / step * step, HighestGoldBet);
        // With both ends equal, only a table with exactly this bet fits.
        return new JoinNormalTableInput { category = TLMN2Category.NhatAnTat, minBet = bet, maxBet = bet };
    }

    /// <summary>
    /// Ranked tables have one bet for all, so the wish's range is ignored there. Should maxBet lie
    /// below minBet, minBet serves as both ends: 1,000 to 0 fits only a bet of 1,000.
    /// </summary>
    static bool Fits(TienLenTable table, JoinNormalTableInput wish) =>
        table.Settings.category == wish.category && (wish.category == TLMN2Category.Ranked || (table.Settings.betAmount >= wish.minBet && table.Settings.betAmount <= Math.Max(wish.minBet, wish.maxBet)));

    /// <summary>
    /// What the highest range of stakes begins with that clients offer. The house's own players bring as much gold as a table takes, so
    /// without an end whoever plays well would soon have all the gold there is.
    /// </summary>
    long HighestGoldBet => ((ConstantEnums[])[ConstantEnums.MANUAL_MAKING_GOLD_0, ConstantEnums.MANUAL_MAKING_GOLD_1, ConstantEnums.MANUAL_MAKING_GOLD_2])
        .SelectMany(tier => Services.Config.Constants.GetString(tier).SplitTexts()).SelectMany(static range => range.Split('-')[0].SplitNumbers<long>()).DefaultIfEmpty(LowestGoldBet).Max();

    TableSettings SettingsFor(JoinNormalTableInput wish)
    {
        if (wish.category is not (TLMN2Category.NhatAnTat or TLMN2Category.DemLa or TLMN2Category.SatPhat or TLMN2Category.Ranked)) throw Refusal.BadInput("There are no such tables.");
        var isRanked = wish.category == TLMN2Category.Ranked;
        // The client's bet is checked only where it is used; a ranked table takes its bet from the
        // configuration.
        if (!isRanked && (wish.minBet <= 0 || wish.minBet > HighestGoldBet)) throw Refusal.BadInput("Nobody plays for that.");
        // Outside ranked play the category's value is also the mode, so the constants of both must
        // agree, or Stakes would reckon by the wrong rules. A new table bets minBet and so fits
        // the wish that opened it.
        return new TableSettings
        {
            category = wish.category, mode = isRanked ? TLMN2Mode.Normal : wish.category, currency = "gold", name = "", password = "",
            betAmount = isRanked ? Services.Config.Constants.GetInt(ConstantEnums.RankedBetAmount, 100_000) : wish.minBet,
            maxPlayers = wish.category == TLMN2Category.SatPhat ? 2 : 4,
        };
    }

    TienLenTable Open(TableSettings settings, TestDeals? deals = null)
    {
        var id = Guid.NewGuid().ToString("N");
        // The table and its books share the id, which is what the stake rows are filed under.
        // Prepared cards bring the test books with them.
        var table = new TienLenTable(id, Interlocked.Increment(ref lastNumber), settings, this, deals == null ? new TienLenBooks(Ledger, id) : testBooks, Services.NewRandom(), deals);
        Open(table);
        return table;
    }

    /// <summary>The oldest first.</summary>
    IEnumerable<ListCasualTableOutput> CasualTables() =>
        standing.Where(table => Find(table.id) == null).Concat(Tables.Where(static table => table is { IsCasual: true, IsTest: false }).Select(static table =>
        {
            // The query is lazy, so each table is locked only while it is described, and never two
            // by this loop. The list may therefore mix slightly different moments.
            lock (table.Gate) return table.DescribeBriefly();
        })).OrderBy(static table => table.numberId);

    static ListCasualTableOutput Standing(int number, string name, string mode, long bet, int seats, int players) => new()
    {
        id = $"standing-{number}", numberId = number, state = TLMN2TableState.Initial, currentPlayersCount = players,
        settings = new() { category = TLMN2Category.Casual, mode = mode, betAmount = bet, currency = "silver", name = name, password = "", maxPlayers = seats },
    };

    /// <summary>
    /// Finds an open table, or opens the standing one with that id; any other id is refused. The
    /// opened table keeps the id, so CasualTables drops the standing entry while it is open and
    /// shows it again once it closes.
    /// </summary>
    TienLenTable Known(string? id)
    {
        if (Find(id) is { } open) return open;
        if (standing.FirstOrDefault(table => table.id == id) is not { } known) throw new Refusal(NoTable, "This table is closed.");
        lock (standing)
        {
            // Somebody else may have opened it while this caller waited for the lock; without a
            // second look there would be two tables with one id.
            if (Find(id) is { } opened) return opened;
            var table = new TienLenTable(known.id!, known.numberId, known.settings!, this, new TienLenBooks(Ledger, known.id!), Services.NewRandom());
            // The company sits down before the table can be found, so the first visitor doesn't
            // come to an empty one.
            table.SeatCompany(known.currentPlayersCount);
            Open(table);
            return table;
        }
    }

    static T Read<T>(JToken data) where T : class => Json.Read<T>(data);
}
