namespace Tolvix.Game;

/// <summary>On a button of any screen: the tutorial finds it by name, points at it and presses it.</summary>
public sealed class TutorialButton : Component
{
    static readonly Dictionary<string, TutorialButton> dict = [];

    /// <summary>Often one of <see cref="TutorialButtonNames"/>. The latest of a name counts.</summary>
    public string ButtonName { get; set; } = "";

    /// <summary>What is pressed: the object's own unless told otherwise.</summary>
    public Button? RefButton { get; set; }

    /// <inheritdoc cref="RefButton"/>
    public Toggle? RefToggle { get; set; }

    /// <summary>What the tutorial points at; the object itself unless told otherwise.</summary>
    public SceneObject? ReferenceTransform { get; set; }

    /// <summary>For the way to the tutorials: there only while one is left.</summary>
    public bool HideWhenNoTutorial { get; set; }

    public static TutorialButton? GetTutorialButton(string name) => dict.GetValueOrDefault(name) is { } button && button.Exists() ? button : null;

    /// <summary>Does what a press of that button does.</summary>
    public static void SimulateClick(string name)
    {
        if (GetTutorialButton(name) is not { } button) return;
        if (button.RefButton.Exists()) button.RefButton.Click();
        if (button.RefToggle.Exists()) button.RefToggle.IsOn = true;
    }

    protected override void OnCreated()
    {
        UIManager.OnUIStackChanged += FollowScreens;
        if (ButtonName == "") return;
        dict[ButtonName] = this;
        RefButton ??= Get<Button>();
        RefToggle ??= Get<Toggle>();
        ReferenceTransform ??= Host;
    }

    protected override void OnActivated() => ShowIfNeeded();

    protected override void OnDestroyed()
    {
        UIManager.OnUIStackChanged -= FollowScreens;
        if (dict.GetValueOrDefault(ButtonName) == this) dict.Remove(ButtonName);
    }

    void FollowScreens(UIController? top)
    {
        if (top == null) ShowIfNeeded();
    }

    void ShowIfNeeded()
    {
        if (HideWhenNoTutorial) Host.SetActive(TutorialController.HasPendingTutorial());
    }
}
