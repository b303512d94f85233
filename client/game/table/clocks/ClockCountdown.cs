namespace Vostrel.Game;

/// <summary>A clock that is told the seconds that it shows. In the last five it sounds.</summary>
public sealed class ClockCountdown : Component
{
    const int RushOffset = 5;

    Sound? countdownSound;
    AudioSource? playingAudioSource;
    bool isVisible;

    [UIOutlet("Clock")] public SkeletonGraphic ClockSpine { get; set; } = null!;

    [UIOutlet("@[Text] Countdown")] public Label CountdownNumberText { get; set; } = null!;

    public string ClockAnimAppear { get; set; } = "appear";

    public string ClockAnimIdle { get; set; } = "idle";

    public string ClockAnimRush { get; set; } = "rush";

    /// <summary>Seconds until the clock has appeared.</summary>
    public float ClockAnimAppearDuration { get; private set; }

    /// <param name="isRush">Counts only when the clock appears.</param>
    public void SetVisible(bool value, bool isRush, out bool isVisibleChanged)
    {
        isVisibleChanged = value != isVisible;
        isVisible = value;
        if (!isVisibleChanged) return;
        ClockSpine.Rect.Scale = value ? Vector2.One : Vector2.Zero;
        if (value)
        {
            Utils.PlayAnimOnceControl(ClockSpine, ClockAnimAppear, isRush ? ClockAnimRush : ClockAnimIdle);
            return;
        }
        // The source may sound for somebody else by now.
        if (playingAudioSource?.Clip == countdownSound?.Audio) playingAudioSource?.Stop();
        playingAudioSource = null;
        ClockSpine.Player?.Clear();
    }

    public void SetCountdown(int seconds)
    {
        SetVisible(seconds > 0, seconds > RushOffset, out _);
        if (seconds >= 1) CountdownNumberText.Text = $"{seconds}";
        if (seconds == RushOffset) SoundManager.I?.PlaySound(countdownSound, source => playingAudioSource = source);
    }

    protected override void OnCreated()
    {
        countdownSound = AssetSounds.I?.GetSound(SoundNames.Countdown, MixerGroup.SoundEffect);
        ClockAnimAppearDuration = Math.Max(0, ClockSpine.DurationOf(ClockAnimAppear));
        ClockSpine.Rect.Scale = Vector2.Zero;
    }
}
