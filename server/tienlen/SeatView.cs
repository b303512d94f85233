namespace Tolvix.Server;

/// <summary>
/// What the server's own players know when they choose: their own cards and what has happened on the table, as everybody
/// there can see it.
/// </summary>
sealed class SeatView
{
    public SeatView(TienLenMatch match, Hand hand)
    {
        Player = hand.Player;
        Cards = [.. hand.Cards];
        Target = match.Target;
        MustPlayLowest = match.MustPlayLowest;
        MayOnlyChop = match.Actor != hand;
        var at = match.Hands.ToList().IndexOf(hand);
        Others = [.. Enumerable.Range(1, match.Hands.Count - 1).Select(step => match.Hands[(at + step) % match.Hands.Count]).Where(static other => other.IsPlaying)
            .Select(other => new Opponent(other.Cards.Count, other.HasPassed, other == match.Owner, other.HasPlayed))];
        Seen = match.Seen;
    }

    public string Player { get; }

    /// <summary>Lowest first.</summary>
    public int[] Cards { get; }

    public ICardSet? Target { get; }

    public bool MustPlayLowest { get; }

    public bool MayOnlyChop { get; }

    /// <summary>Who still plays, beginning with the next one.</summary>
    public Opponent[] Others { get; }

    /// <summary>All that was played since the deal.</summary>
    public IReadOnlyCollection<int> Seen { get; }

    /// <summary>Every set that may be played now.</summary>
    public IReadOnlyList<int[]> Options => field ??= Plays.Find(this);
}

sealed record Opponent(int CardCount, bool HasPassed, bool IsAhead, bool HasPlayed);
