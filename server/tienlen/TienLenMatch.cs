namespace Tolvix.Server;

/// <summary>A player's part in one match. Cards travel and are kept as value × 10 + suit, so their order is that of numbers.</summary>
sealed class Hand(string player, IEnumerable<int> cards)
{
    public const int Last = 4;

    public string Player { get; } = player;

    /// <summary>Lowest first.</summary>
    public List<int> Cards { get; } = [.. cards.Order()];

    public bool HasPlayed { get; set; }

    /// <summary>Passed, and so out until the table is cleared.</summary>
    public bool HasPassed { get; set; }

    /// <summary>The place, from 1; 0 while playing. Whoever is last has the fourth place however few they are.</summary>
    public int Rank { get; set; }

    /// <summary>Caught with the whole hand.</summary>
    public bool IsFrozen { get; set; }

    public bool IsPlaying => Rank == 0;
}

/// <summary>A two or a bomb was beaten by a bomb.</summary>
/// <param name="Worth">In stakes, with all that was chopped before in the same round.</param>
sealed record Chop(Hand Victim, Hand Chopper, float Worth);

/// <summary>What a play or a pass brought about.</summary>
sealed record Move(int TurnId, Hand By, int[] Cards)
{
    public bool EndsRound { get; set; }

    /// <summary>Who is passed over, because anybody can see that he has too few cards to follow.</summary>
    public List<Hand> Skipped { get; } = [];

    public List<Hand> Finished { get; } = [];

    public Chop? Chop { get; set; }

    /// <summary>Who would lead next, had nobody beaten the last cards of a player who is out.</summary>
    public Hand? Heir { get; init; }
}

/// <summary>
/// The cards of one match, from the deal to the last play: whose turn it is, what may be played, who is out. It knows no
/// time, no money and no table.
/// </summary>
sealed class TienLenMatch
{
    readonly bool endsWithFirst;
    readonly HashSet<Hand> declined = [];
    int place = 1;

    /// <summary>The first turn since something was played or the table was cleared.</summary>
    int sameSince = 1;

    float chopped;

    /// <param name="hands">In the order of play.</param>
    /// <param name="leader">Leads; without one, the lowest card does, and has to be played.</param>
    /// <param name="endsWithFirst">The first to finish takes all; otherwise they play on for the other places.</param>
    public TienLenMatch(IReadOnlyList<Hand> hands, string? leader, bool endsWithFirst)
    {
        this.endsWithFirst = endsWithFirst;
        Hands = hands;
        Actor = hands.FirstOrDefault(hand => hand.Player == leader);
        MustPlayLowest = Actor == null;
        Actor ??= hands.MinBy(static hand => hand.Cards[0]);
    }

    public IReadOnlyList<Hand> Hands { get; }

    public int TurnId { get; private set; } = 1;

    /// <summary>Null when only those who may chop out of turn are asked.</summary>
    public Hand? Actor { get; private set; }

    /// <summary>Passed already, but hold the four pairs in a row that beat what lies there, and may do so at any moment.</summary>
    public IReadOnlyList<Hand> Choppers { get; private set; } = [];

    /// <summary>What lies on the table; null for whoever leads.</summary>
    public ICardSet? Target { get; private set; }

    public Hand? Owner { get; private set; }

    /// <summary>All sets since the table was cleared.</summary>
    public List<int[]> Played { get; } = [];

    /// <summary>All that was played since the deal.</summary>
    public List<int> Seen { get; } = [];

    /// <summary>Leads next if nobody beats the last cards of a player who is out.</summary>
    public Hand? Heir { get; private set; }

    public bool MustPlayLowest { get; private set; }

    public bool IsOver { get; private set; }

    public Hand? Find(string player) => Hands.FirstOrDefault(hand => hand.Player == player);

    public bool MayAct(Hand hand) => !IsOver && (Actor == hand || Choppers.Contains(hand));

    /// <summary>
    /// Whether a move for that turn still answers what lies on the table: others may have passed or declined to chop while it
    /// travelled.
    /// </summary>
    public bool IsCurrent(int turnId) => turnId >= sameSince && turnId <= TurnId;

