namespace Tolvix.Game;

/// <summary>Comes and goes softly, to draw the eye.</summary>
public sealed class Breathe : Component
{
    public float Seconds { get; set; } = 1.8f;

    protected override void OnActivated()
    {
        var group = Host.GetOrAdd<CanvasGroup>();
        group.Opacity = 1;
        Host.TweenOpacity(0.45f, Seconds / 2).SetEase(Ease.InOutSine).SetLoops(-1, true);
    }
}
