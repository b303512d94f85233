/*
 * Brings players to the table and takes them away without upsetting a round. Join reconnects an
 * old seat or adds one through SitDown, and See describes the table to one player. Whoever may go
 * at once leaves through SendAway; for the others Leaves or the lost connection is noted, and
 * EndRound removes them. Remove then closes a table where only the house is left, or calls Gather
 * to fill it and plan a round.
 */
using static Tolvix.Protocol.XDServerModals;

namespace Tolvix.Server;

// Who sits at the table.
sealed partial class XiDachTable
{
    public override bool CanSeat => seats.Count < MaxPlayers || Polite != null;

    public override int Liveliness => seats.Count(static seat => seat.Own == null);

    /// <summary>
    /// A player of the house who is in no round can give up the seat; one who plays keeps it.
    /// </summary>
    XiDachSeat? Polite => seats.Find(static seat => seat is { Own: not null, IsPlaying: false });

    public override bool Has(string player) => SeatOf(player) != null;

    /// <summary>Who comes back finds the old seat.</summary>
    public JoinTable_Response Join(string player)
    {
        if (Has(player)) SetConnected(player, true);
        else
        {
            // Comes before anybody is sent away, so an exception here leaves the seats as they
            // were.
            var gold = books.Admit(player, LowestStake);
            if (seats.Count == MaxPlayers && Polite is { } polite) SendAway(polite, XDLeaveReason.Leave);
            if (seats.Count == MaxPlayers) throw new Refusal(Full, "Every seat is taken.");
            SitDown(player, null, gold);
        }
        return See(player);
    }

    /// <summary>The table as the player sees it.</summary>
    public JoinTable_Response See(string player)
    {
        var players = Describe(player);
        var seat = Required(player);
        // Without a time to answer nobody is asked again.
        var hasAnswered = State == XDTableState.CuopCai && seat.WantsToDeal != null || State == XDTableState.WaitingForBet && seat.Bet != null;
        var dealer = seats.Find(static seat => seat.IsDealer);
        // phaseEndsAt counts from when screens have caught up, so it can lie further ahead than
        // the time to think: with 10,000 to think and 4000 still to show, 14,000 is cut to 10,000.
        // It leaves out the travel allowance, so it can pass while the phase still waits, and 0 is
        // left.
        return new()
        {
            player = players[seat.Position],
            table = new()
            {
                id = Id,
                state = State,
                betLevel = tier.id,
                players = players,
                dealerId = dealer?.Player,
                dealerPosition = dealer?.Position ?? 0,
                timer = thinkingTime == 0 || hasAnswered ? null : TimerOf(thinkingTime, Math.Clamp(phaseEndsAt - Now, 0, thinkingTime)),
                turn = drawing == null ? null : new() { id = turnId, playerId = drawing.Player, playerPosition = drawing.Position },
                betAmounts = Stakes,
            },
        };
    }

    public override void SetConnected(string player, bool isConnected)
    {
        if (SeatOf(player) is not { } seat || seat.IsConnected == isConnected) return;
        seat.IsConnected = isConnected;
        if (isConnected)
        {
            Forget("lost " + player);
            // The question has gone with the connection.
            seat.IsAskedIfThere = false;
            seat.Missed = 0;
            SayToEach(XDCommands.Reconnect, reader => new Reconnect_Passive { player = seat.Describe(reader, seat == drawing) }, player, except: player);
            return;
        }
        Say(XDCommands.Disconnect, new Disconnect_Passive { playerId = player, playerPosition = seat.Position }, player, except: player);
        Plan("lost " + player, Now + XiDachPace.ComeBack, () =>
        {
            // Whoever is in a round keeps the seat, and EndRound removes it if the connection is
            // still missing then.
            if (!seat.IsPlaying) SendAway(seat, XDLeaveReason.Disconnected);
        });
    }

    /// <summary>True when the player is gone; otherwise that happens when the round ends.</summary>
    public bool RequestLeave(string player)
    {
        var seat = Required(player);
        seat.Leaves = XDLeaveReason.Leave;
        // Before the dealer is known nothing is at stake, and the round only needs enough people.
        var isFree = State == XDTableState.CuopCai && (Playing.Count() > MinPlayers || seats.TrueForAll(other => other == seat || other.Own != null));
        // With four playing one may go, as three remain. With three nobody may, unless all others
        // belong to the house and the table ends anyway. After false, Leaves stays set for
        // EndRound.
        if (seat.IsPlaying && !isFree) return false;
        if (seat.IsPlaying) books.Release(player);
        SendAway(seat, XDLeaveReason.Leave, isTold: false);
        // The one who left may have been the last without an answer. If SendAway has closed the
        // table, no new phase may be planned.
        if (isFree && !IsOver) ChooseDealerOnceAllHaveAnswered();
        return true;
    }

