using static Tolvix.Protocol.XDServerModals;

namespace Tolvix.Server;

/// <summary>A Xi Dach table: from the question who deals to the settlement, round after round while there are people.</summary>
sealed partial class XiDachTable(string id, XDBetLevel_Info tier, ITableHouse house, IXiDachBooks books, Random random, TestDeals? deals = null) : GameTable(id, house)
{
    public const int MaxPlayers = 6;
    public const int MinPlayers = 3;

    /// <summary>What the table waits for next.</summary>
    const string Phase = "phase";

    readonly List<XiDachSeat> seats = [];
    XiDachSeat? drawing;
    int turnId;
    long shownAt;
    long thinkingTime;
    long phaseEndsAt;

    public XDBetLevel_Info Tier => tier;

    /// <summary>Staff have chosen its cards, and nobody else comes by chance.</summary>
    public bool IsTest => deals != null;

    /// <summary>Around the table.</summary>
    public IReadOnlyList<XiDachSeat> Seats => seats;

    public string State { get; private set; } = XDTableState.NotStarted;

    /// <summary>The stakes of this round.</summary>
    public long[] Stakes { get; private set; } = tier.betAmounts!;

    public override bool IsOver => seats.TrueForAll(static seat => seat.Own != null);

    long LowestStake => tier.betAmounts![0];

    IEnumerable<XiDachSeat> Playing => seats.Where(static seat => seat.IsPlaying);

    IEnumerable<XiDachSeat> Betting => Playing.Where(static seat => !seat.IsDealer);

    /// <summary>When the screens have caught up. They lag behind, so deadlines count from then.</summary>
    long ShownAt => Math.Max(shownAt, Now);

    public void AnswerCuopCai(string player, bool wantsToDeal)
    {
        var seat = Required(player, XDTableState.CuopCai);
        if (seat.WantsToDeal != null) throw TooLate();
        var least = LeastCover;
        if (wantsToDeal && books.Hold(player, least) < least) throw new Refusal("error.not_enough_gold", "The dealer must be able to pay everybody.");
        seat.WantsToDeal = wantsToDeal;
        if (wantsToDeal)
            Say(XDCommands.PlayerCuopCai, new CuopCai_Emitted { cuopCaiPlayerIds = Volunteers(), playerId = player, playerPosition = seat.Position }, player);
        ChooseDealerOnceAllHaveAnswered();
    }

    public PlayerBet_Response Bet(string player, long amount)
    {
        var seat = Required(player, XDTableState.WaitingForBet);
        if (seat.IsDealer || seat.Bet != null) throw TooLate();
        if (!Stakes.Contains(amount)) throw Refusal.BadInput("That is no stake of this table.");
        if (books.Hold(player, amount) < amount) throw new Refusal("error.not_enough_gold", "You don't have so much.");
        Place(seat, amount);
        var bet = new PlayerBet_Response { playerId = player, playerPosition = seat.Position, betAmount = amount };
        if (Betting.All(static other => other.Bet != null || !other.IsConnected)) Deal();
        return bet;
    }

    /// <param name="turn">The turn that it is for: one that comes late counts for no other.</param>
    public void Hit(string player, int turn)
    {
        var seat = RequiredInTurn(player, turn);
        if (!seat.Verdict.canHit) throw Refusal.BadInput("This hand takes no more cards.");
        Draw(seat);
    }

    /// <inheritdoc cref="Hit"/>
    public void Stand(string player, int turn)
    {
        var seat = RequiredInTurn(player, turn);
        if (!seat.Verdict.canStand) throw Refusal.BadInput("This hand is too low to stop.");
        Finish(seat);
    }

    static Refusal TooLate() => new("error.too_late", "That has been decided already.");

    XiDachSeat? SeatOf(string player) => seats.Find(seat => seat.Player == player);

    XiDachSeat Required(string player) => SeatOf(player) ?? throw new Refusal("error.player_not_in_table", "You don't sit at this table.");

    XiDachSeat Required(string player, string state)
    {
        var seat = Required(player);
        // Whoever does something is there.
        seat.Missed = 0;
        seat.IsAskedIfThere = false;
        if (seat.Leaves == XDLeaveReason.Idle) seat.Leaves = null;
        return State == state && seat.IsPlaying ? seat : throw TooLate();
    }

    XiDachSeat RequiredInTurn(string player, int turn)
    {
        var seat = Required(player, XDTableState.WaitingForDrawCards);
        return seat == drawing && turn == turnId ? seat : throw TooLate();
    }

    void Say(string command, object data, string sender = Sys, string? except = null) =>
        House.Tell(this, seats.Select(static seat => seat.Player).Where(player => player != except), command, Envelope(command, data, sender));

    /// <summary>For what looks different to each.</summary>
    void SayToEach(string command, Func<string, object> describe, string sender = Sys, string? except = null)
    {
        foreach (var seat in seats)
            if (seat.Player != except) House.Tell(this, [seat.Player], command, Envelope(command, describe(seat.Player), sender));
    }

    Dictionary<int, PlayerData> Describe(string? reader) =>
        seats.ToDictionary(static seat => seat.Position, seat => seat.Describe(reader, seat == drawing));

    /// <summary>Screens need so long for what was just said.</summary>
    void Show(long length) => shownAt = ShownAt + length;

    /// <summary>People have so much time to decide; then it is decided for them.</summary>
    XDServerModals.Timer StartTimer(long length, Action decide)
    {
        thinkingTime = length;
        phaseEndsAt = ShownAt + length;
        Plan(Phase, phaseEndsAt + XiDachPace.Travel, decide);
        return TimerOf(length, length);
    }

    XDServerModals.Timer TimerOf(long length, long left) =>
        new() { currentTimestamp = Now, countDownMs = left, durationMs = length, finishedTimestamp = Now + left };
}
