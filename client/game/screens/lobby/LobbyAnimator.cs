namespace Tolvix.Game;

/// <summary>Brings the parts of the lobby in, one after the other, when it is switched on.</summary>
public sealed class LobbyAnimator : Component
{
    const float Pause = 0.03f;
    const float Way = 70;

    Vector2[]? places;

    public List<SceneObject> Parts { get; set; } = [];

    protected override void OnActivated()
    {
        // Whoever comes back soon finds the parts still on their way.
        places ??= [.. Parts.Select(static part => part.Rect.AnchoredPosition)];
        foreach (var (index, part) in Parts.Index())
        {
            var place = places[index];
            part.Rect.AnchoredPosition = place - new Vector2(0, Way);
            part.GetOrAdd<CanvasGroup>().Opacity = 0;
            part.TweenAnchoredPosition(place, Pace.Arrive).SetDelay(index * Pause).SetEase(Ease.OutBack);
            part.TweenOpacity(1, Pace.Arrive).SetDelay(index * Pause);
        }
    }
}
