namespace Tolvix.Core;

/// <summary>Shows its target only when the host has been seen for a while. What lies above it, as a dialog does, ends that.</summary>
public sealed class ShowLate : Component
{
    double seenSince;

    public SceneObject? Target { get; set; }

    /// <summary>Real seconds.</summary>
    public float Delay { get; set; } = 5;

    static double Now => World.Current.Time.Real;

    protected override void OnActivated()
    {
        Target?.SetActive(false);
        seenSince = Now;
    }

    protected override void OnUpdate()
    {
        if (!Host.IsAtOrAbove(HitTest.Find(Rect.Position))) seenSince = Now;
        Target?.SetActive(Now - seenSince >= Delay);
    }
}
