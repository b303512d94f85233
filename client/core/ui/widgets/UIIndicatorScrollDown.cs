namespace Tolvix.Core;

/// <summary>On a scrolled view: a sign that there is more below, or to the right, shows until the player has got some way.</summary>
public sealed class UIIndicatorScrollDown : Component
{
    /// <summary>The one on the same object unless told otherwise.</summary>
    public ScrollArea? ScrollView { get; set; }

    public SceneObject ScrollDownIndicator { get; set; } = null!;

    /// <summary>How far the sign stays, as a share of the whole way.</summary>
    public float NormalizePosToShowIndicator { get; set; }

    /// <summary>Whether a click on the sign goes to <see cref="AutoScrollTo"/>.</summary>
    public bool AutoScroll { get; set; }

    /// <summary>A share of the whole way.</summary>
    public float AutoScrollTo { get; set; }

    protected override void OnStarted()
    {
        ScrollView ??= Get<ScrollArea>()!;
        if (AutoScroll && ScrollDownIndicator.Get<Button>() is { } button) button.Clicked += Scroll;
    }

    /// <summary>Also when the list itself has changed.</summary>
    protected override void OnLateUpdate()
    {
        var position = ScrollView!.Position;
        var hidden = ScrollView.Content!.Rect.Size - ScrollView.Rect.Size;
        var (rest, way) = ScrollView.Horizontal ? (hidden.X, position.X) : (hidden.Y, 1 - position.Y);
        ScrollDownIndicator.SetActive(rest > 1 && way <= NormalizePosToShowIndicator);
    }

    void Scroll() =>
        ScrollView!.Position = ScrollView.Horizontal ? ScrollView.Position with { X = AutoScrollTo } : ScrollView.Position with { Y = 1 - AutoScrollTo };
}
