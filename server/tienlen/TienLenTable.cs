using static Tolvix.Protocol.TLMN2Modals;

namespace Tolvix.Server;

/// <summary>
/// A Tien Len table: who sits and watches there, when a match begins, and what follows from one. The cards themselves are
/// the match's, the words for clients are in <see cref="Describe"/>.
/// </summary>
sealed partial class TienLenTable : GameTable
{
    /// <summary>Who watch. Each of them hears of every other one.</summary>
    const int MostGuests = 50;

    public const string WrongPassword = "error.wrong_password";

    readonly Random random;
    readonly ITienLenBooks books;
    readonly TableSettings settings;
    readonly Stakes stakes;
    readonly TestDeals? deals;
    readonly SortedDictionary<int, Seat> seats = [];
    readonly List<string> guests = [];

    /// <summary>Who has shown the password once needs it no more, for he isn't told it.</summary>
    readonly HashSet<string> admitted = [];

    string state = TLMN2TableState.Initial;
    string? owner;
    string? lastWinner;

    /// <summary>From the first countdown on, matches begin by themselves: clients don't learn that a table waits for its leader again.</summary>
    bool hasBegun;

    public TienLenTable(string id, int number, TableSettings settings, ITableHouse house, ITienLenBooks books, Random random, TestDeals? deals = null) : base(id, house)
    {
        Number = number;
        this.settings = settings;
        this.books = books;
        this.random = random;
        this.deals = deals;
        stakes = new Stakes(settings.mode, settings.betAmount);
    }

    /// <summary>What people type to find it.</summary>
    public int Number { get; }

    public TableSettings Settings => settings;

    public bool IsCasual => settings.category == TLMN2Category.Casual;

    public bool IsTourney => settings.category == TLMN2Category.Tourney;

    /// <summary>In a tournament the house's own players play on among themselves.</summary>
    public bool HasPeople => guests.Count > 0 || seats.Values.Any(seat => seat.Own == null || IsTourney);

    /// <summary>Staff have chosen its cards. Only those who know of it find it.</summary>
    public bool IsTest => deals != null;

    public override bool IsOver => !HasPeople;

    public bool IsPlaying => state == TLMN2TableState.Playing;

    public override bool CanSeat => !IsPlaying && (HasRoom || Polite != null);

    public override int Liveliness => seats.Count;

    /// <summary>Whether another match has to wait, because a tournament is about to change the seats.</summary>
    public bool IsHeld { get; set; }

    /// <summary>Nobody plays, and the last results have been seen.</summary>
    public bool IsAtRest
    {
        get
        {
            lock (Gate) return !IsPlaying && !IsPlanned("results");
        }
    }

    bool HasRoom => seats.Count < settings.maxPlayers;

    /// <summary>Who makes room for a person. In the middle of a series that would leave the pot to the other.</summary>
    Seat? Polite => series == null ? seats.Values.FirstOrDefault(static seat => seat.Own != null) : null;

    /// <summary>Who gets cards. Nobody pays for a match that he isn't there for, but a tournament waits for nobody.</summary>
    IEnumerable<Seat> Ready => seats.Values.Where(seat => seat.IsConnected || IsTourney);

    int MoneyItem => settings.currency == "silver" ? ItemIds.Silver : ItemIds.Gold;

    Seat? SeatOf(string player) => seats.Values.FirstOrDefault(seat => seat.Player == player);

    public override bool Has(string player) => guests.Contains(player) || SeatOf(player) != null;

    /// <summary>Lets players of the house's own be there before anybody else.</summary>
    public void SeatCompany(int count)
    {
        for (; count > 0 && House.Invite(this, MoneyItem, books.Needed(settings) * 2) is { } own; count--) SitDown(own.Id, own, books.Admit(settings, own.Id));
    }

    /// <summary>Takes a seat. Who comes during a match waits for the next one.</summary>
    public PlayerData Join(string player, string? password = null)
    {
        if (SeatOf(player) is { } taken)
        {
            SetConnected(player, true);
            taken.IsBack = true;
            return DescribeSeat(taken);
        }
        if (IsTourney) throw new Refusal("error.player_not_in_table", "The tournament gives the seats.");
        CheckPassword(player, password);
        var purse = books.Admit(settings, player);
        if (!HasRoom && !IsPlaying && Polite is { } polite) Remove([(polite, TLMN2LeaveReason.Leave)]);
        if (!HasRoom) throw new Refusal(Full, "Every seat is taken.");
        var seat = SitDown(player, null, purse);
        return DescribeSeat(seat);
    }

    /// <summary>Whether the player has yet to show the password.</summary>
    public bool IsClosedTo(string player) => !string.IsNullOrEmpty(settings.password) && !admitted.Contains(player) && !Has(player);

