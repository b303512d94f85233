/*
 * Toggles an optional container and, only when showing it, passes the context on to select its
 * state.
 */
namespace Tolvix.Game;

/// <summary>Says that somebody is missing.</summary>
public sealed class VFXWaitingOpponent : Component
{
    [UIOutlet("Container", true)] public SceneObject? Container { get; set; }

    [UIOutlet("Contexts", true)] public UIStateCore? Contexts { get; set; }

    public void Show(bool isShow, string context)
    {
        // Without a container, the context is not applied either.
        if (!Container.Exists()) return;
        Container.SetActive(isShow);
        if (isShow) Contexts?.EnableObjectsByState(context);
    }
}
