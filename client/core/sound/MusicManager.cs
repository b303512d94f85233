namespace Tolvix.Core;

/// <summary>
/// Plays one track at a time and fades from one to the next. It always heads for what was asked for last, so any number
/// of changes within a fade end well.
/// </summary>
public sealed class MusicManager : Component
{
    AudioSource source = null!;
    AudioClip? wanted;
    float transition;
    float maxVolume;
    float fadeFrom;
    float fadeTo;
    float fadeTime;
    bool isPausing;

    /// <summary>A track has faded away or given way to another; null for silence.</summary>
    public event Action<AudioClip?>? Switched;

    public void Initialize(AudioSource bgSource, ISoundSetting setting)
    {
        source = bgSource;
        maxVolume = source.Volume;
        transition = setting.MusicTransition;
        (source.Group, source.Volume, source.Loops) = (setting.MusicMixerGroup, 0, true);
        source.Host.SetActive(true);
    }

    public void Play(AudioClip? clip) => wanted = clip ?? wanted;

    public void Stop() => wanted = null;

    public void PauseMusic()
    {
        if (!source.IsPlaying) return;
        isPausing = true;
        source.Pause();
    }

    public void ResumeMusic()
    {
        if (!isPausing) return;
        isPausing = false;
        source.Resume();
    }

    protected override void OnUpdate()
    {
        if (isPausing || !source.Exists()) return;
        if (source.Clip != wanted && source.Volume == 0) Switch();
        if (source.Clip == null) return;
        var target = source.Clip == wanted ? maxVolume : 0;
        if (source.Volume == target) return;
        if (fadeTo != target || fadeTime >= transition) (fadeFrom, fadeTo, fadeTime) = (source.Volume, target, 0);
        fadeTime += World.Current.Time.UnscaledDelta;
        source.Volume = fadeTime >= transition ? target : MathHelper.Lerp(fadeFrom, target, Ease.OutQuad.At(fadeTime / transition));
    }

    void Switch()
    {
        source.Clip = wanted;
        source.Play();
        fadeTime = transition;
        Switched?.Invoke(wanted);
    }
}
