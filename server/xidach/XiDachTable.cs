using static Vostrel.Rules.XDServerModals;

namespace Tolvix.Server;

/// <summary>What a table does to the world around it.</summary>
interface IXiDachWorld
{
    long Now { get; }

    void Tell(string player, string command, object data);

    long GetGold(string player);

    /// <summary>Keeps gold from being spent elsewhere until the settlement. Gives how much, which may be less.</summary>
    long Hold(string player, long most);

    /// <summary>Moves the money of a round in one step and frees what was held.</summary>
    void Settle(IReadOnlyDictionary<string, long> changes);

    /// <summary>The player has no seat any more.</summary>
    void Left(string player);
}

/// <summary>
/// A table from the question who deals to the settlement, round after round. It waits for nothing by itself: whoever runs
/// it calls <see cref="Advance"/> when <see cref="NextAt"/> has come.
/// </summary>
sealed partial class XiDachTable(string id, XDBetLevel_Info tier, Random random, IXiDachWorld world)
{
    public const int MaxPlayers = 6;
    public const int MinPlayers = 3;

    readonly List<XiDachSeat> seats = [];
    XiDachSeat? drawing;
    int turnId;

    public string Id => id;

    public XDBetLevel_Info Tier => tier;

    /// <summary>Around the table.</summary>
    public IReadOnlyList<XiDachSeat> Seats => seats;

    public string State { get; private set; } = XDTableState.NotStarted;

    /// <summary>The stakes of this round.</summary>
    public long[] Stakes { get; private set; } = [];

    IEnumerable<XiDachSeat> Playing => seats.Where(static seat => seat.IsPlaying);

    IEnumerable<XiDachSeat> Betting => Playing.Where(static seat => !seat.IsDealer);

    /// <summary>Decides what time has run out for.</summary>
    public void Advance()
    {
        if (world.Now < NextAt) return;
        switch (State)
        {
            case XDTableState.NotStarted or XDTableState.GameEnded:
                BeginRound();
                break;
            case XDTableState.CuopCai:
                ChooseDealer();
                break;
            case XDTableState.WaitingForBet:
                Deal();
                break;
            case XDTableState.WaitingForDrawCards:
                drawing!.Missed++;
                Finish(drawing);
                break;
        }
    }

    public void AnswerCuopCai(string player, bool wantsToDeal)
    {
        var seat = Require(player, XDTableState.CuopCai);
        if (seat.WantsToDeal != null) throw TooLate();
        if (wantsToDeal && !CanCover(seat)) throw new Refusal("xidach.error.not_enough_gold", "The dealer must be able to pay everybody.");
        seat.WantsToDeal = wantsToDeal;
        if (wantsToDeal)
            TellAll(XDCommands.PlayerCuopCai, new CuopCai_Emitted { cuopCaiPlayerIds = Volunteers(), playerId = player, playerPosition = seat.Position });
        if (Playing.All(static other => other.WantsToDeal != null)) ChooseDealer();
    }

    public void Bet(string player, long amount)
    {
        var seat = Require(player, XDTableState.WaitingForBet);
        if (seat.IsDealer || seat.Bet != null) throw TooLate();
        if (!Stakes.Contains(amount)) throw Refusal.BadInput("That is no stake of this table.");
        if (world.GetGold(player) < amount) throw new Refusal("xidach.error.not_enough_gold", "You don't have so much.");
        Place(seat, amount);
        if (Betting.All(static other => other.Bet != null)) Deal();
    }

    /// <param name="turn">The turn that it is for: one that comes late counts for no other.</param>
    public void Hit(string player, int turn)
    {
        var seat = RequireTurn(player, turn);
        if (!seat.Verdict.canHit) throw Refusal.BadInput("This hand takes no more cards.");
        Draw(seat);
    }

    /// <inheritdoc cref="Hit"/>
    public void Stand(string player, int turn)
    {
        var seat = RequireTurn(player, turn);
        if (!seat.Verdict.canStand) throw Refusal.BadInput("This hand is too low to stop.");
        Finish(seat);
    }

    static Refusal TooLate() => new("xidach.error.too_late", "That has been decided already.");

    XiDachSeat Require(string player) =>
        seats.Find(seat => seat.Player == player) ?? throw new Refusal("xidach.error.player_not_in_table", "You are not sitting at this table.");

    XiDachSeat Require(string player, string state)
    {
        var seat = Require(player);
        // Whoever does something is there.
        seat.Missed = 0;
        seat.IsAskedIfThere = false;
        return State == state && seat.IsPlaying ? seat : throw TooLate();
    }

    XiDachSeat RequireTurn(string player, int turn)
    {
        var seat = Require(player, XDTableState.WaitingForDrawCards);
        return seat == drawing && turn == turnId ? seat : throw TooLate();
    }

    void TellAll(string command, object data)
    {
        foreach (var seat in seats) world.Tell(seat.Player, command, data);
    }

    /// <summary>For what looks different to each.</summary>
    void TellEach(string command, Func<string, object> describe)
    {
        foreach (var seat in seats) world.Tell(seat.Player, command, describe(seat.Player));
    }

    Dictionary<int, PlayerData> Describe(string? reader) =>
        seats.ToDictionary(static seat => seat.Position, seat => seat.Describe(reader, seat == drawing));
}
