/*
 * Translates between card text and Card objects for the rule tests: Of does the parsing for Wire
 * and Set, and Text is the way back.
 */
namespace Tolvix.Tests;

/// <summary>Cards as one writes them: "10♥ J 2♠". Without a suit, the lowest that is free.</summary>
static class Cards
{
    const string Suits = "♠♣♦♥";
    /// <summary>
    /// The place in this list is the distance from CardValue.Ba, so the order must match the enum;
    /// the two stands last as the highest.
    /// </summary>
    static readonly string[] values = ["3", "4", "5", "6", "7", "8", "9", "10", "J", "Q", "K", "A", "2"];

    public static Card[] Of(string text, string? owner = null)
    {
        var cards = new List<Card>();
        foreach (var word in text.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            // A word without a suit gives -1 + 1 = 0, the sign for "choose one" below; ♠ to ♥ give
            // 1 to 4.
            var suit = Suits.IndexOf(word[^1]) + 1;
            var value = Array.IndexOf(values, word.TrimEnd([.. Suits])) + (int)CardValue.Ba;
            // Only words further left count as taken: "5 5" becomes 5♠ 5♣, and a fifth 5 makes
            // First throw.
            if (suit == 0) suit = Enumerable.Range(1, 4).First(free => !cards.Exists(card => card.Identify == Card.GetCardId(free, value)));
            cards.Add(new Card(owner, false, value, suit, -1));
        }
        return [.. cards];
    }

    public static int[] Wire(string text) => [.. Of(text).Select(static card => TLMN2Utils.FromLegacy_CardId(card.Identify))];

    public static ICardSet Set(string text) => SetBase.CreateSet(Of(text), SetBase.AllKinds) ?? throw new ArgumentException($"{text} is no set");

    public static string Text(IEnumerable<Card>? cards) =>
        cards == null ? "nothing" : string.Join(' ', cards.Select(static card => values[card.Index - (int)CardValue.Ba] + Suits[card.KindIndex - 1]));
}
