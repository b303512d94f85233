using System.Collections;

namespace Tolvix.Core;

/// <summary>For the gallery: plays the transition beside it again and again.</summary>
sealed class SampleTransition : Component
{
    protected override void OnStarted() => StartRoutine(Play());

    IEnumerator Play()
    {
        var transition = Get<UITransition>()!;
        while (true)
        {
            transition.Appear();
            yield return Wait.RealSeconds(1.5);
            transition.Disappear();
            yield return Wait.RealSeconds(0.8);
        }
    }
}
