namespace Tolvix.Core;

/// <summary>Lets whatever can be touched answer with a short pulse and a sound. Engine buttons do so by themselves.</summary>
public sealed class UIClickVFX : Component
{
    bool isDown;

    public bool PlayScale { get; set; } = true;

    /// <summary>Seconds of a whole swing.</summary>
    public float Time { get; set; } = 0.1f;

    public float MinScale { get; set; } = 0.9f;

    public bool PlaySound { get; set; }

    public SoundNames Sound { get; set; } = SoundNames.ButtonClick;

    protected override void OnStarted()
    {
        var pointer = Host.GetOrAdd<PointerEvents>();
        pointer.Down += _ => Press();
        pointer.Up += _ => isDown = false;
        pointer.Cancelled += () => isDown = false;
    }

    void Press()
    {
        if (isDown) return;
        isDown = true;
        if (PlaySound) SoundManager.I?.PlaySound(AssetSounds.I?.GetSound(Sound, MixerGroup.UI));
        if (PlayScale) Host.TweenScale(MinScale, Time / 2).SetUnscaled().OnComplete(() => Host.TweenScale(1, Time / 2).SetUnscaled());
    }
}
