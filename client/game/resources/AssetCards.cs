using System.Globalization;

namespace Tolvix.Game;

/// <summary>The pictures of the cards, by their ids in the rules: 105 is the five of spades.</summary>
public sealed class AssetCards : Component
{
    const string BehindCard = "behindCard";

    static readonly string[] suits = ["spade", "club", "diamond", "heart"];

    public static AssetCards? I => AssetHolder.Find<AssetCards>();

    public static Sprite? GetCard(int cardId) => I?.GetById(cardId.ToString(CultureInfo.InvariantCulture));

    /// <summary>Only value and suit, for hands so small that pictures would be a jumble.</summary>
    public static Sprite? GetPlainCard(int cardId) => I?.GetById(cardId.ToString(CultureInfo.InvariantCulture), "&picture=0");

    public static Sprite? GetBackCard() => I?.GetById(BehindCard);

    /// <param name="id">A card's id, or "behindCard".</param>
    /// <param name="look">More about how a card's face is drawn.</param>
    public Sprite? GetById(string id, string look = "")
    {
        if (id == BehindCard) return Sprites.Get("cards/back");
        if (!int.TryParse(id, CultureInfo.InvariantCulture, out var card) || card / 100 is not (>= 1 and <= 4 and var suit)) return null;
        var value = (card % 100) switch
        {
            >= 3 and <= 10 and var number => number.ToString(CultureInfo.InvariantCulture),
            11 => "J",
            12 => "Q",
            13 => "K",
            14 => "A",
            15 => "2",
            _ => null,
        };
        return value == null ? null : Sprites.Get($"cards/face?value={value}&suit={suits[suit - 1]}{(suit > 2 ? "&ink=#D92B3F" : "")}{look}");
    }
}
