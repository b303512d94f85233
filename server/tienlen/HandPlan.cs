namespace Tolvix.Server;

/// <summary>
/// Judges cards by how often somebody else would have to give up the lead before they are gone, going by what may still be
/// in the other hands.
/// </summary>
sealed class HandPlan
{
    const int Lowest = (int)CardValue.Ba, Ace = (int)CardValue.A, Two = (int)CardValue.Heo;

    /// <summary>A set that wins the lead makes up for more than itself.</summary>
    const double WorthOfLead = 1.28;

    /// <summary>How often a two that somebody holds is spent on a lower single card.</summary>
    const double TwoIsSpent = 0.15;

    readonly int[] unseen = new int[Two + 1];
    readonly double[] shares;
    readonly Dictionary<ulong, double> known = [];
    readonly Dictionary<int, double> controls = [];

    public HandPlan(SeatView view)
    {
        Array.Fill(unseen, 4, Lowest, Two - Lowest + 1);
        foreach (var card in view.Cards) unseen[card / 10]--;
        foreach (var card in view.Seen) unseen[card / 10]--;
        var hidden = Math.Max(1, unseen.Sum());
        shares = [.. view.Others.Select(other => Math.Min(1, other.CardCount / (double)hidden))];
    }

    /// <summary>The lower, the sooner the cards are gone.</summary>
    public double Judge(IEnumerable<int> cards)
    {
        var counts = 0UL;
        foreach (var card in cards) counts += 1UL << (card / 10 * 4);
        return Judge(counts);
    }

    /// <summary>How likely nobody can beat a set.</summary>
    public double Control(int[] set)
    {
        var values = set.Select(static card => card / 10).Distinct().Count();
        return Control(set.Max() / 10, values, set.Length / values);
    }

    double Judge(ulong counts)
    {
        if (counts == 0) return 0;
        if (known.TryGetValue(counts, out var best)) return best;
        var low = Lowest;
        while (Count(counts, low) == 0) low++;
        best = double.MaxValue;
        // Whatever the way out, the lowest card has to go with something.
        for (var each = Count(counts, low); each >= 1; each--)
        {
            Try(1, each);
            if (each > 2) continue;
            for (var length = 2; low + length - 1 <= Ace && Count(counts, low + length - 1) >= each; length++)
                if (length >= 3 && (each == 1 || length <= 4)) Try(length, each);
        }
        known[counts] = best;
        return best;

        void Try(int length, int each)
        {
            var rest = counts;
            for (var value = low; value < low + length; value++) rest -= (ulong)each << (value * 4);
            best = Math.Min(best, 1 - WorthOfLead * Control(low + length - 1, length, each) + Judge(rest));
        }
    }

    /// <param name="top">The highest value.</param>
    double Control(int top, int length, int each)
    {
        if (each == 4 || (each == 2 && length > 1)) return 0.88;
        var key = top * 100 + length * 5 + each;
        if (controls.TryGetValue(key, out var control)) return control;
        control = 1;
        for (var higher = top + 1; higher <= (length > 1 ? Ace : Two); higher++)
            foreach (var share in shares)
            {
                var held = 1.0;
                for (var value = higher - length + 1; value <= higher; value++) held *= Held(unseen[value], each, share);
                control *= 1 - held * (each * length == 1 && higher == Two && top < Two ? TwoIsSpent : 1);
            }
        return controls[key] = control;
    }

    /// <summary>How likely a hand that has that share of all hidden cards holds so many of one value.</summary>
    static double Held(int unseen, int each, double share) => each switch
    {
        _ when unseen < each => 0,
        1 => 1 - Math.Pow(1 - share, unseen),
        2 => 1 - Math.Pow(1 - share, unseen) - unseen * share * Math.Pow(1 - share, unseen - 1),
        _ => Math.Pow(share, 3) * (unseen == 4 ? 4 - 3 * share : 1),
    };

    static int Count(ulong counts, int value) => (int)(counts >> (value * 4) & 15);
}
