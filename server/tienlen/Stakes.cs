namespace Tolvix.Server;

/// <summary>An amount that one player owes another.</summary>
sealed record Debt(string From, string To, long Amount);

/// <summary>What a match costs and brings, by the mode of the table.</summary>
sealed class Stakes(string? mode, long bet)
{
    /// <summary>Being caught with the whole hand counts twice.</summary>
    const int Frozen = 2;
    const int WholeHand = 13;

    /// <summary>Two twos and two bombs of one player, chopped one after the other, cost no more. In penalties.</summary>
    const int MostChopped = 15;

    /// <summary>At tables that count cards, a penalty weighs as much as some cards do.</summary>
    readonly long penalty = bet * (mode == TLMN2Mode.DemLa ? 5 : 1);

    readonly long wholeHand = bet * Frozen * (mode == TLMN2Mode.DemLa ? WholeHand : 1);

    /// <summary>What a match can cost, with what is paid into a pot before it.</summary>
    public long Most => wholeHand + penalty * MostChopped + (mode == TLMN2Mode.SatPhat ? bet : 0);

    /// <summary>Whether the first to finish takes all.</summary>
    public bool EndsWithFirst { get; } = mode != TLMN2Mode.Normal;

    public Debt Of(Chop chop) => new(chop.Victim.Player, chop.Chopper.Player, (long)(penalty * chop.Worth));

    public Debt[] Of(InstantWin win, IEnumerable<Hand> hands) =>
        [.. hands.Where(hand => hand != win.Hand).Select(hand => new Debt(hand.Player, win.Hand.Player, wholeHand))];

    public Debt[] Of(TienLenMatch match)
    {
        var first = match.Hands.Single(static hand => hand.Rank == 1);
        var second = match.Hands.FirstOrDefault(static hand => hand.Rank == 2);
        var debts = match.Hands.Where(hand => hand != first).SelectMany(hand => (Debt[])
        [
            // The third pays the second, the last pays the first.
            new(hand.Player, (hand.Rank == 3 ? second! : first).Player, Loss(hand)),
            new(hand.Player, JailedBy(match, hand), (long)(penalty * Penalties.Left(hand).Sum(static set => set.multiplier))),
        ]);
        return
        [
            .. debts.GroupBy(static debt => (debt.From, debt.To)).Select(static same => new Debt(same.Key.From, same.Key.To, same.Sum(static debt => debt.Amount)))
                .Where(static debt => debt.Amount > 0),
        ];
    }

    /// <summary>Who is paid for the twos and bombs in a last hand: whoever finished just before.</summary>
    public static string JailedBy(TienLenMatch match, Hand hand) =>
        match.Hands.Where(other => other.Cards.Count == 0 && other.Rank < hand.Rank && (other.Rank == 1 || !hand.IsFrozen)).MaxBy(static other => other.Rank)!.Player;

    long Loss(Hand hand) => hand switch
    {
        { IsFrozen: true } => wholeHand,
        _ when mode == TLMN2Mode.DemLa => bet * hand.Cards.Count,
        { Rank: Hand.Last } => bet,
        { Rank: 3 } => bet / 2,
        _ => 0,
    };
}
