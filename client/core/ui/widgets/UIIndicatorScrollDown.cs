namespace Vostrel.Core;

/// <summary>On a scrolled view: a sign that there is more below shows until the player has got some way down.</summary>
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
        ScrollView.Changed += Follow;
        if (AutoScroll && ScrollDownIndicator.Get<Button>() is { } button) button.Clicked += Scroll;
    }

    void Follow(Vector2 position) => ScrollDownIndicator.SetActive(NormalizePosToShowIndicator >= 1 - (ScrollView!.Horizontal ? position.X : position.Y));

    void Scroll()
    {
        var to = 1 - AutoScrollTo;
        ScrollView!.Position = ScrollView.Horizontal ? ScrollView.Position with { X = to } : ScrollView.Position with { Y = to };
    }
}
