namespace Tolvix.Game;

/// <summary>A guide with tabs, which can be opened at one of them by its name.</summary>
public abstract class TabbedGuideController : UIController
{
    public ToggleStorage Toggles { get; set; } = [];

    protected override void OnBeforeAppear()
    {
        base.OnBeforeAppear();
        if (DataContext is string tab && Toggles.TryGetValue(tab, out var toggle)) toggle.IsOn = true;
    }
}

/// <summary>What a membership brings.</summary>
public sealed class SVIPGuideController : TabbedGuideController;
