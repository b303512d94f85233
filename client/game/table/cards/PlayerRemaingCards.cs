namespace Tolvix.Game;

/// <summary>The cards that a player is left with at the end of a match; those that cost extra are framed.</summary>
public sealed class PlayerRemaingCards : UIResolver
{
    const int LastPlace = 4;

    Tween? leaving;

    /// <summary>One for each card that can be left, in the order in which they lie.</summary>
    public CardView[] Cards { get; set; } = [];

    /// <summary>The side from which the rows begin.</summary>
    public Alignment Alignment { get; set; } = Alignment.Left;

    /// <summary>What is seen of a card that the next one covers; wide enough for a ten.</summary>
    public float Step { get; set; } = 44;

    /// <summary>More cards lie in a second row, which leaves value and suit of the first one free.</summary>
    public int CardsInRow { get; set; } = 7;

    /// <summary>How far the second row lies below the first.</summary>
    public float RowStep { get; set; } = 72;

    /// <summary>They fade when somebody has seen them.</summary>
    public void HideAll()
    {
        if (leaving is { IsDone: false }) return;
        if (Host.ActiveInTree && Array.Exists(Cards, static card => card.Host.ActiveSelf)) leaving = Host.TweenOpacity(0, Pace.Leave).OnComplete(HideNow);
        else HideNow();
    }

    void HideNow()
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
        if (leaving is { IsDone: false })
        {
            leaving.Kill();
            HideNow();
        }
        Host.GetOrAdd<CanvasGroup>().Opacity = 1;
        HashSet<int> highlighted = [];
        if (endType == LastPlace)
            foreach (var set in Card.SortCardsSpecialForEndGame([.. unusedCards]).sets)
                highlighted.UnionWith(set.cards.Select(static card => card.Identify));
        Arrange(unusedCards.Count);
        foreach (var (card, view) in unusedCards.Zip(Cards))
        {
            view.Data = new() { Card = card };
            view.Host.SetActive(true);
            if (!isAutoWin) view.HighlightThuiObj?.SetActive(highlighted.Contains(card.Identify));
        }
    }

    protected override void OnCreated() => HideNow();

    /// <summary>Rows of equal length.</summary>
    void Arrange(int count)
    {
        if (count == 0 || Cards.Length == 0) return;
        var rows = (count + CardsInRow - 1) / CardsInRow;
        var inRow = (count + rows - 1) / rows;
        var width = Cards[0].Rect.Size.X;
        var room = Rect.Size.X - width;
        var left = (room - (inRow - 1) * Step) * Alignment.ToShare().X - room / 2;
        for (var i = 0; i < Math.Min(count, Cards.Length); i++)
            Cards[i].Rect.AnchoredPosition = new Vector2(left + i % inRow * Step, -(i / inRow) * RowStep);
    }
}
