namespace Tolvix.Core;

/// <summary>Shows one dot while something new waits under any of several keys. Looks once a second.</summary>
public sealed class UIRedDotAny : Component
{
    float nextCheck;

    public SceneObject ObjectNoti { get; set; } = null!;

    public List<string> CombineKeys { get; set; } = [];

    public bool MarkAsViewedWhenClicked { get; set; } = true;

    public Button? ButtonMarkAsViewed { get; set; }

    /// <summary>While it is on, everything new counts as seen.</summary>
    public Toggle? ToggleMarkAsViewed { get; set; }

    public void MarkAsViewed() => RedDotManager.I.MarkAskViewed(CombineKeys, true);

    protected override void OnCreated() => ObjectNoti.SetActive(false);

    protected override void OnStarted()
    {
        if (ButtonMarkAsViewed.Exists() && MarkAsViewedWhenClicked) ButtonMarkAsViewed.Clicked += MarkAsViewed;
    }

    protected override void OnLateUpdate()
    {
        nextCheck -= World.Current.Time.Delta;
        if (nextCheck > 0) return;
        nextCheck = 1;
        if (MarkAsViewedWhenClicked && ToggleMarkAsViewed is { IsDestroyed: false, IsOn: true }) MarkAsViewed();
        ObjectNoti.SetActive(RedDotManager.I.HasRedDotAny(CombineKeys));
    }
}
