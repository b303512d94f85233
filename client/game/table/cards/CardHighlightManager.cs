using System.Collections;

namespace Tolvix.Game;

/// <summary>
/// Points out sets in a row of overlapping cards, with a frame around each for a while. It sits on the parent of the
/// cards, and its idle frames wait in that parent's last child.
/// </summary>
public sealed class CardHighlightManager : UIResolver
{
    const int ReadyFrames = 3;

    List<CardInfo>? cardList;
    SceneObjectPool<CardHighlight>? pool;
    long counter;

    /// <summary>How the names of the cards below begin.</summary>
    public string CardNamePrefix { get; set; } = "";

    /// <summary>The cards, when they can't be found by name.</summary>
    public SceneObject[]? Cards { get; set; }

    public CardHighlight Template { get; set; } = null!;

    public SceneObjectPool<CardHighlight> GetPool()
    {
        if (pool != null) return pool;
        var cache = new SceneObject("$cache", Host, false);
        cache.GetOrAdd<LayoutItem>().Ignore = true;
        pool = new SceneObjectPool<CardHighlight>(Template, Host, ReadyFrames, cache);
        GlobalCoroutine.I.StartCoroutine(pool.Initialize());
        return pool;
    }

    /// <summary>Null when the cards were given.</summary>
    /// <exception cref="InvalidOperationException">The cards can't be found.</exception>
    public IReadOnlyList<CardInfo>? GetCardList()
    {
        if (cardList != null || Cards is { Length: > 0 }) return cardList;
        if (CardNamePrefix == "") throw new InvalidOperationException("CardHighlightManager: card prefix not found.");
        return cardList =
        [
            .. from child in Host.Children.ToArray()
               where child.Name.StartsWith(CardNamePrefix, StringComparison.Ordinal)
               select new CardInfo(child, child.GetInChildren<CardView>(true) ?? throw new InvalidOperationException("CardHighlightManager: no cardView found.")),
        ];
    }

    /// <param name="data">The cards of each set.</param>
    /// <param name="duration">Game seconds, unless other sets are pointed out before.</param>
    public void SetEffect(CardView[][]? data, float duration)
    {
        if (data is not { Length: > 0 }) return;
        var request = ++counter;
        var frames = GetPool();
        frames.CollectAll();
        foreach (var group in data)
        {
            if (group.Length == 0) continue;
            var left = group.MinBy(static card => card.Rect.Position.X)!;
            var right = group.MaxBy(static card => card.Rect.Position.X)!;
            var frame = frames.Provide();
            var place = right.RootObject!;
            while (place.Parent != Host && place.Parent != null) place = place.Parent;
            frame.SetEffect(PlaceOf(left.LT ?? left.Host), PlaceOf(right.RB ?? right.Host), place.SiblingIndex + 1);
        }
        StartRoutine(End());

        IEnumerator End()
        {
            yield return Wait.Seconds(duration);
            if (request == counter) frames.CollectAll();
        }

        Vector2 PlaceOf(SceneObject marker) => Rect.ToLocal(marker.Rect.Position) - Rect.Min;
    }

    protected override void OnCreated()
    {
        GetPool();
        GetCardList();
    }
}

/// <param name="Ga">The object in the row that holds the card.</param>
public sealed record CardInfo(SceneObject Ga, CardView View);
