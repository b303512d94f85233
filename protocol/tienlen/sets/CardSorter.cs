namespace Tolvix.Protocol;

public enum SortMethod
{
    LowToHigh,

    /// <summary>What belongs together comes first, the strongest groups at the front.</summary>
    SinglesLast,
}

public static class CardSorter
{
    /// <summary>Puts a hand in order and drops what has been played.</summary>
    public static void SortCardsInGameplay(ref Card[] cards, SortMethod sortMethod)
    {
        Card[] sorted = [.. cards.Where(static card => !card.IsUsed).Order(CardComparer.I)];
        cards = sortMethod switch
        {
            SortMethod.LowToHigh => sorted,
            SortMethod.SinglesLast => [.. Group([.. sorted])],
            _ => cards,
        };
    }

    /// <param name="rest">Is emptied.</param>
    static IEnumerable<Card> Group(List<Card> rest)
    {
        List<Card> groups =
        [
            .. TakeRuns(rest, 4, 2, 1), .. TakeSame(rest, 4),
            .. TakeRuns(rest, 3, 2, 1), .. TakeRuns(rest, 3, 1, int.MaxValue),
            .. TakeSame(rest, 3), .. TakeSame(rest, 2),
        ];
        return [.. groups, .. rest];
    }

    static List<Card> TakeSame(List<Card> rest, int count)
    {
        var taken = new List<Card>();
        for (var i = 0; i + count <= rest.Count;)
        {
            if (rest[i].Index != rest[i + count - 1].Index)
            {
                i++;
                continue;
            }
            taken.AddRange(rest[i..(i + count)]);
            rest.RemoveRange(i, count);
        }
        return taken;
    }

    /// <summary>Values in a row with so many cards each. Runs of single cards go on as far as they can.</summary>
    static List<Card> TakeRuns(List<Card> rest, int length, int each, int most)
    {
        var taken = new List<Card>();
        for (var i = 0; i < rest.Count && most > 0;)
        {
            var run = new List<Card>();
            for (var value = rest[i].Index; value < (int)CardValue.Heo && (each == 1 || run.Count < length * each); value++)
            {
                var next = rest.Skip(i).Where(card => card.Index == value).Take(each).ToArray();
                if (next.Length < each) break;
                run.AddRange(next);
            }
            if (run.Count < length * each)
            {
                i++;
                continue;
            }
            taken.AddRange(run);
            rest.RemoveAll(run.Contains);
            most--;
        }
        return taken;
    }
}
