namespace Tolvix.Core;

/// <summary>The sound of a control on the same object. It is silent at first, while the screen sets its controls up.</summary>
public abstract class SoundClick : Component
{
    double delayTo;

    /// <summary>Seconds.</summary>
    public float DelayInitialize { get; set; }

    protected override void OnActivated() => delayTo = World.Current.Time.Real + DelayInitialize;

    protected void Play(SoundNames sound)
    {
        if (IsActiveAndEnabled && World.Current.Time.Real >= delayTo) SoundManager.I?.PlaySound(AssetSounds.I?.GetSound(sound, MixerGroup.UI));
    }
}

/// <summary>Gives a button another sound than the usual one, or none.</summary>
public sealed class SoundClickButton : SoundClick
{
    public SoundNames Sound { get; set; } = SoundNames.ButtonClick;

    protected override void OnStarted()
    {
        if (Get<Button>() is { } button) button.Clicked += () => Play(Sound);
    }
}

public sealed class SoundClickToggle : SoundClick
{
    public SoundNames SoundToggleOn { get; set; } = SoundNames.ButtonClick;

    public SoundNames SoundToggleOff { get; set; } = SoundNames.ButtonClick;

    protected override void OnStarted()
    {
        if (Get<Toggle>() is { } toggle) toggle.Changed += isOn => Play(isOn ? SoundToggleOn : SoundToggleOff);
    }
}
