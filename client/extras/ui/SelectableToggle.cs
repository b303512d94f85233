/*
 * Carries the state of a toggle over to three lists: colours, objects shown while it is on, and
 * objects shown while it is off. Each change of the toggle runs the update. So does each
 * activation, because a toggle that hasn't changed since raises no event that would set the look.
 */
namespace Tolvix.Extras;

/// <summary>Shows on colours and objects whether the toggle on its object is on.</summary>
public sealed class SelectableToggle : Component
{
    public List<SceneObject> EnableWhenSelect { get; set; } = [];

    public List<SceneObject> EnableWhenUnSelect { get; set; } = [];

    public List<ChangeColorOnSelect> ColorChanges { get; set; } = [];

    /// <summary>
    /// False too when there is no toggle, so activation then gives the unselected look.
    /// </summary>
    public bool IsSelected => Get<Toggle>() is { IsOn: true };

    protected override void OnCreated()
    {
        if (Get<Toggle>() is { } toggle) toggle.Changed += OnValueChanged;
    }

    protected override void OnActivated() => OnValueChanged(IsSelected);

    void OnValueChanged(bool isOn)
    {
        foreach (var change in ColorChanges)
            if (change.GraphicTarget.Exists()) change.GraphicTarget.Color = isOn ? change.ColorSelected : change.ColorUnSelected;
        foreach (var shown in EnableWhenSelect)
            if (shown.Exists()) shown.SetActive(isOn);
        foreach (var shown in EnableWhenUnSelect)
            if (shown.Exists()) shown.SetActive(!isOn);
    }
}

[Authored]
public sealed class ChangeColorOnSelect
{
    public Graphic? GraphicTarget { get; set; }
    public Color ColorSelected { get; set; } = Color.White;
    public Color ColorUnSelected { get; set; } = Color.White;
}