    /// <summary>One of the house's own players follows an invitation.</summary>
    public void Welcome(OwnPlayer own, string? password)
    {
        CheckPassword(own.Id, password);
        if (!HasRoom) throw new Refusal(Full, "Every seat is taken.");
        Welcome(own);
    }

    /// <summary>A tournament seats somebody. People are awaited until they have found their way.</summary>
    public void Place(string player, OwnPlayer? own)
    {
        if (!HasRoom) throw new Refusal(Full, "Every seat is taken.");
        SitDown(player, own, books.Admit(settings, player));
        if (own == null) SetConnected(player, false);
    }

    public void GoOn()
    {
        IsHeld = false;
        Gather();
    }

    /// <summary>Sends everybody away without a word, unless they play and there is time.</summary>
    public bool Dissolve(bool atOnce)
    {
        if (!IsAtRest && !atOnce) return false;
        books.BreakOff(match != null);
        match = null;
        foreach (var player in (string[])[.. seats.Values.Select(static seat => seat.Player), .. guests]) House.Left(this, player);
        seats.Clear();
        guests.Clear();
        return true;
    }

    /// <summary>Who comes back learns also what is under way between two matches.</summary>
    public TableInfo Look(string player)
    {
        if (SeatOf(player) is { IsBack: true } seat)
        {
            seat.IsBack = false;
            TellCountdown([player], true);
            if (undecided.Contains(player)) AskWhetherToGoOn([player]);
        }
        return DescribeFor(player);
    }

    public void Watch(string player, string? password = null)
    {
        if (SeatOf(player) != null) throw new Refusal("error.already_seated", "You sit there.");
        CheckPassword(player, password);
        if (guests.Contains(player)) return;
        if (guests.Count >= MostGuests) throw new Refusal(Full, "Too many watch already.");
        guests.Add(player);
        Say(TLMN2Event.GuestJoinTable, new GuestJoinTable_Emit { guestsIds = [.. guests] }, player, except: player);
        TellCountdown([player], false);
        Gather();
    }

    /// <summary>True when the player is gone; false when he plays to the end first.</summary>
    public bool RequestLeave(string player)
    {
        if (guests.Remove(player))
        {
            Say(TLMN2Event.GuestLeave, new LeavingGuests { leaveImmediately = true, leavingGuestId = player, guestsIds = [.. guests] }, player, except: player);
            House.Left(this, player);
            CloseIfEmpty();
            return true;
        }
        var seat = Required(player);
        if (IsInMatch(seat))
        {
            seat.Leaves = TLMN2LeaveReason.Leave;
            return false;
        }
        Remove([(seat, TLMN2LeaveReason.Leave)], isTold: false);
        return true;
    }

    public CancelRegisterLeaveTableResponse CancelLeave(string player)
    {
        var seat = Required(player);
        seat.Leaves = null;
        // Another connection may speak for who is gone. Nobody would play on with him, nor get the pot.
        if (!seat.IsConnected) AwaitReturn(seat);
        return new CancelRegisterLeaveTableResponse { playerId = player, playerPosition = seat.Position };
    }

    public LeavingPlayers Kick(string leader, string? player)
    {
        if (!IsCasual || leader != owner) throw new Refusal("error.not_table_owner", "Only who leads the table may do that.");
        if (state is not (TLMN2TableState.Initial or TLMN2TableState.WaitingToStart)) throw new Refusal("error.table_is_playing", "Not during a match.");
        if (player == leader || player == null) throw new Refusal("error.player_not_in_table", "Who shall go?");
        admitted.Remove(player);
        return Remove([(Required(player), TLMN2LeaveReason.Kicked)]);
    }

    /// <summary>The leader of a friends' table deals the first match; the next ones follow by themselves.</summary>
    public void Start(string leader)
    {
        if (!IsCasual || leader != owner) throw new Refusal("error.not_table_owner", "Only who leads the table may do that.");
        if (state != TLMN2TableState.Initial) throw new Refusal("TLMN2_TABLE_STARTED_ALREADY", "It has begun.");
        if (Ready.Count() < 2) throw new Refusal("code_not_enough_player_to_continue_playing", "Wait for somebody.");
        Deal();
    }

    public override void Abandon(string player)
    {
        if (Has(player) && !RequestLeave(player)) SetConnected(player, false);
    }

    public override void SetConnected(string player, bool isConnected)
    {
        if (guests.Contains(player) && !isConnected) RequestLeave(player);
        if (SeatOf(player) is not { } seat || seat.IsConnected == isConnected) return;
        seat.IsConnected = isConnected;
        if (isConnected)
        {
            if (seat.Leaves == TLMN2LeaveReason.Disconnected) seat.Leaves = null;
            TellCountdown([player], true);
            Forget("lost " + player);
            // The question has gone with the connection.
            Forget("idle " + player);
            seat.Missed = 0;
            if (undecided.Contains(player)) AwaitDecisions();
            Say(TLMN2Event.Reconnect, new Reconnect_Emit { player = DescribeSeat(seat) }, player, except: player);
            Gather();
            return;
        }
        Say(TLMN2Event.Disconnect, new Disconnect_Emit { playerId = player, playerPosition = seat.Position }, player);
        AwaitReturn(seat);
        Gather();
    }

