namespace Tolvix.Server;

/// <summary>An amount that one player owes another.</summary>
sealed record Debt(string From, string To, long Amount);

/// <summary>What a match costs and brings, by the mode of the table.</summary>
sealed class Stakes(string? mode, long bet)
{
    /// <summary>Being caught with the whole hand counts twice.</summary>
    const int Frozen = 2;
    const int WholeHand = 13;

    /// <summary>At tables that count cards, a penalty weighs as much as some cards do.</summary>
    readonly long penalty = bet * (mode == TLMN2Mode.DemLa ? 5 : 1);

    /// <summary>Whether the first to finish takes all.</summary>
    public bool EndsWithFirst { get; } = mode != TLMN2Mode.Normal;

    public Debt Of(Chop chop) => new(chop.Victim.Player, chop.Chopper.Player, (long)(penalty * chop.Worth));

    public Debt[] Of(TienLenMatch match)
    {
        var winner = match.Hands.Single(static hand => hand.Rank == 1).Player;
        return [.. match.Hands.Where(static hand => hand.Rank > 1).SelectMany(hand => (Debt?[])
        [
            Lost(match, hand, winner), new Debt(hand.Player, JailedBy(match, hand), (long)(penalty * Penalties.Left(hand).Sum(static set => set.multiplier))),
        ]).OfType<Debt>().GroupBy(static debt => (debt.From, debt.To)).Select(static debts => new Debt(debts.Key.From, debts.Key.To, debts.Sum(static debt => debt.Amount))).Where(static debt => debt.Amount > 0)];
    }

    public Debt[] Of(InstantWin win, IEnumerable<Hand> hands) =>
        [.. hands.Where(hand => hand != win.Hand).Select(hand => new Debt(hand.Player, win.Hand.Player, bet * Frozen * (mode == TLMN2Mode.DemLa ? WholeHand : 1)))];

    /// <summary>Twos and bombs in the last hands are paid to whoever finished just before.</summary>
    public string JailedBy(TienLenMatch match, Hand hand) =>
        match.Hands.Where(other => other.Rank < hand.Rank && other.Cards.Count == 0 && (!hand.IsFrozen || other.Rank == 1)).MaxBy(static other => other.Rank)!.Player;

    Debt? Lost(TienLenMatch match, Hand hand, string winner)
    {
        if (mode == TLMN2Mode.DemLa) return new Debt(hand.Player, winner, bet * (hand.IsFrozen ? Frozen * WholeHand : hand.Cards.Count));
        if (hand.IsFrozen) return new Debt(hand.Player, winner, bet * Frozen);
        if (EndsWithFirst || hand.Cards.Count > 0 && match.Hands.Count(static other => other.IsFrozen) == 0) return new Debt(hand.Player, winner, bet);
        // Of four, the third pays half a stake to the second.
        return hand.Rank == 3 && match.Hands.FirstOrDefault(static other => other.Rank == 2) is { } second ? new Debt(hand.Player, second.Player, bet / 2) : null;
    }
}
