using System.Collections;

namespace Tolvix.Core;

/// <summary>Shows its target only when the host has been seen for a while.</summary>
public sealed class ShowLate : Component
{
    public SceneObject? Target { get; set; }

    /// <summary>Real seconds.</summary>
    public float Delay { get; set; } = 5;

    protected override void OnActivated()
    {
        Target?.SetActive(false);
        StartRoutine(Show());
    }

    IEnumerator Show()
    {
        yield return Wait.RealSeconds(Delay);
        Target?.SetActive(true);
    }
}
