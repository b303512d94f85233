namespace Tolvix.Game;

/// <summary>Shows a dot while something new waits under a key.</summary>
public sealed class UIRedDotButton : Component
{
    RedDotSubscriber? subscriber;

    public SceneObject DotContainer { get; set; } = null!;

    /// <summary>Says how much is new.</summary>
    public Label? Count { get; set; }

    public string Key { get; set; } = "";

    /// <summary>A click on it counts as having seen what is new.</summary>
    public Button? ButtonMarkAsViewed { get; set; }

    /// <summary>The screen that has to fetch its data again when there is something new.</summary>
    public string DirtyController { get; set; } = "";

    public void MarkAsViewed() => RedDotManager.I.MarkAskViewed([Key], true);

    protected override void OnActivated() => ShowDot();

    protected override void OnStarted()
    {
        subscriber = RedDotManager.I.Register(this, Key, OnRedDotChanged);
        if (ButtonMarkAsViewed.Exists()) ButtonMarkAsViewed.Clicked += MarkAsViewed;
    }

    protected override void OnDestroyed() => RedDotManager.I.UnRegister(subscriber);

    void OnRedDotChanged(bool isOn)
    {
        ShowDot();
        if (isOn && DirtyController != "" && UIManager.I is { } screens && screens.TryGetAny(DirtyController, out var screen)) AccountCounters.MarkDirty(screen);
    }

    void ShowDot()
    {
        DotContainer.SetActive(RedDotManager.I.HasRedDot(Key));
        Count?.Text = $"{RedDotManager.I.CountNew(Key)}";
    }
}