    public Move Play(Hand hand, int[] cards)
    {
        RequireTurn(hand);
        if (cards.Distinct().Count() != cards.Length || !cards.All(hand.Cards.Contains)) throw new Refusal("error.cards_not_in_hand", "Those cards aren't yours.");
        if (CardSets.Of(cards, hand.Player) is not { } set || (hand != Actor && set.Kind != SetKind.FourPairs))
            throw new Refusal("code_set_is_incompatible", "That is no set.");
        if (MustPlayLowest && cards.Min() != hand.Cards[0]) throw new Refusal("error.first_turn_play_smallest_card", "The lowest card comes first.");
        if (Target != null && set.CompareSet(Target) != CompareResult.Bigger) throw new Refusal("code_set_is_smaller", "That doesn't beat what lies there.");

        var move = new Move(TurnId, hand, cards);
        if (Target != null && set.IsSpecialSet() && (Target.IsHeo() || Target.IsSpecialSet()))
            move.Chop = new Chop(Owner!, hand, chopped += Penalties.Worth(Target));
        else chopped = 0;

        hand.Cards.RemoveAll(cards.Contains);
        hand.HasPlayed = true;
        hand.HasPassed = false;
        MustPlayLowest = false;
        (Target, Owner, Heir) = (set, hand, null);
        declined.Clear();
        Played.Add(cards);
        Seen.AddRange(cards);

        if (hand.Cards.Count == 0) Finish(hand, move);
        if (IsOver) return move;
        foreach (var other in Hands)
        {
            if (other == hand || !other.IsPlaying || other.HasPassed || other.Cards.Count >= CardSets.NeededToBeat(set)) continue;
            other.HasPassed = true;
            move.Skipped.Add(other);
        }
        Actor = NextAfter(hand);
        Advance(move);
        return move;
    }

    public Move Pass(Hand hand)
    {
        RequireTurn(hand);
        if (Target == null) throw new Refusal("error.leader_can_not_pass", "Who leads has to play.");
        var move = new Move(TurnId, hand, []) { Heir = Heir };
        hand.HasPassed = true;
        declined.Add(hand);
        if (hand == Actor) Actor = NextAfter(hand);
        Advance(move);
        return move;
    }

    /// <summary>What happens to who lets the time run out: the lowest card when leading, a pass otherwise.</summary>
    public int[] Default(Hand hand) => Target == null ? [hand.Cards[0]] : [];

    /// <summary>The next one who still plays.</summary>
    Hand? After(Hand hand, Func<Hand, bool> fits)
    {
        var at = Hands.ToList().IndexOf(hand);
        return Enumerable.Range(1, Hands.Count - 1).Select(step => Hands[(at + step) % Hands.Count]).FirstOrDefault(next => next.IsPlaying && fits(next));
    }

    Hand? NextAfter(Hand hand) => After(hand, next => !next.HasPassed && next != Owner);

    void Advance(Move move)
    {
        TurnId++;
        if (move.Cards.Length > 0) sameSince = TurnId;
        Choppers = !Target!.CanChoppedByFourPairs() ? [] : [.. Hands.Where(hand => hand.IsPlaying && hand.HasPassed && !declined.Contains(hand)
            && CardSets.BestFourPairs(hand.Cards, hand.Player)?.CompareSet(Target) == CompareResult.Bigger)];
        if (Actor != null || Choppers.Count > 0) return;

        move.EndsRound = true;
        sameSince = TurnId;
        Actor = Owner!.IsPlaying ? Owner : Heir;
        (Target, Owner, Heir, chopped) = (null, null, null, 0);
        Played.Clear();
        declined.Clear();
        foreach (var other in Hands) other.HasPassed = false;
    }

    void Finish(Hand hand, Move move)
    {
        hand.Rank = place++;
        move.Finished.Add(hand);
        if (hand.Rank == 1)
            foreach (var other in Hands.Where(other => other.IsPlaying && (endsWithFirst || !other.HasPlayed)).ToArray())
            {
                other.IsFrozen = !other.HasPlayed;
                PutLast(other);
            }
        var left = Hands.Where(static other => other.IsPlaying).ToArray();
        if (left.Length == 1)
        {
            if (Hands.Any(static other => other.IsFrozen)) left[0].Rank = place;
            else left[0].Rank = Hand.Last;
            move.Finished.Add(left[0]);
        }
        IsOver = left.Length <= 1;
        if (IsOver) (Actor, Choppers) = (null, []);
        else Heir = After(hand, static _ => true);

        void PutLast(Hand other)
        {
            other.Rank = Hand.Last;
            move.Finished.Add(other);
        }
    }

    void RequireTurn(Hand hand)
    {
        if (!MayAct(hand)) throw new Refusal("error.not_your_turn", "It isn't your turn.");
    }
}
