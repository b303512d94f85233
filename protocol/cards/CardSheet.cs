namespace Tolvix.Protocol;

/// <summary>
/// The hands of a table as staff have chosen them: for each seat its cards, each a pair of suit and value. A hand may be
/// short or empty.
/// </summary>
public static class CardSheet
{
    public const int TienLenSeats = 4;
    public const int TienLenHand = 13;
    public const int XiDachSeats = 6;

    /// <summary>Whether it could be dealt: no card twice, none that doesn't exist, and no hand too long.</summary>
    public static bool IsValid(int[][][]? sheet, int seats, int longestHand)
    {
        if (sheet?.Length != seats) return false;
        var seen = new HashSet<int>();
        return sheet.All(hand => hand?.Length <= longestHand && hand.All(card =>
            card is [>= (int)CardKind.Bich and <= (int)CardKind.Co, >= (int)CardValue.Ba and <= (int)CardValue.Heo] && seen.Add(Card.GetCardId(card[0], card[1]))));
    }
}
