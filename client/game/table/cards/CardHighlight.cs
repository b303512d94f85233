namespace Tolvix.Game;

/// <summary>A frame around cards of the own hand that belong together. It pulses while it is shown.</summary>
public sealed class CardHighlight : UIResolver
{
    const float PulseTime = 0.5f;

    Tween? effectTween;

    [UIOutlet("Frame")] public Image EffectImage { get; set; } = null!;

    /// <param name="lt">The upper left corner, in the parent's anchored space.</param>
    /// <param name="rb">The lower right one.</param>
    public void SetEffect(Vector2 lt, Vector2 rb, int subIndex)
    {
        Rect.AnchoredPosition = Rect.AnchoredPosition with { X = lt.X };
        Rect.SizeDelta = Rect.SizeDelta with { X = rb.X - lt.X };
        Host.SiblingIndex = subIndex;
    }

    protected override void OnActivated() =>
        effectTween = EffectImage.TweenColor(new Color(255, 255, 255, 128), PulseTime).SetLoops(-1, true);

    protected override void OnDeactivated()
    {
        effectTween?.Kill();
        EffectImage.Color = Color.White;
    }
}
