using System.Collections;

namespace Tolvix.Game;

/// <summary>Pictures that come up one after the other. The last one stays.</summary>
public sealed class SplashScreen : Component
{
    const float FadeIn = 0.8f;
    const float Stay = 1.5f;
    const float FadeOut = 0.5f;

    public List<SceneObject> Splashes { get; set; } = [];

    public IEnumerator Play()
    {
        foreach (var splash in Splashes)
        {
            splash.SetActive(true);
            if (splash.Get<CanvasGroup>() is { } group)
            {
                group.Opacity = 0;
                splash.TweenOpacity(1, FadeIn);
            }
            yield return Wait.Seconds(Stay);
            if (splash == Splashes[^1]) yield break;
            // In whole steps: it goes out at half time.
            if (splash.Get<CanvasGroup>() is { } shown) Tween.Float(shown, () => shown.Opacity, value => shown.Opacity = value, 0, FadeOut, true);
            yield return Wait.Seconds(FadeOut);
            splash.SetActive(false);
        }
    }

    protected override void OnCreated()
    {
        foreach (var splash in Splashes) splash.SetActive(false);
    }
}
