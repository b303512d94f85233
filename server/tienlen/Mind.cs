namespace Tolvix.Server;

/// <summary>How the server's own players choose, and how long they take.</summary>
static class Mind
{
    /// <returns>The cards to play; none to pass.</returns>
    public static int[] Choose(SeatView view, int strength, Random random)
    {
        if (view.Options.Count == 0) return [];
        return strength switch
        {
            0 => Simple(view, random),
            1 when random.NextDouble() < 0.25 => Simple(view, random),
            _ => Careful(view),
        };
    }

    /// <summary>In milliseconds: short where there is no choice, longer over many.</summary>
    public static long ThinkingTime(SeatView view, OwnPlayer player, Random random)
    {
        var time = view.Options.Count <= 1 ? random.Next(350, 900) : random.Next(700, 2000) + Math.Min(view.Options.Count * 30, 1200);
        return (long)Math.Min(time * player.Pace, TienLenPace.Turn / 2);
    }

    /// <summary>Goes by how many hands would be worse, and sometimes by nothing at all.</summary>
    public static (string Action, long Amount) Bet(SeatView view, Betting betting, int strength, Random random)
    {
        const int compared = 40;
        var plan = new HandPlan(view);
        var mine = plan.Judge(view.Cards);
        var hidden = Enumerable.Range((int)CardValue.Ba * 10, 130).Where(card => card % 10 is >= 1 and <= 4 && !view.Cards.Contains(card)).ToArray();
        var better = 0;
        for (var i = 0; i < compared; i++)
        {
            random.Shuffle(hidden);
            if (mine < plan.Judge(hidden.Take(view.Cards.Length))) better++;
        }
        var trust = better / (double)compared + (random.NextDouble() - 0.5) * (OwnPlayer.Strongest + 1 - strength) * 0.15;
        var price = betting.ToAnswer / (double)betting.Most;
        if (trust > 0.93 && betting.Allowed.Contains(TLMN2BetAction.AllIn)) return (TLMN2BetAction.AllIn, betting.Most);
        if (trust > 0.7 && betting.Allowed.Contains(TLMN2BetAction.Raise) && betting.Most > betting.Least)
            return (TLMN2BetAction.Raise, Math.Min(betting.Most, Math.Max(betting.ToAnswer, betting.Least) * 2));
        if (betting.ToAnswer == 0) return (TLMN2BetAction.Bet, betting.Least);
        return trust < 0.25 + price * 0.35 ? (TLMN2BetAction.Fold, 0) : (TLMN2BetAction.Call, betting.ToAnswer);
    }

    /// <summary>Gets rid of the lowest it can, and keeps twos and bombs for no particular moment.</summary>
    static int[] Simple(SeatView view, Random random)
    {
        var lowest = view.Options.MinBy(static set => set[^1] - (set.Length > 1 ? set.Length * 3 : 0))!;
        return view.Target != null && CardSets.IsTwo(lowest[^1]) && random.Next(3) > 0 ? [] : lowest;
    }

    static int[] Careful(SeatView view)
    {
        var plan = new HandPlan(view);
        // Chopping is paid for.
        var prize = view.Target is { } target && (target.IsHeo() || target.IsSpecialSet()) ? Penalties.Worth(target) : 0;
        var fewest = view.Others.Min(static other => other.CardCount);
        var best = view.Options.Select(set => (Set: set, Value: Value(set))).MinBy(static option => option.Value);
        return view.Target != null && PassValue() <= best.Value ? [] : best.Set;

        double Value(int[] set)
        {
            if (set.Length == view.Cards.Length) return double.MinValue;
            var rest = view.Cards.Except(set);
            var beaten = 1 - plan.Control(set);
            // Who has as many cards as this needs may be out with the answer.
            var danger = view.Target == null && set.Length == fewest ? 2.9 : fewest <= 2 ? 1 : 0.35;
            return plan.Judge(rest) + beaten * danger - (set.Length >= 4 ? prize : 0);
        }

        double PassValue()
        {
            var ahead = view.Others.Where(static other => other.IsAhead).Select(static other => other.CardCount).DefaultIfEmpty(13).Min();
            return plan.Judge(view.Cards) + (ahead <= 1 ? 8 : ahead <= 3 ? 2.2 : 0.5);
        }
    }
}