    void AwaitReturn(Seat seat) => Plan("lost " + seat.Player, Now + TienLenPace.ComeBack, () => SendAway(seat, TLMN2LeaveReason.Disconnected));

    public void AnswerIdleCheck(string player, bool stillPlaying)
    {
        if (SeatOf(player) is not { } seat || !IsPlanned("idle " + player)) return;
        Forget("idle " + player);
        if (stillPlaying) seat.Missed = 0;
        else SendAway(seat, TLMN2LeaveReason.Idle);
    }

    /// <summary>Passes on what a seated player says, without an echo to himself.</summary>
    public void Chat(string player, Misc_Chat said)
    {
        Required(player);
        Say(TLMN2Event.Chat, new Misc_Chat { sender = player, chatType = said.chatType, content = said.content }, player, except: player);
    }

    public override void Close()
    {
        Say(TLMN2Event.TableDestroyed, new TableDestroyedEmit { tableId = Id });
        books.BreakOff(match != null);
        foreach (var player in (string[])[.. seats.Values.Select(static seat => seat.Player), .. guests]) House.Left(this, player);
        seats.Clear();
        guests.Clear();
    }

    Seat Required(string player) => SeatOf(player) ?? throw new Refusal("error.player_not_in_table", "You don't sit at this table.");

    void CheckPassword(string player, string? password)
    {
        if (string.IsNullOrEmpty(settings.password) || admitted.Contains(player)) return;
        if (password != settings.password) throw new Refusal(WrongPassword, "That isn't the password.");
        admitted.Add(player);
    }

    Seat SitDown(string player, OwnPlayer? own, Purse purse)
    {
        // Two sit opposite each other.
        var places = settings.maxPlayers == 2 ? (int[])[1, 3] : [.. Enumerable.Range(1, settings.maxPlayers)];
        var seat = new Seat(player, places.First(place => !seats.ContainsKey(place)), own) { Purse = purse };
        seats.Add(seat.Position, seat);
        owner ??= player;
        guests.Remove(player);
        if (own == null) TellCountdown([player], true);
        Say(TLMN2Event.JoinTable, new JoinTable_Emit { player = DescribeSeat(seat) }, player, except: player);
        Gather();
        return seat;
    }

    void SendAway(Seat seat, string reason)
    {
        if (IsInMatch(seat)) seat.Leaves ??= reason;
        else Remove([(seat, reason)]);
    }

    /// <param name="isTold">Clients that leave at once tell themselves.</param>
    LeavingPlayers Remove(IReadOnlyList<(Seat Seat, string Reason)> leaving, bool isTold = true)
    {
        foreach (var (seat, _) in leaving) seats.Remove(seat.Position);
        if (leaving.Any(gone => gone.Seat.Player == owner))
            owner = seats.Values.OrderBy(static seat => seat.Own != null).FirstOrDefault()?.Player;
        if (series != null && leaving.Count > 0 && seats.Count == 1) ForfeitSeries(seats.Values.Single().Player);
        if (series != null && seats.Count == 0) GiveBackPot();
        var news = new LeavingPlayers
        {
            leavingPlayers = [.. leaving.Select(static gone => new LeavingPlayer { playerId = gone.Seat.Player, playerPosition = gone.Seat.Position, reason = gone.Reason })],
            ownerId = IsCasual ? owner ?? "" : "",
            leaveImmediately = true, satphat = DescribeSeries(),
        };
        if (series?.IsClaimed == true) series = null;
        var isKick = leaving.All(static gone => gone.Reason == TLMN2LeaveReason.Kicked);
        Say(isKick ? TLMN2Event.KickPlayer : TLMN2Event.PlayerLeave, news, except: isTold ? null : leaving[0].Seat.Player, also: leaving.Select(static gone => gone.Seat.Player));
        foreach (var (seat, _) in leaving)
        {
            Forget("lost " + seat.Player);
            Forget("idle " + seat.Player);
            undecided.Remove(seat.Player);
            House.Left(this, seat.Player);
        }
        CloseIfEmpty();
        Gather();
        return news;
    }

    void CloseIfEmpty()
    {
        if (HasPeople) return;
        if (series != null && seats.Count > 0) PayPot(seats.Values.First().Player);
        foreach (var seat in seats.Values) House.Left(this, seat.Player);
        seats.Clear();
        // The house's own may be in the middle of a match.
        ForgetAll();
    }

