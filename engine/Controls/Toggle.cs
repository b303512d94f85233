namespace Tolvix.Engine;

/// <summary>On or off.</summary>
public sealed class Toggle : Selectable
{
    bool isOn;

    /// <summary>The new value, whoever changed it.</summary>
    public event Action<bool>? Changed;

    /// <summary>Show while it is on, or off.</summary>
    public List<SceneObject> OnObjects { get; set; } = [];

    public List<SceneObject> OffObjects { get; set; } = [];

    /// <summary>Of its group only one is on. Without this, the nearest group above counts.</summary>
    public ToggleGroup? Group { get; set; }

    public bool IsOn
    {
        get => isOn;
        set => Set(value, true);
    }

    public void SetWithoutNotify(bool value) => Set(value, false);

    protected override void OnCreated()
    {
        base.OnCreated();
        ShowValue();
    }

    private protected override void OnUsed()
    {
        var group = FindGroup();
        if (isOn && group is { AllowsNone: false }) return;
        group?.RaiseChoosing();
        IsOn = !isOn;
    }

    void Set(bool value, bool notify)
    {
        if (isOn == value) return;
        isOn = value;
        ShowValue();
        if (value) FindGroup()?.TurnOffOthers(this, notify);
        if (notify) Changed?.Invoke(value);
    }

    ToggleGroup? FindGroup() => Group.Exists() ? Group : Host?.GetInParent<ToggleGroup>();

    void ShowValue()
    {
        foreach (var shown in OnObjects)
            if (shown.Exists()) shown.SetActive(isOn);
        foreach (var shown in OffObjects)
            if (shown.Exists()) shown.SetActive(!isOn);
    }
}
