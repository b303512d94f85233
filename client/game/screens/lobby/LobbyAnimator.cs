namespace Vostrel.Game;

/// <summary>Brings the parts of the lobby in, one after the other, when it is switched on.</summary>
public sealed class LobbyAnimator : Component
{
    const float Seconds = 0.35f;
    const float Pause = 0.05f;
    const float Way = 70;

    public List<SceneObject> Parts { get; set; } = [];

    protected override void OnActivated()
    {
        foreach (var (index, part) in Parts.Index())
        {
            var place = part.Rect.AnchoredPosition;
            part.Rect.AnchoredPosition = place - new Vector2(0, Way);
            part.GetOrAdd<CanvasGroup>().Opacity = 0;
            part.TweenAnchoredPosition(place, Seconds).SetDelay(index * Pause).SetEase(Ease.OutBack);
            part.TweenOpacity(1, Seconds).SetDelay(index * Pause);
        }
    }
}