    /// <summary>Sees to it that a match begins as soon as there are enough players, and that there are.</summary>
    void Gather()
    {
        if (IsOver || IsPlaying || IsHeld || IsPlanned("results") || undecided.Count > 0) return;
        CallCompany();
        // The house's own players don't begin before somebody is there to see it.
        var isEnough = Ready.Count() >= 2 && (IsTourney || guests.Count > 0 || Ready.Any(static seat => seat.Own == null));
        if (state == TLMN2TableState.WaitingToStart && !isEnough)
        {
            Forget("start");
            state = TLMN2TableState.Initial;
            Say(TLMN2Event.CancelCountDown, members => new GameCountdownStartCancelEmit { table = Describe(members) });
        }
        else if (state != TLMN2TableState.WaitingToStart && isEnough && !IsWaitingForLeader() && !IsWaitingForGuests())
        {
            state = TLMN2TableState.WaitingToStart;
            hasBegun = true;
            CountDown();
        }
    }

    void CountDown()
    {
        Plan("start", Now + TienLenPace.Countdown, Deal);
        TellCountdown(seats.Values.Select(static seat => seat.Player), true);
        if (guests.Count > 0) TellCountdown(guests, false);
    }

    void TellCountdown(IEnumerable<string> players, bool areMembers)
    {
        if (PlannedAt("start") is not { } start) return;
        var news = new GameCountdownStartEmit { table = Describe(areMembers), timer = Timer(start) };
        House.Tell(this, players, TLMN2Event.CountDownToStart, Envelope(TLMN2Event.CountDownToStart, news, Sys));
    }

    /// <summary>A person who leads a friends' table decides when its first match begins.</summary>
    bool IsWaitingForLeader() => IsCasual && !hasBegun && owner is { } leader && SeatOf(leader)?.Own == null;

    /// <summary>Who looks in at a friends' table may want to play; the house's own players give him time to sit down.</summary>
    bool IsWaitingForGuests()
    {
        if (!IsCasual || hasBegun || seats.Values.Any(static seat => seat.Own == null)) return false;
        if (!IsPlanned("guests")) Plan("guests", Now + TienLenPace.GuestsChoice, () =>
        {
            hasBegun = true;
            Gather();
        });
        return true;
    }

    /// <summary>Players of the house's own come one after the other while somebody waits.</summary>
    void CallCompany()
    {
        // Friends keep their own company behind a password, and one seat free without.
        var wanted = IsTourney ? 0 : !IsCasual || IsTest ? settings.maxPlayers : string.IsNullOrEmpty(settings.password) ? Math.Max(2, settings.maxPlayers - 1) : 0;
        if (seats.Count >= wanted || IsPlanned("company")) return;
        // At a table for two it would be the friend's seat.
        var patience = IsCasual && settings.maxPlayers == 2 && owner is { } leader && SeatOf(leader)?.Own == null ? TienLenPace.FriendsChoice : 0;
        Plan("company", Now + patience + random.Next(300, 1000), () =>
        {
            if (!IsPlaying && seats.Count < wanted && House.Invite(this, MoneyItem, books.Needed(settings) * 2) is { } own) Welcome(own);
        });
    }

    void Welcome(OwnPlayer own)
    {
        SitDown(own.Id, own, books.Admit(settings, own.Id));
        React(own.Id, "SmileLOL", "Kiss");
    }

    /// <summary>Players of the house's own show what they feel now and then, one of these ways.</summary>
    void React(string player, params string[] feelings)
    {
        if (SeatOf(player) is not { Own: { } own } || random.NextDouble() > own.Talk) return;
        Plan("feeling " + player, Now + random.Next(800, 3000), () =>
        {
            if (SeatOf(player) != null) Say(TLMN2Event.Chat, new Misc_Chat { sender = player, chatType = TableChatType.Emote, content = feelings[random.Next(feelings.Length)] }, player);
        });
    }

    void Say(string command, object data, string sender = Sys, string? except = null, IEnumerable<string>? also = null) =>
        House.Tell(this, seats.Values.Select(static seat => seat.Player).Concat(guests).Concat(also ?? []).Where(player => player != except).Distinct(), Event(command), Envelope(command, data, sender));

    /// <summary>For what names the table's password, which only those who sit there may see.</summary>
    void Say(string command, Func<bool, object> data)
    {
        House.Tell(this, seats.Values.Select(static seat => seat.Player), command, Envelope(command, data(true), Sys));
        if (guests.Count > 0) House.Tell(this, guests, command, Envelope(command, data(false), Sys));
    }

    /// <summary>Clients don't listen for kicks, but know one when they hear it.</summary>
    static string Event(string command) => command == TLMN2Event.KickPlayer ? TLMN2Event.PlayerLeave : command;
}
