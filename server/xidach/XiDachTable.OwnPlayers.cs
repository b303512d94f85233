namespace Tolvix.Server;

// The house's own players at the table. They know what their seat can see.
sealed partial class XiDachTable
{
    /// <summary>So many sit there when few people do. One seat is always free for somebody to come.</summary>
    const int Company = MaxPlayers - 1;

    /// <summary>They come one after the other while somebody waits.</summary>
    void CallCompany()
    {
        if (IsOver || seats.Count >= Company || IsPlanned("company")) return;
        Plan("company", Now + random.Next(300, 900), () =>
        {
            if (IsOver || seats.Count >= Company || House.Invite(this, ItemIds.Gold, LowestStake * 30) is not { } own) return;
            SitDown(own.Id, own, books.GoldOf(own.Id));
            if (random.NextDouble() < own.Talk) Plan("greeting", Now + random.Next(1500, 4000), () => Feel(own.Id, "SmileLOL"));
        });
    }

    /// <summary>Now and then one has had enough, and when the table is full one makes room.</summary>
    void LetOwnGo()
    {
        var own = seats.FindAll(static seat => seat.Own != null);
        if (own.Count > 0 && (seats.Count > Company || random.Next(12) == 0)) own[random.Next(own.Count)].Leaves = XDLeaveReason.Leave;
    }

    void Feel(string player, string feeling)
    {
        if (Has(player)) Chat(player, new() { chatType = TableChatType.Emote, content = feeling });
    }

    void LetOwnVolunteer(XiDachSeat seat) => Think(seat, 700, 2600, mind =>
        AnswerCuopCai(seat.Player, CanCover(seat) && mind.WantsToDeal(seat.Gold, LowestStake * (MaxPlayers - 1))));

    void LetOwnBet()
    {
        foreach (var seat in Betting) Think(seat, 900, 3400, mind => Bet(seat.Player, mind.ChooseBet(seat.Gold, Stakes)));
    }

    void LetOwnDraw()
    {
        var (seat, turn) = (drawing!, turnId);
        Think(seat, 900, 2800, _ =>
        {
            if (XiDachMind.WantsToHit(seat.IsDealer, seat.Hand)) Hit(seat.Player, turn);
            else Stand(seat.Player, turn);
        });
    }

    /// <summary>Lets a player of the house decide after a human time, counted from when people see what it is about.</summary>
    void Think(XiDachSeat seat, int shortest, int longest, Action<XiDachMind> decide)
    {
        if (seat.Own is not { } own) return;
        var time = (long)(random.Next(shortest, longest) * own.Pace);
        Plan("thought " + seat.Player, ShownAt + time, () => decide(new XiDachMind(random, own.Strength / (double)OwnPlayer.Strongest)));
    }
}