    public CancelLeaveTable_Response CancelLeave(string player)
    {
        var seat = Required(player);
        seat.Leaves = null;
        return new() { playerId = player, playerPosition = seat.Position };
    }

    public override void Abandon(string player)
    {
        // Leaves is set already when the seat has to stay, so EndRound gives that reason and not
        // Disconnected.
        if (Has(player) && !RequestLeave(player)) SetConnected(player, false);
    }

    public void AnswerIdleCheck(string player, bool isStillPlaying)
    {
        // The overload that takes a state would clear IsAskedIfThere, and the answer would then be
        // ignored.
        var seat = Required(player);
        if (!seat.IsAskedIfThere) return;
        seat.IsAskedIfThere = false;
        seat.Missed = 0;
        if (!isStillPlaying) seat.Leaves = XDLeaveReason.Idle;
    }

    /// <summary>Passes on what somebody says, without an echo.</summary>
    public void Chat(string player, Misc_Chat_Request said)
    {
        Required(player);
        Say(XDCommands.Chat, new Misc_Chat_Emit { chatType = said.chatType, content = said.content }, player, except: player);
    }

    public override void Close()
    {
        Say(XDCommands.LeaveTable, seats.Select(Leaving).ToArray());
        // What was held for a round that nobody ends is free again.
        books.Settle([]);
        Free([.. seats]);
        Forget(Phase);
    }

    static LeavingPlayer Leaving(XiDachSeat seat) => new() { playerId = seat.Player, playerPosition = seat.Position, reason = seat.Leaves ?? XDLeaveReason.Leave };

    void SitDown(string player, OwnPlayer? own, long gold)
    {
        var seat = new XiDachSeat(player, Enumerable.Range(1, MaxPlayers).First(position => seats.TrueForAll(other => other.Position != position)), own)
        {
            Gold = gold,
            // Who comes while the dealer is sought takes part.
            IsPlaying = State == XDTableState.CuopCai && books.Hold(player, LowestStake) >= LowestStake,
        };
        // Said before the seat is added, so it doesn't go to the newcomer; a person who joins gets
        // the result of See.
        Say(XDCommands.JoinTable, new JoinTable_Emitted { player = seat.Describe(null) }, player);
        // Keeps the list in order of position, which NextToDraw relies on. With 1, 2 and 4 taken,
        // the newcomer gets 3 and goes in behind 2.
        seats.Insert(seats.FindLastIndex(other => other.Position < seat.Position) + 1, seat);
        if (seat.IsPlaying) LetOwnVolunteer(seat);
        Gather();
    }

    /// <summary>Sees to it that a round begins as soon as there are enough players, and that there are.</summary>
    void Gather()
    {
        if (IsOver) return;
        CallCompany();
        // A beginning that is planned already isn't put off by further arrivals.
        if (State == XDTableState.NotStarted && seats.Count >= MinPlayers && !IsPlanned(Phase)) Plan(Phase, Now + XiDachPace.Gathering, BeginRound);
    }

    void AskWhoIsThere()
    {
        var idle = Playing.Where(static seat => seat.Missed >= MissesUntilAsked).ToArray();
        if (idle.Length == 0) return;
        foreach (var seat in idle) seat.IsAskedIfThere = true;
        // Nothing is planned for the end of this timer. The question stays open until the player
        // does something or EndRound takes silence as Idle.
        var timer = TimerOf(XiDachPace.IdleAnswer, XiDachPace.IdleAnswer);
        Say(XDCommands.IdleCheck, new IdleCheck_Passive { idlePlayers = [.. idle.Select(static seat => seat.Player)], timer = timer });
    }

    /// <param name="isTold">Clients that leave at once tell themselves.</param>
    void SendAway(XiDachSeat seat, string reason, bool isTold = true)
    {
        seat.Leaves = reason;
        Say(XDCommands.LeaveTable, new[] { Leaving(seat) }, except: isTold ? null : seat.Player);
        Remove(seat);
    }

    void Remove(params XiDachSeat[] leavers)
    {
        Free(leavers);
        if (IsOver) Close();
        else Gather();
    }

    void Free(XiDachSeat[] leavers)
    {
        foreach (var seat in leavers)
        {
            seats.Remove(seat);
            // These plans would otherwise act for a player who has no seat any more.
            Forget("lost " + seat.Player);
            Forget("thought " + seat.Player);
            House.Left(this, seat.Player);
        }
    }
}
