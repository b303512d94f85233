/*
 * Shows a dot and a number for one key, both asked of RedDotManager at each refresh. A refresh
 * comes with activation and with the manager's calls to the subscription, which lasts from
 * OnStarted to OnDestroyed. A click on ButtonMarkAsViewed marks the key as seen, if it has a dot.
 */
namespace Vostrel.Core;

/// <summary>Shows that something new waits behind a button.</summary>
public sealed class UIRedDotButton : Component
{
    RedDotSubscriber? subscriber;

    public SceneObject DotContainer { get; set; } = null!;

    /// <summary>Says how much is new.</summary>
    public Label? Count { get; set; }

    public string Key { get; set; } = "";

    /// <summary>Its click counts as having seen everything.</summary>
    public Button? ButtonMarkAsViewed { get; set; }

    public bool NeedEnableRedotView() => RedDotManager.I.HasRedDot(Key);

    public void MarkAsViewed() => RedDotManager.I.MarkAskViewed([Key], true);

    protected override void OnActivated() => Refresh();

    protected override void OnStarted()
    {
        subscriber = RedDotManager.I.Register(this, Key, OnRedDotChanged);
        ButtonMarkAsViewed?.Clicked += MarkAsViewed;
    }

    protected override void OnDestroyed() => RedDotManager.I.UnRegister(subscriber);

    void OnRedDotChanged(bool hasDot)
    {
        // A hidden button skips the change, since OnActivated reads the current state when it
        // shows again.
        if (Host.ActiveInTree) Refresh();
    }

    void Refresh()
    {
        DotContainer.SetActive(NeedEnableRedotView());
        Count?.Text = $"{RedDotManager.I.CountNew(Key)}";
    }
}
