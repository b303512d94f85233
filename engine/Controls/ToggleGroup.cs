namespace Tolvix.Engine;

/// <summary>Of the toggles in it, one at most is on.</summary>
public sealed class ToggleGroup : Component
{
    Toggle? current;

    /// <summary>Somebody is about to choose another one; all still looks as before.</summary>
    public event Action? Choosing;

    /// <summary>A click on the one that is on switches it off. Code always can.</summary>
    public bool AllowsNone { get; set; }

    /// <summary>The one that is on.</summary>
    public Toggle? Current => current.Exists() && current.IsOn ? current : null;

    internal void RaiseChoosing() => Choosing?.Invoke();

    internal void TurnOffOthers(Toggle toggle, bool notify)
    {
        var before = Current;
        current = toggle;
        if (before == null || before == toggle) return;
        if (notify) before.IsOn = false;
        else before.SetWithoutNotify(false);
    }
}
