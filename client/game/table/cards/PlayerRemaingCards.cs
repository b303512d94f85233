namespace Vostrel.Game;

/// <summary>The cards that a player is left with at the end of a match; those that cost extra are framed.</summary>
public sealed class PlayerRemaingCards : UIResolver
{
    const int LastPlace = 4;

    /// <summary>One for each card that can be left, in the order in which they lie.</summary>
    public CardView[] Cards { get; set; } = [];

    public void HideAll()
    {
        foreach (var card in Cards)
        {
            card.Host.SetActive(false);
            card.HighlightThuiObj?.SetActive(false);
        }
    }

    /// <param name="endType">The player's place. Only the last one pays extra.</param>
    /// <param name="isAutoWin">Nobody pays extra, so no frame changes.</param>
    public void SetRemainingCards(int endType, IReadOnlyList<Card> unusedCards, bool isAutoWin)
    {
        HashSet<int> highlighted = [];
        if (endType == LastPlace)
            foreach (var set in Card.SortCardsSpecialForEndGame([.. unusedCards]).sets)
                highlighted.UnionWith(set.cards.Select(static card => card.Identify));
        foreach (var (card, view) in unusedCards.Zip(Cards))
        {
            view.Data = new() { Card = card };
            view.Host.SetActive(true);
            if (!isAutoWin) view.HighlightThuiObj?.SetActive(highlighted.Contains(card.Identify));
        }
    }

    protected override void OnCreated() => HideAll();
}
