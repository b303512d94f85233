namespace Tolvix.Server;

/// <summary>
/// What a hand may hope for against one that nobody has seen, from -1 (always loses) to 1. Cards are taken to come from a
/// pack that never runs low, except that those in the own hand are missing from it.
/// </summary>
static class XiDachOdds
{
    const int Suits = 4;

    /// <summary>One card of each value, as ids; the suit doesn't matter.</summary>
    static readonly int[] values = [.. Enumerable.Range((int)CardValue.Ba, 13).Select(static value => Card.GetCardId((int)CardKind.Bich, value))];

    static readonly double[,] hopesOfPlayers = HopesAgainst(Foresee(true));
    static readonly double[,] hopesOfDealers = HopesAgainst(Foresee(false));

    /// <summary>Whether another card is worth more than stopping. The hand must be free to do both.</summary>
    public static bool ShouldHit(bool isDealer, ReadOnlySpan<int> hand)
    {
        Span<int> cards = stackalloc int[XDUtils.MaxCards];
        hand.CopyTo(cards);
        return HopeAfterHit(isDealer, cards, hand.Length) > HopeOf(isDealer, cards[..hand.Length]);
    }

    static double HopeAfterHit(bool isDealer, Span<int> cards, int count)
    {
        double sum = 0;
        var left = 0;
        foreach (var card in values)
        {
            var copies = Suits;
            foreach (var held in cards[..count])
                if (held % 100 == card % 100) copies--;
            if (copies == 0) continue;
            cards[count] = card;
            sum += copies * BestHope(isDealer, cards, count + 1);
            left += copies;
        }
        return sum / left;
    }

    static double BestHope(bool isDealer, Span<int> cards, int count)
    {
        var verdict = XDServerModals.CardsResult.Judge(isDealer, cards[..count]);
        if (!verdict.canHit) return HopeOf(isDealer, cards[..count]);
        var hit = HopeAfterHit(isDealer, cards, count);
        return verdict.canStand ? Math.Max(hit, HopeOf(isDealer, cards[..count])) : hit;
    }

    static double HopeOf(bool isDealer, ReadOnlySpan<int> hand)
    {
        var (points, kind) = XDUtils.GetPoints(isDealer, hand);
        return (isDealer ? hopesOfDealers : hopesOfPlayers)[(int)kind, points];
    }

    /// <summary>By kind and points.</summary>
    static double[,] HopesAgainst(Dictionary<XDPointInfo, double> others)
    {
        var hopes = new double[(int)XDSetKind.DoubleAces + 1, 10 * XDUtils.MaxCards + 1];
        for (var kind = 0; kind < hopes.GetLength(0); kind++)
            for (var points = 0; points < hopes.GetLength(1); points++)
                hopes[kind, points] = others.Sum(other => other.Value * (int)XDUtils.Compare(new(points, (XDSetKind)kind), other.Key));
        return hopes;
    }

    /// <summary>How the hands end of people who stop at 17, or at their minimum with four cards.</summary>
    static Dictionary<XDPointInfo, double> Foresee(bool isDealer)
    {
        var ends = new Dictionary<XDPointInfo, double>();
        Span<int> cards = stackalloc int[XDUtils.MaxCards];
        Draw(cards, 0, 1);
        return ends;

        void Draw(Span<int> cards, int count, double chance)
        {
            var hand = XDUtils.GetPoints(isDealer, cards[..count]);
            if (count >= 2 && (hand.kind > XDSetKind.Generic || hand.points >= 17))
            {
                ends[hand] = ends.GetValueOrDefault(hand) + chance;
                return;
            }
            foreach (var card in values)
            {
                cards[count] = card;
                Draw(cards, count + 1, chance / values.Length);
            }
        }
    }
}
