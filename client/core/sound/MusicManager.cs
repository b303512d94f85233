namespace Tolvix.Core;

/// <summary>
/// Plays one track at a time and fades from one to the next. It always heads for what was asked for last, so any number
/// of changes within a fade end well.
/// </summary>
public sealed class MusicManager : Component
{
    AudioSource source = null!;
    AudioClip? wanted;
    float hitcup;
    float wantedHitcup;
    float silence;
    float transition;
    float maxVolume;
    float fadeFrom;
    float fadeTo;
    float fadeTime;
    bool isPausing;

    public void Initialize(AudioSource bgSource, ISoundSetting setting)
    {
        source = bgSource;
        maxVolume = source.Volume;
        transition = setting.MusicTransition;
        (source.Group, source.Volume, source.Loops) = (setting.MusicMixerGroup, 0, true);
        source.Host.SetActive(true);
    }

    /// <summary>The track that plays already goes on as it is.</summary>
    /// <param name="hitcup">Seconds of silence before the track comes again; without them it goes round and round.</param>
    public void Play(AudioClip? clip, float hitcup = 0)
    {
        if (clip != null && clip != wanted) (wanted, wantedHitcup) = (clip, hitcup);
    }

    public void Stop() => wanted = null;

    public void PauseMusic()
    {
        if (source.Clip == null) return;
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
        if (!source.IsPlaying) Repeat();
        var target = source.Clip == wanted && !IsEnding ? maxVolume : 0;
        if (source.Volume == target) return;
        if (fadeTo != target || fadeTime >= transition) (fadeFrom, fadeTo, fadeTime) = (source.Volume, target, 0);
        fadeTime += World.Current.Time.UnscaledDelta;
        source.Volume = fadeTime >= transition ? target : MathHelper.Lerp(fadeFrom, target, Ease.OutQuad.At(fadeTime / transition));
    }

    /// <summary>A track that pauses afterwards gets quieter before.</summary>
    bool IsEnding => !source.Loops && (!source.IsPlaying || (source.Clip!.Length > transition && source.Time >= source.Clip.Length - transition));

    void Repeat()
    {
        silence += World.Current.Time.UnscaledDelta;
        if (silence < hitcup) return;
        silence = 0;
        source.Play();
    }

    void Switch()
    {
        (source.Clip, hitcup, silence) = (wanted, wantedHitcup, 0);
        source.Loops = hitcup <= 0;
        source.Play();
        fadeTime = transition;
    }
}
