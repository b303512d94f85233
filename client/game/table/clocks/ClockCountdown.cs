namespace Tolvix.Game;

/// <summary>A small clock that is there while seconds are left, and hurries in the last ones. It is told the time.</summary>
public sealed class ClockCountdown : Component
{
    const int RushOffset = 5;

    bool isVisible;
    bool isRush;
    int shown;

    [UIOutlet("@[Text] Seconds", true)] public Label? CountdownNumberText { get; set; }

    SkeletonGraphic ClockSpine => field ??= Get<SkeletonGraphic>()!;

    public string ClockAnimAppear { get; set; } = "appear";

    public string ClockAnimIdle { get; set; } = "idle";

    public string ClockAnimRush { get; set; } = "rush";

    public void SetCountdown(int seconds)
    {
        SetVisible(seconds > 0, seconds <= RushOffset, out _);
        if (seconds == shown) return;
        shown = seconds;
        if (seconds > 0) CountdownNumberText?.Text = $"{seconds}";
        if (seconds == RushOffset) AssetSounds.Play(SoundNames.Countdown);
    }

    public void SetVisible(bool isVisible, bool isRush, out bool isVisibleChanged)
    {
        isVisibleChanged = isVisible != this.isVisible;
        if (!isVisibleChanged && isRush == this.isRush) return;
        (this.isVisible, this.isRush) = (isVisible, isRush);
        Host.Rect.Scale = isVisible ? Vector2.One : Vector2.Zero;
        if (!isVisible) return;
        var wanted = isRush ? ClockAnimRush : ClockAnimIdle;
        if (isVisibleChanged) Utils.PlayAnimOnceControl(ClockSpine, ClockAnimAppear, wanted);
        else Utils.PlayAnimControl(ClockSpine, wanted, true);
    }

    /// <summary>It may have been told the time before it could be seen.</summary>
    protected override void OnCreated() => Host.Rect.Scale = isVisible ? Vector2.One : Vector2.Zero;
}
