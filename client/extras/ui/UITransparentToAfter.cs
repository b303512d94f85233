using System.Collections;

namespace Tolvix.Extras;

/// <summary>Gives its object one opacity at each activation and another some time later.</summary>
public sealed class UITransparentToAfter : Component
{
    public float FromAlpha { get; set; } = 1;

    public float ToAlpha { get; set; } = 1;

    public float Time { get; set; }

    protected override void OnActivated()
    {
        var alphaControl = Host.GetOrAdd<CanvasGroup>();
        alphaControl.Opacity = FromAlpha;
        StartRoutine(Change());

        IEnumerator Change()
        {
            yield return Wait.Seconds(Time);
            alphaControl.Opacity = ToAlpha;
        }
    }
}
