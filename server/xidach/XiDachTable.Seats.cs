using static Vostrel.Rules.XDServerModals;

namespace Tolvix.Server;

// Who sits at the table.
sealed partial class XiDachTable
{
    public JoinTable_Response Join(string player)
    {
        if (seats.Count == MaxPlayers) throw new Refusal("xidach.error.table_full", "This table is full.");
        var gold = world.GetGold(player);
        if (gold < tier.betAmounts![0]) throw new Refusal("xidach.error.not_enough_gold", "You don't have the lowest stake.");
        var seat = new XiDachSeat(player, Enumerable.Range(1, MaxPlayers).First(position => seats.TrueForAll(other => other.Position != position)))
        {
            Gold = gold,
            // Who comes while the dealer is sought takes part.
            IsPlaying = State == XDTableState.CuopCai,
        };
        TellAll(XDCommands.JoinTable, new JoinTable_Emitted { player = seat.Describe(null) });
        seats.Insert(seats.FindLastIndex(other => other.Position < seat.Position) + 1, seat);
        if (State == XDTableState.NotStarted && seats.Count >= MinPlayers && IsResting) Rest(TableTiming.Gathering);
        return See(player);
    }

    /// <summary>The table as the player sees it.</summary>
    public JoinTable_Response See(string player)
    {
        var players = Describe(player);
        var dealer = seats.Find(static seat => seat.IsDealer);
        return new()
        {
            player = players[Require(player).Position],
            table = new()
            {
                id = id,
                state = State,
                betLevel = tier.id,
                players = players,
                dealerId = dealer?.Player,
                dealerPosition = dealer?.Position ?? 0,
                timer = RunningTimer,
                turn = drawing == null ? null : new() { id = turnId, playerId = drawing.Player, playerPosition = drawing.Position },
                betAmounts = Stakes,
            },
        };
    }

    /// <summary>Back after a lost connection or an ended program.</summary>
    public JoinTable_Response Rejoin(string player)
    {
        var seat = Require(player);
        seat.IsDisconnected = false;
        foreach (var other in seats)
            if (other != seat) world.Tell(other.Player, XDCommands.Reconnect, new Reconnect_Passive { player = seat.Describe(other.Player, seat == drawing) });
        return See(player);
    }

    public void Disconnect(string player)
    {
        var seat = Require(player);
        seat.IsDisconnected = true;
        TellAll(XDCommands.Disconnect, new Disconnect_Passive { playerId = player, playerPosition = seat.Position });
        if (IsResting) Rest(TableTiming.Absence);
    }

    /// <summary>Whether the player is gone; otherwise that happens when the round ends.</summary>
    public bool RequestLeave(string player)
    {
        var seat = Require(player);
        seat.LeavingReason = "leave";
        if (seat.IsPlaying) return false;
        Remove(seat);
        TellAll(XDCommands.LeaveTable, new[] { Leaving(seat, "leave") });
        return true;
    }

    public CancelLeaveTable_Response CancelLeave(string player)
    {
        var seat = Require(player);
        seat.LeavingReason = null;
        return new() { playerId = player, playerPosition = seat.Position };
    }

    public void AnswerIdleCheck(string player, bool isStillPlaying)
    {
        var seat = Require(player);
        if (!seat.IsAskedIfThere) return;
        seat.IsAskedIfThere = false;
        seat.Missed = 0;
        if (!isStillPlaying) seat.LeavingReason = "idle";
    }

    static LeavingPlayer Leaving(XiDachSeat seat, string reason) => new() { playerId = seat.Player, playerPosition = seat.Position, reason = reason };

    void AskWhoIsThere()
    {
        var idle = Playing.Where(static seat => seat.Missed >= MissesUntilAsked).ToArray();
        if (idle.Length == 0) return;
        foreach (var seat in idle) seat.IsAskedIfThere = true;
        TellAll(XDCommands.IdleCheck, new IdleCheck_Passive { idlePlayers = [.. idle.Select(static seat => seat.Player)], timer = TimerOf(TableTiming.IdleCheck) });
    }

    /// <summary>Between two rounds, without asking.</summary>
    void SendAway(IEnumerable<XiDachSeat> leavers, string reason)
    {
        var gone = leavers.ToArray();
        if (gone.Length == 0) return;
        TellAll(XDCommands.LeaveTable, gone.Select(seat => Leaving(seat, reason)).ToArray());
        foreach (var seat in gone) Remove(seat);
    }

    void Remove(XiDachSeat seat)
    {
        seats.Remove(seat);
        world.Left(seat.Player);
    }
}
